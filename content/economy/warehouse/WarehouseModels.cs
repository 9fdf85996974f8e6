/*
 * Holds the models, solids and signs for the yards of both warehouses, with the measures that
 * other code needs to place triggers on them. Each Prop joins a recipe, which names a Build
 * method, with the solids and lights that belong to it. The Build methods draw into a ModelKit,
 * whose loops shift or turn the origin for each pass, so one set of coordinates serves for many
 * copies. Board, Rack and Goods are shared pieces. Solids and signs are written apart from the
 * drawing, so a change of shape has to be made in both.
 */
namespace Quarnby.Content;

/// <summary>What stands in the yards of both warehouses.</summary>
internal static class WarehouseModels
{
    /// <summary>
    /// The size between the middles of the painted lines. The loading bay's trigger is made from
    /// the same two numbers, so paint and trigger change together.
    /// </summary>
    public const float BayLength = 22,
        BayWidth = 8;
    private const int ShedBays = 4;
    /// <summary>
    /// The width follows from the bays: 4 × 5.5 = 22. Posts, racks, lamps and solids are derived
    /// from it, but the shed's board and sign have widths of their own.
    /// </summary>
    private const float ShedPitch = 5.5f,
        ShedWidth = ShedBays * ShedPitch,
        ShedDepth = 7,
        ShedHeight = 4.6f,
        DockHeight = 0.2f;
    private const float HutWidth = 5,
        HutHeight = 2.8f,
        HutDepth = 3.6f;

    /// <summary>Before the hut's window.</summary>
    public static readonly Vector3 CounterAt = new(0.8f, 0, (HutDepth / 2) + 0.5f);

    private static readonly Finish Green = Finish.Of("#3E8E5A", 0.35f),
        Sheet = Finish.Of("#A9BDB8", 0.2f),
        Card = Finish.Of("#B98D5B");
    /// <summary>
    /// Static fields are set in the order in which they are written. Wide has to stay above Shed,
    /// and CounterAt above Hut, or the props would be built from values not yet set.
    /// </summary>
    private static readonly Baking Wide = new()
    {
        Reach = 2.5f,
        LongestEdge = 3,
        SwitchAt = [28, 70, 190],
    };

    /// <summary>Open in front, with racks along its back.</summary>
    public static readonly Prop Shed = new(ModelRecipe.Make("warehouse shed", BuildShed, Wide), [.. ShedSolids()])
    {
        Layer = "Buildings",
        Light = LampLight.Street with { Position = new(0, ShedHeight - 0.3f, 1.5f), Height = ShedHeight, Halo = 0 },
        Signs = [new("unlock_name_resourcewarehouse", new(0, ShedHeight + 0.85f, (ShedDepth / 2) + 0.77f), 9.4f, 1.3f)],
    };

    /// <summary>
    /// Has no sign of its own. HutNamed makes a copy with one, so both yards use the same model
    /// under different words, and this one stays unchanged.
    /// </summary>
    public static readonly Prop Hut = new(ModelRecipe.Make("storekeeper's hut", BuildHut), Prop.Upright(HutWidth, HutHeight, HutDepth))
    {
        Layer = "Buildings",
        Light = LampLight.Street with { Position = CounterAt with { Y = 2.4f }, Height = 2.4f, Radius = 6, Halo = 0 },
    };

    public static readonly Prop BayMarkings = new(
        ModelRecipe.Make("loading bay", BuildBay, Baking.Floating with { Levels = 1, LongestEdge = 8 })
    )
    {
        // The paint is only 0.02 thick and lies on the ground, so a shadow would add nothing to
        // see.
        CastsShadow = false,
    };

    /// <summary>Slabs for a bay on open ground.</summary>
    public static readonly Prop Apron = new(
        ModelRecipe.Make("loading apron", BuildApron, Baking.Floating with { Levels = 1, LongestEdge = 8 })
    )
    {
        CastsShadow = false,
    };

    /// <summary>
    /// The words are given twice, the second time turned by 180 degrees, so the board can be read
    /// from both sides.
    /// </summary>
    public static readonly Prop BayBoard = new(ModelRecipe.Make("loading bay board", BuildBayBoard), Prop.Upright(3, 3.2f, 0.2f))
    {
        Topples = true,
        Signs = [BayWords, BayWords.On(new(default, 180))],
    };

