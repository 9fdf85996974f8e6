namespace Quarnby.Content;

/// <summary>Says for each cell of the height grid how many tufts, flowers and pebbles it has. Only those near a camera ever exist.</summary>
internal static class GrassLayers
{
    private const int Tufts = 0,
        WhiteFlowers = 1,
        Poppies = 2,
        Pebbles = 3;
    private const float MostTuftsInCell = 3.2f,
        PebblesInCell = 0.045f;

    /// <summary>A corner on asphalt or under a floor: nothing grows in any cell that it belongs to.</summary>
    private const float Sealed = float.NegativeInfinity;

    public static DetailPrototype[] Prototypes(Material grass) =>
        [
            Growing(GrassModels.Tuft, grass, seed: 11),
            Growing(GrassModels.WhiteFlowers, grass, seed: 2311),
            Growing(GrassModels.RedFlowers, grass, seed: 4711),
            Growing(GrassModels.Pebble, Material.Standard, seed: 7001) with
            {
                MinWidth = 0.5f,
                MaxWidth = 1.5f,
                MinHeight = 0.5f,
                MaxHeight = 1.5f,
                NoiseSpread = 1.7f,
                AlignToGround = 1,
            },
        ];

    public static byte[][] Sow()
    {
        var (grid, edge) = (Land.Heights, Land.Heights.Columns - 1);
        var densities = new float[grid.Heights.Length];
        byte[][] layers = [.. Enumerable.Range(0, Pebbles + 1).Select(_ => new byte[edge * edge])];
        EachUpTo(edge + 1, (column, row) => densities[(row * grid.Columns) + column] = DensityAt(grid.PointOf(column, row)));
        var isLaid = LaidGround.Find();
        EachUpTo(
            edge,
            (column, row) =>
            {
                if (!isLaid[(row * edge) + column])
                    SowCell(layers, densities, column, row);
            }
        );
        return layers;
    }

    private static DetailPrototype Growing(Model model, Material material, int seed) =>
        new()
        {
            Template = PropTemplates.OfDetail(model, material),
            IsInstanced = true,
            UsesDensityScaling = true,
            MinWidth = 0.7f,
            MaxWidth = 1.3f,
            MinHeight = 0.7f,
            MaxHeight = 1.3f,
            NoiseSpread = 0.9f,
            NoiseSeed = seed,
            AlignToGround = 0.5f,
            // Else they stand in rows.
            PositionJitter = 1,
        };

    private static void EachUpTo(int edge, Action<int, int> visit) =>
        Parallel.For(
            0,
            edge,
            row =>
            {
                for (var column = 0; column < edge; column++)
                    visit(column, row);
            }
        );

    private static void SowCell(byte[][] layers, float[] densities, int column, int row)
    {
        var grid = Land.Heights;
        var (south, north, cell) = (
            (row * grid.Columns) + column,
            ((row + 1) * grid.Columns) + column,
            (row * (grid.Columns - 1)) + column
        );
        var density = (densities[south] + densities[south + 1] + densities[north] + densities[north + 1]) / 4;
        var middle = grid.PointOf(column, row) + new Vector3(grid.Cell / 2);
        // A path is narrower than a cell, in which the tufts may stand anywhere.
        var worn = Footpaths.At(middle.X, middle.Z);
        if (density < 0 || worn > 0.6f)
            return;
        var count = (int)((MostTuftsInCell * density * (1 - worn)) + Patches.Dice(column, row, 51));
        var hasFlowers = count > 0 && Blooming(middle.X, middle.Z) >= 0.62f;
        // On a mown lawn only they are left.
        var flowers = Town.Holds(middle) ? 0.36f : 1;
        for (var i = 0; i < count; i++)
            layers[hasFlowers ? KindAmongFlowers(flowers * Patches.Dice(column, row, 58 + i)) : Tufts][cell]++;
        if (
            Patches.Dice(column, row, 52) < PebblesInCell
            && !Town.Holds(middle)
            && IsStony(south)
            && IsStony(south + 1)
            && IsStony(north)
            && IsStony(north + 1)
        )
            layers[Pebbles][cell] = 1;
    }

    private static float Blooming(float x, float z) => Patches.At(x, z, 9, 55);

