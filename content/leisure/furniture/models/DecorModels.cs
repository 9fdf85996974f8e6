/*
 * Draws lamps, mirrors, ornaments and other decoration for the catalog, as shapes on a ModelKit
 * listed by id in All. Round parts are mostly turned profiles, pairs of radius and height, and
 * curves are computed as points for a rod or plate. The clock and the pump have a second drawing
 * for the part that moves, which WithMoving makes into a separate model. MakeTemplate hangs that
 * model on a child node at the given pivot, so the still and moving drawings must agree on where
 * the pivot is.
 */
using static Quarnby.Content.FurnitureParts;

namespace Quarnby.Content;

internal static class DecorModels
{
    /// <summary>
    /// The moving parts swing about z, by 3.5 degrees to each side for the clock and 12 for the
    /// pump. Their pivots are in the coordinates of the whole piece, and their models don't count
    /// towards Bounds, so the collider fits the still part alone.
    /// </summary>
    public static readonly FurnitureModel[] All =
    [
        new FurnitureModel("floor_lamp", FloorLamp).Lit(1.5f, 2.2f),
        new FurnitureModel("arc_lamp", ArcLamp).Lit(1.6f, 2.4f),
        new("coat_stand", CoatStand),
        new("tall_mirror", TallMirror),
        new("easel", Easel),
        new("floor_vase", FloorVase),
        new FurnitureModel("long_clock", LongClock).WithMoving(Pendulum, new(0, 1.42f, 0.125f), Vector3.UnitZ, swing: 3.5f, period: 2),
        new("globe", Globe),
        new("first_barrel", FirstBarrel),
        new FurnitureModel("pump_model", PumpJack).WithMoving(PumpBeam, new(0, 1.16f, 0), Vector3.UnitZ, swing: 12, period: 4),
    ];

    private static void FloorLamp(ModelKit kit)
    {
        kit.Turned(
            Walnut,
            default,
            (0.16f, 0),
            (0.15f, 0.03f),
            (0.04f, 0.07f),
            (0.018f, 0.2f),
            (0.035f, 0.7f),
            (0.016f, 0.8f),
            (0.016f, 1.4f)
        );
        // Both ends of the profile return to radius 0, which closes the shade. The Rust band after
        // it begins at 0.222, just outside the shade's 0.22, so it stays visible.
        kit.Turned(Shade, default, (0, 1.35f), (0.22f, 1.33f), (0.13f, 1.66f), (0, 1.65f));
        kit.Turned(Rust.Flat, default, (0.222f, 1.29f), (0.222f, 1.345f));
        kit.Knob(Brass, new(0, 1.67f, 0));
    }

    private static void ArcLamp(ModelKit kit)
    {
        kit.Slab(Marble, new(-0.33f, 0, 0), new(0.24f, 0.3f, 0.24f));
        // Eight points on half an ellipse about (-0.03, 1.62). The first, at angle 0, is (-0.33,
        // 1.62), straight above the base, so the pole rises upright. The last, at 7 * 0.42 = 2.94
        // radians, is about (0.264, 1.70), which lies inside the top of the copper shade at x =
        // 0.265.
        var arc =
            from i in Enumerable.Range(0, 8)
            select new Vector3(-0.03f - (0.3f * MathF.Cos(i * 0.42f)), 1.62f + (0.4f * MathF.Sin(i * 0.42f)), 0);
        kit.Rod(Chrome, 0.014f, [new(-0.33f, 0.28f, 0), .. arc]);
        kit.Turned(Copper, new(0.265f, 1.52f, 0), (0.19f, 0), (0.17f, 0.1f), (0.1f, 0.17f), (0, 0.2f));
        kit.Ball(new(0.265f, 1.52f, 0), new Vector3(0.175f, 0.06f, 0.175f), Shade);
    }

    private static void CoatStand(ModelKit kit)
    {
        kit.Turned(Walnut, default, (0.18f, 0), (0.17f, 0.03f), (0.025f, 0.08f), (0.022f, 1.75f), (0, 1.78f));
        foreach (var _ in kit.Round(4))
            kit.Rod(Brass, 0.01f, new(0, 1.52f, 0), new(0, 1.53f, 0.12f), new(0, 1.62f, 0.17f));
        // The hat runs from 1.7 to 1.85, so the post, which ends at 1.78, stays hidden in its
        // crown.
        kit.Turned(Palette.Yellow, new(0, 1.7f, 0), (0, 0), (0.165f, 0), (0.125f, 0.025f), (0.11f, 0.09f), (0.06f, 0.14f), (0, 0.15f));
        kit.Cushion(Palette.Orange, new(0, 0.8f, 0.11f), new(0.3f, 0.74f, 0.14f));
        kit.Slab(Linen, new(0, 1.02f, 0.11f), new(0.305f, 0.028f, 0.145f));
        foreach (var _ in kit.BothSides())
            kit.Rod(Palette.Orange.Darker(0.9f), 0.045f, new(0.12f, 1.45f, 0.11f), new(0.18f, 0.92f, 0.13f));
        kit.Cushion(Navy, new(0, 1, -0.12f), new(0.1f, 0.56f, 0.05f));
    }

