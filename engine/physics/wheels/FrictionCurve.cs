namespace Quarnby.Engine;

/// <summary>
/// Grip of a tyre by its slip, as a share of the load on it: up to the extremum, then down to the asymptote and level.
/// </summary>
public readonly record struct FrictionCurve(
    float ExtremumSlip,
    float ExtremumValue,
    float AsymptoteSlip,
    float AsymptoteValue,
    float Stiffness = 1
)
{
    internal float At(float slip)
    {
        slip = MathF.Abs(slip);
        if (slip >= ExtremumSlip)
            return ExtremumValue + ((AsymptoteValue - ExtremumValue) * Maths.SmoothStep(ExtremumSlip, AsymptoteSlip, slip));
        var share = slip / ExtremumSlip;
        return ExtremumValue * share * (2 - share);
    }
}
