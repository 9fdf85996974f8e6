/*
 * Builds the meshes of a refinery line: the finished equipment, its moving or glowing pieces, and
 * the foundation shown in its place. BuildLine works in the coordinates of the line and enters
 * those of tank, valve, tap and pad through kit.At, with the places taken from RefinerySite.
 * Wheel, lamp, sight glass and liquid are models of their own, so that they can be placed, painted
 * or moved apart from the rest. RefinerySite puts them together with the same offsets, WheelHub,
 * LiquidFoot and TankRadius, so mesh and node agree only while both sides use these.
 */
using static Quarnby.Content.RefinerySite;

namespace Quarnby.Content;

/// <summary>One line of the refinery. What is painted takes the colour of its product.</summary>
internal static class RefineryLineModels
{
    /// <summary>
    /// RefinerySite also uses this, to set the sight glass against the front of the tank.
    /// </summary>
    public const float TankRadius = 2.4f;

    private const float TankHeight = 6.4f,
        GlassHeight = 4.4f;

    /// <summary>
    /// WheelHub is counted from the foot of the valve, LiquidFoot from the foot of the sight glass.
    /// </summary>
    public static readonly Vector3 WheelHub = new(0, 1.15f, 0.42f),
        LiquidFoot = new(0, 1, 0.3f);

    /// <summary>
    /// Keep this above the models. Static fields are set in the order of the text, and a builder
    /// that ran before this one was set would paint with an empty finish.
    /// </summary>
    private static readonly Finish Paint = Palette.Yellow.Painted();

    /// <summary>Tank, valve, tap and pad, and the pipe from the rack behind.</summary>
    public static readonly Model Line = ModelRecipe.Make("refinery line", BuildLine, RefineryYardModels.Equipment, vanishAt: 400);

    /// <summary>It turns about its upright axis.</summary>
    public static readonly Model Wheel = ModelRecipe.Make(
        "valve wheel",
        static kit => BuildWheel(kit, 0.36f),
        Baking.Floating,
        vanishAt: 70
    );
    /// <summary>
    /// The ball has the same centre as the glass one in ValveBody but a radius of 0.14 against
    /// 0.11, so it covers the glass when shown. It is modelled from the foot of the valve.
    /// </summary>
    public static readonly Model OpenLamp = ModelRecipe.Make(
        "valve lamp",
        static kit => kit.Ball(new(0, 1.92f, 0), 0.14f, Finish.Of("#4BE07A", 0.6f) with { Glow = 1 }),
        Baking.Floating,
        vanishAt: 90
    );
    public static readonly Model SightGlass = ModelRecipe.Make("sight glass", BuildSightGlass, Baking.Floating, vanishAt: 120);
    /// <summary>
    /// The origin is at the foot of the column, not its middle, so a change of its height scale
    /// moves the surface and leaves the foot where it is.
    /// </summary>
    public static readonly Model Liquid = ModelRecipe.Make(
        "sight glass liquid",
        static kit => kit.Cylinder(default, new(0, GlassHeight, 0), 0.16f, Paint, 10, 0),
        Baking.Floating,
        vanishAt: 120
    );
    /// <summary>
    /// Modelled about the middle of the tank, unlike Line, so its node has to stand at LineTank.
    /// </summary>
    public static readonly Model Foundation = ModelRecipe.Make("line foundation", BuildFoundation, vanishAt: 120);

    /// <summary>What stands there whether the line is built or not.</summary>
    public static readonly Prop Plinth = new(
        ModelRecipe.Make("line plinth", static kit => kit.Block(new(0, -0.4f, 0), new(5.8f, 0.7f, 5.8f), Palette.Concrete, 0.06f)),
        Prop.Upright(5.2f, TankHeight, 5.2f),
        Prop.Standing(Valve.X, Valve.Z - LineTank.Z, 0.5f, 1.8f, 0.5f),
        Prop.Standing(Tap.X, Tap.Z - LineTank.Z, 0.5f, 1.8f, 0.5f)
    );

    /// <summary>
    /// The wheel lies flat about the upright axis, and the caller tilts it. The rim's profile
    /// repeats its first point to close the ring. The radius must be above 0.035, half the width of
    /// the rim, or the inner edge would pass the axis.
    /// </summary>
    public static void BuildWheel(ModelKit kit, float radius)
    {
        kit.Lathe(
            Palette.Red,
            16,
            (radius - 0.035f, -0.03f),
            (radius + 0.035f, -0.03f),
            (radius + 0.035f, 0.03f),
            (radius - 0.035f, 0.03f),
            (radius - 0.035f, -0.03f)
        );
        kit.Cylinder(new(0, -0.3f, 0), new(0, 0.06f, 0), 0.05f, Palette.Chrome, 8);
        foreach (var _ in kit.Round(3))
            kit.Beam(default, new(radius, 0, 0), 0.05f, 0.04f, Palette.Red);
        kit.Cylinder(new(radius, 0, 0), new(radius, 0.16f, 0), 0.03f, Palette.Rubber, 6);
    }

