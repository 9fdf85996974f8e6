/*
 * Holds the models for the entrance and the yard, each drawn by a method of its own and wrapped in
 * a Prop with its bounds. The entrance shares the height of its porch with the house's plinth, so
 * the door meets the ground floor. Its steps are worked out once in Step and used both for the
 * bounds and for the drawing. Name and IntercomAt are also read by ApartmentHouse, which places
 * the sign and the trigger by them. Where parts repeat, Row, Round or BothSides moves or mirrors
 * the kit, and the body of the loop draws the first one.
 */
namespace Quarnby.Content;

/// <summary>The house's entrance, with its origin at the foot of the front wall, and what stands in its yard.</summary>
internal static class ApartmentYardModels
{
    /// <summary>
    /// Wall is how far the brick tower stands out from the front wall, which is the origin here.
    /// What hangs beside the door starts from it.
    /// </summary>
    private const float Porch = ApartmentHouseModel.Plinth,
        PorchWidth = 4.6f,
        PorchDepth = 1.9f,
        Tread = 0.36f,
        Canopy = 3.45f,
        Wall = 0.1f;
    private const int StepCount = 3;

    /// <summary>
    /// The middle of the panel, not its foot, since Intercom draws around this point.
    /// </summary>
    public static readonly Vector3 IntercomAt = new(-1.48f, Porch + 1.4f, Wall + 0.04f);

    /// <summary>On the canopy.</summary>
    public static readonly Sign Name = new("", new(0, Canopy + 0.95f, PorchDepth + 0.32f), 4.3f, 1.15f)
    {
        IsLiteral = true,
        Lines = 2,
        SeenFrom = 160,
        Color = Color.Hex("#FFE9B8"),
    };

    private static readonly Finish Board = Finish.Of("#1F4A4E", 0.2f),
        Brass = Finish.Of("#D9B25A", 0.6f),
        Stone = Finish.Of("#F0E8DA"),
        Line = Finish.Of("#E9E3D2").Flat,
        Hall = Finish.Of("#E8C48E", 0.5f).Flat with { Glow = 0.5f };
    private static readonly Finish[] Flowers = [Finish.Of("#E0503F"), Finish.Of("#F2C23D"), Finish.Of("#F2EEE4"), Finish.Of("#C873B5")];
    /// <summary>
    /// The props below take this as a value while the fields are being set, so it has to stay above
    /// them; further down it would still be null for them.
    /// </summary>
    private static readonly Baking Near = new() { Reach = 0.8f, SwitchAt = [22, 50, 120] };

    /// <summary>
    /// The steps, one bound each, can be climbed in thirds of the porch, and the two thin bounds
    /// are the canopy's posts. The light hangs 0.05 under the lamp that BuildEntrance draws at the
    /// same z.
    /// </summary>
    public static readonly Prop Entrance = new(
        ModelRecipe.Make("entrance of the flats", BuildEntrance, Near),
        [
            .. Enumerable.Range(0, StepCount).Select(Step),
            Prop.Standing(2.1f, PorchDepth - 0.2f, 0.2f, Canopy, 0.2f),
            Prop.Standing(-2.1f, PorchDepth - 0.2f, 0.2f, Canopy, 0.2f),
        ]
    )
    {
        Layer = "Buildings",
        Light = new()
        {
            Position = new(0, Canopy - 0.15f, 1.2f),
            Height = Canopy - 0.15f,
            Light = new(1.7f, 1.15f, 0.6f),
            Radius = 10,
            Halo = 0.3f,
        },
    };

    public static readonly Prop FlowerBed = new(ModelRecipe.Make("flower bed", BuildFlowerBed, Near), Prop.Upright(5, 0.4f, 1.6f)),
        BicycleStand =
            new(ModelRecipe.Make("bicycle stand", BuildBicycleStand, Near), Prop.Upright(3, 0.9f, 1.6f)) { Layer = "PropsSmall" },
        Bins = new(ModelRecipe.Make("yard bins", BuildBins, Near), Prop.Upright(4.4f, 1.3f, 1.1f)) { Layer = "PropsSmall" },
        Bays = new(ModelRecipe.Make("parking bays", BuildBays, Near)) { CastsShadow = false };

    /// <summary>
    /// Step 0 is the porch itself, and each one below it is lower but reaches further out and to
    /// both sides, so the boxes lie inside one another. Heights are 0.45, 0.3 and 0.15, and depths
    /// 1.9, 2.26 and 2.62.
    /// </summary>
    private static Bounds Step(int fromTop)
    {
        var depth = PorchDepth + (fromTop * Tread);
        return Prop.Standing(0, depth / 2, PorchWidth + (2 * fromTop * Tread), Porch * (StepCount - fromTop) / StepCount, depth);
    }

