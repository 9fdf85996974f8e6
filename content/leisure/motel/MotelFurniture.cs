/*
 * Models the furniture of a motel room and offers each piece as a ready Prop, made from a build
 * method and, for most standing pieces, its outer measures. Standing pieces are built up from y 0,
 * while the painting and mirror are built around their own middle with the wall at z 0. Legs,
 * Front and Landscape are shared between pieces. Parts that touch are sunk into each other or set
 * a few millimetres apart, so that no two faces lie in one plane; keep that when changing a
 * number.
 */
namespace Quarnby.Content;

/// <summary>What stands in a motel room. Each piece faces forward (+z).</summary>
internal static class MotelFurniture
{
    /// <summary>
    /// Heights of the surfaces on which other things can be put; the models below derive their own
    /// sizes from them.
    /// </summary>
    public const float MattressTop = 0.5f,
        NightstandTop = 0.55f;

    /// <summary>
    /// These must stay above the props: static fields are set in written order, and the build
    /// methods read them.
    /// </summary>
    private static readonly Finish Walnut = Finish.Of("#8A5C3A", 0.25f),
        Veneer = Finish.Of("#A9764A", 0.25f),
        Brass = Finish.Of("#D9B25A", 0.6f),
        Linen = Finish.Of("#FBF8F0", 0),
        Quilt = Finish.Of("#2F7F83", 0),
        Mustard = Finish.Of("#E0A63A", 0),
        Rust = Finish.Of("#B9563A", 0);

    /// <summary>
    /// The measures given to Upright are written by hand and do not follow the build methods, so a
    /// piece that changes size needs both changed.
    /// </summary>
    public static readonly Prop Bed = Furnishing.Piece("motel bed", BuildBed, Prop.Upright(1.7f, 0.6f, 2.2f)),
        Nightstand = Furnishing.Piece("motel nightstand", BuildNightstand, Prop.Upright(0.5f, 1, 0.44f)),
        Television = Furnishing.Piece("motel television", BuildTelevision, Prop.Upright(1.6f, 1.2f, 0.5f)),
        Wardrobe = Furnishing.Piece("motel wardrobe", BuildWardrobe, Prop.Upright(1.2f, 2.1f, 0.6f)),
        Armchair = Furnishing.Piece("motel armchair", BuildArmchair, Prop.Upright(0.8f, 0.9f, 0.8f)),
        Luggage = Furnishing.Piece("motel luggage", BuildLuggage, Prop.Upright(0.7f, 0.7f, 0.5f)),
        Plant = Furnishing.Piece("motel plant", BuildPlant, Prop.Upright(0.4f, 1, 0.4f)),
        Radiator = Furnishing.Piece("motel radiator", BuildRadiator),
        Painting = Furnishing.Hanging("motel painting", BuildPainting),
        Mirror = Furnishing.Hanging("motel mirror", BuildMirror);

    /// <summary>
    /// The head of the bed is at -z, so a sleeper's feet point forward.
    /// </summary>
    private static void BuildBed(ModelKit kit)
    {
        Legs(kit, 1.5f, 1.9f, 0.14f);
        kit.Block(new(0, 0.13f, 0), new(1.68f, 0.17f, 2.1f), Walnut);
        kit.Block(new(0, 0.13f, -1.06f), new(1.8f, 1.05f, 0.07f), Walnut, 0.03f);
        // Four cushions at steps of 0.41 from -0.615 end at 0.615, which centres them on the
        // headboard.
        foreach (var _ in kit.Row(4, new(0.41f, 0, 0)))
            kit.Block(new(-0.615f, 0.6f, -1.01f), new(0.39f, 0.5f, 0.06f), Rust, 0.025f);
        // Each layer is wider than the one below, 1.6, 1.72, 1.74 and 1.75, so it wraps over its
        // sides. The tops lie at 0.48 for the mattress, 0.51 for the quilt and 0.525 for the
        // turned-down sheet and the throw. The sheet, from z -0.53 to -0.27, hides the quilt's
        // edge at -0.47.
        kit.Block(new(0, 0.28f, 0), new(1.6f, MattressTop - 0.3f, 2.02f), Linen, 0.06f);
        kit.Block(new(0, 0.24f, 0.3f), new(1.72f, MattressTop - 0.23f, 1.54f), Quilt, 0.07f);
        kit.Block(new(0, 0.3f, -0.4f), new(1.74f, MattressTop - 0.275f, 0.26f), Linen, 0.06f);
        kit.Block(new(0, 0.22f, 0.68f), new(1.75f, MattressTop - 0.195f, 0.42f), Mustard, 0.07f);
        // One pillow is given and mirrored; the pitch raises it towards the headboard.
        foreach (var _ in kit.BothSides())
            using (kit.At(0.4f, MattressTop + 0.06f, -0.78f, pitch: 18))
                kit.Box(default, new(0.66f, 0.15f, 0.42f), Linen, 0.065f);
    }

