/*
 * Models the sawmill and fits out its yard. Furnish is the way in: it adds the shed and loose
 * props, and hands the blade and flywheel over as separate models for MachineMotion to turn.
 * BuildShed draws all that stands still, through Truss, Saw and Stock. Solids lists the matching
 * collision boxes by hand, so whoever moves a shape has to move its box too. Places are measured
 * from the process point, with x along the belt and z toward the front.
 */
namespace Quarnby.Content;

/// <summary>An open timber shed with a circular saw, logs on one side and planks on the other.</summary>
internal static class SawmillModel
{
    private const int Bays = 4;
    /// <summary>
    /// Left puts Middle at 2.7, which cancels the -2.7 of the process point on the lot, so the shed
    /// stands centred there. The posts come to -7.3, -2.3, 2.7, 7.7 and 12.7.
    /// </summary>
    private const float Pitch = 5,
        Width = Bays * Pitch,
        Left = -7.3f,
        Middle = Left + (Width / 2),
        Front = -1.6f,
        Back = -9.6f,
        Eaves = 4.2f;

    /// <summary>
    /// Have to stand above Shed, whose initialiser runs Solids and reads the places of board, logs
    /// and dust from here.
    /// </summary>
    private static readonly Vector3 BladeAt = new(0, 1.72f, 0),
        BoardAt = new(Middle, Eaves + 1.05f, Front + 0.6f),
        LogsAt = new(-14, 0, -4.5f),
        DustAt = new(16.8f, 0, -7);

    private static readonly Finish Timber = Finish.Of("#8A6240"),
        Bark = Finish.Of("#6E5038"),
        Cut = Finish.Of("#D6B27C"),
        Dust = Finish.Of("#E0C590"),
        Paint = Finish.Of("#3E8E5A", 0.4f);

    private static readonly Prop Shed = new(ModelRecipe.Make("sawmill", BuildShed, MachineParts.House), [.. Solids()])
    {
        Layer = "Buildings",
        Light = MachineParts.Light(new(Middle, Eaves - 0.3f, Front)),
        Signs = [MachineParts.Name("ws_sawmill_title", BoardAt)],
    };

    private static readonly Model Blade = ModelRecipe.Make("saw blade", BuildBlade, MachineParts.Moving);

    public static void Furnish(MachineYard yard)
    {
        yard.Add(Shed);
        yard.Add(WorkModels.Workbench, -4.6f, -8.6f);
        yard.Add(WorkModels.Wheelbarrow, 14.6f, -4.2f, 130);
        yard.Add(WorkModels.Pallets, 18.5f, -1.5f, 12);
        yard.Turning(Blade, BladeAt, 2.3f);
        // Sits on the motor's shaft: the motor's foot at 0.72 plus its axle at 0.58 gives 1.3, and
        // the shaft ends at z = -1.9 + 0.7 = -1.2, inside the hub.
        yard.Turning(MachineParts.Flywheel, new(-1.7f, 1.3f, -1.25f), 1.1f);
        yard.GivingOff(
            new(0.5f, 1.8f, 0.1f),
            static dust =>
            {
                (dust.Rate, dust.Life, dust.Size) = (110, 1.1f, 0.055f);
                (dust.Speed, dust.Spread, dust.Gravity) = (3.6f, 28, 0.6f);
                (dust.Color, dust.Growth) = (Dust.Color, 1.3f);
            },
            lean: 20
        );
    }

    private static IEnumerable<Bounds> Solids()
    {
        // Runs to Bays inclusive, as four bays need five posts.
        for (var i = 0; i <= Bays; i++)
            yield return Prop.Standing(Left + (i * Pitch), Front, 0.3f, Eaves, 0.3f);
        yield return Prop.Standing(Middle, Back, Width, Eaves, 0.3f);
        yield return new(new(Left, Eaves, Back), new(Left + Width, Eaves + 2, Front));
        yield return Prop.Standing(-0.6f, -1.7f, 3.8f, 1.9f, 1.8f);
        yield return Prop.Standing(7.4f, -6.5f, 9, 1.5f, 3.6f);
        yield return Prop.Standing(-2, -5.6f, 5.4f, 1.2f, 1.2f);
        yield return Prop.Standing(LogsAt.X, LogsAt.Z, 4.6f, 2.4f, 7);
        yield return Prop.Standing(DustAt.X, DustAt.Z, 3, 1.2f, 3);
    }