    public static readonly Prop Forklift = new(ModelRecipe.Make("warehouse forklift", BuildForklift), Prop.Upright(1.2f, 2.1f, 2.2f));

    /// <summary>For the eaves of a hall: on the roof, the buttons on the screen would cover it for who stands before the gates.</summary>
    public static readonly Prop NameBoard = new(ModelRecipe.Make("warehouse name board", BuildNameBoard))
    {
        Layer = "Buildings",
        Signs = [new("wh_big_name", new(0, 1.7f, 0.14f), 17, 2.2f)],
    };

    /// <summary>
    /// A new sign on each read. Being a property, it does not depend on the order of the fields. It
    /// lies 0.08 before the board's middle, just clear of the green face at 0.055.
    /// </summary>
    private static Sign BayWords => new("interact_wh_transfer", new(0, 2.5f, 0.08f), 2.7f, 1.1f) { Lines = 2 };

    /// <summary>The hut with these words on its roof.</summary>
    public static Prop HutNamed(string key) => Hut with { Signs = [new(key, new(0, HutHeight + 0.7f, (HutDepth / 2) + 0.1f), 4.3f, 0.7f)] };

    /// <summary>
    /// The solids of the shed as plain boxes; they follow the measures in BuildShed and leave the
    /// front open between the posts.
    /// </summary>
    private static IEnumerable<Bounds> ShedSolids()
    {
        yield return Prop.Upright(ShedWidth + 0.6f, DockHeight, ShedDepth + 0.6f);
        // One box for the back wall and the racks: it reaches from z -3.55 to -1.85, while the
        // shelves end at -2.0.
        yield return Prop.Standing(0, -(ShedDepth / 2) + 0.8f, ShedWidth, ShedHeight, 1.7f);
        // One more post than there are bays, hence <=: with 4 bays they stand at x -11, -5.5, 0,
        // 5.5 and 11.
        for (var i = 0; i <= ShedBays; i++)
            yield return Prop.Standing((i * ShedPitch) - (ShedWidth / 2), ShedDepth / 2, 0.3f, ShedHeight, 0.3f);
        // The side walls are 5 deep around z -1, from -3.5 to 1.5, so the last 2 before the front
        // posts stay open.
        foreach (var side in (float[])[-1, 1])
            yield return Prop.Standing(side * ShedWidth / 2, -1, 0.2f, ShedHeight, ShedDepth - 2);
        // Given by its two corners, unlike the others: the space under the roof, from 4.6 up to 6.
        yield return new(new(-ShedWidth / 2, ShedHeight, -ShedDepth / 2), new(ShedWidth / 2, ShedHeight + 1.4f, ShedDepth / 2));
    }

    private static void BuildShed(ModelKit kit)
    {
        const float front = ShedDepth / 2,
            half = ShedWidth / 2;
        // Blocks grow up from their base. This one starts 0.5 below the ground, so no gap shows on
        // uneven ground, and its top is at DockHeight.
        kit.Block(new(0, -0.5f, 0), new(ShedWidth + 0.6f, 0.5f + DockHeight, ShedDepth + 0.6f), Palette.Concrete, 0.03f);
        kit.Block(new(0, 0, -front), new(ShedWidth, ShedHeight, 0.16f), Sheet, 0);
        foreach (var _ in kit.BothSides())
            kit.Block(new(half, 0, -1), new(0.14f, ShedHeight, ShedDepth - 2), Sheet, 0);
        // Row starts with no shift and adds one step for each pass, so the posts begin at the left
        // corner. The yellow block is wider than the post and wraps its lowest 1.2.
        foreach (var _ in kit.Row(ShedBays + 1, new(ShedPitch, 0, 0)))
        {
            kit.Block(new(-half, 0, front), new(0.26f, ShedHeight, 0.26f), Green, 0.02f);
            kit.Block(new(-half, 0, -front), new(0.26f, ShedHeight, 0.3f), Green, 0.02f);
            kit.Block(new(-half, 0, front), new(0.34f, 1.2f, 0.34f), Palette.Yellow, 0.03f);
        }
        kit.Box(new(0, ShedHeight - 0.1f, front), new(ShedWidth, 0.4f, 0.2f), Green, 0.02f);
        HouseParts.GabledRoof(kit, new(0, ShedHeight, 0), ShedWidth + 0.2f, ShedDepth + 0.3f, 1.3f, HouseParts.Slate, Sheet);
        Board(kit, new(0, ShedHeight + 0.85f, front + 0.7f), 10, 1.5f);
        // The middle of a bay lies half a pitch from its left post: -11 + 2.75 = -8.25 for the
        // first, then 5.5 further each time. The rack is raised by DockHeight to stand on the
        // floor.
        foreach (var bay in kit.Row(ShedBays, new(ShedPitch, 0, 0)))
        {
            kit.Box(new(-half + (ShedPitch / 2), ShedHeight - 0.1f, 1), new(1.6f, 0.1f, 0.25f), Palette.Lit.Flat, 0);
            using (kit.At(-half + (ShedPitch / 2), DockHeight, -front + 0.9f))
                Rack(kit, bay);
        }
    }

