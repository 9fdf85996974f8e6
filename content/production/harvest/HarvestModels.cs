using static Quarnby.Content.NodeModels;

namespace Quarnby.Content;

/// <summary>What all harvest zones have, and the lumber camp's own things.</summary>
internal static class HarvestModels
{
    /// <summary>The track is an oval: its straights lie a radius before and behind its middle.</summary>
    public const float TrackMiddle = 19,
        TrackRadius = 12,
        TrackRear = TrackMiddle - TrackRadius,
        TrackHalfLength = 24;

    public static readonly Vector3 HutBoard = new(0, 2.95f, 3.26f);

    /// <summary>As low as loaded trucks allow: higher, the buttons on the screen would cover it for who stands on the road.</summary>
    public static readonly Vector3 GateBoard = new(0, 4.75f, 0.22f);

    public static readonly Baking Yard = new() { SwitchAt = [30, 70, 150], DropShare = 0.4f };

    public static readonly Prop Track = new(ModelRecipe.Make("harvest track", BuildTrack, Yard with { LongestEdge = 8, Levels = 1 }))
    {
        CastsShadow = false,
    };
    public static readonly Prop Gate = Make(
        "harvest gate",
        BuildGate,
        Prop.Standing(-7, 0, 0.6f, 5.8f, 0.6f),
        Prop.Standing(7, 0, 0.6f, 5.8f, 0.6f)
    );
    public static readonly Prop Cabin = Make("log cabin", BuildCabin, Prop.Upright(7, 4, 5.2f));
    public static readonly Prop StoneHut = Make("stone hut", BuildStoneHut, Prop.Upright(7, 4, 5.2f));
    public static readonly Prop AxeRack = Make(
        "axe rack",
        static kit => BuildRack(kit, "axe", "steel_axe", "axe", "chainsaw"),
        Prop.Upright(2.2f, 1.8f, 0.4f)
    );
    public static readonly Prop PickRack = Make(
        "pick rack",
        static kit => BuildRack(kit, "pickaxe", "steel_pickaxe", "jackhammer"),
        Prop.Upright(2.2f, 1.8f, 0.4f)
    );
    public static readonly Prop LogStack = Make("log stack", BuildLogStack, Prop.Upright(6, 2, 3.2f));
    public static readonly Prop Sawhorse = Make("sawhorse", BuildSawhorse, Prop.Upright(2, 1.1f, 0.8f)) with { Topples = true };
    public static readonly Prop OldStump = new(Stump) { Layer = "PropsSmall" };

    public static Prop Make(string name, Action<ModelKit> build, params Bounds[] solids) =>
        new(ModelRecipe.Make(name, build, Yard), solids) { IsSolidOnlyNearby = true };

    public static void Log(ModelKit kit, Vector3 from, Vector3 to, float radius)
    {
        kit.Cylinder(from, to, radius, Bark.Darker(1.15f), 9, 0);
        var beyond = Vector3.Normalize(to - from) * 0.015f;
        foreach (var end in (ReadOnlySpan<Vector3>)[from, to])
            kit.Cylinder(end - beyond, end + beyond, 0.86f * radius, Sawn.Flat, 9, 0);
    }

    /// <summary>Two ruts.</summary>
    private static void BuildTrack(ModelKit kit)
    {
        const int steps = 14;
        var earth = Finish.Of("#85704F", 0).Flat;
        foreach (var _ in kit.Round(2))
        foreach (var radius in (float[])[TrackRadius - 0.95f, TrackRadius + 0.95f])
        {
            Vector2[] outer = Edge(radius + 0.3f),
                inner = Edge(radius - 0.3f);
            using (kit.At(0, 0.025f, 0))
                for (var i = 1; i < outer.Length; i++)
                    kit.Plate(earth, Facing.Up, 0, 0, outer[i - 1], outer[i], inner[i], inner[i - 1]);
        }

        static Vector2[] Edge(float radius) =>
            [
                new(-TrackHalfLength, radius),
                .. Enumerable
                    .Range(0, steps + 1)
                    .Select(i => MathF.SinCos(i * MathF.PI / steps))
                    .Select(turn => new Vector2(TrackHalfLength + (radius * turn.Sin), radius * turn.Cos)),
            ];
    }

    private static void BuildGate(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
        {
            Log(kit, new(7, -0.3f, 0), new(7, 5.85f, 0), 0.28f);
            kit.Beam(new(7, 3.65f, 0), new(5.3f, 5.35f, 0), 0.18f, 0.18f, Palette.Wood);
            kit.Rock(new(7.3f, 0, 0.2f), new(1.3f, 0.6f, 1.2f), Palette.Plinth, 4);
        }
        Log(kit, new(-7.9f, 5.45f, 0), new(7.9f, 5.45f, 0), 0.24f);
        Board(kit, GateBoard, 6.4f, 1.2f);
    }

