namespace Quarnby.Content;

/// <summary>Steering wheels, upright around the origin, their face toward the driver behind them.</summary>
public sealed class SteeringWheelModel
{
    public static readonly SteeringWheelModel Car = new("steering-wheel", 0.19f);
    public static readonly SteeringWheelModel Truck = new("steering-wheel-truck", 0.24f);

    public Model Model { get; }
    public float Radius { get; }

    /// <summary>Where the right hand holds it; the left one mirrors it.</summary>
    public Vector3 Grip => new Vector3(0.96f, 0.28f, 0) * Radius;

    private SteeringWheelModel(string name, float radius)
    {
        Radius = radius;
        Model = ModelRecipe.Make(name, Build, Baking.Floating with { Reach = 0.15f });
    }

    private void Build(ModelKit kit)
    {
        Span<Vector3> ring = stackalloc Vector3[21];
        for (var i = 0; i < ring.Length; i++)
        {
            // Its seam is at the bottom, where no driver sees it.
            var (sin, cos) = MathF.SinCos(MathF.PI + (i * MathF.Tau / (ring.Length - 1)));
            ring[i] = new(sin * Radius, cos * Radius, 0);
        }
        kit.Tube(Palette.Rubber, 0.016f, 7, ring);
        kit.Cylinder(new(0, 0, 0.03f), new(0, 0, -0.02f), Radius * 0.32f, Palette.Plastic, 14, 0.01f);
        foreach (var angle in (ReadOnlySpan<float>)[0, 180, 270])
            using (kit.At(0, 0, 0, roll: angle))
                kit.Box(new(Radius * 0.6f, 0, 0.008f), new(Radius * 0.8f, 0.035f, 0.014f), Palette.Steel, 0.004f);
    }
}