    /// <summary>
    /// Draws one rack around the current origin. The bay number, 0 to 3, chooses both the goods and
    /// the gaps, so the racks differ but come out the same each time.
    /// </summary>
    private static void Rack(ModelKit kit, int bay)
    {
        const float half = 2.3f;
        foreach (var _ in kit.BothSides())
        foreach (var z in (float[])[-0.55f, 0.55f])
            kit.Block(new(half, 0, z), new(0.1f, 3.9f, 0.1f), Palette.Blue, 0);
        // The shelves are 1.3 apart and 0.12 thick, which leaves 1.18 between them. The tallest
        // goods, the barrels, reach 0.96 with their pallet.
        foreach (var shelf in kit.Row(3, new(0, 1.3f, 0)))
        {
            kit.Box(new(0, 0.12f, 0), new(2 * half, 0.12f, 1.2f), Palette.Orange, 0);
            // The remainder leaves some places empty: bay 0 on shelf 1 gives 3, 4, 5, so place 0
            // stays free. The top shelf carries boxes except at place bay % 3, which keeps the
            // bay's own goods. The height of 0.18 is the upper face of the shelf.
            foreach (var place in kit.Row(3, new(1.45f, 0, 0)))
                if (((bay * 5) + (shelf * 3) + place) % 7 != 3)
                    using (kit.At(-1.45f, 0.18f, 0))
                        Goods(kit, shelf == 2 && place != bay % 3 ? 4 : bay);
        }
    }

    /// <summary>On a pallet: barrels, planks, stone, metal or boxes.</summary>
    private static void Goods(ModelKit kit, int kind)
    {
        const float pallet = 0.1f;
        kit.Block(default, new(1.25f, pallet, 1), Palette.Wood.Darker(0.8f), 0);
        switch (kind)
        {
            case 0:
                foreach (var _ in kit.BothSides())
                {
                    kit.Cylinder(new(0.31f, pallet, 0.15f), new(0.31f, pallet + 0.86f, 0.15f), 0.28f, Palette.Blue, 10, 0.02f);
                    foreach (var y in (float[])[0.37f, 0.66f])
                        kit.Cylinder(new(0.31f, y, 0.15f), new(0.31f, y + 0.03f, 0.15f), 0.295f, Palette.Blue.Darker(0.8f), 10, 0);
                }
                break;
            case 1:
                // Five layers 0.14 apart and 0.11 thick, so a dark joint shows between them. Odd
                // layers are shifted by 0.04, and the shade repeats after three: 1, 0.93, 0.86.
                foreach (var row in kit.Row(5, new(0, 0.14f, 0)))
                    kit.Block(new(row % 2 * 0.04f, pallet, 0), new(1.25f, 0.11f, 0.9f), Palette.Wood.Darker(1 - (row % 3 * 0.07f)), 0);
                break;
            case 2:
                // Three stones below and two above. The upper row starts half a step further in,
                // at -0.2 instead of -0.4, so each of its stones lies over a joint.
                foreach (var row in kit.Row(2, new(0, 0.32f, 0)))
                foreach (var _ in kit.Row(3 - row, new(0.4f, 0, 0)))
                    kit.Block(new(-0.4f + (row * 0.2f), pallet, 0), new(0.37f, 0.3f, 0.9f), Palette.Plinth, 0.02f);
                break;
            case 3:
                // Bars in rows of 4, 3 and 2. Each row starts 0.145 further in, half of the step
                // of 0.29, which keeps the pile centred.
                foreach (var row in kit.Row(3, new(0, 0.16f, 0)))
                foreach (var _ in kit.Row(4 - row, new(0.29f, 0, 0)))
                    kit.Block(new(-0.435f + (row * 0.145f), pallet, 0), new(0.25f, 0.15f, 0.95f), Palette.Steel, 0.02f);
                break;
            // Takes kind 4, which the top shelves and the forklift ask for, and any other number.
            default:
                kit.Block(new(-0.3f, pallet, 0), new(0.58f, 0.75f, 0.85f), Card, 0.015f);
                kit.Block(new(0.32f, pallet, 0.05f), new(0.56f, 0.5f, 0.75f), Card.Darker(0.9f), 0.015f);
                break;
        }
    }

