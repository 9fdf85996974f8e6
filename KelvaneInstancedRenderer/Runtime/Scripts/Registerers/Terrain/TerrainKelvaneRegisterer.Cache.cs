/*
 * Fills the flat arrays from which detail blocks are grown, and empties them again.
 * CacheTerrainData first drops pending jobs and the old cache, then takes each grid from the
 * payload if its section fits this terrain, and otherwise from the terrain's own data. Layers lie
 * back to back in one array, and the layers of each patch in another, found through a table of
 * starts. Jobs receive these arrays directly, so a reload replaces them and raises
 * _cacheGeneration.
 */
using System.Runtime.InteropServices;
using static Quarnby.KelvaneExtractedTerrainData;

namespace Quarnby;

// Flat copies of the terrain's grids, from which workers grow the details. Each comes from the payload if that has it.
public sealed partial class TerrainKelvaneRegisterer
{
    /// <summary>
    /// DetailLayersHeader has this size too, so all grids read here start at the same offset.
    /// </summary>
    private const int kSectionHeader = 16;

    /// <summary>The one other format of heights counts up to 65,535.</summary>
    private const int kHeightFormat = 1;

    /// <summary>Grows whenever the cache goes: work that began before then is dropped.</summary>
    private uint _cacheGeneration;
    private bool _useCoverageMode;
    private ushort[] _cachedHeightmap = [];
    /// <summary>
    /// One byte per cell, layer after layer: with 4 × 4 cells, layer 1 begins at byte 16.
    /// </summary>
    private byte[] _cachedDetailLayers = [];
    private byte[] _cachedHoles = [];
    private int _cachedHolesRes;
    private DetailLayerConfig[] _cachedLayerConfigs = [];
    private DetailGeometry[] _cachedGeometry = [];
    private byte[] _cachedPatchLayerOrder = [];
    /// <summary>
    /// Patch p owns the entries from starts[p] up to, but not including, starts[p + 1].
    /// </summary>
    private int[] _cachedPatchOrderStarts = [];

    private int HeightmapRes => _terrainData.Heights.Columns;
    private int DetailResolution => _terrainData.DetailResolution;
    private int DetailResolutionPerPatch => DetailResolution / _terrainData.DetailPatchCount;
    private int CellsPerLayer => DetailResolution * DetailResolution;

    /// <summary>
    /// _terrainData must be set beforehand, as all sizes come from it. Flushing comes first so that
    /// no job grown from the old arrays is uploaded after the reload.
    /// </summary>
    private void CacheTerrainData(Landscape terrain, DetailPrototype[] prototypes)
    {
        FlushPendingJobs();
        DisposeTerrainDataCache();
        var hasBakedLayers = TryBeginExtractedLoad(prototypes.Length, out var bakedLayers, out var painted);
        _cachedHeightmap = ReadExtractedHeights() ?? TerrainDataCacheHelpers.ConvertHeightmap(_terrainData);
        _useCoverageMode = _terrainData.ScatterMode == DetailScatterMode.Coverage;
        // Engine transforms take their placements from the terrain's Scatter, and need just the
        // heights for normals.
        if (useEngineTransforms)
            return;

        _cachedDetailLayers = new byte[prototypes.Length * CellsPerLayer];
        if (hasBakedLayers)
            CopyExtractedDetailLayers(bakedLayers, painted, prototypes.Length);
        else
            for (var layer = 0; layer < prototypes.Length; layer++)
                _terrainData.DetailLayer(layer).CopyTo(CachedLayer(layer));
        CacheHoles();
        CacheLayerConfigs(prototypes, terrain.DetailDensity);
        CacheDetailPatchOrder(prototypes.Length);
    }

    /// <summary>
    /// Raising the generation makes loops that noted the old one stop, even when this is called
    /// from within their uploads.
    /// </summary>
    private void DisposeTerrainDataCache()
    {
        _cacheGeneration++;
        (_cachedHeightmap, _cachedDetailLayers) = ([], []);
        (_cachedHoles, _cachedHolesRes) = ([], 0);
        (_cachedLayerConfigs, _cachedGeometry) = ([], []);
        (_cachedPatchLayerOrder, _cachedPatchOrderStarts) = ([], []);
    }

    private Span<byte> CachedLayer(int layer) => _cachedDetailLayers.AsSpan(layer * CellsPerLayer, CellsPerLayer);

    /// <summary>The section with its header, if it is there, long enough and of this resolution.</summary>
    private bool TryBeginExtractedGrid(Section id, int res, int bytes, out ReadOnlySpan<byte> section)
    {
        section = ExtractedSection(id);
        // The length is tested before the read, so a missing section, which is empty, fails
        // without an exception.
        return section.Length >= (long)kSectionHeader + bytes && MemoryMarshal.Read<int>(section) == res;
    }