    private static void BuildLine(ModelKit kit)
    {
        using (kit.At(LineTank))
            Tank(kit);
        // These points are counted from the line again, as the tank's kit.At has ended. The pipe
        // climbs from the rack to 7.7, crosses to the tank and ends at 6.4, which is 0.3 below the
        // peak of the lid, so no gap shows.
        kit.Tube(
            Paint,
            0.17f,
            8,
            new(0, 5.35f, RefineryYard.RackAhead + 1.2f),
            new(0, 7.7f, RefineryYard.RackAhead + 1.2f),
            new(0, 7.7f, LineTank.Z),
            new(0, TankHeight, LineTank.Z)
        );
        using (kit.At(Valve))
            ValveBody(kit);
        using (kit.At(Tap))
            TapStand(kit);
        using (kit.At(Pad))
            PadFloor(kit);
    }

    private static void Tank(ModelKit kit)
    {
        kit.Lathe(
            Palette.White,
            22,
            (TankRadius, 0.3f),
            (TankRadius, TankHeight - 0.5f),
            (TankRadius * 0.75f, TankHeight),
            (0, TankHeight + 0.3f)
        );
        kit.Lathe(Paint, 22, (TankRadius, 4.3f), (TankRadius + 0.03f, 4.3f), (TankRadius + 0.03f, 5.6f), (TankRadius, 5.6f));
        kit.Lathe(Palette.DarkSteel, 22, (TankRadius + 0.06f, 0.3f), (TankRadius + 0.06f, 0.65f), (TankRadius, 0.7f));
        kit.Lathe(Palette.Steel, 22, (TankRadius, 2.5f), (TankRadius + 0.04f, 2.52f), (TankRadius + 0.04f, 2.6f), (TankRadius, 2.62f));
        // The turn lasts to the end of the method, so whatever is added below it lands on the
        // ladder's side.
        using var side = kit.At(0, 0, 0, yaw: 80);
        foreach (var _ in kit.BothSides())
            kit.Strut(new(0.25f, 0.3f, TankRadius + 0.2f), new(0.25f, TankHeight + 0.4f, TankRadius + 0.2f), 0.06f, Palette.Yellow);
        // Level 0 alone gets the rungs; the other levels keep just the two rails. The fifteen
        // rungs run from 0.7 to 0.7 + 14 * 0.38 = 6.02.
        if (kit.Level == 0)
            foreach (var _ in kit.Row(15, new(0, 0.38f, 0)))
                kit.Strut(new(-0.25f, 0.7f, TankRadius + 0.2f), new(0.25f, 0.7f, TankRadius + 0.2f), 0.035f, Palette.Yellow);
    }

    private static void ValveBody(ModelKit kit)
    {
        kit.Block(new(0, -0.1f, 0), new(0.7f, 0.22f, 0.7f), Palette.Concrete, 0.03f);
        // Seen from the line, the pipe starts at (-1.2, 1.6, -1). That is about 2.33 from the
        // tank's axis, just inside the wall of 2.4. The pipe of TapStand starts likewise on the
        // other side, so a move of Valve, Tap or LineTank needs new first points.
        kit.Tube(Paint, 0.13f, 10, new(1.1f, 1.6f, -2.6f), new(0, 1.6f, -1.3f), new(0, 1.6f, 0), new(0, 0.1f, 0));
        kit.Ball(new(0, WheelHub.Y, 0), 0.23f, Palette.DarkSteel);
        // The ball reaches from 0.92 to 1.38, so the lower ring ends just under it and the upper
        // one begins where it stops.
        foreach (var y in (ReadOnlySpan<float>)[0.84f, 1.38f])
            kit.Cylinder(new(0, y, 0), new(0, y + 0.07f, 0), 0.24f, Palette.Steel, 12);
        kit.Cylinder(new(0, 1.7f, 0), new(0, 1.84f, 0), 0.1f, Palette.DarkSteel, 8);
        kit.Ball(new(0, 1.92f, 0), 0.11f, Palette.Glass);
    }

