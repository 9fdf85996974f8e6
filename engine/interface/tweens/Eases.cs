namespace Quarnby.Engine;

public static class Eases
{
    private const float Overshoot = 1.70158f;

    public static float At(this Ease ease, float t) =>
        ease switch
        {
            Ease.InQuad => t * t,
            Ease.OutQuad => 1 - ((1 - t) * (1 - t)),
            Ease.InOutQuad => t < 0.5f ? 2 * t * t : 1 - (2 * (1 - t) * (1 - t)),
            Ease.InCubic => t * t * t,
            Ease.OutCubic => 1 - Cube(1 - t),
            Ease.InOutCubic => t < 0.5f ? 4 * Cube(t) : 1 - (4 * Cube(1 - t)),
            Ease.InSine => 1 - MathF.Cos(MathF.PI / 2 * t),
            Ease.OutSine => MathF.Sin(MathF.PI / 2 * t),
            Ease.InOutSine => (1 - MathF.Cos(MathF.PI * t)) / 2,
            Ease.OutBack => 1 + ((Overshoot + 1) * Cube(t - 1)) + (Overshoot * (t - 1) * (t - 1)),
            Ease.InBack => ((Overshoot + 1) * Cube(t)) - (Overshoot * t * t),
            _ => t,
        };

    private static float Cube(float value) => value * value * value;
}