    private static void Board(ModelKit kit, Vector3 face, float width, float height)
    {
        kit.Box(face - new Vector3(0, 0, 0.11f), new(width + 0.16f, height + 0.16f, 0.1f), Palette.Wood);
        kit.Box(face - new Vector3(0, 0, 0.06f), new(width, height, 0.06f), Finish.Of("#2C4433").Flat, 0);
    }

    private static void BuildCabin(ModelKit kit)
    {
        kit.Block(Vector3.Zero, new(6.6f, 3.1f, 4.8f), Bark);
        foreach (var _ in kit.Round(2))
        foreach (var row in kit.Row(9, new(0, 0.34f, 0)))
        {
            Log(kit, new(-3.7f, 0.17f, 2.32f), new(3.7f, 0.17f, 2.32f), 0.18f);
            Log(kit, new(3.25f, 0.32f, -2.8f), new(3.25f, 0.32f, 2.8f), 0.18f);
        }
        FinishHut(kit, Finish.Of("#4F6B4A"), Palette.Wood);
    }

    private static void BuildStoneHut(ModelKit kit)
    {
        HouseParts.Walls(kit, Vector3.Zero, new(7, 3.2f, 5), Limestone);
        foreach (var _ in kit.Round(2))
        foreach (var side in kit.BothSides())
        foreach (var row in kit.Row(7, new(0, 0.42f, 0)))
            kit.Block(new(3.3f - (row % 2 * 0.12f), 0.3f, 2.28f), new(0.5f + (row % 2 * 0.24f), 0.36f, 0.54f), Palette.Plinth, 0.04f);
        FinishHut(kit, Finish.Of("#8C4A35", 0.25f), Limestone);
    }

    private static void FinishHut(ModelKit kit, Finish roof, Finish gable)
    {
        HouseParts.GabledRoof(kit, new(0, 3.2f, 0), 7, 5, 1.7f, roof, gable);
        HouseParts.Chimney(kit, new(-2, 3.8f, -0.8f), 1.6f);
        HouseParts.Door(kit, new(0, 0.05f, 2.52f), Palette.Teal);
        foreach (var right in (ReadOnlySpan<float>)[-2, 2.1f])
            HouseParts.Window(kit, new(right, 1.65f, 2.52f), 0, 1, 1);
        Board(kit, HutBoard, 3.4f, 0.62f);
    }

    private static void BuildRack(ModelKit kit, params string[] tools)
    {
        foreach (var _ in kit.BothSides())
            kit.Block(new(1.05f, 0, 0), new(0.1f, 1.85f, 0.1f), Bark);
        foreach (var _ in kit.Row(5, new(0, 0.26f, 0)))
            kit.Box(new(0, 0.66f, 0.06f), new(2.3f, 0.24f, 0.04f), Palette.Wood, 0.005f);
        for (var i = 0; i < tools.Length; i++)
            using (kit.At((((i + 0.5f) / tools.Length) - 0.5f) * 2.1f, 0.9f, 0.18f, yaw: 90, pitch: -90))
                ToolModels.Build(kit, tools[i]);
    }

    private static void BuildLogStack(ModelKit kit)
    {
        for (var layer = 0; layer < 4; layer++)
        for (var i = 0; i < 5 - layer; i++)
        {
            var middle = new Vector3(0.4f * Patches.Dice(i, layer, 5), 0.3f + (0.52f * layer), 0.6f * (i - 2 + (layer / 2f)));
            Log(kit, middle - new Vector3(3, 0, 0), middle + new Vector3(2.6f, 0, 0), 0.3f);
        }
        foreach (var _ in kit.Round(2))
        foreach (var side in kit.BothSides())
            kit.Block(new(2, 0, 1.58f), new(0.14f, 1.3f, 0.14f), Palette.Wood);
    }

    private static void BuildSawhorse(ModelKit kit)
    {
        foreach (var _ in kit.Round(2))
        foreach (var side in kit.BothSides())
            kit.Beam(new(0.6f, 0, 0.45f), new(0.6f, 1.1f, -0.25f), 0.08f, 0.08f, Palette.Wood);
        Log(kit, new(-1.1f, 1, 0), new(1.2f, 1, 0), 0.17f);
        kit.Ball(new(1.2f, -0.05f, 0), new Vector3(0.6f, 0.2f, 0.5f), Sawn, 4, 0.1f);
        for (var i = 0; i < 3; i++)
            Log(kit, Around(i, 0.4f) + new Vector3(1.9f, 0, 0.4f), Around(i, 0.4f, 0.4f) + new Vector3(1.9f, 0, 0.4f), 0.17f);
    }
}