    private static void TallMirror(ModelKit kit)
    {
        kit.Rod(Walnut, 0.018f, new(-0.36f, 0.14f, 0), new(0.36f, 0.14f, 0));
        foreach (var _ in kit.BothSides())
        {
            kit.Slab(Walnut, new(0.36f, 0, 0), new(0.05f, 0.06f, 0.42f));
            kit.Drum(Walnut, new(0.36f, 0, 0), 0.025f, 1.08f);
            kit.Knob(Brass, new(0.35f, 1.06f, 0), 0.04f);
        }
        // The frame, glass and streak below lean back together. The feet and posts above are drawn
        // first because they must stay upright.
        using var tilted = kit.At(0, 0.24f, 0.1f, pitch: -7);
        kit.Plate(Walnut, Facing.Front, 0.04f, 0.01f, Arch(0.31f, 0));
        using (kit.At(0, 0, 0.02f))
            kit.Plate(Mirror.Flat, Facing.Front, 0.008f, 0, Arch(0.26f, 0.05f));
        kit.Panel(Linen.Flat, 0, new(-0.2f, 0.7f, 0.026f), new(0.2f, 1.1f, 0.026f), new(0.2f, 1.19f, 0.026f), new(-0.2f, 0.79f, 0.026f));

        // Two bottom corners, then nine points of a half circle about (0, 1.25), from the right
        // side over the top to the left. The outline therefore goes round once and closes down the
        // left side. The glass uses a radius and foot that are 0.05 further in than the frame's,
        // which leaves an even border.
        static Vector2[] Arch(float radius, float foot) =>
            [
                new(-radius, foot),
                new(radius, foot),
                .. from i in Enumerable.Range(0, 9)
                select new Vector2(radius * MathF.Cos(i * MathF.PI / 8), 1.25f + (radius * MathF.Sin(i * MathF.PI / 8))),
            ];
    }

    private static void Easel(ModelKit kit)
    {
        kit.Rod(Pine, 0.018f, new(0, 0.005f, -0.21f), new(0, 1.55f, -0.04f));
        // The back leg is drawn before this tilt. The front legs, ledge and canvas share it, so
        // the canvas stays flat against the legs.
        using var _ = kit.At(0, 0.005f, 0.17f, pitch: -7);
        foreach (var side in kit.BothSides())
            kit.Rod(Pine, 0.02f, new(0.33f, 0, 0), new(0.04f, 1.7f, 0));
        kit.Slab(Pine, new(0, 0.74f, 0.05f), new(0.84f, 0.035f, 0.1f));
        kit.Slab(Brass, new(0, 0.775f, 0.035f), new(0.88f, 0.66f, 0.028f));
        // The picture is placed by its centre: the canvas starts at 0.775 and is 0.66 high, which
        // gives 1.105.
        using (kit.At(0, 1.105f, 0.051f))
            MotelFurniture.Landscape(kit, 0.8f, 0.58f, "#EE8F5A", glow: 0);
    }

    private static void FloorVase(ModelKit kit)
    {
        var glaze = Navy with { Gloss = 0.7f };
        kit.Turned(glaze, default, (0.09f, 0), (0.17f, 0.22f), (0.19f, 0.42f), (0.14f, 0.58f), (0.06f, 0.68f), (0.09f, 0.78f), (0, 0.74f));
        kit.Turned(Enamel.Flat, default, (0.182f, 0.3f), (0.193f, 0.4f));
        // Each stem leans outwards in its own direction. The lean cycles through 5, 9 and 13
        // degrees and the length through 0.55, 0.75 and 0.65, so neighbours differ. Stems start at
        // 0.72, below the vase's closed top at 0.74, which hides their ends.
        foreach (var i in kit.Round(7))
        {
            using var _ = kit.At(0, 0.72f, 0.01f, pitch: 5 + (i % 3 * 4));
            var length = 0.55f + (i * 2 % 3 * 0.1f);
            kit.Rod(Pine, 0.005f, default, new(0, length, 0));
            kit.Ball(new(0, length, 0), new Vector3(0.028f, 0.14f, 0.028f), Cream.Flat, 3);
        }
    }

    private static void LongClock(ModelKit kit)
    {
        kit.Slab(Walnut, default, new(0.44f, 0.46f, 0.34f));
        kit.Diamond(Oak, new(0, 0.24f, 0.173f), 0.24f, 0.3f);
        kit.Slab(Walnut, new(0, 0.45f, -0.02f), new(0.35f, 1.02f, 0.26f));
        kit.Slab(Ebony, new(0, 0.54f, 0.11f), new(0.25f, 0.88f, 0.006f));
        kit.Slab(Walnut, new(0, 1.45f, 0), new(0.44f, 0.44f, 0.34f));
        kit.Tapered(new(0, 1.95f, 0), new(0.47f, 0.13f, 0.37f), new(0.2f, 0.9f), Oak, 0.01f);
        kit.Knob(Brass, new(0, 2.04f, 0.1f), 0.035f);
        kit.Disc(Brass, new(0, 1.67f, 0.17f), 0.18f);
        kit.Disc(Linen, new(0, 1.67f, 0.175f), 0.15f);
        // One rod makes both hands, with its bend at the centre of the dial.
        kit.Rod(Ebony, 0.008f, new(-0.09f, 1.75f, 0.19f), new(0, 1.67f, 0.19f), new(0.07f, 1.71f, 0.19f));
    }