    private static void BuildHut(ModelKit kit)
    {
        const float front = HutDepth / 2;
        HouseParts.Walls(kit, default, new(HutWidth, HutHeight, HutDepth), Palette.Cream with { Gloss = 0.1f });
        // The roof reaches 0.25 past the back wall but 0.85 past the front, where it covers the
        // counter.
        kit.Box(new(0, HutHeight + 0.1f, 0.3f), new(HutWidth + 0.5f, 0.22f, HutDepth + 1.1f), Green, 0.04f);
        Board(kit, new(0, HutHeight + 0.7f, front + 0.03f), 4.6f, 0.8f);
        HouseParts.Door(kit, new(-1.5f, 0.1f, front), Green);
        // Window, ledge, lamp and counter trigger share CounterAt.X, so moving that one value
        // moves them together. The door at -1.5 must stay clear of the window, whose left edge is
        // at -0.3.
        kit.Window(new(CounterAt.X, 1.65f, front), 2.2f, 1.1f, HouseParts.Frame, Palette.Glass with { Glow = 0.85f }, columns: 2);
        kit.Box(new(CounterAt.X, 1, front + 0.2f), new(2.5f, 0.06f, 0.42f), Palette.Wood, 0.015f);
        foreach (var _ in kit.BothSides())
            using (kit.At(HutWidth / 2, 0, 0, yaw: 90))
                HouseParts.Window(kit, new(0, 1.7f, 0), room: 0, width: 1.4f, height: 1);
    }

    private static void BuildBay(ModelKit kit)
    {
        var paint = (Palette.Yellow with { Gloss = 0.05f }).Flat;
        // Draws one long and one short side, then the same again after half a turn, which closes
        // the rectangle.
        foreach (var _ in kit.Round(2))
        {
            // Longer than the bay by one width of the stroke, so the corners are filled: both
            // strokes end at 11.125.
            kit.Box(new(0, 0, BayWidth / 2), new(BayLength + 0.25f, 0.02f, 0.25f), paint, 0);
            kit.Box(new(BayLength / 2, 0, 0), new(0.25f, 0.02f, BayWidth), paint, 0);
            // Slanted strokes inside the long side, starting at x -10.2 and ending with the one
            // from 9.3 to 10.1, within the end line at 11. They are slightly thinner than the
            // border.
            foreach (var i in kit.Row(14, new(1.5f, 0, 0)))
                kit.Beam(new(-10.2f, 0, (BayWidth / 2) - 0.9f), new(-9.4f, 0, (BayWidth / 2) - 0.1f), 0.22f, 0.018f, paint, 0);
        }
    }

    private static void BuildApron(ModelKit kit)
    {
        const float slab = 4;
        // Eight by three slabs of 4 cover 32 by 12, centred on the origin; the first lies at -14,
        // -4. Each is 0.06 short of its step, which leaves the joints.
        foreach (var row in kit.Row(3, new(0, 0, slab)))
        foreach (var i in kit.Row(8, new(slab, 0, 0)))
        {
            // The remainder gives four shades from 0.72 to 0.795. One step along a row changes it
            // by 1 and one step across by 3, so slabs that share a side never have the same shade.
            var concrete = Palette.Concrete.Darker(0.72f + (((i * 5) + (row * 3)) % 4 * 0.025f));
            kit.Box(new(-3.5f * slab, -0.05f, -slab), new(slab - 0.06f, 0.1f, slab - 0.06f), concrete.Flat, 0);
        }
    }