    public static void BuildNightstand(ModelKit kit)
    {
        Legs(kit, 0.4f, 0.32f, 0.16f);
        // The body starts at 0.15, a centimetre below the top of the legs, and its height is
        // reckoned so that it ends at NightstandTop.
        kit.Block(new(0, 0.15f, 0), new(0.5f, NightstandTop - 0.15f, 0.42f), Walnut, 0.012f);
        // Two drawers at steps of 0.18, each 0.16 high, leave a gap of 2 cm.
        foreach (var _ in kit.Row(2, new(0, 0.18f, 0)))
            Front(kit, new(0, 0.26f, 0.21f), 0.44f, 0.16f);
    }

    private static void BuildTelevision(ModelKit kit)
    {
        Legs(kit, 1.45f, 0.38f, 0.18f);
        kit.Block(new(0, 0.17f, 0), new(1.6f, 0.5f, 0.48f), Walnut, 0.015f);
        // Three columns by two rows make six drawers, with gaps of 3 cm across and 2 cm up.
        foreach (var _ in kit.Row(3, new(0.51f, 0, 0)))
        foreach (var y in (float[])[0.31f, 0.53f])
            Front(kit, new(-0.51f, y, 0.24f), 0.48f, 0.2f);
        // The cabinet ends at 0.17 + 0.5 = 0.67; the set here and the tray below both stand on
        // that height.
        using (kit.At(-0.2f, 0.67f, 0))
            BuildTelevisionSet(kit);
        using (kit.At(0.52f, 0.67f, 0))
        {
            kit.Block(default, new(0.38f, 0.015f, 0.28f), Rust, 0.005f);
            kit.Cylinder(new(-0.08f, 0, -0.03f), new(-0.08f, 0.2f, -0.03f), 0.07f, Palette.Chrome, 12, 0.015f, 0.05f);
            foreach (var z in (float[])[-0.06f, 0.06f])
                kit.Cylinder(new(0.09f, 0, z), new(0.09f, 0.09f, z), 0.035f, Linen, 10, 0.004f);
        }
    }

    /// <summary>
    /// The origin is the middle of the underside, so a caller moves the kit to the surface on which
    /// the set is to stand.
    /// </summary>
    public static void BuildTelevisionSet(ModelKit kit)
    {
        kit.Block(default, new(0.82f, 0.56f, 0.42f), Veneer, 0.035f);
        kit.Box(new(0, 0.28f, 0.205f), new(0.75f, 0.49f, 0.02f), Palette.Plastic.Flat, 0.008f);
        // The picture lies 3 mm before the dark front, which ends at 0.215. It is moved left by
        // 0.07, so its right edge is at 0.2 and the knobs at 0.29 stay clear.
        using (kit.At(-0.07f, 0.28f, 0.218f))
            Landscape(kit, 0.54f, 0.41f, "#7FC4E0", glow: 0.35f);
        foreach (var y in (float[])[0.42f, 0.31f])
            kit.Cylinder(new(0.29f, y, 0.21f), new(0.29f, y, 0.24f), 0.033f, Palette.Chrome, 10, 0.004f);
        foreach (var _ in kit.BothSides())
            kit.Tube(Palette.Chrome, 0.005f, 4, new(0, 0.56f, -0.05f), new(0.22f, 0.92f, -0.1f));
    }

    private static void BuildWardrobe(ModelKit kit)
    {
        // The plinth is narrower and darker than the body and reaches a centimetre into it, so
        // that the wardrobe seems to stand in its own shade.
        kit.Block(default, new(1.12f, 0.1f, 0.52f), Walnut.Darker(0.7f), 0);
        kit.Block(new(0, 0.09f, 0), new(1.2f, 1.95f, 0.56f), Walnut, 0.015f);
        kit.Block(new(0, 2.03f, 0), new(1.26f, 0.06f, 0.62f), Walnut, 0.02f);
        Front(kit, new(0, 0.28f, 0.28f), 1.1f, 0.26f);
        // The right door runs from 0.01 to 0.55, so with its mirror image it leaves a 2 cm slit.
        // Door, inner panel and handle end at 0.295, 0.305 and 0.325, each before the last.
        foreach (var _ in kit.BothSides())
        {
            kit.Box(new(0.28f, 1.21f, 0.28f), new(0.54f, 1.54f, 0.03f), Veneer.Flat, 0.008f);
            kit.Box(new(0.3f, 1.21f, 0.295f), new(0.34f, 1.3f, 0.02f), Veneer.Darker(0.88f).Flat, 0.008f);
            kit.Box(new(0.05f, 1.15f, 0.31f), new(0.018f, 0.2f, 0.03f), Brass.Flat, 0.005f);
        }
    }

