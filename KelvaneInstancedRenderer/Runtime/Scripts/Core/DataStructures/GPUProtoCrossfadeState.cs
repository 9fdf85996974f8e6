namespace Quarnby;

/// <summary>Where a prototype stands in its cycle of animated fades, 0 to 1, and whether one has just begun.</summary>
public readonly record struct GPUProtoCrossfadeState(float cycleProgress, int isBoundary);