    private static void BuildBayBoard(ModelKit kit)
    {
        // The posts begin 0.3 below the ground and end at 2.0, behind the lower edge of the board.
        foreach (var _ in kit.BothSides())
            kit.Block(new(1.2f, -0.3f, 0), new(0.1f, 2.3f, 0.1f), Palette.DarkSteel, 0);
        Board(kit, new(0, 2.5f, 0), 3, 1.3f);
    }

    private static void BuildNameBoard(ModelKit kit)
    {
        // Four slanted struts at x -7.5, -2.5, 2.5 and 7.5 hold the board from behind.
        foreach (var _ in kit.Row(4, new(5, 0, 0)))
            kit.Beam(new(-7.5f, 0, -2.4f), new(-7.5f, 2.6f, -0.1f), 0.12f, 0.12f, Palette.DarkSteel);
        Board(kit, new(0, 1.7f, 0), 18, 2.5f);
    }

    private static void Board(ModelKit kit, Vector3 middle, float width, float height)
    {
        // Both boxes have the same middle. The white one is larger by 0.08 on each side and makes
        // the rim; the green one is deeper, so its face stands 0.015 before the white. A sign must
        // lie more than 0.055 from the middle to be seen.
        kit.Box(middle, new(width + 0.16f, height + 0.16f, 0.08f), Palette.White, 0.02f);
        kit.Box(middle, new(width, height, 0.11f), Green.Darker(0.6f).Flat, 0);
    }

    private static void BuildForklift(ModelKit kit)
    {
        kit.Block(new(0, 0.2f, 0), new(1.05f, 0.6f, 1.8f), Palette.Yellow, 0.08f);
        kit.Block(new(0, 0.3f, -0.8f), new(1.1f, 0.85f, 0.55f), Palette.DarkSteel, 0.14f);
        kit.Block(new(0, 0.8f, -0.2f), new(0.5f, 0.12f, 0.5f), Palette.Plastic, 0.04f);
        kit.Block(new(0, 0.9f, -0.44f), new(0.5f, 0.5f, 0.1f), Palette.Plastic, 0.04f);
        kit.Beam(new(0, 0.8f, 0.6f), new(0, 1.25f, 0.4f), 0.06f, 0.06f, Palette.Plastic);
        kit.Cylinder(new(0, 1.25f, 0.4f), new(0, 1.28f, 0.385f), 0.17f, Palette.Plastic, 10, 0);
        kit.Box(new(0, 2.05f, 0), new(1.05f, 0.06f, 1.25f), Palette.Yellow, 0.02f);
        foreach (var _ in kit.BothSides())
        {
            // The wheels have their axle at the height of their radius, so they touch the ground.
            // The posts above them start at 0.8 and end at 2.05, inside the roof plate.
            foreach (var z in (float[])[-0.58f, 0.58f])
            {
                kit.Cylinder(new(0.38f, 0.29f, z), new(0.6f, 0.29f, z), 0.29f, Palette.Rubber, 12, 0.04f);
                kit.Block(new(0.47f, 0.8f, z), new(0.06f, 1.25f, 0.06f), Palette.DarkSteel, 0);
            }
            kit.Block(new(0.3f, 0.1f, 1), new(0.1f, 2.2f, 0.12f), Palette.DarkSteel, 0);
            kit.Box(new(0.25f, 0.25f, 1.55f), new(0.1f, 0.04f, 1.1f), Palette.Steel, 0);
        }
        kit.Box(new(0, 2.25f, 1), new(0.7f, 0.1f, 0.12f), Palette.DarkSteel, 0);
        // Raised to 0.27, the upper face of the forks, so that the pallet rests on them.
        using (kit.At(0, 0.27f, 1.62f))
            Goods(kit, 4);
    }
}