    private static void Pendulum(ModelKit kit)
    {
        // Hangs from the origin, which All places at (0, 1.42, 0.125). The bob is then at 0.68, in
        // front of the dark panel and within its height.
        kit.Rod(Brass, 0.008f, default, new(0, -0.72f, 0));
        kit.Disc(Gold, new(0, -0.74f, 0), 0.07f);
    }

    private static void Globe(ModelKit kit)
    {
        foreach (var _ in kit.Round(3))
            kit.Rod(Walnut, 0.024f, new(0, 0.01f, 0.36f), new(0, 0.2f, 0.14f), new(0, 0.42f, 0.2f), new(0, 0.78f, 0.37f));
        // The profile ends on its first pair, which closes the ring into a solid of rectangular
        // section.
        kit.Turned(Walnut, default, (0.33f, 0.77f), (0.41f, 0.77f), (0.41f, 0.81f), (0.33f, 0.81f), (0.33f, 0.77f));
        using var tilted = kit.At(0, 0.82f, 0, roll: 23);
        kit.Ball(default, 0.3f, Finish.Of("#5FA3B5", 0.4f), 10);
        kit.Rod(
            Brass,
            0.012f,
            [
                .. from i in Enumerable.Range(0, 11)
                select new Vector3(MathF.Sin(i * MathF.PI / 10), MathF.Cos(i * MathF.PI / 10), 0) * 0.325f,
            ]
        );
        // Scatters flattened patches over the sphere without random numbers. The yaw steps by 83
        // degrees and the pitch follows i * 37 % 110 - 65: -65, -28, 9, then -64 for i = 3. A
        // patch is centred at 0.255 and 0.058 deep, so it reaches 0.313 and rises just above the
        // globe's 0.3.
        for (var i = 0; i < 9; i++)
            using (kit.At(0, 0, 0, yaw: i * 83, pitch: (i * 37 % 110) - 65))
                kit.Ball(new(0, 0, 0.255f), new Vector3(0.13f, 0.11f, 0.058f), (i % 2 == 0 ? Pine : Lime).Flat, 5, 0.2f, i);
    }

    private static void FirstBarrel(ModelKit kit)
    {
        BarrelModel.Build(kit);
        // The board starts at this height, and the bottle and cup stand on it at 0.92.
        const float top = 0.88f;
        kit.Cylinder(new(0, top, 0), new(0, top + 0.04f, 0), 0.42f, Oak, 20);
        kit.Bottle(Mustard, new(-0.08f, top + 0.04f, -0.05f));
        kit.Cup(Red, new(0.15f, top + 0.04f, 0.1f));
    }

    private static void PumpJack(ModelKit kit)
    {
        kit.Slab(Walnut, default, new(0.84f, 0.68f, 0.38f));
        kit.Slab(Marble, new(0, 0.68f, 0), new(0.92f, 0.04f, 0.43f));
        kit.Slab(Brass, new(0, 0.46f, 0.19f), new(0.3f, 0.1f, 0.008f));
        // Moves the machine onto the marble, at 0.68 + 0.04. The lattice is 0.44 high, so its top
        // is at 1.16, the pivot that All gives for the beam. Change either height and that pivot
        // has to change with it.
        using var _ = kit.At(0, 0.72f, 0);
        kit.Slab(Iron, default, new(0.74f, 0.025f, 0.22f));
        kit.Lattice(Palette.Teal, 0.2f, 0.04f, 0.44f, 2, 0.01f);
        kit.Slab(Palette.Teal, new(-0.26f, 0.02f, 0), new(0.14f, 0.13f, 0.1f));
        kit.Disc(Red, new(-0.26f, 0.13f, 0.055f), 0.085f, 0.02f);
        kit.Drum(Brass, new(0.34f, 0.02f, 0), 0.025f, 0.1f);
        kit.Drum(Chrome, new(0.34f, 0.1f, 0), 0.006f, 0.32f);
    }

    private static void PumpBeam(ModelKit kit)
    {
        // Drawn about its pivot at the origin, because the swing turns the model around that
        // point. The rod at the end hangs down to about y = 0.88 in the whole piece, next to the
        // red disc.
        kit.Box(default, new(0.6f, 0.045f, 0.04f), Palette.Yellow, 0);
        kit.Plate(
            Red,
            Facing.Front,
            0.055f,
            0,
            new(0.24f, 0.02f),
            new(0.31f, 0.11f),
            new(0.355f, 0.03f),
            new(0.35f, -0.07f),
            new(0.32f, -0.13f)
        );
        kit.Rod(Iron, 0.008f, new(-0.28f, 0, 0.03f), new(-0.27f, -0.28f, 0.04f));
    }
}
