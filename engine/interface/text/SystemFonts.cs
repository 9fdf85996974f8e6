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

    /// <summary>
    /// What Windows has for Arabic, Japanese and Korean, in this order: the last has a few Japanese letters too. Its older fonts, whose names
    /// sound as plain, look thin and jagged.
    /// </summary>
    private static readonly (string Regular, string Bold)[] OfWindows =
    [
        ("segoeui.ttf", "segoeuib.ttf"),
        ("YuGothM.ttc", "YuGothB.ttc"),
        ("malgun.ttf", "malgunbd.ttf"),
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
            var font = new Font(face.FamilyName, weight => weight >= FontWeight.SemiBold ? BoldOf(file) ?? face : face);
            if (font.Face(FontWeight.Regular).GlyphOf(rune) != 0)
            {
                Used.Add(font);
                return font;
            }
            face.Dispose();
        }
        return null;
    }

    private static int PlaceInWindows(string file) =>
        Array.FindIndex(OfWindows, font => font.Regular.Equals(Path.GetFileName(file), StringComparison.OrdinalIgnoreCase));

    private static SKTypeface? BoldOf(string file) =>
        PlaceInWindows(file) is >= 0 and var place
            ? SKTypeface.FromFile(Path.Combine(Path.GetDirectoryName(file)!, OfWindows[place].Bold))
            : null;

    private static int PlainnessOf(string file)
    {
        if (PlaceInWindows(file) is >= 0 and var place)
            return 100 - place;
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
