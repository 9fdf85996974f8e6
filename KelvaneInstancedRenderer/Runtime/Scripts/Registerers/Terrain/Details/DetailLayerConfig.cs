namespace Quarnby;

/// <summary>How the instances of one detail layer are placed.</summary>
public struct DetailLayerConfig
{
    /// <summary>−1 = the layer isn't drawn.</summary>
    public int globalProtoIndex;
    public int terrainLayerIndex;
    public float effectiveDensity;

    /// <summary>Instances to the metre, in coverage mode.</summary>
    public float coverageDensity;
    public float holeRadius;
    public bool useInstancing;

    /// <summary>The template's own root has the mesh, or the layer is texture grass.</summary>
    public bool nativeEligible;

    /// <summary>The mesh was found below the template's root.</summary>
    public bool useLod0Placement;
    public DetailRenderMode renderMode;
    public int vertexCount;
    public float minWidth;
    public float maxWidth;
    public float minHeight;
    public float maxHeight;
    public float alignToGround;
    public float noiseSpread;
    public int noiseSeed;
    public float positionJitter;

    // Set for each patch, in a copy.
    public int effectiveSeed;
    public int rowOffset;
}
