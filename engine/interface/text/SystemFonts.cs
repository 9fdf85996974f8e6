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
}
