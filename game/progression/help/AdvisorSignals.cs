namespace Quarnby;

/// <summary>When the player last lacked a resource, in real time. Crafted goods aren't tracked.</summary>
public static class AdvisorSignals
{
    public const int MaxResourceTypes = 16;

    /// <summary>A time long before the game began.</summary>
    internal const double Never = -99999;

    private static readonly double[] ShortageAt = [.. Enumerable.Repeat(Never, MaxResourceTypes)];

    public static void NoteResourceShortage(ResourceType type)
    {
        if (IsTracked(type))
            ShortageAt[(int)type] = Time.RealNow;
    }

    public static float SecondsSinceShortage(ResourceType type) =>
        IsTracked(type) ? (float)(Time.RealNow - ShortageAt[(int)type]) : float.MaxValue;

    [AtStart(StartStage.Earliest)]
    public static void Reset() => Array.Fill(ShortageAt, Never);

    private static bool IsTracked(ResourceType type) => (int)type is >= 0 and < MaxResourceTypes;
}
