namespace Quarnby;

// Nothing grows over a hole in the ground.
public static partial class DetailExtractionHelpers
{
    /// <summary>Texels along the edge of a tile.</summary>
    private const int kHoleTile = 16;

    /// <summary>Whether a rectangle, from 0 to 1 across the terrain, has any texel of a hole.</summary>
    public static bool HoleRectangle(in CellContext ctx, float minX, float minZ, float maxX, float maxZ)
    {
        var resolution = ctx.holesResolution;
        var (x0, x1) = ((int)MathF.Floor(Texels(minX)), (int)MathF.Ceiling(Texels(maxX)));
        var (z0, z1) = ((int)MathF.Floor(Texels(minZ)), (int)MathF.Ceiling(Texels(maxZ)));
        for (var z = z0; z < z1; z++)
            if (!AreAll(ctx.holes, (z * resolution) + x0, x1 - x0, solid: true))
                return true;
        return false;

        float Texels(float share) => Math.Max(0, float.MinNumber(share, 1)) * resolution;
    }

    public static bool IsAllHoleTile(in CellContext ctx, int tileX, int tileZ)
    {
        var x = kHoleTile * tileX;
        var z = kHoleTile * tileZ;
        var last = ctx.holesResolution - kHoleTile;
        if (x < 0 || z < 0 || x > last || z > last)
            return false;
        for (var row = z; row < z + kHoleTile; row++)
            if (!AreAll(ctx.holes, (row * ctx.holesResolution) + x, kHoleTile, solid: false))
                return false;
        return true;
    }

    /// <summary>A footprint that ends exactly at the border of a tile also counts a tile beyond it that is all hole.</summary>
    public static bool OverlapsHole(in CellContext ctx, float x, float z, float radiusX, float radiusZ)
    {
        if (HoleRectangle(ctx, x - radiusX, z - radiusZ, x + radiusX, z + radiusZ))
            return true;
        var resolution = ctx.holesResolution;
        var (endX, endZ) = (Math.Min(x + radiusX, 1) * resolution, Math.Min(z + radiusZ, 1) * resolution);
        var (edgeX, edgeZ) = (IsTileBorder(endX), IsTileBorder(endZ));
        var (tileX, tileZ) = ((int)endX / kHoleTile, (int)endZ / kHoleTile);
        for (var row = FirstTile(z - radiusZ); edgeX && row < MathF.Ceiling(endZ / kHoleTile) + (edgeZ ? 1 : 0); row++)
            if (IsAllHoleTile(ctx, tileX, row))
                return true;
        for (var column = FirstTile(x - radiusX); edgeZ && column < MathF.Ceiling(endX / kHoleTile); column++)
            if (IsAllHoleTile(ctx, column, tileZ))
                return true;
        return false;

        int FirstTile(float share) => (int)MathF.Floor(Math.Max(share, 0) * resolution) / kHoleTile;

        // Not where it is also the border of the block of tiles that holds the footprint.
        bool IsTileBorder(float end) =>
            end >= 1
            && end < resolution
            && end % kHoleTile == 0
            && (int)end / kHoleTile % TilesToHold(2 * Math.Max(radiusX, radiusZ), resolution) != 0;
    }

    /// <summary>Whether any instance of the layer in the patch could touch a hole. It may say so wrongly, never the opposite.</summary>
    public static bool PatchHasHoles(in CellContext ctx, in DetailLayerConfig config, int patchX, int patchZ)
    {
        if (!ctx.hasHoles)
            return false;
        var pad = new Vector2(config.holeRadius / ctx.terrainSizeX, config.holeRadius / ctx.terrainSizeZ) * config.maxWidth;
        var size = new Vector2(1f / ctx.patchCount) + (2 * pad);
        var block = (float)kHoleTile / ctx.holesResolution * TilesToHold(Math.Max(size.X, size.Y), ctx.holesResolution);
        var low = (new Vector2(patchX, patchZ) / ctx.patchCount) - pad;
        var (min, max) = (low / block, (low + size) / block);
        return HoleRectangle(
            ctx,
            block * MathF.Floor(min.X),
            block * MathF.Floor(min.Y),
            block * MathF.Ceiling(max.X),
            block * MathF.Ceiling(max.Y)
        );
    }

    /// <summary>The least power of two of tiles that is as long as this share of the terrain.</summary>
    private static int TilesToHold(float share, int resolution)
    {
        var level = Math.Ceiling(Math.Log2(share / ((float)kHoleTile / resolution)));
        return double.IsFinite(level) ? 1 << (int)Math.Clamp(level, 0, 30) : 1;
    }

    private static bool AreAll(byte[] bits, int first, int count, bool solid)
    {
        for (int at = first, end = first + count; at < end; at = (at | 7) + 1)
        {
            var mask = ((1 << Math.Min(8 - (at & 7), end - at)) - 1) << (at & 7);
            if ((bits[at >> 3] & mask) != (solid ? mask : 0))
                return false;
        }
        return true;
    }
}
