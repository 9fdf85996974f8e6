/*
 * Makes the list of logos a company can choose from. Make names each emblem with two colours and
 * two outlines in SVG path notation, and Logo paints these into one sprite. Disc, Grains and
 * Spokes compute outlines that would be tedious to write by hand. Their results can be joined as
 * plain text, because each outline starts with its own M and closes with Z. In this notation y
 * grows downward, so Spokes negates the outward distance.
 */
namespace Quarnby.Content;

/// <summary>Emblems in two colours, drawn on a ground of 100 × 100. The save holds a logo's place in the list: new ones go to the end.</summary>
internal static class CompanyLogos
{
    /// <summary>
    /// An empty last text means that nothing is cut out of the figure. In the gear the teeth start
    /// at 20, inside the disc of 23, so they join it without a gap; the sun's rays start at 20
    /// around a disc of 16 and stand free by 4. The star's first tip, 34 outward, lands at (50,
    /// 16), the next, turned by 72 degrees, at about (82.3, 39.5).
    /// </summary>
    public static CompanyLogo[] Make() =>
        [
            Logo(
                "drop",
                "#16263A",
                "#F2C23D",
                "M50 18C58 34 70 46 70 59A20 20 0 0 1 30 59C30 46 42 34 50 18Z",
                "M38 58Q39 69 50 71L50 67Q43 65 42 58Z"
            ),
            Logo(
                "derrick",
                "#E08A2B",
                "#1F2633",
                "M44 18H56V24H54L67 72H73V78H27V72H33L46 24H44Z",
                "M50 30L54 44H46ZM44 50H56L50 57ZM42 55L46 61L39 68ZM58 55L61 68L54 61ZM50 64L58 72H42Z"
            ),
            Logo(
                "flame",
                "#B8352A",
                "#FFE2A8",
                "M50 17C54 32 70 40 70 59A20 20 0 0 1 30 59C30 50 35 44 39 39L43 47C48 39 46 28 50 17Z",
                "M51 53C54 59 59 62 59 68A9 8 0 0 1 41 68C41 62 48 60 51 53Z"
            ),
            Logo(
                "barrel",
                "#2F7F83",
                "#F2EEE4",
                "M30 23H70V29H68V71H70V77H30V71H32V29H30Z",
                "M32 37H68V40H32ZM32 61H68V64H32ZM50 42L55 52A5.5 5.5 0 1 1 45 52Z"
            ),
            Logo("gear", "#3A4048", "#FF9A3C", Disc(23) + Spokes(8, (-7, 20), (-5, 32), (5, 32), (7, 20)), Disc(10)),
            Logo("star", "#24508F", "#FFFFFF", Spokes(5, (0, -1), (-8.5f, 11), (0, 34), (8.5f, 11)), ""),
            Logo(
                "eagle",
                "#4A2C1E",
                "#F0B92E",
                "M47 24H55L61 30H54L55 39L82 29L77 41L69 44L75 46L70 54L63 54L66 58L56 61L61 76L50 81L39 76L44 61L34 58L37 54L30 54L25 46L31 44L23 41L18 29L45 39Z",
                ""
            ),
            Logo(
                "horse",
                "#2E6B43",
                "#F2EEE4",
                "M35 77C35 66 46 60 47 50L38 53L31 58L25 51L39 31L44 28L45 19L52 26C70 29 74 52 69 77Z",
                "M41 36H45V40H41ZM56 33C65 41 66 56 63 71H61C63 56 62 43 56 33Z"
            ),
            Logo("sun", "#F2B632", "#8E2F1C", Disc(16) + Spokes(12, (-4, 20), (0, 34), (4, 20)), ""),
            Logo(
                "mountain",
                "#5B4A9E",
                "#F2EEE4",
                "M20 69L42 26L56 51L64 40L80 69Z",
                "M34 46L39 50L43 44L48 51L51 47L52 51L48 56L43 49L39 55L32 50Z"
            ),
            Logo(
                "anchor",
                "#1B6FA3",
                "#F2EEE4",
                "M50 17A8 8 0 0 1 53 32V37H63V43H53V71Q64 69 68 60L63 58L76 50L77 65L73 63Q66 78 50 81Q34 78 27 63L23 65L24 50L37 58L32 60Q36 69 47 71V43H37V37H47V32A8 8 0 0 1 50 17Z",
                "M47 25A3 3 0 1 1 53 25A3 3 0 1 1 47 25Z"
            ),
            Logo(
                "wheat",
                "#6B7A2A",
                "#FFE08A",
                "M48.5 36H51.5V82H48.5ZM50 16Q59 27 50 38Q41 27 50 16Z" + Grains(47) + Grains(59) + Grains(71),
                ""
            ),
        ];

    /// <param name="cuts">Drawn over the figure in the colour of the ground.</param>
    private static CompanyLogo Logo(string name, string groundHex, string inkHex, string figure, string cuts)
    {
        // The hex texts are parsed once and then serve both the drawing and the logo's own
        // colours.
        var (ground, ink) = (Color.Hex(groundHex), Color.Hex(inkHex));
        // Later shapes cover earlier ones, so the order matters. The discs of 49, 45 and 41 leave
        // a rim of the ground colour and a ring of ink, both 4 wide; then come the figure and its
        // cuts. A figure should stay within the radius of 41 to keep clear of the ring.
        var emblem = Sprite.FromShapes(
            $"logo {name}",
            100,
            100,
            [(Disc(49), ground), (Disc(45), ink), (Disc(41), ground), (figure, ink), (cuts, ground)]
        );
        // The same sprite serves as icon, vehicle decal and sign, so a change to the emblem shows
        // in those three places.
        return new()
        {
            displayName = name,
            icon = emblem,
            vehicleDecal = emblem,
            signSprite = emblem,
            primaryColor = ground,
            secondaryColor = ink,
        };
    }

    /// <summary>
    /// Draws the circle as two half arcs, since an arc that ends where it starts draws nothing. A
    /// radius of 10 runs from (40, 50) to (60, 50) and back. Up to 50 the circle stays on the
    /// ground.
    /// </summary>
    private static string Disc(int radius) =>
        $"M{50 - radius} 50A{radius} {radius} 0 1 1 {50 + radius} 50A{radius} {radius} 0 1 1 {50 - radius} 50Z";

    /// <summary>
    /// A pair of grains that share their foot on the stem at x 50 and mirror each other. For y 47
    /// the tips are at (66, 32) and (34, 32), 15 above the foot. The wheat calls this at 47, 59 and
    /// 71, so the pairs follow one another 12 apart.
    /// </summary>
    private static string Grains(int y) =>
        $"M50 {y}Q50 {y - 15} 66 {y - 15}Q65 {y - 1} 50 {y}ZM50 {y}Q35 {y - 1} 34 {y - 15}Q50 {y - 15} 50 {y}Z";

    /// <summary>One outline several times around the middle; its points are given aside and outward.</summary>
    private static string Spokes(int count, params (float Aside, float Out)[] outline) =>
        string.Concat(
            Enumerable
                .Range(0, count)
                .Select(i => Matrix3x2.CreateRotation(i * MathF.Tau / count) * Matrix3x2.CreateTranslation(50, 50))
                .Select(turn => outline.Select(p => Vector2.Transform(new(p.Aside, -p.Out), turn)))
                .Select(static points =>
                    $"M{string.Join('L', points.Select(static p => FormattableString.Invariant($"{p.X:0.#} {p.Y:0.#}")))}Z"
                )
        );
}
