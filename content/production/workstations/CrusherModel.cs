/*
 * Builds the crusher around the shared belt: the jaws stand over the housing at the origin, with
 * tower and hopper behind them, a band that climbs to the heap on the right and a cabin on the
 * left. Plant holds what stands still, drawn by BuildPlant with the help of Tower, Stacker and
 * Cabin. Furnish puts Plant in the yard and adds the flywheel, the moving jaw, the dust and the
 * chips at places that must match the fixed mesh.
 */
namespace Quarnby.Content;

/// <summary>A jaw crusher under its hopper, with a stacker that pours the fines on a heap.</summary>
internal static class CrusherModel
{
    private const float Deck = 3.6f,
        Half = 2.2f,
        Behind = -3.4f;

    /// <summary>
    /// These must stay above Plant, whose solids read them while static fields are set in the order
    /// of the text. Further down they would still be zero, and the solids would lie at the origin.
    /// </summary>
    private static readonly Vector3 BoardAt = new(0, 7.7f, Behind + 2.2f),
        HeapAt = new(11, 0, -7.5f),
        CabinAt = new(-6.8f, 0, -4.5f),
        BouldersAt = new(-14.5f, 0, -4);

    private static readonly Finish Paint = Palette.Orange,
        Frame = Palette.Blue.Darker(0.85f),
        Gravel = Finish.Of("#A39D92");

    /// <summary>
    /// The last two solids are plain numbers, for the low part of the stacker's band and for the
    /// stacks at x 10.1 and 11.9. They do not follow when Stacker or BuildPlant is changed.
    /// </summary>
    private static readonly Prop Plant = new(
        ModelRecipe.Make("crusher", BuildPlant, MachineParts.House),
        Prop.Standing(0, Behind + 0.2f, (2 * Half) + 0.3f, 7, (2 * Half) + 0.7f),
        Prop.Standing(CabinAt.X, CabinAt.Z, 3.6f, 2.8f, 3),
        Prop.Standing(HeapAt.X, HeapAt.Z, 5.6f, 2, 5.6f),
        Prop.Standing(BouldersAt.X, BouldersAt.Z, 5, 1.6f, 5),
        Prop.Standing(4.2f, -4.9f, 3.4f, 2.4f, 2),
        Prop.Standing(11, -1.9f, 3.4f, 1.2f, 1.2f)
    )
    {
        Layer = "Buildings",
        Light = MachineParts.Light(new(2, Deck, -0.8f)),
        Signs = [MachineParts.Name("ws_crusher_title", BoardAt)],
    };

    private static readonly Model Jaw = ModelRecipe.Make("crusher jaw", BuildJaw, MachineParts.Moving);

    public static void Furnish(MachineYard yard)
    {
        yard.Add(Plant);
        yard.Add(WorkModels.Wheelbarrow, 16, -3, 200);
        yard.Add(WorkModels.Tyres, -7.5f, -8);
        yard.Add(WorkModels.Cone, -4.9f, -1.4f);
        // Sits on the shaft that BuildPlant draws at x -1.5 and y 2.45, near its front end at z
        // -0.8.
        yard.Turning(MachineParts.Flywheel, new(-1.5f, 2.45f, -0.85f), 1.4f);
        // Mirrors the fixed jaw at x -0.36 and shakes mostly along x, toward it and away.
        yard.Shaking(Jaw, new(0.36f, 1.66f, -0.2f), new(0.1f, 0.02f, 0), 2.8f);
        yard.GivingOff(new(0, 2.5f, 0.1f), static dust => Dust(dust, 9));
        yard.GivingOff(HeapAt with { Y = 2.7f }, static dust => Dust(dust, 5));
        yard.GivingOff(
            new(0, 2.4f, 0),
            static chips =>
            {
                (chips.Rate, chips.Life, chips.Size) = (18, 0.9f, 0.08f);
                (chips.Speed, chips.Spread, chips.Gravity) = (2.8f, 35, 1);
                (chips.Color, chips.Growth) = (Gravel.Darker(0.7f).Color, 1);
            },
            lean: 25
        );
    }

