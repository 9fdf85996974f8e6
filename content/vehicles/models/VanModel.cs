/*
 * Describes and draws a van made of two curved hulls in front of `Bulkhead` and a box of flat
 * walls behind it. `Vehicle` lists the colliders, lamps, hold and seat, and `Build` draws the
 * hulls and furniture, then `Cab`, `Body` with its `Partition`, and `Chassis`. Both halves share
 * the constants, `Hatch`, `Panes` and the two lamp sets, which keeps glass, lights and walls in
 * line. The static fields depend on those above them, so their order matters.
 */
namespace Quarnby.Content;

/// <summary>The quick little van for the town: six barrels in a body whose rear doors are folded back.</summary>
public static class VanModel
{
    private const float FrontAxle = 1.6f,
        RearAxle = -1.62f,
        Floor = 0.66f,
        Sill = 0.9f,
        Roof = 2.12f,
        Rear = -2.6f,
        Bulkhead = 0.1f,
        HalfWidth = 0.95f;

    private static readonly Finish Paint = Finish.Of("#4FA39B").Painted();

    private static readonly Hull Front = new()
    {
        Top = [(Bulkhead, 1.1f), (1.45f, 1.1f), (2.2f, 0.99f), (2.5f, 0.84f)],
        Bottom = [(Bulkhead, 0.4f), (2.1f, 0.36f), (2.5f, 0.42f)],
        Plan = [(Bulkhead, HalfWidth), (1.9f, 0.94f), (2.3f, 0.88f), (2.5f, 0.78f)],
        Lean = [(0.42f, 0.05f), (0.6f, 0), (0.9f, 0), (1.1f, 0.03f)],
        Arches = [(FrontAxle, 0.38f, 0.45f)],
    };

    /// <summary>
    /// Starts at 0.98, below the front hull's flat top at 1.1, so the two overlap and leave no gap.
    /// </summary>
    private static readonly Hull Cabin = new()
    {
        Top = [(Bulkhead, 2.04f), (0.2f, Roof), (0.62f, Roof), (0.78f, 2.04f), (1.72f, 1)],
        Bottom = [(Bulkhead, 0.98f)],
        Plan = [(Bulkhead, 0.92f), (1.72f, 0.88f)],
        Lean = [(1.1f, 0), (2.12f, 0.1f)],
        Bevel = 0.06f,
    };

    /// <summary>In the wall behind the seats, for the driver to be seen through the open doors.</summary>
    private static readonly Bounds Hatch = new(new(-0.68f, 1.3f, Bulkhead), new(0.68f, 1.9f, Bulkhead));

    /// <summary>
    /// The hatch's corners begin at the right and run the opposite way round from
    /// `VehicleParts.Rectangle`, which faces forward, so this pane faces back into the hold.
    /// </summary>
    private static readonly Panes Panes = new()
    {
        Middle =
        [
            Cabin.TopWindow(0.84f, 1.58f, 0.93f),
            [Hatch.Min with { X = Hatch.Max.X }, Hatch.Min, Hatch.Max with { X = Hatch.Min.X }, Hatch.Max],
        ],
        Right = [Cabin.SideWindow((0.3f, 1.2f), (1.34f, 1.2f), (0.76f, 1.9f), (0.34f, 1.9f))],
    };

    /// <summary>
    /// Its top has to equal the flat part of `Front`'s top, 1.1 between `Bulkhead` and 1.45,
    /// because `OpenBody` lays the opening in that surface.
    /// </summary>
    private static readonly Bounds Room = new(new(-0.8f, 0.5f, 0.2f), new(0.8f, 1.1f, 1.4f));
    private static readonly NoseLamps NoseLamps = new(new(0.62f, 0.76f, 2.42f), new(0.28f, 0.17f), new(0.62f, 0.5f, 2.52f));
    private static readonly TailLamps TailLamps = new(new(0.88f, 1.16f, Rear));

