namespace Quarnby;

/// <summary>What the placing of details knows of the terrain. Workers share it and only read.</summary>
public readonly record struct CellContext
{
    public HeightmapContext hm { get; init; }
    public Vector3 terrainPosition { get; init; }
    public float terrainSizeX { get; init; }
    public float terrainSizeZ { get; init; }
    public int detailResolution { get; init; }
    public int detailResPerPatch { get; init; }
    public bool legacyDistribution { get; init; }

    /// <summary>A bit a texel, the lowest first; set = solid ground.</summary>
    public byte[] holes { get; init; }
    public int holesResolution { get; init; }

    public bool hasHoles => holesResolution > 0;
    public int patchCount => detailResolution / detailResPerPatch;
    public float cellSizeX => terrainSizeX * (1f / detailResPerPatch / patchCount);
    public float cellSizeZ => terrainSizeZ * (1f / detailResPerPatch / patchCount);
    public float normalScaleX => terrainSizeX / (hm.resolution - 1);
    public float normalScaleZ => terrainSizeZ / (hm.resolution - 1);
}