    private static void TapStand(ModelKit kit)
    {
        kit.Tube(Palette.Steel, 0.09f, 8, new(-1.1f, 0.8f, -2.6f), new(0, 0.8f, -1.3f), new(0, 0.8f, 0));
        kit.Block(default, new(0.55f, 1.55f, 0.42f), Paint, 0.05f);
        kit.Box(new(0, 1.12f, 0.215f), new(0.38f, 0.26f, 0.02f), Palette.Glass, 0);
        kit.Tube(Palette.Chrome, 0.05f, 8, new(0, 1.5f, 0), new(0, 1.75f, 0), new(0, 1.75f, 0.7f), new(0, 1.2f, 0.7f));
        kit.Beam(new(0, 1.8f, 0.45f), new(0.3f, 1.84f, 0.45f), 0.05f, 0.04f, Palette.Red);
        kit.Cylinder(new(0, 0, 0.7f), new(0, 0.06f, 0.7f), 0.42f, Palette.DarkSteel, 14);
    }

    private static void PadFloor(ModelKit kit)
    {
        kit.Block(new(0, -0.1f, 0), new(3, 0.14f, 3.8f), Paint.Flat, 0.01f);
        // Tiles of 0.72 at steps of 0.8 leave joints of 0.08, and a painted border of 0.34 remains
        // around them.
        foreach (var _ in kit.Row(3, new(0.8f, 0, 0)))
        foreach (var __ in kit.Row(4, new(0, 0, 0.8f)))
            kit.Block(new(-0.8f, 0, -1.2f), new(0.72f, 0.05f, 0.72f), Palette.Plinth.Flat, 0);
    }

    private static void BuildSightGlass(ModelKit kit)
    {
        var middle = LiquidFoot.Y + (GlassHeight / 2);
        kit.Box(new(0, middle, 0.04f), new(0.84f, GlassHeight + 0.3f, 0.16f), Palette.DarkSteel, 0.02f);
        kit.Box(new(0, middle, 0.125f), new(0.7f, GlassHeight, 0.02f), Finish.Of("#CFE3E6", 0.8f).Flat, 0);
        // The caps are 0.16 high and sit directly below and above the liquid's range of 1 to 5.4.
        foreach (var y in (ReadOnlySpan<float>)[LiquidFoot.Y - 0.16f, LiquidFoot.Y + GlassHeight])
            kit.Block(new(0, y, 0.28f), new(0.44f, 0.16f, 0.44f), Palette.Chrome, 0.03f);
        // Nine marks at tenths of the glass, from 1.44 to 4.96. The fifth, i == 4, is at 3.2, the
        // middle, and is drawn thicker.
        foreach (var side in kit.BothSides())
        foreach (var i in kit.Row(9, new(0, GlassHeight / 10, 0)))
            kit.Box(
                new(0.27f, LiquidFoot.Y + (GlassHeight / 10), 0.14f),
                new(0.16f, i == 4 ? 0.08f : 0.035f, 0.01f),
                Palette.DarkSteel.Flat,
                0
            );
    }

    private static void BuildFoundation(ModelKit kit)
    {
        kit.Lathe(Palette.Plinth, 18, (TankRadius, 0.3f), (TankRadius, 0.6f), (TankRadius - 0.4f, 0.6f), (TankRadius - 0.4f, 0.3f));
        // The rods stand in the middle of the ring's wall, at 2.2. The remainder of i by 3 gives
        // their tops three heights: 1.5, 1.65 and 1.8.
        foreach (var i in kit.Round(16))
            kit.Strut(new(TankRadius - 0.2f, 0.6f, 0), new(TankRadius - 0.2f, 1.5f + (i % 3 * 0.15f), 0), 0.04f, Finish.Of("#8A5230"));
        foreach (var _ in kit.Round(4))
        {
            kit.Block(new(2.7f, 0.3f, 2.7f), new(0.08f, 1.1f, 0.08f), Palette.Wood);
            // Nine boards of 0.6 span -2.7 to 2.7, from post to post. With an odd number, both
            // ends are red.
            foreach (var i in kit.Row(9, new(0.6f, 0, 0)))
                kit.Box(new(-2.4f, 1.25f, 2.7f), new(0.6f, 0.1f, 0.01f), (i % 2 == 0 ? Palette.Red : Palette.White).Flat, 0);
        }
        // The subtraction turns places within the line into places seen from the tank: the valve's
        // stub stands at (-2.3, 0, 4.6).
        foreach (var stub in (ReadOnlySpan<Vector3>)[Valve - LineTank, Tap - LineTank])
            kit.Cylinder(stub, stub + new Vector3(0, 0.9f, 0), 0.16f, Palette.Steel, 10);
    }
}
