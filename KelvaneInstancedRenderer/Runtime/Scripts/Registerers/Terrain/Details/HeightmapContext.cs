namespace Quarnby;

/// <summary>The heights of a whole terrain, row by row.</summary>
public readonly record struct HeightmapContext(ushort[] heightmap, int resolution, float terrainSizeY)
{
    /// <summary>The sample that stands for the terrain's full height.</summary>
    public const float kFullHeight = 32766;

    public float MetresPerStep => terrainSizeY / kFullHeight;
}