    /// <summary>
    /// The hold's collider is a floor, two side walls and a roof; `hasRear: false` leaves the back
    /// open for goods. The barrels stand at x -0.37 and 0.37 in rows at z -0.32, -1 and -1.68.
    /// </summary>
    public static readonly VehicleModel Vehicle = new()
    {
        Name = "van_town",
        Body = ModelRecipe.Make("van_town", Build),
        FactoryColor = Paint.Color,
        Glass = VehicleParts.Glass("van_town-glass", Panes),
        Axles = [new(FrontAxle, 1.64f, WheelModel.Van, Steers: true, Drives: true), new(RearAxle, 1.64f, WheelModel.Van)],
        Solids =
        [
            VehicleParts.Solid(1.88f, 0.4f, 1.1f, Bulkhead, 2.5f),
            VehicleParts.Solid(1.7f, 1.1f, 2.1f, Bulkhead, 0.8f),
            VehicleParts.Solid(1.88f, 0.4f, Floor, Rear, Bulkhead),
            .. VehicleParts.Walls(1.88f, Floor, Roof - 0.1f, Rear, Bulkhead, hasRear: false),
            VehicleParts.Solid(1.88f, Roof - 0.1f, Roof, Rear, Bulkhead),
        ],
        Hold = new(new(-0.94f, Floor, Rear), new(0.94f, Roof, Bulkhead)),
        Lamps = [.. NoseLamps.Lamps, .. TailLamps.Lamps],
        Seat = new(-0.42f, 0.98f, 0.46f),
        Exit = new(-1.7f, 0, 0.8f),
        SteeringWheel = SteeringWheelModel.Car,
        SteeringWheelAt = new(-0.42f, 1.26f, 0.96f),
        Bumpers = [VehicleParts.Solid(1.8f, 0.35f, 0.61f, 2.36f, 2.6f), VehicleParts.Solid(1.9f, 0.37f, 0.55f, -2.75f, -2.54f)],
        Bonnet = new("van_town", Front, Paint, 1.7f, 2.42f, 0.86f),
        Exhausts = [new(0.55f, 0.3f, Rear)],
        CargoPlaces = [.. VehicleParts.Places(2, 3, 0.74f, new(0, Floor, -0.32f), 0.68f)],
    };

    private static void Build(ModelKit kit)
    {
        kit.OpenBody(Front, Paint, Room);
        kit.Cabin(Cabin, Paint, VehicleParts.Lining, Palette.Glass, Panes);
        // Reads `Vehicle`, whose own initialiser hands `Build` to the recipe. `Build` may
        // therefore run only after that initialiser has finished, or `Vehicle` is still null here.
        kit.Furnish(Vehicle.Seat, Vehicle.SteeringWheelAt, 0.78f, 1.42f);
        Cab(kit);
        Body(kit);
        Chassis(kit);
    }

    private static void Cab(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
        {
            // The door's outline as (z, y) points. Its front edge leans forward only above the
            // wheel opening, whose rear edge is near z 1.17 at this height of 0.5.
            kit.SideLine(Front, VehicleParts.Gap, 0.022f, (0.24f, 1.06f), (0.24f, 0.5f), (1.1f, 0.5f), (1.18f, 0.9f), (1.4f, 1.06f));
            kit.DoorHandle(Front, 0.38f, 0.98f);
        }
        kit.ArchLips(Front, 0, Palette.Plastic, lowest: 0.44f);
        kit.Mirrors(new(0.88f, 1.24f, 1.28f), new(0.17f, 0.24f, 0.1f), Palette.Plastic);
        kit.Box(new(0, 0.78f, 2.46f), new(0.86f, 0.13f, 0.06f), Palette.Plastic, 0.02f);
        // The bumper spans 0.37 to 0.59 in height and 2.38 to 2.54 in z, wholly inside the first
        // box of `Bumpers`. If it outgrows that box, it no longer comes off.
        kit.Tapered(new(0, 0.48f, 2.46f), new(1.7f, 0.22f, 0.16f), new(0.97f, 0.8f), Palette.Plastic, 0.05f);
        NoseLamps.Build(kit, Palette.Plastic);
        kit.NumberPlate(new(0, 0.5f, 2.55f));
    }

