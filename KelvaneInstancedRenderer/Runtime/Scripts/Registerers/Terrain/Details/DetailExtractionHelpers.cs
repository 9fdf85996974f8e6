/*
 * Walks the layers of a patch cell by cell and adds an instance for each candidate that is kept.
 * ExtractPatch gives each layer its seed and row offset, ExtractLayer seeds the dice of each cell
 * and works out a count from density or coverage, and EmitInstance finds the place, tests for
 * holes and fills the block's list. Layers must run in the patch's order, since seeds, row offsets
 * and spent vertices depend on the place in it. Within a cell the dice are drawn in a fixed order,
 * so one draw more or less changes all that follow.
 */
namespace Quarnby;

/// <summary>
/// Turns the bytes of detail layers into instances. Each cell has dice of its own, so the same terrain gives the same instances on any
/// thread and however it is cut up; the order of the arithmetic is part of that.
/// </summary>
public static partial class DetailExtractionHelpers
{
    /// <summary>
    /// The budget holds for one render mode within one patch, and all budgeted layers of that mode
    /// draw on it. Modes index the two tallies in ExtractPatch, so kRenderModes must cover every
    /// mode let through there.
    /// </summary>
    private const int kVertexBudget = 65536,
        kRenderModes = 3;

    // The steps of a sequence that fills a square evenly.
    private const float kAlphaX = 0.7548776f,
        kAlphaZ = 0.56984025f;

    // csharpier-ignore
    private static ReadOnlySpan<byte> s_DensityDither =>
    [
         1, 49, 13, 61,  4, 52, 16, 64,
        33, 17, 45, 29, 36, 20, 48, 32,
         9, 57,  5, 53, 12, 60,  8, 56,
        41, 25, 37, 21, 44, 28, 40, 24,
         3, 51, 15, 63,  2, 50, 14, 62,
        35, 19, 47, 31, 34, 18, 46, 30,
        11, 59,  7, 55, 10, 58,  6, 54,
        43, 27, 39, 23, 42, 26, 38, 22,
    ];

    /// <summary>All layers of one patch, as far as it lies in the block.</summary>
    public static void ExtractPatch(in DetailBlock block, int patchX, int patchZ, bool coverage, ref Bounds pivots)
    {
        var ctx = block.ctx;
        var (spp, patch) = (ctx.detailResPerPatch, (patchZ * ctx.patchCount) + patchX);
        Span<int> rows = stackalloc int[kRenderModes],
            vertices = stackalloc int[kRenderModes];
        var instancedRow = 0;
        // The starts need one entry more than there are patches, as each patch ends where the next
        // begins.
        var order = block.patchLayerOrder.AsSpan(block.patchOrderStarts[patch]..block.patchOrderStarts[patch + 1]);
        for (var place = 0; place < order.Length; place++)
        {
            var config = block.layerConfigs[order[place]];
            var mode = (int)config.renderMode;
            // The cast to uint also turns away negative modes. Instanced layers may have any mode,
            // because they do not index the tallies.
            if (!(config.nativeEligible || config.useLod0Placement) || (!config.useInstancing && (uint)mode >= kRenderModes))
                continue;
            // Without a seed of its own a layer gets one from its place in this patch's order. At
            // 16 cells a side the third layer gets 16 * 16 * 2 = 512, so a change to the order
            // moves its instances.
            config.effectiveSeed = config.noiseSeed != 0 ? config.noiseSeed : spp * spp * place;
            var takesRows = config.nativeEligible && !ctx.legacyDistribution;
            if (config.useInstancing)
            {
                (config.rowOffset, instancedRow) = (instancedRow, instancedRow + (takesRows ? spp : 0));
                // Instanced layers are never budgeted, so this tally stays 0 and is dropped. Their
                // rows were claimed above even if nothing is placed, which keeps the later layers
                // where they are.
                var unbudgeted = 0;
                if (config is { globalProtoIndex: >= 0, effectiveDensity: > 0 })
                    ExtractLayer(block, config, patchX, patchZ, coverage, ref unbudgeted, ref pivots);
                continue;
            }
            config.rowOffset = rows[mode];
            // Runs even without a prototype, because such a layer still spends vertices and may
            // claim a row. A layer stopped by the budget claims none, so the next one of its mode
            // gets the same row offset.
            if (ExtractLayer(block, config, patchX, patchZ, coverage, ref vertices[mode], ref pivots) && takesRows)
                rows[mode]++;
        }
    }

