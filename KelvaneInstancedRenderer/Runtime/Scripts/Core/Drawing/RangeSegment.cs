namespace Quarnby;

/// <summary>A block of commands that the same views show. Those in use come first; the rest of its capacity is free.</summary>
public sealed class RangeSegment
{
    public int begin;
    public int count;
    public int capacity;
    public int layer;
    public uint renderingLayerMask;
    public MotionVectorMode motionMode;
    public ShadowMode shadowCastingMode;
}
