/*
 * Models for the city hall's square and yard, made from simple solids in metres. The static props
 * join a build method, run with a ModelKit, to the upright bodies and the signs that belong to it,
 * so a measure changed in one must be changed in the other. From the way the parts meet, Block
 * takes the middle of its foot and Box its centre. Row and BothSides move the kit on between
 * passes, which is why loop bodies repeat the same position. The fronts look towards positive z.
 */
using static Quarnby.Content.BuildingParts;

namespace Quarnby.Content;

/// <summary>What stands on the city hall's square and in its yard, in the town's teal and gold.</summary>
internal static class CityHallModels
{
    /// <summary>
    /// Shared with CityHallYard, which places the door point by the store's depth and the stack by
    /// the height of the rack's floor.
    /// </summary>
    public const float StoreDepth = 7,
        RackFloor = 0.12f;
    private const float StoreWidth = 24,
        StoreHeight = 5.2f,
        DoorWidth = 4.4f,
        DoorHeight = 3.8f;

    private static readonly Finish Stone = Finish.Of("#E3D6BE"),
        Oak = Finish.Of("#6B4630", 0.3f);

    /// <summary>
    /// The sign lies 0.2 before the wall. The navy board behind it ends at 0.05 + 0.12 = 0.17, so
    /// the lettering floats 0.03 clear of it.
    /// </summary>
    public static readonly Prop Store = Part("city store", BuildStore, Prop.Upright(StoreWidth, StoreHeight, StoreDepth))
        .LitAt(new(0, 4, (StoreDepth / 2) + 0.6f)) with
    {
        Signs = [new("city_sign_yard", new(0, 4.55f, (StoreDepth / 2) + 0.2f), 8.4f, 0.72f)],
    };

    /// <summary>With one shelf, for the two layers of <see cref="CityHallStack"/>.</summary>
    public static readonly Prop Rack = new(ModelRecipe.Make("city rack", BuildRack), Prop.Upright(4.8f, 1.6f, 3.9f));

    /// <summary>
    /// The body is that of the desk, 1.1 high; the scale and the awning reach beyond it.
    /// </summary>
    public static readonly Prop Counter = new(ModelRecipe.Make("city counter", BuildCounter), Prop.Upright(2.8f, 1.1f, 0.7f));

    /// <summary>
    /// Two bodies, one for the board at z -0.7 and one for the desk at z 0.6. Between them, from
    /// -0.6 to 0.3, stays a gap in which CityHallPlot places a worker.
    /// </summary>
    public static readonly Prop NoticeBoard = new Prop(
        ModelRecipe.Make("city notice board", BuildNoticeBoard),
        Prop.Standing(0, -0.7f, 3.6f, 3, 0.2f),
        Prop.Standing(0, 0.6f, 2.8f, 1.1f, 0.6f)
    )
    {
        Signs = [new("city_sign_orders", new(0, 2.72f, -0.58f), 3.1f, 0.36f)],
    }.LitAt(new(0, 2.9f, 0.2f));

    /// <summary>It points to the right.</summary>
    public static readonly Prop Signpost = new(ModelRecipe.Make("city signpost", BuildSignpost), Prop.Upright(0.2f, 2.8f, 0.2f))
    {
        Topples = true,
        Signs = [new("city_sign_yard", new(0.1f, 2.5f, 0.13f), 2.1f, 0.36f)],
    };

    /// <summary>
    /// The lambda is needed because the shared fountain also takes a position, here the origin.
    /// </summary>
    public static readonly Prop Fountain = new(
        ModelRecipe.Make("city fountain", static kit => BuildingParts.Fountain(kit, default)),
        Prop.Round(1.7f, 1.5f)
    );

