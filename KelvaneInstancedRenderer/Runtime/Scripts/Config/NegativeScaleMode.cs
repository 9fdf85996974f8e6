namespace Quarnby;

/// <summary>What becomes of mirrored instances.</summary>
public enum NegativeScaleMode
{
    FlipWinding,
    ForcePositiveScale,
}