    private static void BuildArmchair(ModelKit kit)
    {
        Legs(kit, 0.6f, 0.58f, 0.2f);
        kit.Block(new(0, 0.18f, 0), new(0.72f, 0.14f, 0.72f), Mustard.Darker(0.9f), 0.04f);
        kit.Block(new(0, 0.3f, 0.05f), new(0.56f, 0.14f, 0.64f), Mustard, 0.055f);
        // The loose cushion is built inside the same tilt, so it leans back with the backrest.
        using (kit.At(0, 0.3f, -0.29f, pitch: -12))
        {
            kit.Block(default, new(0.68f, 0.66f, 0.17f), Mustard, 0.07f);
            kit.Block(new(0.06f, 0.17f, 0.13f), new(0.34f, 0.3f, 0.1f), Quilt, 0.045f);
        }
        foreach (var _ in kit.BothSides())
            kit.Block(new(0.35f, 0.22f, 0.02f), new(0.13f, 0.38f, 0.68f), Mustard, 0.055f);
    }

    private static void BuildLuggage(ModelKit kit)
    {
        Legs(kit, 0.58f, 0.36f, 0.42f);
        kit.Block(new(0, 0.41f, 0), new(0.7f, 0.04f, 0.46f), Walnut, 0.01f);
        kit.Block(new(0, 0.45f, 0), new(0.62f, 0.2f, 0.42f), Rust with { Gloss = 0.3f }, 0.04f);
        // The handle's ends lie at 0.2, a centimetre inside the case's front at 0.21, so no open
        // tube end shows.
        kit.Tube(
            Walnut.Darker(0.6f),
            0.012f,
            6,
            new(-0.07f, 0.55f, 0.2f),
            new(-0.06f, 0.55f, 0.25f),
            new(0.06f, 0.55f, 0.25f),
            new(0.07f, 0.55f, 0.2f)
        );
        // The straps are a little larger than the case all round, 3 mm below, 5 mm above and 5 mm
        // at front and back, and so read as wound about it.
        foreach (var _ in kit.BothSides())
            kit.Block(new(0.18f, 0.447f, 0), new(0.04f, 0.208f, 0.43f), Walnut.Darker(0.6f).Flat, 0.018f);
    }

    private static void BuildPlant(ModelKit kit)
    {
        // The profile goes from the middle of the base up the outside, over the rim and a little
        // way down inside. The earth is a separate disc at 0.34, a touch wider than the inner
        // wall, so no gap shows at its edge.
        kit.Lathe(Rust, 14, (0, 0), (0.14f, 0), (0.19f, 0.32f), (0.21f, 0.32f), (0.21f, 0.37f), (0.17f, 0.37f), (0.17f, 0.33f));
        kit.Lathe(Finish.Of("#4A3B30"), 14, (0.175f, 0.34f), (0, 0.34f));
        // Lean and length share one remainder: the leaves in turn lean by 5, 23, 17 and 11 degrees
        // with half lengths of 0.48, 0.3, 0.36 and 0.42. The upright ones are thus the longest.
        foreach (var i in kit.Round(11))
            using (kit.At(0, 0.33f, 0.05f, pitch: 5 + (i * 7 % 4 * 6)))
            {
                var half = 0.48f - (i * 7 % 4 * 0.06f);
                // With its centre at half its length, a leaf starts exactly at the root, around
                // which it is tilted.
                kit.Ball(new(0, half, 0), new Vector3(0.055f, half, 0.014f), Finish.Of(i % 2 == 0 ? "#5E8F3E" : "#7CA548", 0.2f).Flat, 5);
            }
    }

    private static void BuildRadiator(ModelKit kit)
    {
        // Fourteen ribs from -0.55 at steps of 0.085 end at 0.555, about even on both sides; the
        // pipe runs through them and goes down to the floor at 0.68.
        foreach (var _ in kit.Row(14, new(0.085f, 0, 0)))
            kit.Block(new(-0.55f, 0.2f, 0.07f), new(0.06f, 0.55f, 0.1f), Palette.Cream, 0.02f);
        kit.Tube(Palette.Cream, 0.018f, 6, new(-0.55f, 0.26f, 0.07f), new(0.68f, 0.26f, 0.07f), new(0.68f, 0, 0.07f));
    }

