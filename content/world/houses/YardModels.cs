/*
 * Builds the ready-made yards that go round a house, plus a shed and vegetable beds that can stand
 * alone. Yard makes each one by joining a fence with a builder for the inside, and it adds the
 * fence's solids to those listed for the contents. Shapes come from the Build methods but solids
 * from bounds written by hand, so moving a thing means changing both. The street lies toward +z
 * and the rear toward -z. Builders read kit.Level, where 0 is the finest, and leave out small
 * parts at higher levels.
 */
namespace Quarnby.Content;

/// <summary>What people have behind and before their houses. The yard's middle is that of its house.</summary>
internal static class YardModels
{
    /// <summary>
    /// Front and Rear are z positions, not lengths: the yard is Front - Rear = 18 long and reaches
    /// 7.7 to either side.
    /// </summary>
    public const float Width = 15.4f,
        Front = 6,
        Rear = -12;

    /// <summary>How far below the house the ground may lie: all that stands in the yard reaches down there.</summary>
    public const float Depth = 1.3f;

    /// <summary>Where the fence ends on both sides of the way in.</summary>
    private const float Gate = 5.2f;

    /// <summary>
    /// Must stay above All. Static fields are set in the order they are written, and Yard reads
    /// Light while All is being filled; so is Grey, as the finish of a fence.
    /// </summary>
    private static readonly Baking Light = new()
    {
        LongestEdge = 4,
        SwitchAt = [14, 34, 90],
        DropShare = 0.8f,
    };
    private static readonly Finish Grey = Finish.Of("#9C8E7B"),
        Earth = Finish.Of("#7A5B40"),
        Cabbage = Finish.Of("#7FA052");

    public static readonly Prop Shed = new(ModelRecipe.Make("shed", static kit => BuildShed(kit), Light), Prop.Upright(3.4f, 2.6f, 2.6f));
    public static readonly Prop Beds = new(ModelRecipe.Make("vegetable beds", static kit => BuildBeds(kit, 3), Light))
    {
        Layer = "PropsSmall",
    };

    public static readonly Prop[] All =
    [
        Yard(
            "yard with beds",
            HouseParts.Frame,
            static kit =>
            {
                using (kit.At(5, 0, -9.6f))
                    BuildShed(kit);
                // The beds go on from here toward the rear, at z -8, -9.5 and -11, each 1 deep.
                // Together they cover -7.5 to -11.5, hence the solid's middle at -9.5 and its
                // depth of 4.
                using (kit.At(-3.4f, 0, -8))
                    BuildBeds(kit, 3);
            },
            Prop.Standing(5, -9.6f, 3.4f, 2.6f, 2.6f),
            Prop.Standing(-3.4f, -9.5f, 4.2f, 0.16f, 4)
        ),
        Yard(
            "yard with washing",
            Grey,
            static kit =>
            {
                // The quarter turn swaps the shed's footprint, so its solid is 2.6 by 3.4 instead
                // of 3.4 by 2.6.
                using (kit.At(-5, 0, -9.4f, yaw: 90))
                    BuildShed(kit);
                BuildWashing(kit);
                BuildWood(kit);
            },
            Prop.Standing(-5, -9.4f, 2.6f, 2.6f, 3.4f),
            Prop.Standing(4.8f, -11, 2.7f, 1.2f, 0.8f)
        ),
        Yard(
            "yard with a glass house",
            Finish.Of("#6F8F90"),
            static kit =>
            {
                BuildGlassHouse(kit);
                // Turned, the row runs toward -x: beds at x 4 and 2.5, each 1 wide, cover 2 to
                // 4.5. That gives the solid's middle of 3.25 and its width of 2.5.
                using (kit.At(4, 0, -8, yaw: 90))
                    BuildBeds(kit, 2);
            },
            Prop.Standing(-4, -9, 4.2f, 2.2f, 3),
            Prop.Standing(3.25f, -8, 2.5f, 0.16f, 4.2f)
        ),
    ];

    /// <summary>
    /// The bounds in solids are in the yard's own coordinates and must match what inside builds, as
    /// nothing here derives one from the other.
    /// </summary>
    private static Prop Yard(string name, Finish fence, Action<ModelKit> inside, params Bounds[] solids) =>
        new(
            ModelRecipe.Make(
                name,
                kit =>
                {
                    BuildFence(kit, fence);
                    inside(kit);
                },
                Light,
                vanishAt: 200
            ),
            [.. solids, .. FenceSolids()]
        )
        {
            Layer = "Buildings",
        };

