/*
 * Registers a flag for each supported language and draws it from vector paths. Register ties a
 * resource name to a call of Draw, which takes the pairs of path and colour from ShapesOf and
 * makes a sprite of them. Later shapes cover earlier ones, so the order within a list matters. The
 * helpers return only path text, and several such texts joined with + share one colour. They write
 * numbers in the invariant culture, for a decimal comma would spoil a path.
 */
using static System.FormattableString;
using Shapes = (string Path, string Color)[];

namespace Quarnby.Content;

/// <summary>A flag for each language, drawn on a ground of 60 × 40.</summary>
internal static class Flags
{
    /// <summary>
    /// Many paths below have their coordinates written out for this ground, so they do not follow a
    /// change of these numbers.
    /// </summary>
    private const int Width = 60,
        Height = 40;
    private const string White = "#FFFFFF",
        Black = "#1A1A1A";

    [AtStart(StartStage.Earliest)]
    private static void Register()
    {
        // What is registered is a function, so a language without a case in ShapesOf throws when
        // its flag is drawn.
        foreach (var (code, _) in LocalizationManager.SupportedLanguages)
            Resources.Add(LanguageDropdownUI.FlagName(code), () => Draw(code));
    }

    private static Sprite Draw(string code) =>
        Sprite.FromShapes("flag_" + code, Width, Height, [.. ShapesOf(code).Select(static s => (s.Path, (Color?)Color.Hex(s.Color)))]);

    /// <summary>
    /// Each list begins with stripes that cover the whole ground, so no part of a flag stays
    /// transparent.
    /// </summary>
    private static Shapes ShapesOf(string code) =>
        code switch
        {
            "en" => Britain(),
            "ru" => Across(White, "#0039A6", "#D52B1E"),
            "kk" => Kazakhstan(),
            "es" => Spain(),
            "fr" => Upright("#0055A4", White, "#EF4135"),
            "de" => Across(Black, "#DD0000", "#FFCE00"),
            // The texts are in the Portuguese of Brazil.
            "pt" => Brazil(),
            "it" => Upright("#009246", White, "#CE2B37"),
            "pl" => Across(White, "#DC143C"),
            "tr" => Turkey(),
            "id" => Across("#E70011", White),
            "ja" => [.. Across(White), (Disc(30, 20, 12), "#BC002D")],
            "ko" => Korea(),
            "ar" => [.. Across("#00843D", White, Black), (Box(0, 0, 15, Height), "#C8102E")],
            _ => throw new ArgumentOutOfRangeException(nameof(code), code, "This language has no flag."),
        };

    /// <summary>
    /// Diagonals come first, so that the upright cross covers their middle. Its white is 13 wide
    /// and its red 8, both centred on 30, 20, which leaves a white edge of 2.5 on each side.
    /// </summary>
    private static Shapes Britain() =>
        [
            .. Across("#012169"),
            ("M0 0H7L60 35.3V40H53L0 4.7Z", White),
            ("M60 0H53L0 35.3V40H7L60 4.7Z", White),
            ("M0 0L30 20H25L0 3.3ZM60 40L30 20H35L60 36.7ZM60 0L30 20V16.7L55 0ZM0 40L30 20V23.3L5 40Z", "#C8102E"),
            (Box(23.5, 0, 13, Height) + Box(0, 13.5, Width, 13), White),
            (Box(26, 0, 8, Height) + Box(0, 16, Width, 8), "#C8102E"),
        ];

    /// <summary>
    /// The disc of 7.4 in the colour of the ground hides the inner corners of the star, and the
    /// disc of 6.4 over it leaves a ring 1 wide between sun and rays.
    /// </summary>
    private static Shapes Kazakhstan() =>
        [
            .. Across("#00AFCA"),
            (Star(32, 17, 11, 7, 20), "#FEC50C"),
            (Disc(32, 17, 7.4), "#00AFCA"),
            (Disc(32, 17, 6.4), "#FEC50C"),
            ("M17 22Q23 30 32 29Q41 30 47 22Q45 32 35 32.5L32 35.5L29 32.5Q19 32 17 22Z", "#FEC50C"),
            (string.Concat(Enumerable.Range(0, 6).Select(static i => Star(5.5, 5 + (6 * i), 3, 1.4, 4))), "#FEC50C"),
        ];

