/*
 * Models the smelter and fits out its yard. Furnish adds the fixed works and loose props, then the
 * fire, the flywheel, the smoke and the sparks, which follow the machine's work. BuildWorks draws
 * the hearth over the belt, and furnace, chimney and hall each about an origin of its own. The
 * ducts, heaps and stacks that join or surround them are placed from the process point. The
 * collision boxes in Works are given by hand and have to follow any change to the shapes.
 */
namespace Quarnby.Content;

/// <summary>A brick furnace over the belt, before its casting hall and chimney.</summary>
internal static class SmelterModel
{
    private const float HallWidth = 15,
        HallDepth = 6.5f,
        HallHeight = 4.8f,
        ChimneyHeight = 15;

    /// <summary>
    /// HallAt has to come before BoardAt, which reads it. The board's z is -7.75 + 3.25 + 0.6 =
    /// -3.9, so it hangs 0.6 before the hall's front wall.
    /// </summary>
    private static readonly Vector3 HallAt = new(4, 0, -7.75f),
        FurnaceAt = new(0, 0, -2.5f),
        ChimneyAt = new(-5.6f, 0, -6.5f),
        MouthAt = new(0, 1.85f, 0.66f),
        BoardAt = new(6.6f, HallHeight + 0.9f, HallAt.Z + (HallDepth / 2) + 0.6f),
        OreAt = new(-14, 0, -3.5f),
        CoalAt = new(-12, 0, -9.5f);

    private static readonly Finish Brick = Finish.Of("#9C6650"),
        Soot = Finish.Of("#2A2422"),
        Ore = Finish.Of("#8A5A44");

    private static readonly Prop Works = new(
        ModelRecipe.Make("smelter", BuildWorks, MachineParts.House),
        Prop.Standing(HallAt.X, HallAt.Z, HallWidth, HallHeight + 1.5f, HallDepth),
        Prop.Standing(FurnaceAt.X, FurnaceAt.Z, 3.6f, 6, 3.8f),
        Prop.Standing(ChimneyAt.X, ChimneyAt.Z, 2.4f, ChimneyHeight, 2.4f),
        Prop.Standing(-2.9f, -2.4f, 2, 2, 1.6f),
        Prop.Standing(OreAt.X, OreAt.Z, 4.2f, 1.5f, 4.2f),
        Prop.Standing(CoalAt.X, CoalAt.Z, 3.2f, 1.1f, 3.2f),
        Prop.Standing(12.2f, -2.4f, 3.4f, 0.9f, 1.2f)
    )
    {
        Layer = "Buildings",
        Light = MachineParts.Light(new(3, 3.6f, -1)),
        Signs = [MachineParts.Name("ws_smelter_title", BoardAt)],
    };

    /// <summary>
    /// Kept apart from Works because Glowing hangs it below the node that shows only while the
    /// machine works. The sooty arch behind it belongs to the house and remains when the fire is
    /// out.
    /// </summary>
    private static readonly Model Fire = ModelRecipe.Make("furnace fire", BuildFire, Baking.Floating with { Levels = 1 });

    public static void Furnish(MachineYard yard)
    {
        yard.Add(Works);
        yard.Add(WorkModels.Gas, 3.2f, -4);
        yard.Add(WorkModels.Wheelbarrow, -10.2f, -2, 250);
        yard.Add(WorkModels.Crates, 14, -7, 80);
        yard.Glowing(Fire, MouthAt);
        // Turns just clear of the drum drawn in BuildWorks: the drum ends at z = -1.7, and the hub
        // begins at -1.55 - 0.12 = -1.67.
        yard.Turning(MachineParts.Flywheel, new(-2.9f, 1.15f, -1.55f), 1.8f);
        // At 5 puffs a second, each living 6 seconds, about 30 hang in the air. Gravity below zero
        // lets them drift upward.
        yard.GivingOff(
            ChimneyAt with
            {
                Y = ChimneyHeight,
            },
            static smoke =>
            {
                (smoke.Rate, smoke.Life, smoke.Size) = (5, 6, 1.1f);
                (smoke.Speed, smoke.Growth, smoke.Gravity) = (1.8f, 4, -0.03f);
                smoke.Color = new(0.3f, 0.29f, 0.3f, 0.5f);
            }
        );
        yard.GivingOff(
            MouthAt + new Vector3(0, 0.25f, 0.05f),
            static sparks =>
            {
                (sparks.Rate, sparks.Life, sparks.Size) = (36, 0.9f, 0.12f);
                (sparks.Speed, sparks.Spread, sparks.Gravity) = (2.6f, 40, 0.7f);
                (sparks.Color, sparks.IsBright, sparks.Growth) = (new(1, 0.72f, 0.3f), true, 0.4f);
            },
            lean: 40
        );
    }