    private static int KindAmongFlowers(float dice) =>
        dice switch
        {
            < 0.3f => WhiteFlowers,
            < 0.36f => Poppies,
            _ => Tufts,
        };

    private static float DensityAt(Vector3 corner)
    {
        var (x, z) = (corner.X, corner.Z);
        return OfficeRoom.Covers(x, z) || PoolHall.Covers(x, z) || Casino.Covers(x, z) || Land.RoadEdgeAt(x, z) < 1
            ? Sealed
            : DensityAt(x, z);
    }

    /// <summary>Gravel is left out: in the yards that it covers, the machines stand on slabs.</summary>
    private static bool IsStony(int corner) =>
        Land.Kinds[corner] is GroundKind.Steppe or GroundKind.Dirt or GroundKind.Rock && Land.RoadEdges[corner] > 1;

    /// <summary>Thick in patches, thin between them and along roads, none where people drive and work.</summary>
    private static float DensityAt(float x, float z)
    {
        var at = Land.Heights.CornerNear(x, z);
        var fromRoad = Land.RoadEdges[at];
        // In town there is a pavement.
        if (fromRoad < 2.2f)
            return Town.Holds(new(x, 0, z)) ? Sealed : 0;
        if (Land.Kinds[at] is GroundKind.Gravel or GroundKind.Dirt or GroundKind.Concrete)
            return FringeAt(x, z, Land.Kinds[at] == GroundKind.Concrete);
        if (Land.Kinds[at] is not (GroundKind.Steppe or GroundKind.Grass or GroundKind.Forest) || Land.Heights.Heights[at] < 1.6f)
            return 0;
        if (IsBesidePaving(x, z))
            return 0;
        // Lawns are mown, but for a few tufts and the daisies.
        if (Town.Holds(new(x, 0, z)))
            return fromRoad < 3.5f ? 0 : MathF.Max(0.22f * Patches.Meadow(x, z), 0.15f * Maths.SmoothStep(0.58f, 0.7f, Blooming(x, z)));
        return MathF.Max(MathF.Max(0.9f * Patches.Meadow(x, z), FringeAt(x, z, false)), fromRoad < 4.5f ? 0.3f : 0.04f);
    }

    private static bool IsBesidePaving(float x, float z)
    {
        const float reach = 1.6f;
        foreach (var way in (ReadOnlySpan<Vector2>)[new(reach, 0), new(-reach, 0), new(0, reach), new(0, -reach)])
            if (
                Land.Heights.Contains(x + way.X, z + way.Y)
                && Land.KindAt(x + way.X, z + way.Y) is GroundKind.Asphalt or GroundKind.Concrete
            )
                return true;
        return false;
    }

    /// <summary>Around a place, and along the sides of its yard, nobody mows and nobody drives.</summary>
    private static float FringeAt(float x, float z, bool isPaved)
    {
        const float outside = 11,
            inside = 8;
        foreach (var place in WorldMap.Plan.Places)
        {
            var reach = ((place.Width + place.Depth) / 2) + outside;
            if (MathF.Abs(place.Position.X - x) > reach || MathF.Abs(place.Position.Z - z) > reach)
                continue;
            var away = place.DistanceTo(x, z);
            if (away > outside)
                continue;
            if (away == 0 && Plots.IsVacant(place))
                return 0.7f * Maths.SmoothStep(0.5f, 0.65f, Patches.At(x, z, 7, 56));
            if (isPaved)
                return 0;
            var (right, ahead) = place.ToLocal(x, z);
            if (
                away > 0
                && place.Drive is { } drive
                && ahead > drive.Rear
                && ahead < drive.Front
                && right > drive.Left
                && right < drive.Right
            )
            {
                // Only the middle of a drive is driven on.
                return 0.8f * (1 - Maths.SmoothStep(1.5f, 4, MathF.Min(right - drive.Left, drive.Right - right)));
            }
            // The front stays free.
            if (away == 0 && ahead > (place.Depth / 2) - inside)
                return 0;
            var share = away > 0 ? away / outside : MathF.Min((place.Width / 2) - MathF.Abs(right), (place.Depth / 2) + ahead) / inside;
            return MathF.Max(0, 1 - share) * Maths.SmoothStep(0.25f, 0.45f, Patches.At(x, z, 7, 56));
        }
        return 0;
    }
}
