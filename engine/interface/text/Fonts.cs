/*
 * Finds a glyph for a character: in the font asked for, then in Inter, then in the fallbacks, and
 * last among the fonts of the device. Find is the way in and ends with a usable face in every
 * case. The Inter typefaces are read from an embedded assembly when the class is initialised, and
 * Default picks from them by weight.
 */
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using SkiaSharp;

namespace Quarnby.Engine;

/// <summary>The letters that the game has, and where it looks for others.</summary>
public static class Fonts
{
    /// <summary>
    /// Characters that the device's fonts lack too, whatever the weight. Fallbacks are asked before
    /// this set, so one added later still counts.
    /// </summary>
    private static readonly HashSet<int> Missing = [];
    private static readonly Dictionary<string, SKTypeface> InterFaces = ReadInter();

    /// <summary>Inter: Latin, Cyrillic, Kazakh and Turkish.</summary>
    public static Font Default { get; } = new("Inter", static weight => InterFaces[$"Inter-{weight}.ttf"]);

    /// <summary>Asked in this order for characters that a font lacks; after them any font of the device.</summary>
    internal static List<Font> Fallbacks { get; } = [];

    /// <summary>For any thread, unlike the faces of <see cref="Default"/>.</summary>
    internal static SKTypeface BoldTypeface => InterFaces["Inter-Bold.ttf"];

    /// <summary>
    /// If nobody has the character, the result is Default's face with glyph 0.
    /// </summary>
    internal static void Find(Font font, FontWeight weight, int rune, out FontFace face, out ushort glyph)
    {
        if (font.TryFind(weight, rune, out var found, out glyph) || Default.TryFind(weight, rune, out found, out glyph))
            face = found;
        else
            face = FindElsewhere(weight, rune, out glyph) ?? Default.Face(weight);
    }

    private static FontFace? FindElsewhere(FontWeight weight, int rune, out ushort glyph)
    {
        foreach (var fallback in Fallbacks)
            if (fallback.TryFind(weight, rune, out var face, out glyph))
                return face;
        glyph = 0;
        if (Missing.Contains(rune))
            return null;
        if (SystemFonts.FindFor(rune) is { } font && font.TryFind(weight, rune, out var own, out glyph))
            return own;
        // The set is still empty at the first miss, so the warning comes once and not for each
        // further character. Adding must stay after this check.
        if (Missing.Count == 0)
            Log.Warning(
                $"[Fonts] No font of this device has \"{char.ConvertFromUtf32(rune)}\" (U+{rune:X4}); install the Noto fonts to see every language."
            );
        Missing.Add(rune);
        return null;
    }

    /// <summary>The font's package carries the files inside an assembly: an index with paths, then the files one after another.</summary>
    private static Dictionary<string, SKTypeface> ReadInter()
    {
        using var assembly = new PEReader(Assembly.GetExecutingAssembly().GetManifestResourceStream("fonts/inter")!);
        var metadata = assembly.GetMetadataReader();
        var resource = metadata
            .ManifestResources.Select(metadata.GetManifestResource)
            .First(r => metadata.GetString(r.Name) == "!AvaloniaResources");
        // The resource's offset counts from the start of the resources directory; its length
        // stands there as four bytes before the content.
        var reader = assembly.GetSectionData(assembly.PEHeaders.CorHeader!.ResourcesDirectory.RelativeVirtualAddress).GetReader();
        reader.Offset = (int)resource.Offset;
        using var data = new BinaryReader(new MemoryStream(reader.ReadBytes(reader.ReadInt32())));
        // File offsets count from the end of the index, whose length leaves out its own four
        // bytes: with an index of 200 bytes, a file at offset 50 begins at 254.
        var start = data.ReadInt32() + sizeof(int);
        _ = data.ReadInt32();
        var files = new (string Path, int Offset, int Size)[data.ReadInt32()];
        for (var i = 0; i < files.Length; i++)
            files[i] = (data.ReadString(), data.ReadInt32(), data.ReadInt32());
        var faces = new Dictionary<string, SKTypeface>(StringComparer.Ordinal);
        foreach (var (path, offset, size) in files)
        {
            if (!path.EndsWith(".ttf", StringComparison.Ordinal))
                continue;
            data.BaseStream.Position = start + offset;
            faces[Path.GetFileName(path)] = SKTypeface.FromData(SKData.CreateCopy(data.ReadBytes(size)));
        }
        return faces;
    }

    [AtStart(StartStage.Clean)]
    private static void Reset() => Fallbacks.Clear();
}