    private static void BuildEntrance(ModelKit kit)
    {
        foreach (var step in Enumerable.Range(0, StepCount).Select(Step))
            kit.Box(step.Centre, step.Size, Palette.Concrete);
        // The path starts at 2.5, a little under the lowest step, which ends at 2.62, so no gap
        // shows between them.
        kit.Block(new(0, 0, 7), new(3.4f, 0.04f, 9), Finish.Of("#C9A98A").Flat, 0);
        kit.Block(new(0, Canopy, (PorchDepth / 2) + 0.2f), new(PorchWidth + 0.3f, 0.24f, PorchDepth + 0.4f), Stone, 0.03f);
        // The board stands on the canopy: its lower edge is 4.4 - 0.71 = 3.69, the canopy's top.
        // Its face ends at 2.19, just behind the letters at 2.22.
        kit.Box(Name.At with { Z = Name.At.Z - 0.1f }, new(PorchWidth + 0.1f, 1.42f, 0.14f), Board, 0.04f);
        kit.Cylinder(new(0, Canopy - 0.1f, 1.2f), new(0, Canopy, 1.2f), 0.25f, Palette.Lit.Flat, 10, 0.02f);
        foreach (var _ in kit.BothSides())
            kit.Block(new(2.1f, Porch, PorchDepth - 0.2f), new(0.2f, Canopy - Porch, 0.2f), Stone);
        using (kit.At(0, Porch, Wall))
            Door(kit);
        using (kit.At(IntercomAt))
            Intercom(kit);
        // The board for the neighbours' notes.
        kit.Box(new(1.5f, Porch + 1.5f, Wall + 0.02f), new(0.62f, 0.8f, 0.04f), Palette.Wood.Flat, 0.01f);
        // The notes overlap, being wider and taller than the step between them. Each therefore
        // lies 0.002 further out, or their faces would share a plane and flicker.
        foreach (var i in kit.Row(3, new(0.15f, -0.2f, 0.002f)))
            kit.Box(new(1.35f, Porch + 1.7f, Wall + 0.045f), new(0.2f, 0.26f, 0.005f), Flowers[1 + (i % 2)].Flat, 0);
    }

    private static void Door(ModelKit kit)
    {
        kit.Block(default, new(2.1f, 2.75f, 0.1f), Board, 0.02f);
        kit.Block(new(0, 2.3f, 0.03f), new(1.86f, 0.33f, 0.06f), Hall, 0);
        kit.Block(new(0, 0, 0.6f), new(1.5f, 0.015f, 0.7f), Finish.Of("#6B4A38").Flat, 0);
        // Drawn once for the right leaf and mirrored for the left, handle included.
        foreach (var _ in kit.BothSides())
        {
            kit.Block(new(0.49f, 0.42f, 0.03f), new(0.8f, 1.74f, 0.06f), Hall, 0);
            kit.Block(new(0.49f, 0.08f, 0.03f), new(0.8f, 0.24f, 0.06f), Brass.Flat, 0);
            kit.Tube(
                Brass,
                0.018f,
                5,
                new(0.15f, 0.85f, 0.05f),
                new(0.15f, 0.85f, 0.13f),
                new(0.15f, 1.4f, 0.13f),
                new(0.15f, 1.4f, 0.05f)
            );
        }
    }

    private static void Intercom(ModelKit kit)
    {
        kit.Box(default, new(0.36f, 0.62f, 0.08f), Palette.Steel, 0.015f);
        kit.Box(new(0, 0.21f, 0.04f), new(0.26f, 0.1f, 0.01f), Finish.Of("#6FE0B0").Flat with { Glow = 1 }, 0);
        foreach (var _ in kit.Row(3, new(0, 0.028f, 0)))
            kit.Box(new(0, 0.065f, 0.04f), new(0.22f, 0.012f, 0.006f), Palette.Plastic.Flat, 0);
        // The two rows are nested and their moves add up, which gives twelve keys from one box:
        // four lines down, three across.
        foreach (var _ in kit.Row(4, new(0, -0.07f, 0)))
        foreach (var key in kit.Row(3, new(0.08f, 0, 0)))
            kit.Box(new(-0.08f, -0.02f, 0.045f), new(0.055f, 0.048f, 0.016f), Palette.White.Flat with { Glow = 0.3f }, 0);
    }

