namespace Quarnby;

/// <summary>A chunk as the kernels read it, 40 bytes.</summary>
public struct GPUChunk
{
    public Vector2 boundsMinXZ;
    public Vector2 boundsMaxXZ;
    public float boundsMinY;
    public float boundsMaxY;
    public uint poolRefStart;
    public uint poolCount;
    public float cullDistanceSq;
    public float instanceCullDistanceSq;
}