    private static void BuildShed(ModelKit kit)
    {
        const float depth = Front - Back;
        foreach (var _ in kit.Row(Bays + 1, new(Pitch, 0, 0)))
            Truss(kit);
        foreach (var z in (float[])[Front, Back])
            kit.Box(new(Middle, Eaves - 0.15f, z), new(Width + 0.5f, 0.3f, 0.26f), Timber, 0.02f);
        // Nine boards of 0.44 starting at 0.05 reach 4.01, past the underside of the back beam at
        // 3.9, so no gap is left below it.
        foreach (var board in kit.Row(9, new(0, 0.44f, 0)))
            kit.Block(
                new(Middle, 0.05f, Back - 0.16f),
                new(Width, 0.44f, 0.06f + (board % 2 * 0.04f)),
                Palette.Wood.Darker(0.84f + (board * 2 % 3 * 0.06f)),
                0
            );
        HouseParts.GabledRoof(
            kit,
            new(Middle, Eaves, Front - (depth / 2)),
            Width + 0.3f,
            depth + 0.2f,
            2.1f,
            HouseParts.Brown,
            Palette.Wood
        );
        MachineParts.NameBoard(kit, BoardAt, Timber);
        foreach (var _ in kit.Row(Bays, new(Pitch, 0, 0)))
            kit.Box(new(Left + (Pitch / 2), Eaves - 0.35f, Front), new(1.1f, 0.09f, 0.18f), Palette.Lit.Flat, 0);
        Saw(kit);
        Stock(kit);
    }

    private static void Truss(ModelKit kit)
    {
        foreach (var z in (float[])[Front, Back])
        {
            kit.Block(new(Left, 0, z), new(0.44f, 0.3f, 0.44f), Palette.Plinth);
            kit.Block(new(Left, 0, z), new(0.28f, Eaves, 0.28f), Timber);
            // The braces lean into the shed from both sides. Comparing floats exactly works here
            // because z is taken from Front and Back themselves.
            kit.Beam(new(Left, Eaves - 1.3f, z), new(Left, Eaves - 0.2f, z + (z == Front ? -1.1f : 1.1f)), 0.14f, 0.14f, Timber);
        }
        kit.Beam(new(Left, Eaves - 0.15f, Front), new(Left, Eaves - 0.15f, Back), 0.2f, 0.26f, Timber);
    }

    private static void Saw(ModelKit kit)
    {
        ConveyorModel.Housing(kit, Paint);
        kit.Block(new(0, 0, -1.05f), new(0.6f, BladeAt.Y + 0.25f, 0.7f), Paint, 0.05f);
        kit.Cylinder(BladeAt with { Z = -0.8f }, BladeAt with { Z = 0.1f }, 0.09f, Palette.DarkSteel, 8, 0);
        kit.Block(new(-1.7f, 0, -1.9f), new(0.9f, 0.72f, 1.1f), Palette.Concrete);
        MachineParts.Motor(kit, new(-1.7f, 0.72f, -1.9f), Paint);
        // Leads from the saw up to 3.5, along the shed and down over the dust heap. Its end at 2.5
        // hangs about 1.07 above the peak, which is 2.3 * 0.62 = 1.43 high.
        kit.Tube(
            Palette.Steel,
            0.16f,
            8,
            new(0.55f, 1.3f, -0.6f),
            new(0.9f, 1.3f, -2.4f),
            new(0.9f, 3.5f, -2.8f),
            new(DustAt.X - 3, 3.5f, -2.8f),
            DustAt with
            {
                Y = 3.5f,
            },
            DustAt with
            {
                Y = 2.5f,
            }
        );
        // Stands under the middle of the pipe's slanting run from (13.8, -2.8) to (16.8, -7), that
        // is at (15.3, -4.9). It is 3.4 high and so reaches into the pipe, whose underside is at
        // 3.34.
        kit.Block(new(DustAt.X - 1.5f, 0, (DustAt.Z - 2.8f) / 2), new(0.12f, 3.4f, 0.12f), Palette.DarkSteel, 0);
        MachineParts.Heap(kit, DustAt, 2.3f, Dust);
        MachineParts.Heap(kit, new(1.15f, 0, 0.75f), 0.42f, Dust);
    }

