namespace Quarnby.Wire;

/// <summary>So many in a period in the long run, and up to a burst at once. Each instance is counted by itself.</summary>
public sealed class Rate(int count, TimeSpan period, int? burst = null)
{
    /// <summary>How long it takes to earn one more.</summary>
    public TimeSpan Interval { get; } = period / count;
    public int Burst { get; } = burst ?? count;

    /// <summary>A message counts once more for every so many bytes that it has.</summary>
    public int BytesEach { get; init; } = int.MaxValue;
}