    private static void BuildStore(ModelKit kit)
    {
        const float front = StoreDepth / 2;
        Walls(kit, new(StoreWidth, StoreHeight, StoreDepth), Stone);
        kit.Box(new(0, StoreHeight, 0), new(StoreWidth + 0.6f, 0.35f, StoreDepth + 0.6f), HouseParts.Frame, 0.04f);
        // The roof's foot is at 5.2 + 1.05 - 0.9 = 5.35, a little under the slab's top at 5.375,
        // so no gap shows between them.
        kit.Tapered(
            new(0, StoreHeight + 1.05f, 0),
            new(StoreWidth + 0.4f, 1.8f, StoreDepth + 0.4f),
            new(0.75f, 0.05f),
            HouseParts.Slate,
            0.04f
        );
        // The board spans 4.1 to 5.0 in height: above the door posts, which end at 4.0, and below
        // the wall's top at 5.2.
        kit.Box(new(0, 4.55f, front + 0.05f), new(9, 0.9f, 0.24f), Navy, 0);
        // Positions are written for positive x and the kit repeats them on the other side.
        foreach (var side in kit.BothSides())
        {
            kit.Block(new((StoreWidth / 2) - 0.3f, 0, front), new(0.6f, StoreHeight, 0.3f), HouseParts.Frame, 0.03f);
            kit.Block(new((DoorWidth / 2) + 0.15f, 0, front), new(0.3f, DoorHeight + 0.2f, 0.34f), Palette.Yellow, 0.03f);
            // Three windows at x 4.8, 7.4 and 10, between the door post, which ends at 2.5, and
            // the corner pillar, which begins at 11.4.
            foreach (var i in kit.Row(3, new(2.6f, 0, 0)))
                HouseParts.Window(kit, new(4.8f, 3.3f, front), i + side, 1.5f, 1);
            // The turn makes the end wall the front, so the window lies at z 0 of the turned
            // frame. Leaving the using block restores the frame for the next pass.
            using (kit.At(StoreWidth / 2, 0, 0, yaw: 90))
                HouseParts.Window(kit, new(0, 2.6f, 0), side, 1.8f, 1.4f);
        }
        using (kit.At(0, 0, 0, yaw: 180))
            HouseParts.Rear(kit, new(0, 0, front), StoreWidth - 0.6f, StoreHeight - 0.2f, HouseParts.Frame);
        // The roller door stands half open, on the dark of the store.
        kit.Block(new(0, 0, front + 0.06f), new(DoorWidth, DoorHeight, 0.08f), Finish.Of("#17191C").Flat, 0);
        // Five slats from 2.6 upward in steps of 0.26, the last at 3.64. At 0.24 high they leave
        // joints of 0.02 and an opening of 2.48 beneath.
        foreach (var _ in kit.Row(5, new(0, 0.26f, 0)))
            kit.Box(new(0, 2.6f, front + 0.12f), new(DoorWidth, 0.24f, 0.08f), Palette.Teal, 0.02f);
        kit.Cylinder(
            new(-DoorWidth / 2, DoorHeight, front + 0.2f),
            new(DoorWidth / 2, DoorHeight, front + 0.2f),
            0.22f,
            Palette.Steel,
            10,
            0
        );
    }

    private static void BuildRack(ModelKit kit)
    {
        // The shelf is at 0.98, where the yellow beams end. The slats below reach from 0.965 to
        // 1.015, so they rest slightly sunk in the beams. Four rows with two slats each give
        // eight.
        const float shelf = RackFloor + 0.86f;
        kit.Block(default, new(4.8f, RackFloor + 0.04f, 3.9f), Palette.Wood, 0.02f);
        foreach (var _ in kit.BothSides())
        {
            foreach (var z in (ReadOnlySpan<float>)[-1.88f, 1.88f])
                kit.Block(new(2.33f, 0, z), new(0.1f, 1.7f, 0.1f), Palette.Teal, 0.01f);
            kit.Box(new(2.33f, shelf - 0.05f, 0), new(0.08f, 0.1f, 3.8f), Palette.Yellow, 0.01f);
        }
        // Slats, so that the lower layer is seen from above too.
        foreach (var _ in kit.Row(4, new(0, 0, 0.9f)))
        foreach (var z in (ReadOnlySpan<float>)[-0.16f, 0.16f])
            kit.Box(new(0, shelf + 0.01f, z - 1.35f), new(4.66f, 0.05f, 0.07f), Palette.Steel, 0);
    }

