namespace Quarnby;

/// <summary>How a window comes and goes, in real seconds. One that fades out can't be used any more.</summary>
/// <param name="LocksWhileComing">Nor can it be used before it is all there.</param>
public readonly record struct WindowFade(float In, float Out, Ease Ease = Ease.Linear, bool LocksWhileComing = false);