    /// <summary>
    /// The dither lifts the product by a part of one before the cut to a whole number. At a product
    /// of 2.25, a threshold of 49 adds 48.5 / 64 and gives 3, while 48 adds 47.5 / 64 and gives 2.
    /// </summary>
    public static int ComputeInstanceCount(int rawCount, float density, int localX, int localZ) =>
        (int)((density * rawCount) + ((s_DensityDither[((localX & 7) * 8) + (localZ & 7)] - 0.5f) * 0.015625f));

    /// <summary>Ties go to the even number.</summary>
    public static float RoundCoverage(float value) => value >= 0 ? value + 8388608 - 8388608 : value - 8388608 + 8388608;

    public static int ComputeCoverageCount(ref DetailRandom random, float density, float cellSizeX, float cellSizeZ, int localX, int localZ)
    {
        // Written so that a NaN density also gives 0. No dice are drawn in that case.
        if (!(density > 0))
            return 0;
        // The draw for X must come before the one for Z, and both before those of the candidates.
        var alongX = Along(random.NextFloat(), cellSizeX, localX);
        return alongX * Along(random.NextFloat(), cellSizeZ, localZ);

        int Along(float dice, float cellSize, int local)
        {
            var jitter = Math.Max(-0.5f, float.MinNumber((dice - 0.5f) * Math.Min(density, 1) / cellSize, 0.5f));
            var spacing = 1 / MathF.Abs(density - jitter + 0.000001f);
            // Counts the rounded steps that fall between the two borders of the cell. With cells
            // of 1, a density of 0.4 and dice of 0.5, the first five cells get 0, 1, 0, 1 and 0.
            var count = RoundCoverage(cellSize * (local + 1) / spacing) - RoundCoverage(cellSize * local / spacing);
            // An infinite count is pinned, since the cast has no defined result for it. Times any
            // whole number int.MinValue wraps to 0 or to itself, so the loop over candidates does
            // not run.
            return float.IsPositiveInfinity(count) ? int.MinValue : (int)count;
        }
    }

    public static uint ComputeCellSeed(int globalX, int globalZ, int detailResolution, int samplesPerPatch, int seed)
    {
        var (px, (pz, localZ)) = (globalX / samplesPerPatch, Math.DivRem(globalZ, samplesPerPatch));
        // Comes to patch * 1013 + localZ * samplesPerPatch + localX + seed. With 4 patches of 16
        // cells an axis, cell (18, 5) gives 4 * 1013 + 5 * 16 + 2 = 4134 plus the seed. Patches
        // are numbered along Z first here, unlike in ExtractPatch, and mixing the two up would
        // move every instance.
        return (uint)((((detailResolution / samplesPerPatch * px) + pz) * 1013) + globalX + seed + ((localZ - px) * samplesPerPatch));
    }

    /// <summary>Where in its cell a candidate of an instanced layer stands before the jitter.</summary>
    public static Vector2 ComputeR2CellPosition(
        int globalX,
        int globalZ,
        int iLocal,
        int detailResolution,
        int detailResPerPatch,
        int effectiveSeed,
        int rowOffset = 0
    )
    {
        var seed = ComputeCellSeed(globalX, globalZ, detailResolution, detailResPerPatch, effectiveSeed);
        // Each row of cells starts 255 points further along the sequence. Row offsets of instanced
        // layers grow by a whole patch of rows, so those layers do not share rows.
        return EvenPoint(iLocal + (255 * ((globalZ % detailResPerPatch) + rowOffset)) + (int)(seed % 4095) + 2);
    }

