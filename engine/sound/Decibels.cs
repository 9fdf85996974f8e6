namespace Quarnby.Engine;

public static class Decibels
{
    /// <summary>−80 and less is silence.</summary>
    internal static float ToGain(float decibels) => decibels <= -80 ? 0 : MathF.Pow(10, decibels / 20);

    public static float FromGain(float gain) => gain <= 1e-4f ? -80 : 20 * MathF.Log10(gain);
}