    private static void BuildWorks(ModelKit kit)
    {
        Hearth(kit);
        // Each scope moves the kit's origin and puts it back at its end, so what follows is
        // measured from the process point again.
        using (kit.At(FurnaceAt))
            Furnace(kit);
        using (kit.At(ChimneyAt))
            Chimney(kit);
        using (kit.At(HallAt))
            Hall(kit);
        MachineParts.NameBoard(kit, BoardAt, Palette.DarkSteel);
        // Both ends are buried, the first in the furnace's cap, the last in the middle of the
        // chimney, so no open end of the duct shows.
        kit.Tube(
            Palette.DarkSteel,
            0.42f,
            10,
            FurnaceAt with
            {
                Y = 6.2f,
            },
            FurnaceAt with
            {
                Y = 7.8f,
            },
            new(-1, 8.5f, -3.2f),
            ChimneyAt with
            {
                Y = 8.5f,
            }
        );
        kit.Cylinder(new(-2.9f, 1.15f, -3.1f), new(-2.9f, 1.15f, -1.7f), 0.9f, Palette.Teal, 16, 0.08f);
        kit.Block(new(-2.9f, 0, -2.4f), new(1.5f, 0.5f, 1.3f), Palette.DarkSteel);
        kit.Tube(Palette.Teal, 0.26f, 8, new(-2.9f, 1.8f, -2.4f), new(-2.9f, 2.7f, -2.4f), new(-1.3f, 2.7f, -2.4f));
        MachineParts.Heap(kit, OreAt, 3.1f, Ore, 0.4f);
        MachineParts.Heap(kit, CoalAt, 2.4f, Soot.Darker(1.3f), 0.25f);
        // Stacks of 5 and 3 layers. The higher one ends at 0.14 + 5 * 0.15 = 0.89, within the 0.9
        // of their common collision box.
        foreach (var i in kit.Row(2, new(1.8f, 0, 0)))
            MachineParts.Stack(kit, new(11.3f, 0, -2.4f), 5 - (2 * i), 0.15f, Palette.Steel);
    }

    /// <summary>The part that straddles the belt, with the mouth.</summary>
    private static void Hearth(ModelKit kit)
    {
        ConveyorModel.Housing(kit, Brick);
        kit.Block(new(0, 1.62f, -0.3f), new(1.7f, 1.2f, 1.9f), Brick, 0.04f);
        kit.Tapered(new(0, 3.22f, -0.3f), new(1.9f, 0.8f, 2.1f), new(0.5f, 0.4f), Palette.DarkSteel, 0.03f, new(0, -0.6f));
        // The mouth lies at z = 0.66, a hair before the hearth's face at -0.3 + 0.95 = 0.65.
        using var at = kit.At(MouthAt);
        // The arches get smaller and thicker from frame to soot to the two of the fire: 0.06,
        // 0.08, 0.1 and 0.12. Each so stands out before the last, and no two faces share a plane
        // and flicker.
        kit.Plate(Palette.Plinth, Facing.Front, 0.06f, 0, Arch(0.68f, -0.1f));
        kit.Plate(Soot.Flat, Facing.Front, 0.08f, 0, Arch(0.52f, 0));
        foreach (var i in kit.Row(5, new(0.19f, 0, 0)))
            kit.Rock(new(-0.38f, 0.03f, 0.05f), new(0.12f, 0.1f + (i % 2 * 0.05f), 0.06f), Finish.Of("#B8401E") with { Glow = 0.7f }, i);
    }

    private static void BuildFire(ModelKit kit)
    {
        kit.Plate(Finish.Of("#FF6A1E").Flat with { Glow = 1 }, Facing.Front, 0.1f, 0, Arch(0.51f, 0));
        kit.Plate(Finish.Of("#FFD060").Flat with { Glow = 1 }, Facing.Front, 0.12f, 0, Arch(0.3f, 0));
    }

    /// <summary>
    /// Goes from the right end of the sill over the top to the left end, in eleven points. The half
    /// circle is centred at 0.22 and has a point each 22.5 degrees: radius 0.52 starts at (0.52,
    /// 0.22), peaks at (0, 0.74) and ends at (-0.52, 0.22).
    /// </summary>
    private static Vector2[] Arch(float radius, float sill) =>
        [
            new(radius, sill),
            .. Enumerable
                .Range(0, 9)
                .Select(i => new Vector2(radius * MathF.Cos(i * MathF.PI / 8), 0.22f + (radius * MathF.Sin(i * MathF.PI / 8)))),
            new(-radius, sill),
        ];

