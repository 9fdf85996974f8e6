namespace Quarnby;

/// <summary>The place of a slot, from which the kernels make its matrices, 40 bytes.</summary>
public struct GPUInstanceRotScaleData
{
    public Quaternion rotation;
    public Vector3 scale;
    public Vector3 position;
}