    /// <summary>Places one candidate of a cell. False when it lands in a hole; without a list it only uses up its dice.</summary>
    public static bool EmitInstance(
        in CellContext ctx,
        (int X, int Z) cell,
        int iLocal,
        int instancesPerCell,
        in DetailLayerConfig config,
        ref DetailRandom random,
        bool checkHoles,
        List<InstanceData>? instances,
        ref Bounds pivots
    )
    {
        // Two dice are drawn here and one more for the yaw, all before any exit, so a candidate
        // that is refused or outside the block leaves the next one's dice unchanged.
        var inCell = PointInCell(ctx, cell, iLocal, instancesPerCell, config, new(random.NextFloat(), random.NextFloat()));
        var (normX, normZ) = (Normalised(ctx, cell.X, inCell.X), Normalised(ctx, cell.Z, inCell.Y));
        // The jitter or rounding may reach the far edge, so a place of 1 wraps to 0.
        if (config.useInstancing)
            (normX, normZ) = (Fraction(normX), Fraction(normZ));
        var turns = config.useInstancing || config.renderMode != DetailRenderMode.GrassBillboard;
        var yaw = turns ? random.NextFloat() * MathF.PI * 2 : 0;
        var (x, z) = (normX * ctx.terrainSizeX, normZ * ctx.terrainSizeZ);
        // Width and height share one noise value, taken at the place on the terrain and not in the
        // world, so moving the terrain keeps the sizes.
        var size = PerlinPort.PerlinNoise(x * config.noiseSpread, z * config.noiseSpread);
        var width = Mix(config.minWidth, config.maxWidth, size);
        if (
            checkHoles
            && OverlapsHole(ctx, normX, normZ, Footing(config.holeRadius / ctx.terrainSizeX), Footing(config.holeRadius / ctx.terrainSizeZ))
        )
            return false;
        if (instances is null)
            return true;

        var align = turns ? config.alignToGround : 0;
        var normal = align != 0 ? ComputeNormal(ctx.hm, normX, normZ, ctx.normalScaleX, ctx.normalScaleZ) : default;
        var position = ctx.terrainPosition + new Vector3(x, SampleHeight(ctx.hm, normX, normZ), z);
        var scale = new Vector3(width, Mix(config.minHeight, config.maxHeight, size), width);
        instances.Add(new(position, ComputeAlignedRotation(yaw, normal, align), scale, config.globalProtoIndex));
        pivots = new(Vector3.MinNumber(pivots.Min, position), Vector3.MaxNumber(pivots.Max, position));
        return true;

        // Never quite 0, so that a place exactly on the border of a texel still covers one.
        float Footing(float radius) => Math.Max(width * radius, 0.000001f);
    }

    /// <summary>Six zeros for an empty box.</summary>
    public static void WriteBounds(Span<float> boundsMinMax, Bounds box)
    {
        // The minimum goes first, then the maximum, so the target needs room for six floats.
        var (min, max) = box.IsEmpty ? default : box;
        min.CopyTo(boundsMinMax);
        max.CopyTo(boundsMinMax[3..]);
    }