    private static void Furnace(ModelKit kit)
    {
        kit.Block(default, new(3.7f, 0.6f, 3.7f), Palette.Plinth);
        foreach (var course in kit.Row(12, new(0, 0.42f, 0)))
        {
            // Widest at course 3 with 1.75, narrowing both ways: 1.555 at the bottom course, 1.23
            // at the top one.
            var radius = 1.75f - (MathF.Abs(course - 3) * 0.065f);
            kit.Cylinder(
                new(0, 0.6f, 0),
                new(0, 1.02f, 0),
                radius,
                Brick.Darker(1 - (course * 5 % 3 * 0.06f) - (course * 0.012f)),
                12,
                0.02f
            );
            // Iron bands go round courses 1, 4, 7 and 10 and stand out by 0.05.
            if (course % 3 == 1)
                kit.Cylinder(new(0, 0.72f, 0), new(0, 0.88f, 0), radius + 0.05f, Palette.DarkSteel, 12, 0);
        }
        // Starts at 5.6, a little below the end of the twelve courses at 0.6 + 12 * 0.42 = 5.64,
        // so the joint stays closed.
        kit.Cylinder(new(0, 5.6f, 0), new(0, 6.6f, 0), 1.35f, Palette.DarkSteel, 12, 0.02f, 0.45f);
    }

    private static void Chimney(ModelKit kit)
    {
        kit.Block(default, new(2.4f, 2.4f, 2.4f), Brick.Darker(0.9f), 0.05f);
        kit.Block(new(0, 2.4f, 0), new(2.6f, 0.2f, 2.6f), Palette.Plinth);
        kit.Cylinder(new(0, 2.6f, 0), new(0, ChimneyHeight, 0), 1, Brick, 12, 0, 0.62f);
        // The shaft narrows from 1 to 0.62 over 12.4, about 0.031 for each unit of height. The
        // bands shrink at the same rate and so stand out by nearly 0.05 at every height; a new
        // taper needs a new factor here.
        foreach (var y in (float[])[5.5f, 8.5f, 11.5f])
            kit.Cylinder(new(0, y, 0), new(0, y + 0.2f, 0), 1.13f - (y * 0.031f), Palette.DarkSteel, 12, 0);
        kit.Cylinder(new(0, ChimneyHeight - 0.7f, 0), new(0, ChimneyHeight + 0.05f, 0), 0.76f, Soot, 12, 0.05f);
    }

    private static void Hall(ModelKit kit)
    {
        const float front = HallDepth / 2;
        HouseParts.Walls(kit, default, new(HallWidth, HallHeight, HallDepth), Brick);
        HouseParts.GabledRoof(kit, new(0, HallHeight, 0), HallWidth, HallDepth, 1.7f, HouseParts.Slate, Brick);
        // Six piers at steps of 14.6 / 5 = 2.92, from -7.3 to 7.3. The middles of the bays are
        // therefore multiples of 2.92, which the windows and the door below rely on.
        foreach (var _ in kit.Row(6, new((HallWidth - 0.4f) / 5, 0, 0)))
            kit.Block(new(0.2f - (HallWidth / 2), 0, 0), new(0.5f, HallHeight, HallDepth + 0.3f), Brick.Darker(0.85f));
        // Windows fill the bays on both sides of the door at 2.92; the two left bays, toward
        // furnace and chimney, stay blank.
        foreach (var x in (float[])[0, 5.84f])
            HouseParts.Window(kit, new(x, 2.9f, front), 0, 1.6f, 2);
        kit.Block(new(2.92f, 0, front), new(2.2f, 3.2f, 0.12f), Palette.Teal.Darker(0.8f));
        kit.Block(new(2.92f, 0, front + 0.06f), new(0.05f, 3.2f, 0.03f), Palette.DarkSteel.Flat, 0);
        kit.Box(new(2.92f, 3.55f, front + 0.15f), new(0.7f, 0.1f, 0.25f), Palette.Lit.Flat, 0);
        // Half a turn brings the back wall to the front, so the same z serves for it, and all five
        // bays get a window.
        using var back = kit.At(0, 0, 0, yaw: 180);
        foreach (var _ in kit.Row(5, new(2.92f, 0, 0)))
            HouseParts.Window(kit, new(-5.84f, 2.9f, front), 0, 1.6f, 2);
    }
}
