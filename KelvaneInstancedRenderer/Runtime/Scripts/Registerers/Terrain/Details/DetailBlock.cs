namespace Quarnby;

/// <summary>A square of detail cells, with all that is needed to grow them and the list that takes the instances.</summary>
public readonly record struct DetailBlock
{
    public CellContext ctx { get; init; }

    /// <summary>Layer after layer.</summary>
    public byte[] detailLayers { get; init; }
    public DetailLayerConfig[] layerConfigs { get; init; }

    /// <summary>Patch after patch the layers that are present in it.</summary>
    public byte[] patchLayerOrder { get; init; }
    public int[] patchOrderStarts { get; init; }
    public int patchStartX { get; init; }
    public int patchStartZ { get; init; }
    public int cellsPerAxis { get; init; }
    public List<InstanceData> instances { get; init; }

    /// <summary>Takes the box of the instances' pivots as six floats.</summary>
    public float[] boundsMinMax { get; init; }

    public int StartX => Math.Max(patchStartX, 0);
    public int StartZ => Math.Max(patchStartZ, 0);
    public int EndX => Math.Min(patchStartX + cellsPerAxis, ctx.patchCount * ctx.detailResPerPatch);
    public int EndZ => Math.Min(patchStartZ + cellsPerAxis, ctx.patchCount * ctx.detailResPerPatch);

    public void Extract(bool coverage)
    {
        var (spp, pivots) = (ctx.detailResPerPatch, Bounds.None);
        for (var pz = StartZ / spp; spp * pz < EndZ; pz++)
        for (var px = StartX / spp; spp * px < EndX; px++)
            DetailExtractionHelpers.ExtractPatch(this, px, pz, coverage, ref pivots);
        DetailExtractionHelpers.WriteBounds(boundsMinMax, pivots);
    }
}