    private static void Dust(ParticleEmitter dust, float rate)
    {
        (dust.Rate, dust.Life, dust.Size) = (rate, 2.4f, 0.5f);
        (dust.Speed, dust.Spread, dust.Width) = (0.7f, 50, 0.4f);
        dust.Color = Color.Hex("#D8D0C0").WithAlpha(0.4f);
        dust.IsMisty = true;
    }

    private static void BuildPlant(ModelKit kit)
    {
        ConveyorModel.Housing(kit, Paint);
        // The fixed twin, given half a turn so that the teeth face each other. The using ends with
        // this one call, or the turn would go on for the rest of the plant.
        using (kit.At(-0.36f, 1.66f, -0.2f, yaw: 180))
            BuildJaw(kit);
        kit.Block(new(0, 0, -2.6f), new(3.2f, 0.8f, 3.6f), Palette.Concrete);
        kit.Block(new(0, 0.8f, -2.5f), new(2.6f, Deck - 0.8f, 3), Paint, 0.1f);
        foreach (var _ in kit.Row(4, new(0, 0, -0.75f)))
            kit.Block(new(0, 0.8f, -1.4f), new(2.85f, Deck - 1, 0.12f), Paint.Darker(0.8f), 0);
        kit.Cylinder(new(-1.5f, 2.45f, -3.6f), new(-1.5f, 2.45f, -0.8f), 0.13f, Palette.Steel, 8, 0);
        kit.Beam(new(0, Deck + 0.5f, -1.9f), new(0, 3, -0.35f), 0.9f, 0.45f, Paint.Darker(0.85f), 0.03f);
        using (kit.At(0, 0, Behind))
            Tower(kit);
        MachineParts.NameBoard(kit, BoardAt, Frame);
        Stacker(kit);
        Cabin(kit);
        // Boulders 0, 3 and 6 lie higher and nearer the middle, on top of the ring that the other
        // six form.
        using (kit.At(BouldersAt))
            foreach (var i in kit.Round(9))
                kit.Rock(
                    new(0, i % 3 == 0 ? 0.9f : 0.3f, i % 3 == 0 ? 0.7f : 2),
                    new(1.1f + (i % 4 * 0.17f)),
                    Palette.Plinth.Darker(0.85f + (i % 3 * 0.1f)),
                    i
                );
        foreach (var i in kit.Row(2, new(1.8f, 0, 0)))
            MachineParts.Stack(kit, new(10.1f, 0, -1.9f), 4 - i, 0.27f, Palette.Plinth);
    }