    private static void Stock(ModelKit kit)
    {
        // Each row shifts by half a log and rises 0.64. The distance to the logs below is then the
        // root of 0.37² + 0.64², about 0.74 or two radii, so they touch. The rows hold 6, 5, 4 and
        // 3 logs.
        foreach (var row in kit.Row(4, new(0.37f, 0.64f, 0)))
        foreach (var i in kit.Row(6 - row, new(0.75f, 0, 0)))
        {
            var end = new Vector3(0, 0, 3.2f + ((i + (row * 2)) % 3 * 0.18f));
            Log(kit, LogsAt + new Vector3(-1.88f, 0.37f, 0), end, Bark.Darker(0.88f + ((i + row) % 3 * 0.1f)));
        }
        foreach (var x in (float[])[-3.6f, -0.4f])
            kit.Block(new(x, 0, -5.6f), new(0.25f, 0.5f, 1.2f), Timber);
        // Rests on the two trestles: 0.86 less the radius of 0.37 is 0.49, just under their top at
        // 0.5.
        Log(kit, new(-2, 0.86f, -5.6f), new(2.6f, 0, 0), Bark);
        // The first pile has 8 layers, the second 5. A layer of 0.11 on bearers of 0.08 fills the
        // step of 0.19 exactly, so nothing floats.
        foreach (var pile in kit.Row(2, new(4.7f, 0, 0)))
        foreach (var layer in kit.Row(8 - (pile * 3), new(0, 0.19f, 0)))
        {
            foreach (var x in (float[])[3.5f, 6.5f])
                kit.Block(new(x, 0.04f, -6.5f), new(0.12f, 0.08f, 3.5f), Timber, 0);
            kit.Block(new(5 + (layer % 3 * 0.05f), 0.12f, -6.5f), new(4.1f, 0.11f, 3.4f), Cut.Darker(1 - (layer % 3 * 0.06f)), 0);
        }
    }

    /// <summary>
    /// toEnd is half the log, so the whole is twice as long. The thinner core sticks out by half a
    /// percent at each end, which shows the cut wood inside a ring of bark.
    /// </summary>
    private static void Log(ModelKit kit, Vector3 middle, Vector3 toEnd, Finish bark)
    {
        kit.Cylinder(middle - toEnd, middle + toEnd, 0.37f, bark, 9, 0);
        kit.Cylinder(middle - (toEnd * 1.005f), middle + (toEnd * 1.005f), 0.31f, Cut, 9, 0);
    }

    private static void BuildBlade(ModelKit kit)
    {
        const int teeth = 22;
        var rim = new Vector2[teeth * 2];
        for (var i = 0; i < rim.Length; i++)
        {
            // Even points lie at the root of a tooth, odd ones at its tip, 0.85 of the way to the
            // next root. With 16.4 degrees to a tooth, the edge climbs over 13.9 and drops within
            // 2.5, which gives the raked shape.
            var (sin, cos) = MathF.SinCos(((i / 2) + (i % 2 * 0.85f)) * MathF.Tau / teeth);
            rim[i] = new Vector2(cos, sin) * (i % 2 == 0 ? 0.74f : 0.88f);
        }
        kit.Plate(Palette.Chrome, Facing.Front, 0.03f, 0, rim);
        kit.Cylinder(new(0, 0, -0.05f), new(0, 0, 0.05f), 0.18f, Palette.Red, 10);
        using var upright = kit.At(0, 0, 0, pitch: 90);
        // The holes are dark discs laid through the plate, not openings in it.
        foreach (var _ in kit.Round(4))
            kit.Cylinder(new(0, -0.02f, 0.47f), new(0, 0.02f, 0.47f), 0.075f, Palette.DarkSteel.Flat, 8, 0);
    }
}