    private static void BuildCounter(ModelKit kit)
    {
        Desk(kit);
        // The scale stands on the desk's top at 1.1: a plate, a post behind it and a round dial.
        kit.Block(new(-0.8f, 1.1f, 0), new(0.6f, 0.07f, 0.5f), Palette.Steel, 0.01f);
        kit.Block(new(-0.8f, 1.1f, -0.27f), new(0.06f, 0.4f, 0.05f), Palette.DarkSteel, 0);
        kit.Cylinder(new(-0.8f, 1.58f, -0.3f), new(-0.8f, 1.58f, -0.22f), 0.14f, Palette.White, 12, 0.01f);
        // The awning starts 1.4 behind the counter. With the counter at z -2.6 in the yard that is
        // z -4, the store's front wall, so moving either one alone tears them apart.
        Awning(kit, new(0, 2.75f, -1.4f), 1.9f);
    }

    private static void BuildNoticeBoard(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
            kit.Block(new(1.75f, 0, -0.7f), new(0.14f, 3.2f, 0.14f), Oak, 0.02f);
        kit.Box(new(0, 1.75f, -0.7f), new(3.4f, 1.45f, 0.08f), Finish.Of("#B98D5B"), 0.01f);
        kit.Box(new(0, 2.72f, -0.67f), new(3.4f, 0.48f, 0.12f), Navy, 0);
        // Six columns from x -1.3 to 1.3 in two rows. The tilt comes from the indices and stays
        // within -3 to 3, so the board looks untidy but is the same at each build: column 2 in row
        // 1 gives 13 % 7 - 3 = 3, and as 2 + 1 divides by 3 that sheet is cream.
        foreach (var i in kit.Row(6, new(0.52f, 0, 0)))
        foreach (var line in kit.Row(2, new(0, 0.6f, 0)))
            using (kit.At(-1.3f, 1.5f, -0.65f, roll: (((i * 5) + (line * 3)) % 7) - 3))
                kit.Box(default, new(0.34f, 0.46f, 0.01f), ((i + line) % 3 == 0 ? Palette.Cream : Palette.White).Flat, 0);
        kit.Box(new(0, 3.2f, -0.6f), new(3.9f, 0.1f, 0.9f), Palette.Teal, 0.03f);
        using (kit.At(0, 0, 0.6f))
            Desk(kit);
    }

    private static void BuildSignpost(ModelKit kit)
    {
        kit.Cylinder(new(0, -0.2f, 0), new(0, 2.9f, 0), 0.05f, Palette.DarkSteel, 8, 0);
        // The shifted frame lasts to the end of the method, so the post has to be drawn before it.
        using var _ = kit.At(0, 2.5f, 0.08f);
        kit.Plate(
            Palette.Teal.Darker(0.7f),
            Facing.Front,
            0.05f,
            0,
            new(-1.1f, -0.28f),
            new(-1.1f, 0.28f),
            new(1.2f, 0.28f),
            new(1.55f, 0),
            new(1.2f, -0.28f)
        );
    }

    /// <summary>
    /// Used by the counter and the notice board. The top spans 1.02 to 1.10, which is why things
    /// laid on it start at 1.1.
    /// </summary>
    private static void Desk(ModelKit kit)
    {
        kit.Block(default, new(2.6f, 1.02f, 0.55f), Palette.Teal, 0.03f);
        kit.Box(new(0, 0.8f, 0.28f), new(2.4f, 0.07f, 0.02f), Palette.Yellow, 0);
        kit.Box(new(0, 1.06f, 0), new(2.8f, 0.08f, 0.7f), Palette.Wood, 0.02f);
        kit.Block(new(0.3f, 1.1f, 0.05f), new(0.42f, 0.03f, 0.3f), Palette.White, 0);
    }

    /// <summary>
    /// Seven stripes of 0.5 from 1.5 left of the given point to 1.5 right of it, falling by 0.35
    /// over the reach. Even stripes are teal, so both outer ones are.
    /// </summary>
    private static void Awning(ModelKit kit, Vector3 wall, float reach)
    {
        var from = wall - new Vector3(1.5f, 0, 0);
        foreach (var stripe in kit.Row(7, new(0.5f, 0, 0)))
            kit.Beam(from, from + new Vector3(0, -0.35f, reach), 0.5f, 0.05f, stripe % 2 == 0 ? Palette.Teal : HouseParts.Frame, 0);
    }
}
