namespace Quarnby.Content;

/// <summary>A crawler crane, 13 m high. The upper part turns on the tracks; its boom looks toward +z.</summary>
internal static class CraneModel
{
    public const float TurntableHeight = 1.15f;

    private static readonly Vector3 Heel = new(0, 0.9f, 1.1f),
        Tip = new(0, 11.8f, 6.4f);
    private static readonly Finish Paint = Palette.Orange;

    public static readonly Model Tracks = ModelRecipe.Make(
        "crane-tracks",
        static kit =>
        {
            kit.Box(new(0, 0.75f, 0), new(2.2f, 0.4f, 1.8f), Palette.DarkSteel, 0.04f);
            kit.Cylinder(new(0, 0.9f, 0), new(0, TurntableHeight, 0), 0.8f, Palette.DarkSteel, 16, 0.02f);
            foreach (var _ in kit.BothSides())
            {
                using (kit.At(1.35f, 0, 0))
                    kit.Plate(
                        Palette.Rubber,
                        Facing.Side,
                        0.7f,
                        0.05f,
                        new(-2.3f, 0.3f),
                        new(-2.1f, 0.05f),
                        new(2.1f, 0.05f),
                        new(2.3f, 0.3f),
                        new(2.3f, 0.6f),
                        new(2.05f, 0.85f),
                        new(-2.05f, 0.85f),
                        new(-2.3f, 0.6f)
                    );
                foreach (var i in kit.Row(5, new(0, 0, 0.85f)))
                    kit.Cylinder(new(1.68f, 0.42f, -1.7f), new(1.76f, 0.42f, -1.7f), 0.27f, Palette.Steel, 10, 0.02f);
            }
        },
        new() { DropShare = 0.6f }
    );

    /// <summary>Its origin is the turntable.</summary>
    public static readonly Model Upper = ModelRecipe.Make(
        "crane-upper",
        static kit =>
        {
            kit.Block(new(0, 0.02f, -0.7f), new(2.4f, 0.22f, 4), Palette.DarkSteel, 0.03f);
            kit.Block(new(0.25f, 0.24f, -1), new(1.8f, 1.35f, 2.2f), Paint, 0.08f);
            kit.Block(new(0, 0.2f, -2.75f), new(2.6f, 1.3f, 0.7f), Palette.DarkSteel, 0.08f);
            foreach (var i in kit.Row(4, new(0, 0.2f, 0)))
                kit.Box(new(1.16f, 0.6f, -1), new(0.03f, 0.06f, 1.4f), Palette.DarkSteel.Flat, 0);
            kit.Block(new(-1.05f, 0.24f, 0.75f), new(0.95f, 1.55f, 1.3f), Paint, 0.07f);
            using (kit.At(-1.05f, 1.2f, 1.41f))
                kit.Window(default, 0.75f, 0.8f, Palette.DarkSteel, Palette.Glass);
            using (kit.At(-1.54f, 1.2f, 0.75f, yaw: -90))
                kit.Window(default, 0.95f, 0.75f, Palette.DarkSteel, Palette.Glass);
            Boom(kit);
            // The mast over which the boom hangs.
            foreach (var _ in kit.BothSides())
            {
                kit.Strut(new(0.5f, 1.5f, -0.4f), new(0.3f, 3.6f, -1.5f), 0.1f, Palette.DarkSteel);
                kit.Cylinder(new(0.3f, 3.6f, -1.5f), Tip with { X = 0.2f }, 0.022f, Palette.DarkSteel, 4, 0);
                kit.Cylinder(new(0.3f, 3.6f, -1.5f), new(0.6f, 1.4f, -2.6f), 0.022f, Palette.DarkSteel, 4, 0);
            }
            // The rope and its hook.
            kit.Cylinder(new(0, 5.2f, Tip.Z + 0.15f), Tip + new Vector3(0, 0, 0.15f), 0.025f, Palette.DarkSteel, 4, 0);
            kit.Box(new(0, 5, Tip.Z + 0.15f), new(0.3f, 0.5f, 0.3f), Palette.Yellow, 0.04f);
            kit.Tube(
                Palette.DarkSteel,
                0.04f,
                6,
                new(0, 4.75f, Tip.Z + 0.15f),
                new(0, 4.5f, Tip.Z + 0.15f),
                new(0, 4.42f, Tip.Z + 0.28f),
                new(0, 4.52f, Tip.Z + 0.36f)
            );
        },
        Baking.Floating with
        {
            DropShare = 0.3f,
            LongestEdge = 4,
        }
    );

    private static void Boom(ModelKit kit)
    {
        const int sections = 9;
        for (var i = 0; i < sections; i++)
        {
            var (low, high) = (i / (float)sections, (i + 1) / (float)sections);
            foreach (var _ in kit.BothSides())
            {
                foreach (var side in (ReadOnlySpan<float>)[-1, 1])
                    kit.Strut(Corner(low, 1, side), Corner(high, 1, side), 0.09f, Paint);
                kit.Strut(Corner(low, 1, -1), Corner(high, 1, 1), 0.045f, Paint);
            }
            kit.Strut(Corner(low, 1, 1), Corner(high, -1, 1), 0.045f, Paint);
            kit.Strut(Corner(low, -1, -1), Corner(high, 1, -1), 0.045f, Paint);
        }
        kit.Cylinder(Tip with { X = -0.22f }, Tip with { X = 0.22f }, 0.24f, Palette.DarkSteel, 12, 0.02f);

        static Vector3 Corner(float share, float right, float up)
        {
            var along = Vector3.Normalize(Tip - Heel);
            var half = MathF.Min(0.1f + (share * 1.6f), MathF.Min(0.36f, 0.12f + ((1 - share) * 1.6f)));
            return Vector3.Lerp(Heel, Tip, share) + (Vector3.UnitX * right * half) + (Vector3.Cross(along, Vector3.UnitX) * up * half);
        }
    }
}