    private static IEnumerable<Bounds> FenceSolids()
    {
        const float half = Width / 2,
            thick = 0.15f,
            high = 1.1f;
        yield return Prop.Standing(0, Rear, Width, high, thick);
        // An array rather than a span, because an iterator cannot keep a span across a yield.
        foreach (var side in (float[])[-1, 1])
        {
            yield return Prop.Standing(side * half, (Front + Rear) / 2, thick, high, Front - Rear);
            // Each front piece fills the 2.5 between the gate at 5.2 and the corner at 7.7, so its
            // middle is at 6.45. The 10.4 between the pieces stays open.
            yield return Prop.Standing(side * (half + Gate) / 2, Front, half - Gate, high, thick);
        }
    }

    /// <summary>Open toward the street, with a short piece at each corner. Its posts reach into the ground.</summary>
    private static void BuildFence(ModelKit kit, Finish finish)
    {
        const float half = Width / 2;
        // The field counts keep the posts about equally far apart: 15.4 / 6 and 18 / 7 both give
        // 2.57, and the short front pieces are one field of 2.5.
        Run(kit, finish, new(-half, 0, Rear), new(half, 0, Rear), 6);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            Run(kit, finish, new(side * half, 0, Rear), new(side * half, 0, Front), 7);
            Run(kit, finish, new(side * half, 0, Front), new(side * Gate, 0, Front), 1);
        }
    }

    /// <summary>
    /// Draws one straight piece of fence. Both ends are given at height 0; boards and posts find
    /// their own heights from there.
    /// </summary>
    private static void Run(ModelKit kit, Finish finish, Vector3 from, Vector3 to, int fields)
    {
        if (kit.Level > 1)
        {
            // From afar four wider boards stand in for six, and the posts are dropped. The lowest
            // still lie below 0, so that no gap opens where the ground falls away.
            foreach (var y in (ReadOnlySpan<float>)[-1.1f, -0.5f, 0.15f, 0.8f])
                kit.Beam(from + new Vector3(0, y, 0), to + new Vector3(0, y, 0), 0.05f, 0.32f, finish, 0);
            return;
        }
        // Runs to fields inclusive, since a piece with n fields needs n + 1 posts. Each starts at
        // -Depth and ends 1.15 above the yard.
        for (var i = 0; i <= fields; i++)
            kit.Block(Vector3.Lerp(from, to, (float)i / fields) with { Y = -Depth }, new(0.11f, Depth + 1.15f, 0.11f), finish, 0.01f);
        foreach (var y in (ReadOnlySpan<float>)[-1, -0.6f, -0.2f, 0.2f, 0.55f, 0.9f])
            kit.Beam(from + new Vector3(0, y, 0), to + new Vector3(0, y, 0), 0.04f, 0.22f, finish, 0);
    }

    private static void BuildShed(ModelKit kit)
    {
        kit.Block(new(0, -Depth, 0), new(3.4f, Depth + 2.1f, 2.6f), Palette.Wood, 0.03f);
        // The roof falls toward the door side, from 2.6 at the rear to 2.05 in front, and juts out
        // past the walls all round.
        kit.Beam(new(0, 2.05f, 1.6f), new(0, 2.6f, -1.5f), 3.8f, 0.1f, HouseParts.Slate, 0.02f);
        kit.Box(new(0.6f, 0.95f, 1.31f), new(1, 1.85f, 0.06f), Grey, 0.02f);
        kit.Box(new(-0.9f, 1.2f, 1.31f), new(0.7f, 0.6f, 0.05f), Palette.Glass, 0);
        // Row moves the kit by one step per turn, so the same box lands at x -1.6, -1.2 and so on
        // to 1.6 without using i.
        if (kit.Level == 0)
            foreach (var i in kit.Row(9, new(0.4f, 0, 0)))
                kit.Box(new(-1.6f, 1, 1.3f), new(0.03f, 2, 0.03f), Earth.Flat, 0);
    }

    private static void BuildBeds(ModelKit kit, int beds)
    {
        foreach (var bed in kit.Row(beds, new(0, 0, -1.5f)))
        {
            kit.Block(new(0, -Depth, 0), new(4.2f, Depth + 0.16f, 1), Earth, 0.04f);
            // The index picks the crop: bed 0 has cabbages, bed 1 tall plants, bed 2 orange balls.
            // A call with two beds thus gets no orange ones. Seven plants, 0.58 apart, span -1.74
            // to 1.74.
            if (kit.Level < 2)
                foreach (var i in kit.Row(7, new(0.58f, 0, 0)))
                    if (bed == 1)
                        kit.Cylinder(new(-1.74f, 0.1f, 0), new(-1.74f, 0.8f, 0), 0.2f, Cabbage.Darker(0.85f), 6, 0, 0.05f);
                    else
                        kit.Ball(new(-1.74f, 0.24f, 0), 0.2f, bed == 0 ? Cabbage : Finish.Of("#D07A34"), 3);
        }
    }

    private static void BuildWashing(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
            kit.Block(new(2.6f, -Depth, -7), new(0.1f, Depth + 2, 0.1f), Palette.Steel, 0);
        kit.Strut(new(-2.6f, 1.9f, -7), new(2.6f, 1.9f, -7), 0.02f, Palette.DarkSteel);
        ReadOnlySpan<Finish> cloth = [HouseParts.Frame, Finish.Of("#C8452F"), Finish.Of("#55768A"), HouseParts.Frame, Finish.Of("#E8A92E")];
        // Five cloths hang 1 apart from x -2 to 2, between posts at 2.6. The with makes a changed
        // copy, so HouseParts.Frame itself gets no sway.
        for (var i = 0; i < cloth.Length; i++)
            kit.Box(new(-2 + i, 1.45f, -7), new(0.7f, i % 2 == 0 ? 0.9f : 0.7f, 0.03f), cloth[i] with { Sway = 0.7f }, 0);
    }

    private static void BuildWood(ModelKit kit)
    {
        kit.Block(new(4.8f, -Depth, -11), new(2.7f, Depth, 0.8f), Grey, 0);
        // Rows hold 8, 7, 8 and 7 logs. Odd rows shift by 0.17, half the spacing, so that logs lie
        // in the hollows below. The top is at 0.16 + 3 * 0.29 + 0.17 = 1.2, the height of the
        // solid. The level test sits in the loop's condition, so coarse levels get no logs.
        for (var row = 0; row < 4 && kit.Level < 2; row++)
        for (var i = 0; i < 8 - (row % 2); i++)
            kit.Cylinder(
                new(3.6f + (i * 0.34f) + (row % 2 * 0.17f), 0.16f + (row * 0.29f), -11.4f),
                new(3.6f + (i * 0.34f) + (row % 2 * 0.17f), 0.16f + (row * 0.29f), -10.6f),
                0.17f,
                i % 3 == 0 ? Earth : Palette.Wood,
                7,
                0
            );
    }

    private static void BuildGlassHouse(ModelKit kit)
    {
        // Without braces the using lasts to the end of the method, so all below is measured from
        // (-4, -9).
        using var _ = kit.At(-4, 0, -9);
        kit.Block(new(0, -Depth, 0), new(4.2f, Depth + 0.4f, 3), Palette.Plinth, 0.03f);
        var pane = Finish.Of("#9DB8B0", 0.9f);
        kit.Block(new(0, 0.4f, 0), new(4, 1.4f, 2.8f), pane, 0);
        kit.Tapered(new(0, 2.2f, 0), new(4, 0.8f, 2.8f), new(1, 0.05f), pane, 0);
        foreach (var i in kit.Row(5, new(1, 0, 0)))
        foreach (var side in kit.Round(2))
        {
            // Round's half turn flips x, so the second side starts from +2 to land on -2 as well.
            // The bars of both long sides then run from -2 to 2.
            kit.Box(new(side == 0 ? -2 : 2, 1.1f, 1.41f), new(0.07f, 1.4f, 0.05f), HouseParts.Frame.Flat, 0);
            kit.Strut(new(side == 0 ? -2 : 2, 1.8f, 1.42f), new(side == 0 ? -2 : 2, 2.62f, 0), 0.05f, HouseParts.Frame.Flat);
        }
    }
}