    private static void BuildFlowerBed(ModelKit kit)
    {
        kit.Block(default, new(5, 0.32f, 1.6f), Stone, 0.04f);
        kit.Block(new(0, 0.25f, 0), new(4.7f, 0.2f, 1.3f), Finish.Of("#5E8F3E"), 0.08f);
        if (kit.Level > 1)
            return;
        // The middle row is shifted by 0.25, half the distance between flowers, so the rows don't
        // line up. Heights repeat in threes, at 0.5, 0.53 and 0.56. Colours also change after
        // every third flower, and each row begins one colour later: flower 4 in row 2 takes (1 +
        // 2) % 4 = 3.
        foreach (var row in kit.Row(3, new(0, 0, 0.42f)))
        foreach (var i in kit.Row(9, new(0.5f, 0, 0)))
            kit.Ball(new(-2.12f + (row % 2 * 0.25f), 0.5f + (i * 7 % 3 * 0.03f), -0.42f), 0.12f, Flowers[((i / 3) + row) % 4].Flat, 3);
    }

    private static void BuildBicycleStand(ModelKit kit)
    {
        foreach (var i in kit.Row(4, new(0.9f, 0, 0)))
        {
            kit.Tube(
                Palette.Steel,
                0.025f,
                5,
                new(-1.35f, 0, -0.4f),
                new(-1.35f, 0.75f, -0.35f),
                new(-1.35f, 0.75f, 0.35f),
                new(-1.35f, 0, 0.4f)
            );
            // Hoops 0 and 2 get a bicycle, 0.15 beside them. The kit is still moved by the row
            // here, so -1.2 for hoop 2 ends at 0.6.
            if (i % 2 == 0)
                using (kit.At(-1.2f, 0, 0))
                    Bicycle(kit, i == 0 ? Palette.Red : Palette.Teal);
        }
    }

    private static void Bicycle(ModelKit kit, Finish frame)
    {
        const float radius = 0.33f;
        Vector3 rear = new(0, radius, -0.52f),
            front = new(0, radius, 0.52f),
            crank = new(0, 0.28f, -0.08f),
            seat = new(0, 0.82f, -0.24f),
            head = new(0, 0.85f, 0.36f);
        // Thirteen points for twelve sides: the last repeats the first, which closes the wheel.
        foreach (var hub in (Vector3[])[rear, front])
            kit.Tube(Palette.Rubber, 0.022f, 4, [.. Enumerable.Range(0, 13).Select(i => hub + OnRim(i * MathF.Tau / 12))]);
        foreach (
            var (from, to) in (ReadOnlySpan<(Vector3, Vector3)>)[(rear, seat), (rear, crank), (crank, seat), (crank, head), (seat, head)]
        )
            kit.Strut(from, to, 0.035f, frame);
        kit.Strut(front, new(0, 1, 0.32f), 0.035f, frame);
        kit.Strut(new(-0.25f, 1, 0.32f), new(0.25f, 1, 0.32f), 0.03f, Palette.Chrome);
        kit.Box(seat + new Vector3(0, 0.07f, -0.02f), new(0.14f, 0.06f, 0.26f), Palette.Plastic);

        // The tube's middle runs 0.02 inside the radius, so that with its own thickness the tyre
        // just touches the ground. A static local function may use radius because it is a
        // constant.
        static Vector3 OnRim(float angle) => new Vector3(0, MathF.Sin(angle), MathF.Cos(angle)) * (radius - 0.02f);
    }

    private static void BuildBins(ModelKit kit)
    {
        Finish[] colours = [Palette.Teal, Palette.Blue, Palette.Yellow];
        // The start at -1.5 centres three bins, which with their lids take 4.38 of the 4.4 in the
        // bounds. A fourth colour would need another start and wider bounds.
        foreach (var i in kit.Row(colours.Length, new(1.5f, 0, 0)))
        {
            kit.Block(new(-1.5f, 0.14f, 0), new(1.3f, 1, 0.95f), colours[i], 0.05f);
            kit.Block(new(-1.5f, 1.14f, 0), new(1.38f, 0.12f, 1.03f), colours[i].Darker(0.7f), 0.04f);
            kit.Block(new(-1.5f, 0, 0), new(1.1f, 0.14f, 0.7f), Palette.Rubber, 0);
        }
    }

    private static void BuildBays(ModelKit kit)
    {
        kit.Block(default, new(11.8f, 0.03f, 5.6f), Finish.Of("#6E6F70").Flat, 0);
        foreach (var _ in kit.Row(5, new(2.8f, 0, 0)))
            kit.Block(new(-5.6f, 0.03f, 0), new(0.12f, 0.012f, 5), Line, 0);
    }
}