    /// <summary>False when the vertex budget has stopped it.</summary>
    private static bool ExtractLayer(
        in DetailBlock block,
        in DetailLayerConfig config,
        int patchX,
        int patchZ,
        bool coverage,
        ref int vertices,
        ref Bounds pivots
    )
    {
        var ctx = block.ctx;
        var (spp, resolution) = (ctx.detailResPerPatch, ctx.detailResolution);
        var values = block.detailLayers.AsSpan(config.terrainLayerIndex * resolution * resolution);
        // Asked once a patch, so that the costly test for each candidate is left out where no hole
        // can be touched.
        var holesNear = PatchHasHoles(ctx, config, patchX, patchZ);
        var isBudgeted = config is { nativeEligible: true, useInstancing: false };
        for (var localZ = 0; localZ < spp; localZ++)
        {
            for (var localX = 0; localX < spp; localX++)
            {
                var (x, z) = ((patchX * spp) + localX, (patchZ * spp) + localZ);
                var value = values[(z * resolution) + x];
                var isInside = value != 0 && x >= block.StartX && x < block.EndX && z >= block.StartZ && z < block.EndZ;
                // A budget is spent outside the block too, or the patch would look otherwise in pieces than whole.
                if (value == 0 || (config.useInstancing && !isInside))
                    continue;
                if (isBudgeted && vertices + config.vertexCount > kVertexBudget)
                    return false;
                var random = new DetailRandom(ComputeCellSeed(x, z, resolution, spp, config.effectiveSeed));
                var count = coverage
                    ? ComputeCoverageCount(ref random, config.coverageDensity, ctx.cellSizeX, ctx.cellSizeZ, localX, localZ)
                    : ComputeInstanceCount(value, config.effectiveDensity, localX, localZ);
                // With no holes near, every candidate is placed and the count can be cut in
                // advance: 65536 vertices at 100 each leave room for 655. Near holes some
                // candidates fail, so the budget is checked after each one placed.
                if (isBudgeted && !holesNear)
                    count = Math.Min(count, (kVertexBudget - vertices) / config.vertexCount);
                // Without a list the candidate still uses its dice and counts towards the budget,
                // but adds nothing to the pivots.
                var into = isInside && config.globalProtoIndex >= 0 ? block.instances : null;
                for (var i = 0; i < count; i++)
                {
                    // Thins by the square of the value: 128 keeps about a quarter of the
                    // candidates and 255 keeps them all. A dropped candidate uses only this one
                    // draw.
                    if (coverage && random.NextFloat() > value / 255f * (value / 255f))
                        continue;
                    if (!EmitInstance(ctx, (x, z), i, count, config, ref random, holesNear, into, ref pivots) || !isBudgeted)
                        continue;
                    vertices += config.vertexCount;
                    if (holesNear && vertices + config.vertexCount > kVertexBudget)
                        return false;
                }
            }
        }
        return true;
    }

    private static Vector2 PointInCell(in CellContext ctx, (int X, int Z) cell, int i, int count, in DetailLayerConfig config, Vector2 dice)
    {
        if (ctx.legacyDistribution)
            return dice;
        var (resolution, spp) = (ctx.detailResolution, ctx.detailResPerPatch);
        if (config.useInstancing)
        {
            var point = ComputeR2CellPosition(cell.X, cell.Z, i, resolution, spp, config.effectiveSeed, config.rowOffset);
            // The jitter shrinks as the count grows: four candidates get half the spread of one.
            // The count is at least 1 here, as the caller's loop would not run otherwise.
            point -= (dice - new Vector2(0.5f)) / MathF.Sqrt(count) * config.positionJitter;
            return new(Fraction(point.X), Fraction(point.Y));
        }
        var seed = ComputeCellSeed(cell.X, cell.Z, resolution, spp, config.effectiveSeed);
        var even = EvenPoint(i + (255 * config.rowOffset) + (int)(seed % 1000) + 2);
        // A jitter of 0 keeps the even point and 1 gives the plain dice.
        return even + ((dice - even) * config.positionJitter);
    }

    private static float Normalised(in CellContext ctx, int cell, float inCell)
    {
        var (patch, local) = Math.DivRem(cell, ctx.detailResPerPatch);
        // Cell 18 of 64, with 16 a patch and a place of 0.5, gives 0.5 / 64 + (2 / 16 + 1) / 4 =
        // 0.2890625, which is 18.5 / 64. A shorter formula could differ in the last bits and move
        // instances.
        return (inCell * (1f / ctx.detailResolution)) + ((((float)local / ctx.detailResPerPatch) + patch) / ctx.patchCount);
    }

    private static Vector2 EvenPoint(int n) => new(Fraction((n * kAlphaX) + 0.5f), Fraction((n * kAlphaZ) + 0.5f));

    /// <summary>
    /// Floor and not a cut towards 0, so negative values wrap as well: -0.25 gives 0.75.
    /// </summary>
    private static float Fraction(float value) => value - MathF.Floor(value);

    private static float Mix(float a, float b, float share) => ((1 - share) * a) + (share * b);
}