    /// <summary>
    /// Four equal stripes of 10, with the middle colour given twice, make a middle of 20.
    /// </summary>
    private static Shapes Spain() =>
        [
            .. Across("#AA151B", "#F1BF00", "#F1BF00", "#AA151B"),
            ("M14 16H22V22.5A4 4 0 0 1 14 22.5ZM14 12.5L16 13.7L18 12L20 13.7L22 12.5L21 15.2H15Z", "#AA151B"),
            (Box(18, 16, 4, 4.5) + Box(10.5, 16, 1.6, 10) + Box(23.9, 16, 1.6, 10), White),
        ];

    private static Shapes Brazil() =>
        [
            .. Across("#009739"),
            ("M5 20L30 5L55 20L30 35Z", "#FEDD00"),
            (Disc(30, 20, 8), "#012169"),
            ("M22.1 18.6Q31.5 17.2 37.3 23.3L36.5 24.7Q31 19 22 20.5Z", White),
        ];

    /// <summary>
    /// The red disc cuts a crescent from the white one: 4.5 thick at the left, from 11 to 15.5, and
    /// open at the right, where red reaches 31.5 and white only 31.
    /// </summary>
    private static Shapes Turkey() =>
        [.. Across("#E30A17"), (Disc(21, 20, 10), White), (Disc(23.5, 20, 8), "#E30A17"), (Star(33, 20, 5, 1.9, 5), White)];

    /// <summary>
    /// The angles follow the diagonals of the ground, as the arctangent of 20 / 30 is 33.7°.
    /// </summary>
    private static Shapes Korea() =>
        [
            .. Across(White),
            (Disc(30, 20, 10), "#0047A0"),
            ("M21.68 14.45A10 10 0 0 1 38.32 25.55A5 5 0 0 0 30 20A5 5 0 0 1 21.68 14.45Z", "#CD2E3A"),
            (Trigram(213.7, "---") + Trigram(326.3, ":-:") + Trigram(146.3, "-:-") + Trigram(33.7, ":::"), Black),
        ];

    /// <summary>Three bars, whole or broken, in a direction from the middle.</summary>
    private static string Trigram(double degrees, string bars)
    {
        var (sin, cos) = Math.SinCos(double.DegreesToRadians(degrees));
        return string.Concat(bars.Select((bar, i) => bar == '-' ? Bar(i, -5, 5) : Bar(i, -5, -0.6) + Bar(i, 0.6, 5)));

        string Bar(int i, double from, double to) => $"M{At(i, 0, from)}L{At(i, 1.7, from)}L{At(i, 1.7, to)}L{At(i, 0, to)}Z";

        string At(int i, double across, double along)
        {
            // The bars are 1.7 thick and start 2.6 apart, so the third runs from 20.2 to 21.9 away
            // from the middle. As y grows downwards, 33.7° points to the lower right.
            var away = 15 + (2.6 * i) + across;
            return Invariant($"{30 + (away * cos) - (along * sin):0.##} {20 + (away * sin) + (along * cos):0.##}");
        }
    }

    // Each stripe reaches to the far edge, so that no seam shows between two.
    private static Shapes Across(params string[] colors) =>
        [.. colors.Select((color, i) => (Invariant($"M0 {(double)Height * i / colors.Length:0.##}H{Width}V{Height}H0Z"), color))];

    /// <summary>
    /// Stripes reach to the right edge here too, and the next covers the rest: three start at 0, 20
    /// and 40.
    /// </summary>
    private static Shapes Upright(params string[] colors) =>
        [
            .. colors.Select(
                (color, i) =>
                    (
                        Invariant(
                            $"M{(double)Width * i / colors.Length:0.##} 0H{Width}V{Height}H{(double)Width * i / colors.Length:0.##}Z"
                        ),
                        color
                    )
            ),
        ];

    private static string Box(double x, double y, double width, double height) => Invariant($"M{x} {y}h{width}v{height}h{-width}Z");

    /// <summary>
    /// Two half circles, for an arc that ends where it starts draws nothing.
    /// </summary>
    private static string Disc(double x, double y, double r) =>
        Invariant($"M{x - r} {y}a{r} {r} 0 0 1 {2 * r} 0a{r} {r} 0 0 1 {-2 * r} 0Z");

    /// <summary>One of its points looks to the left.</summary>
    private static string Star(double x, double y, double outer, double inner, int points)
    {
        var corners = Enumerable
            .Range(0, 2 * points)
            .Select(i =>
            {
                // Five points give ten corners 36° apart, in turn on the outer and the inner
                // radius. Corner 0 lies at x - outer, which is the left.
                var (sin, cos) = Math.SinCos(Math.PI * i / points);
                var radius = i % 2 == 0 ? outer : inner;
                return Invariant($"{x - (radius * cos):0.##} {y + (radius * sin):0.##}");
            });
        return $"M{string.Join('L', corners)}Z";
    }
}
