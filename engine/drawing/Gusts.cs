namespace Quarnby.Engine;

/// <summary>How plants sway: how quickly, how much neighbours differ for each metre between them, and how far.</summary>
public readonly record struct Gusts(float WindSpeed, float WorldFrequency, float BendAmount)
{
    public static readonly Gusts Usual = new(2.41f, 0.017f, 0.047f);

    /// <summary>Each as a multiple of the usual.</summary>
    internal Vector4 Shares => new(WindSpeed / Usual.WindSpeed, WorldFrequency / Usual.WorldFrequency, BendAmount / Usual.BendAmount, 0);
}
