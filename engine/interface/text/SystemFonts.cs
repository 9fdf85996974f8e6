using System.Buffers.Binary;
using SkiaSharp;

namespace Quarnby.Engine;

/// <summary>The fonts of the device, read as files: the same way on every system, and only when a text needs them.</summary>
internal static class SystemFonts
{
    private static readonly string[] Folders =
    [
        Environment.GetFolderPath(Environment.SpecialFolder.Fonts),
        "/usr/share/fonts",
        "/usr/local/share/fonts",
        "/System/Library/Fonts",
        "/Library/Fonts",
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".local/share/fonts"),
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".fonts"),
    ];

    private static readonly List<Font> Used = [];
    private static readonly Dictionary<(string, string), SKTypeface?> Found = [];
    private static string[]? s_files;

    /// <summary>The plainest fonts come first, so that a search for a character ends early and well.</summary>
    public static string[] Files =>
        s_files ??= [
            .. Folders
                .Distinct()
                .Where(Directory.Exists)
                .SelectMany(static f =>
                    Directory.EnumerateFiles(f, "*", new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true })
                )
                .Where(static f => Path.GetExtension(f).ToLowerInvariant() is ".ttf" or ".otf" or ".ttc")
                .OrderByDescending(PlainnessOf)
                .ThenBy(static f => f, StringComparer.Ordinal),
        ];

    public static SKTypeface? Find(string family, string style)
    {
        // Every game in the process asks for the same ones.
        if (!Found.TryGetValue((family, style), out var face))
            Found[(family, style)] = face = Search(family, style);
        return face;
    }

    private static SKTypeface? Search(string family, string style)
    {
        var name = family.Replace(" ", "", StringComparison.Ordinal);
        // Collections hold several families and are named after what these share: "Noto Sans CJK JP" is in NotoSansCJK.
        var shared = name.Length > 2 ? name[..^2] : name;
        foreach (var file in Files)
        {
            var isCollection = IsCollection(file);
            if (!Path.GetFileName(file).StartsWith(isCollection ? shared : name, StringComparison.OrdinalIgnoreCase))
                continue;
            for (var i = 0; i < FaceCount(file); i++)
            {
                var face = SKTypeface.FromFile(file, i);
                if (face is not null && face.FamilyName == family && WeightOf(style) == face.FontWeight)
                    return face;
                face?.Dispose();
            }
        }
        return null;
    }

    /// <summary>A font with this character. One that has helped before is preferred, so that a text has letters of one kind.</summary>
    public static Font? FindFor(int rune)
    {
        foreach (var font in Used)
            if (font.Face(FontWeight.Regular).GlyphOf(rune) != 0)
                return font;
        foreach (var file in Files)
        {
            var face = SKTypeface.FromFile(file);
            if (face is null)
                continue;
            var font = Font.Of(face.FamilyName, face);
            if (font.Face(FontWeight.Regular).GlyphOf(rune) != 0)
            {
                Used.Add(font);
                return font;
            }
            face.Dispose();
        }
        return null;
    }

    private static int PlainnessOf(string file)
    {
        var name = Path.GetFileName(file);
        var points = 0;
        if (name.Contains("Sans", StringComparison.OrdinalIgnoreCase) || name.Contains("Gothic", StringComparison.OrdinalIgnoreCase))
            points += 2;
        if (name.Contains("Noto", StringComparison.OrdinalIgnoreCase))
            points++;
        if (name.Contains("Regular", StringComparison.OrdinalIgnoreCase))
            points += 2;
        if (name.Contains("Mono", StringComparison.OrdinalIgnoreCase) || name.Contains("Condensed", StringComparison.OrdinalIgnoreCase))
            points -= 2;
        return points;
    }

    private static int WeightOf(string style) =>
        style switch
        {
            "Bold" => 700,
            "Medium" => 500,
            "Light" => 300,
            _ => 400,
        };

    private static bool IsCollection(string file) => file.EndsWith(".ttc", StringComparison.OrdinalIgnoreCase);

    private static int FaceCount(string file)
    {
        if (!IsCollection(file))
            return 1;
        Span<byte> head = stackalloc byte[12];
        using var stream = File.OpenRead(file);
        return stream.ReadAtLeast(head, 12, throwOnEndOfStream: false) < 12 ? 0 : BinaryPrimitives.ReadInt32BigEndian(head[8..]);
    }
}
