namespace Quarnby.Content;

/// <summary>The sixteen balls, their shadow, and the cue.</summary>
internal static class PoolBallModels
{
    public const float CueLength = 1.45f;

    private const int Segments = 24,
        Rings = 16;

    /// <summary>Of what is printed on a ball, above its surface.</summary>
    private const float Coat = 0.0003f;

    private static readonly float Radius = new BilliardTableGeometry().ballRadius;
    private static readonly Finish Ivory = new(BilliardBallIcons.ColorOf(0), 0.8f);
    private static readonly Baking Small = Baking.Floating with { Reach = 0.001f, Levels = 3, SwitchAt = [3.2f, 8], DropShare = 0.095f };

    /// <summary>By number. The numbers face forward and backward.</summary>
    public static readonly Model[] Balls =
    [
        .. Enumerable
            .Range(0, BilliardSim.BallCount)
            .Select(static i => ModelRecipe.Make($"pool ball {i}", kit => BuildBall(kit, i), Small, vanishAt: 26)),
    ];

    /// <summary>Takes the cloth's colour as paint. It lies a little aside, or the ball would hide it from above.</summary>
    public static readonly Model Shadow = ModelRecipe.Make(
        "pool ball shadow",
        static kit =>
        {
            using (kit.At(0.003f, 0.0008f, -0.004f))
                kit.Lathe(new(Color.Black, 0, Paint: 0.6f), 16, (Radius * 1.04f, 0), (0, 0));
        },
        Small with
        {
            Levels = 1,
            SwitchAt = null,
        },
        vanishAt: 7
    );

    /// <summary>The tip is the origin; it strikes forward.</summary>
    public static readonly Model Cue = ModelRecipe.Make(
        "pool cue",
        static kit => BuildCue(kit),
        Small with
        {
            DropShare = 0.05f,
        },
        vanishAt: 26
    );

    public static readonly Model UprightCue = ModelRecipe.Make(
        "pool cue upright",
        BuildUprightCue,
        Small with
        {
            DropShare = 0.05f,
        },
        vanishAt: 26
    );

    [Resource(BilliardBallIcons.DefaultResourcePath)]
    private static BilliardBallIcons Icons() => new(static ball => Pictures.Of(Balls[ball], new(96, 96) { Turn = 0, Above = 0 }));

    /// <summary>On its butt.</summary>
    public static void BuildUprightCue(ModelKit kit)
    {
        using (kit.At(0, CueLength + 0.04f, 0, pitch: -90))
            BuildCue(kit);
    }

    private static void BuildCue(ModelKit kit)
    {
        ReadOnlySpan<(float To, Color Color)> parts =
        [
            (0.012f, new(0.3f, 0.55f, 0.9f)),
            (0.035f, new(0.97f, 0.97f, 0.95f)),
            (0.84f, new(0.93f, 0.82f, 0.62f)),
            (0.96f, new(0.4f, 0.22f, 0.1f)),
            (1.2f, new(0.12f, 0.12f, 0.14f)),
            (CueLength, new(0.4f, 0.22f, 0.1f)),
        ];
        var from = 0f;
        foreach (var (to, color) in parts)
        {
            kit.Cylinder(new(0, 0, -from), new(0, 0, -to), RadiusAt(from), new(color, 0.4f), 10, 0, RadiusAt(to));
            from = to;
        }

        static float RadiusAt(float along) => float.Lerp(0.0065f, 0.015f, along / CueLength);
    }

    private static void BuildBall(ModelKit kit, int number)
    {
        var own = Ivory with { Color = BilliardBallIcons.ColorOf(number) };
        if (number > BilliardSim.EightBall && kit.Level < 2)
        {
            Zone(kit, Ivory, Radius, -90, -36);
            Zone(kit, own, Radius, -36, 36);
            Zone(kit, Ivory, Radius, 36, 90);
        }
        else
            Zone(kit, own, Radius, -90, 90);

        if (number == BilliardSim.CueBall)
            AddDots(kit);
        else
            AddNumbers(kit, number);
    }

    private static void AddNumbers(ModelKit kit, int number)
    {
        foreach (var _ in kit.Round(2))
        {
            using (kit.At(0, 0, 0, pitch: 90))
                Zone(kit, Ivory.Flat, Radius + Coat, 58, 90);
            if (kit.Level == 0)
                kit.Lettering($"{number}", number < 10 ? 0.018f : 0.0145f, Finish.Of("#141414"), Radius + (2 * Coat));
        }
    }

    /// <summary>They let the spin be seen.</summary>
    private static void AddDots(ModelKit kit)
    {
        foreach (var (pitch, roll) in (ReadOnlySpan<(float, float)>)[(0, 0), (180, 0), (90, 0), (-90, 0), (0, 90), (0, -90)])
            using (kit.At(0, 0, 0, pitch: pitch, roll: roll))
                Zone(kit, Palette.Red.Flat, Radius + Coat, 80, 90);
    }

    /// <summary>The part of a ball between two latitudes.</summary>
    private static void Zone(ModelKit kit, Finish finish, float radius, float from, float to)
    {
        var rings = kit.Segments((int)MathF.Ceiling(Rings * (to - from) / 180), least: 1);
        var outline = new (float, float)[rings + 1];
        for (var i = 0; i <= rings; i++)
        {
            var (sin, cos) = MathF.SinCos(float.Lerp(from, to, (float)i / rings) * Maths.ToRadians);
            outline[i] = (cos < 1e-4f ? 0 : radius * cos, radius * sin);
        }
        kit.Lathe(finish, Segments, outline);
    }
}