    private static void BuildPainting(ModelKit kit)
    {
        // Frame, mount and picture come forward to 0.03, 0.035 and 0.037, so each shows whole
        // before the one behind it.
        kit.Box(new(0, 0, 0.015f), new(1.3f, 0.8f, 0.03f), Walnut.Flat, 0.01f);
        kit.Box(new(0, 0, 0.02f), new(1.2f, 0.7f, 0.03f), Linen.Flat, 0);
        using (kit.At(0, 0, 0.037f))
            Landscape(kit, 1.08f, 0.58f, "#F0A860", glow: 0);
    }

    private static void BuildMirror(ModelKit kit)
    {
        kit.Cylinder(default, new(0, 0, 0.03f), 0.2f, Brass.Flat, 20, 0.008f);
        kit.Cylinder(default, new(0, 0, 0.036f), 0.17f, Finish.Of("#BFD3D6", 0.8f).Flat, 20, 0);
        // Round turns about the upright axis, so the kit is pitched by 90 degrees to stand the
        // ring of rays against the wall. Long rays reach from 0.13 to 0.43, short ones from 0.195
        // to 0.365; the inner ends of both are hidden behind the frame of radius 0.2.
        using (kit.At(0, 0, 0.012f, pitch: 90))
            foreach (var i in kit.Round(20))
                kit.Box(new(0, 0, 0.28f), new(0.018f, 0.012f, i % 2 == 0 ? 0.3f : 0.17f), Brass.Flat, 0);
    }

    /// <summary>Sun, sea, a cape and a derrick in flat colours, each a hair before the last.</summary>
    public static void Landscape(ModelKit kit, float width, float height, string sky, float glow)
    {
        // Shared by the calls below: Shape draws at this depth and then moves it forward by 2 mm,
        // so the order of the calls decides what covers what.
        var z = 0f;
        Shape(sky, [(-1, -1), (1, -1), (1, 1), (-1, 1)]);
        // The sun must come before the sea, which hides its lowest part: it reaches down to -0.26,
        // the sea up to -0.15. Its x radius is multiplied by height / width, because x is
        // stretched by the width later on; without that it would be an oval.
        Shape("#FFF0C2", [.. Enumerable.Range(0, 14).Select(i => Sun(i * MathF.Tau / 14))]);
        Shape("#2F7F83", [(-1, -1), (1, -1), (1, -0.15f), (-1, -0.15f)]);
        Shape("#7A5B40", [(-1, -1), (0.35f, -1), (-0.2f, -0.25f), (-1, 0)]);
        Shape("#34373B", [(-0.66f, -0.2f), (-0.42f, -0.25f), (-0.52f, 0.7f), (-0.56f, 0.7f)]);

        (float, float) Sun(float angle) => (0.4f + (MathF.Cos(angle) * 0.36f * height / width), 0.1f + (MathF.Sin(angle) * 0.36f));

        // Outlines are given from -1 to 1 about the middle, so the same picture fits any size. All
        // of them run counter-clockwise as seen from the front; keep to that in a new one.
        void Shape(string color, (float X, float Y)[] outline)
        {
            var corners = Array.ConvertAll(outline, p => new Vector3(p.X * width / 2, p.Y * height / 2, z));
            kit.Panel(Finish.Of(color, 0) with { Glow = glow }, 0, corners);
            z += 0.002f;
        }
    }

    /// <summary>
    /// The middle is that of the front's face, not its foot; the knob sits in the centre, half a
    /// board's thickness clear of the surface.
    /// </summary>
    private static void Front(ModelKit kit, Vector3 middle, float width, float height)
    {
        kit.Box(middle, new(width, height, 0.025f), Veneer.Flat, 0.008f);
        kit.Ball(middle + new Vector3(0, 0, 0.025f), 0.018f, Brass.Flat, 4);
    }

    /// <summary>
    /// Width and depth are measured between the middles of the legs, so they must be smaller than
    /// the piece itself: the bed's frame is 1.68 wide and passes 1.5.
    /// </summary>
    private static void Legs(ModelKit kit, float width, float depth, float height)
    {
        foreach (var _ in kit.BothSides())
        foreach (var z in (float[])[-depth / 2, depth / 2])
            kit.Cylinder(new(width / 2, 0, z), new(width / 2, height, z), 0.016f, Walnut.Darker(0.8f), 8, 0, 0.028f);
    }
}