    private static void Body(ModelKit kit)
    {
        const float wall = 0.05f;
        var (middle, length) = ((Rear + Bulkhead) / 2, Bulkhead - Rear);
        // Goes up at the rear, forward along the top and down at the bulkhead; `Arch` then leads
        // back over the wheel, from front to rear. Another order would make the outline cross
        // itself.
        Vector2[] sill =
        [
            new(Rear, 0.46f),
            new(Rear, Sill + 0.03f),
            new(Bulkhead, Sill + 0.03f),
            new(Bulkhead, 0.42f),
            .. VehicleParts.Arch(RearAxle, 0.4f, 0.46f),
        ];
        kit.Box(new(0, Floor - 0.05f, middle), new(1.84f, 0.1f, length), Palette.Wood.Darker(0.8f), 0.01f);
        Partition(kit, wall);
        kit.Tapered(new(0, Roof - 0.01f, middle), new(1.86f, 0.1f, length), new(0.93f, 0.99f), Paint, 0.04f);
        foreach (var _ in kit.BothSides())
        {
            // Reaches from 0.92 to 2.1, so it overlaps the sill's top at 0.93 and the roof's
            // underside at 2.06.
            kit.Box(new(HalfWidth - (wall / 2), (Sill + Roof) / 2, middle), new(wall, Roof - Sill - 0.04f, length), Paint, 0.015f);
            using (kit.At(HalfWidth - (wall / 2), 0, 0))
                kit.Plate(Paint, Facing.Side, wall, 0, sill);
            kit.Box(new(HalfWidth + 0.006f, 1.42f, -1.06f), new(0.012f, 0.2f, 2), Palette.Cream, 0);
            // Covers the wheel opening from inside the hold: it is 1 long and 0.92 high at its
            // top, against an opening 0.92 long that peaks at 0.86.
            kit.Box(new(0.75f, Floor + 0.08f, RearAxle), new(0.3f, 0.36f, 1), Palette.Plastic, 0.04f);
            // The doors lie folded back against the sides.
            kit.Box(new(HalfWidth + 0.04f, 1.42f, Rear + 0.46f), new(0.045f, 1.16f, 0.82f), Paint, 0.02f);
            kit.Box(new(HalfWidth + 0.065f, 1.66f, Rear + 0.46f), new(0.01f, 0.42f, 0.56f), Palette.Glass, 0);
        }
        // The walls are flat, so the width is the same everywhere. Position and radius repeat
        // those given to `Arch` in the sill, and `ArchLips` mirrors by itself, hence its place
        // outside the loop.
        kit.ArchLips(Palette.Plastic, 0.035f, RearAxle, 0.4f, 0.46f, 0.44f, static (_, _) => HalfWidth + 0.005f);
        TailLamps.Build(kit);
    }

    private static void Partition(ModelKit kit, float thickness)
    {
        const float half = 0.9f,
            z = Bulkhead - 0.03f;
        // What remains beside the hatch: 0.9 - 0.68 = 0.22 on each side. The blocks stand on the y
        // they are given, so the four of them frame exactly the pane's opening.
        var post = half - Hatch.Max.X;
        kit.Block(new(0, Floor, z), new(half * 2, Hatch.Min.Y - Floor, thickness), VehicleParts.Lining, 0);
        kit.Block(new(0, Hatch.Max.Y, z), new(half * 2, Roof - Hatch.Max.Y, thickness), VehicleParts.Lining, 0);
        foreach (var _ in kit.BothSides())
            kit.Block(new(half - (post / 2), Hatch.Min.Y, z), new(post, Hatch.Size.Y, thickness), VehicleParts.Lining, 0);
    }

    private static void Chassis(ModelKit kit)
    {
        kit.Box(new(0, 0.42f, -1), new(1.3f, 0.18f, 3.1f), VehicleParts.Underside, 0.02f);
        // Its rear face is at `Rear` - 0.1, where the number plate sits. Both fit inside the
        // second box of `Bumpers` and come off together.
        kit.Box(new(0, 0.46f, Rear - 0.03f), new(1.8f, 0.16f, 0.14f), Palette.Plastic, 0.03f);
        kit.NumberPlate(new(0, 0.46f, Rear - 0.1f), facesRear: true);
    }
}