    private ushort[]? ReadExtractedHeights()
    {
        var bytes = 2 * HeightmapRes * HeightmapRes;
        if (!TryBeginExtractedGrid(Section.Heightmap, HeightmapRes, bytes, out var section))
            return null;
        // Read as unsigned, so that one comparison refuses every value other than 0 and 1.
        var format = MemoryMarshal.Read<uint>(section[4..]);
        if (format > kHeightFormat)
            return null;
        var heights = MemoryMarshal.Cast<byte, ushort>(section.Slice(kSectionHeader, bytes)).ToArray();
        // Format 0 uses the full range of 16 bits and is brought to the cache's scale; format 1 is
        // taken as it is.
        if (format != kHeightFormat)
            TerrainDataCacheHelpers.ConvertLegacyHeightmap(heights);
        return heights;
    }

    /// <summary>
    /// A section that is missing or shorter than its header fails quietly, while one for another
    /// grid also logs a warning. The grids and mask are to be used only when the answer is true.
    /// </summary>
    private bool TryBeginExtractedLoad(int layerCount, out ReadOnlySpan<byte> grids, out ulong painted)
    {
        var section = ExtractedSection(Section.DetailLayers);
        grids = [];
        painted = 0;
        if (section.Length < kSectionHeader)
            return false;
        (var resolution, var layers, painted) = MemoryMarshal.Read<DetailLayersHeader>(section);
        if (resolution != DetailResolution || layers != layerCount)
        {
            Log.Warning(
                $"{kDetailLog}'{extractedTerrainData!.Name}' holds {resolution}^2 x {layers} layers but this terrain is {DetailResolution}^2 x {layerCount}. "
                    + "The terrain's own data is read instead.",
                extractedTerrainData
            );
            return false;
        }
        grids = section[kSectionHeader..];
        // Only painted layers have a grid, so the mask's set bits are counted: 9 at 512 × 512
        // cells needs 2 × 262,144 bytes.
        return grids.Length >= (long)CellsPerLayer * BitOperations.PopCount(painted);
    }

    private void CopyExtractedDetailLayers(ReadOnlySpan<byte> grids, ulong painted, int layerCount)
    {
        // Stops at 64, as C# wraps the shift count and layer 64 would test the bit of layer 0.
        for (var layer = 0; layer < Math.Min(layerCount, 64); layer++)
        {
            if ((painted & (1UL << layer)) == 0)
                continue;
            // The span moves on only after a painted layer. With mask 9, layer 0 gets the first
            // grid and layer 3 the second; layers 1 and 2 stay zero.
            grids[..CellsPerLayer].CopyTo(CachedLayer(layer));
            grids = grids[CellsPerLayer..];
        }
    }

    private void CacheHoles()
    {
        // Set before the rest, because HolesFillBytes reads it.
        _cachedHolesRes = _terrainData.HolesResolution;
        _cachedHoles =
            HolesFillBytes && TryBeginExtractedGrid(Section.Holes, _cachedHolesRes, _cachedHolesRes * _cachedHolesRes / 8, out var section)
                ? section.Slice(kSectionHeader, _cachedHolesRes * _cachedHolesRes / 8).ToArray()
                : TerrainDataCacheHelpers.ConvertHoles(_terrainData.IsSolid);
    }

    /// <summary>
    /// The section's size is worked out by dividing by 8, which would lose cells if there were a
    /// remainder: 4 × 4 cells fill 2 bytes, but 6 × 6 need 4.5. In that case holes are neither
    /// baked nor loaded.
    /// </summary>
    private bool HolesFillBytes => _cachedHolesRes > 0 && _cachedHolesRes * _cachedHolesRes % 8 == 0;

    private void CacheDetailPatchOrder(int layerCount)
    {
        var (spp, patches) = (DetailResolutionPerPatch, _terrainData.DetailPatchCount);
        // Without a sound section, the layers of each patch are asked of the terrain, row by row.
        // With 4 patches to a side of 16 cells each, patch 6 lies at (2, 1) and starts at cell
        // (32, 16).
        if (!DetailPatchOrder.TryDecode(ExtractedSection(Section.DetailPatchOrder), DetailResolution, spp, layerCount, out var orders))
            orders =
            [
                .. Enumerable.Range(0, patches * patches).Select(p => _terrainData.LayersIn(p % patches * spp, p / patches * spp, spp)),
            ];
        FlattenDetailPatchOrder(orders);
    }

    /// <summary>
    /// Orders [0, 2], [], [1] become 0, 2, 1 with starts 0, 2, 2, 3. A layer above 255 throws
    /// instead of wrapping to another layer's number.
    /// </summary>
    private void FlattenDetailPatchOrder(int[][] orders)
    {
        _cachedPatchLayerOrder = [.. orders.SelectMany(static layers => layers).Select(static layer => checked((byte)layer))];
        _cachedPatchOrderStarts = new int[orders.Length + 1];
        for (var patch = 0; patch < orders.Length; patch++)
            _cachedPatchOrderStarts[patch + 1] = _cachedPatchOrderStarts[patch] + orders[patch].Length;
    }

    private readonly record struct DetailLayersHeader(int Resolution, int LayerCount, ulong Painted);
}
