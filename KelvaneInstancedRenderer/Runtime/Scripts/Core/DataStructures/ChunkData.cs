namespace Quarnby;

public struct ChunkData
{
    public int instanceCount;

    /// <summary>Length of the used part of the chunk's row of pools, with its holes.</summary>
    public int poolCount;
    public Bounds bounds;
    public float cullDistanceSq;

    /// <summary>0 = no limit of its own.</summary>
    public float shadowDistanceSq;
    public bool anyProtoUsesSceneShadowDistance;
    public uint maxShadowCascade;

    /// <summary>The largest float = none.</summary>
    public float instanceCullDistanceSq;
    public bool isWritten;
    public bool useImproperShadowFrustumCulling;
    public float improperShadowFrustumPadding;

    internal void SetCullDistances(float cullDistance, float instanceCullDistance)
    {
        cullDistanceSq = cullDistance * cullDistance;
        instanceCullDistanceSq = float.MinNumber(instanceCullDistance * instanceCullDistance, float.MaxValue);
    }
}
