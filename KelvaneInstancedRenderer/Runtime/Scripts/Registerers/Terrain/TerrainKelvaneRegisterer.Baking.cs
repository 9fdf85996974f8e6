/*
 * Offers the registerer's finished caches as sections that TerrainBaker writes one after another.
 * SectionsToBake decides which sections exist, and each comes with a delegate that writes its
 * bytes when called. The layouts here must match what the loading half of this class and
 * TreeSection.Read expect. Trees and details are offered independently, depending on which of them
 * have been set up.
 */
using System.Runtime.InteropServices;
using static Quarnby.KelvaneExtractedTerrainData;

namespace Quarnby;

// The caches as sections of a payload, for TerrainBaker.
public sealed partial class TerrainKelvaneRegisterer
{
    internal IEnumerable<(Section Id, Action<BinaryWriter> Write)> SectionsToBake()
    {
        if (_treesRegistered)
            yield return (Section.TreeChunks, TreesToBake().Write);
        if (!_detailsInitialized)
            yield break;
        yield return (Section.Heightmap, WriteHeightmap);
        // With engine transforms the cache stops after the heights, so there are no layers, holes
        // or orders to write.
        if (useEngineTransforms)
            yield break;
        var (layers, spp) = (_cachedLayerConfigs.Length, DetailResolutionPerPatch);
        // Layers without a single non-zero cell are left out; the loader's fresh array is already
        // zero there.
        var painted = Enumerable.Range(0, layers).Where(layer => CachedLayer(layer).ContainsAnyExcept((byte)0)).ToArray();
        // The numbers ascend, so the last is the highest. The mask has 64 bits, and a painted
        // layer from 64 on couldn't be marked in it, so then the section is omitted.
        if (painted is not [.., >= 64])
            yield return (Section.DetailLayers, section => WriteDetailLayers(section, painted));
        if (HolesFillBytes)
            yield return (Section.Holes, WriteHoles);
        yield return (
            Section.DetailPatchOrder,
            section => DetailPatchOrder.Write(section, DetailResolution, spp, layers, _cachedPatchLayerOrder, _cachedPatchOrderStarts)
        );
        yield return (
            Section.DetailPrototypeGeometry,
            section => DetailGeometryCache.Write(section, DetailResolution, spp, _cachedGeometry)
        );
    }

    private TreeSection TreesToBake()
    {
        // Works on a copy, because the unmapping below rewrites the records for the section.
        var trees = _treeCachedInstances.ToArray();
        // Inverts the prototype table: [5, 2] becomes [−1, −1, 1, −1, −1, 0]. Where two prototypes
        // share a global number, the first is found. The table must not be empty, as Max would
        // throw.
        int[] globalToLocal =
        [
            .. Enumerable.Range(0, _treeProtoToGlobal.Max() + 1).Select(index => Array.IndexOf(_treeProtoToGlobal, index)),
        ];
        TreeExtractionHelpers.UnmapExtractedTrees(trees, globalToLocal, _terrain!.Position, out var used);
        var head = new TreeSection.Header(
            trees.Length,
            _treeCellRanges.Length,
            treeChunkSize,
            _treeProtoToGlobal.Length,
            used,
            _terrain.Data!.Size
        );
        return new(head, trees, _cachedToTerrainTreeIndex, _treeCellRanges);
    }

    private void WriteHeightmap(BinaryWriter section)
    {
        // Naming the format tells the loader that these heights are already on the cache's scale
        // and need no conversion.
        section.Write(MemoryMarshal.AsBytes<int>([HeightmapRes, kHeightFormat, 0, 0]));
        section.Write(MemoryMarshal.AsBytes(_cachedHeightmap.AsSpan()));
    }

    private void WriteHoles(BinaryWriter section)
    {
        section.Write(MemoryMarshal.AsBytes<int>([_cachedHolesRes, 0, 0, 0]));
        section.Write(_cachedHoles);
    }

    private void WriteDetailLayers(BinaryWriter section, int[] painted)
    {
        // Bit n stands for layer n, so painted layers 0 and 3 give 9. The grids follow in
        // ascending order without gaps, which is how the loader assigns them.
        var mask = painted.Aggregate(0UL, static (bits, layer) => bits | (1UL << layer));
        section.Write(MemoryMarshal.AsBytes<DetailLayersHeader>([new(DetailResolution, _cachedLayerConfigs.Length, mask)]));
        foreach (var layer in painted)
            section.Write(CachedLayer(layer));
    }
}