    private static void Tower(ModelKit kit)
    {
        // One corner post and one side are written here, and four quarter turns make the whole
        // frame.
        foreach (var _ in kit.Round(4))
        {
            kit.Block(new(Half, 0, Half), new(0.24f, 7, 0.24f), Frame);
            kit.Box(new(0, Deck, Half), new(2 * Half, 0.26f, 0.2f), Frame);
            kit.Box(new(0, 6.8f, Half), new((2 * Half) + 0.3f, 0.24f, 0.24f), Frame);
            foreach (var y in (float[])[0.55f, 1.05f])
                kit.Strut(new(-Half, Deck + y, Half), new(Half, Deck + y, Half), 0.06f, Palette.Yellow);
        }
        foreach (var _ in kit.BothSides())
        {
            kit.Strut(new(Half, 0.2f, -Half), new(Half, Deck, Half), 0.1f, Frame);
            kit.Strut(new(Half, 0.2f, Half), new(Half, Deck, -Half), 0.1f, Frame);
            kit.Block(new(Half, 7, Half - 0.13f), new(0.14f, 1.2f, 0.14f), Frame, 0);
            kit.Box(new(1.4f, Deck - 0.17f, Half + 0.05f), new(0.7f, 0.08f, 0.16f), Palette.Lit.Flat, 0);
        }
        kit.Box(new(0, Deck + 0.1f, 0), new(2 * Half, 0.06f, 2 * Half), Palette.DarkSteel, 0);
        kit.Tapered(new(0, 4.9f, 0), new(1.5f, 2.4f, 1.5f), new(2.75f), Paint, 0.04f);
        kit.Block(new(0, 6.1f, 0), new(4.15f, 0.6f, 4.15f), Paint.Darker(0.9f), 0.04f);
        MachineParts.Heap(kit, new(0, 6.7f, 0), 1.7f, Palette.Plinth, 0.45f);
        foreach (var z in (float[])[-0.3f, 0.3f])
            kit.Block(new(-Half - 0.2f, 0, z), new(0.06f, Deck + 1, 0.06f), Palette.Yellow, 0);
        // Eleven rungs at 0.32 m end at 3.55, just under the deck at 3.6.
        foreach (var _ in kit.Row(11, new(0, 0.32f, 0)))
            kit.Strut(new(-Half - 0.2f, 0.35f, -0.3f), new(-Half - 0.2f, 0.35f, 0.3f), 0.04f, Palette.Yellow);
    }

    private static void Stacker(ModelKit kit)
    {
        Vector3 foot = new(1.6f, 1, -3.9f),
            head = HeapAt with { Y = 4.6f };
        kit.Beam(foot, head, 0.95f, 0.3f, Frame);
        // Lies 15 cm higher and is narrower, so the gravel shows on top with the frame as its
        // border.
        kit.Beam(foot + new Vector3(0, 0.15f, 0), head + new Vector3(0, 0.15f, 0), 0.6f, 0.1f, Gravel);
        // The legs meet the band at 45% of its length, where it is 2.62 m high, and stand 0.8 m to
        // either side on the ground.
        var prop = Vector3.Lerp(foot, head, 0.45f);
        foreach (var z in (float[])[-0.8f, 0.8f])
            kit.Strut(prop, prop with { Y = 0, Z = prop.Z + z }, 0.14f, Frame);
        kit.Tapered(head - new Vector3(0, 0.35f, 0), new(0.5f, 0.9f, 0.5f), new(2), Paint);
        MachineParts.Heap(kit, HeapAt, 4.2f, Gravel, 0.22f);
    }

    private static void Cabin(ModelKit kit)
    {
        using var at = kit.At(CabinAt);
        kit.Block(default, new(3.6f, 2.7f, 3), Palette.Cream with { Gloss = 0.15f }, 0.04f);
        kit.Block(new(0, 2.7f, 0.15f), new(4, 0.16f, 3.7f), Frame, 0.03f);
        HouseParts.Door(kit, new(-0.95f, 0.05f, 1.5f), Frame);
        HouseParts.Window(kit, new(0.75f, 1.65f, 1.5f), 0, 1.3f, 1);
    }

    /// <summary>It leans away from its twin, and shows it its teeth.</summary>
    private static void BuildJaw(ModelKit kit)
    {
        // The face leans back by 0.36 m over its height, so the two jaws make a V, 0.32 m open at
        // the foot and 1.04 m at the top, not counting the teeth.
        kit.Plate(Palette.DarkSteel, Facing.Front, 1.1f, 0.02f, new(-0.2f, 0), new(0.3f, 0), new(0.42f, 1.05f), new(0.16f, 1.05f));
        // The step goes up and back along the leaning face. At 1.14 against 1.1 the teeth stick
        // out 2 cm past both ends of the plate.
        foreach (var _ in kit.Row(5, new(0.075f, 0.2f, 0)))
            kit.Plate(Palette.Steel, Facing.Front, 1.14f, 0, new(-0.17f, 0.02f), new(-0.09f, 0.2f), new(-0.28f, 0.16f));
    }
}
