/*
 * Keeps a square of cells with grass, flowers and pebbles around the main camera. Each frame
 * LateFrame drops the cells that are too far away and grows missing ones, the nearest first. Grow
 * walks a grid of points, Sow decides with DensityAt what stands at each and collects it in shared
 * lists, and Show turns each list into one batch of instances and empties it. Positions come from
 * dice fixed by the grid point, so a cell that grows again has the same plants as long as the land
 * is the same.
 */
using System.Runtime.InteropServices;

namespace Quarnby.Content;

/// <summary>Lets grass grow around the camera only: the whole steppe would be millions of tufts.</summary>
internal sealed class GrassField : Component
{
    public const float Reach = 46;
    private const float CellSize = 22,
        Spacing = 1.15f;
    /// <summary>
    /// Two cells on each side of the camera's own make 5 × 5, so grass reaches at least 44 from the
    /// camera along each axis once all have grown.
    /// </summary>
    private const int Around = 2;

    private readonly Dictionary<(int Column, int Row), Node> _cells = [];
    private readonly List<(int Column, int Row)> _left = [];
    /// <summary>
    /// Scratch lists for one cell at a time, reused to save allocations. They must be empty when
    /// Grow begins.
    /// </summary>
    private readonly List<Placement> _tufts = [],
        _white = [],
        _red = [],
        _pebbles = [];

    /// <summary>
    /// Has to be set before the first frame in which grass grows, because Sow asks it for each
    /// plant's colour.
    /// </summary>
    public GroundPaint Paint { get; set; } = null!;

    protected override void LateFrame()
    {
        if (Camera.Main is not { } camera)
            return;
        // Floor and not a bare cast, which would cut toward zero: x = -5 belongs to column -1, not
        // 0.
        var (column, row) = ((int)MathF.Floor(camera.Node.Position.X / CellSize), (int)MathF.Floor(camera.Node.Position.Z / CellSize));
        RemoveFarCells(column, row);
        // One cell a frame is enough for any vehicle; the nearest first.
        for (var ring = 0; ring <= Around; ring++)
        for (var r = row - ring; r <= row + ring; r++)
        for (var c = column - ring; c <= column + ring; c++)
            if (!_cells.ContainsKey((c, r)))
            {
                _cells[(c, r)] = Grow(c, r);
                // Missing cells of the inner 3 × 3 all grow in the same frame, so the camera never
                // waits for the ground at its feet. In the outer ring one cell is grown, and the
                // rest wait for later frames.
                if (ring > 1)
                    return;
            }
    }

    private void RemoveFarCells(int column, int row)
    {
        // Cells go only when they are more than three away, one more than is grown. Without that
        // margin, a camera moving to and fro over a border would destroy and grow the same cells
        // again and again. The keys are gathered first, so the dictionary isn't changed while it
        // is being walked.
        foreach (var cell in _cells.Keys)
            if (Math.Abs(cell.Column - column) > Around + 1 || Math.Abs(cell.Row - row) > Around + 1)
                _left.Add(cell);
        foreach (var cell in _left)
        {
            _cells[cell].Destroy();
            _cells.Remove(cell);
        }
        _left.Clear();
    }

    private Node Grow(int column, int row)
    {
        var node = new Node("grass", Node);
        // 22 / 1.15 is cut to 19, so a cell has 361 points, about 1.16 apart.
        var count = (int)(CellSize / Spacing);
        for (var i = 0; i < count * count; i++)
        {
            // Numbers the points across the whole world and not within the cell. Neighbouring
            // cells therefore join without overlap and don't repeat each other's pattern.
            var (u, v) = ((column * count) + (i % count), (row * count) + (i / count));
            Sow((u + Patches.Dice(u, v, 51)) * CellSize / count, (v + Patches.Dice(u, v, 52)) * CellSize / count, Patches.Dice(u, v, 53));
        }
        // Each list that Sow can fill needs its Show here. One left out would keep its plants, and
        // they would turn up in the next cell.
        Show(node, GrassModels.Tuft, _tufts, Material.Grass);
        Show(node, GrassModels.WhiteFlowers, _white, Material.Grass);
        Show(node, GrassModels.RedFlowers, _red, Material.Grass);
        Show(node, GrassModels.Pebble, _pebbles, Material.Standard);
        return node;
    }

    private void Sow(float x, float z, float dice)
    {
        if (OfficeRoom.Covers(x, z) || PoolHall.Covers(x, z))
            return;
        // The density is the share of points that grow: at 0.22, those with a dice up to 0.22.
        // Footpaths lower it.
        if (dice > DensityAt(x, z) * (1 - Footpaths.At(x, z)))
        {
            if (dice > 0.985f && IsStony(x, z))
                _pebbles.Add(new(Land.On(x, z), dice * 99991 % 360, 0.5f + (dice * 7919 % 1)));
            return;
        }
        // Further values are drawn from the same dice by multiplying it and keeping the remainder.
        // A dice of 0.1 gives a turn of 997.3 % 360 = 277.3, and a size of 0.7 + 0.6 * 0.1 = 0.76.
        var turn = dice * 9973 % 360;
        // Flowers grow only where the patch value is 0.62 or more. There 0.3 of the range is
        // white, the next 0.06 red, and the rest stays grass.
        var kind =
            Patches.At(x, z, 9, 55) < 0.62f ? _tufts
            : dice * 577 % 1 < 0.3f ? _white
            : dice * 577 % 1 < 0.36f ? _red
            : _tufts;
        kind.Add(new(Land.On(x, z), turn, 0.7f + (0.6f * (dice * 131 % 1)), Paint.ColorAt(x, z)));
    }

    private static bool IsStony(float x, float z)
    {
        if (!Land.Heights.Contains(x, z))
            return false;
        var at = Land.Heights.CornerNear(x, z);
        return Land.Kinds[at] is GroundKind.Steppe or GroundKind.Gravel or GroundKind.Dirt or GroundKind.Rock
            && Land.RoadEdges[at] > 1
            && !Town.Holds(new(x, 0, z));
    }

    /// <summary>Thick in patches, thin between them and along roads, none where people drive and work.</summary>
    private static float DensityAt(float x, float z)
    {
        // Must come first, since the corner found below is used as an index into the land's
        // arrays.
        if (!Land.Heights.Contains(x, z))
            return 0;
        var at = Land.Heights.CornerNear(x, z);
        var fromRoad = Land.RoadEdges[at];
        if (fromRoad < 2.2f)
            return 0;
        // Bare and paved ground gets only the fringe around places, so this has to come before the
        // check that lets just three kinds of ground through.
        if (Land.Kinds[at] is GroundKind.Gravel or GroundKind.Dirt or GroundKind.Concrete)
            return FringeAt(x, z, Land.Kinds[at] == GroundKind.Concrete);
        if (Land.Kinds[at] is not (GroundKind.Steppe or GroundKind.Grass or GroundKind.Forest) || Land.Heights.Heights[at] < 1.6f)
            return 0;
        if (IsBesidePaving(x, z))
            return 0;
        // Lawns are mown, but for a few tufts.
        if (Town.Holds(new(x, 0, z)))
            return fromRoad < 3.5f || Forecourts.Covers(x, z) ? 0 : 0.22f * Patches.Meadow(x, z);
        // The largest of the three counts. Within 4.5 of a road the density is at least 0.3,
        // elsewhere at least 0.04, so open land is never quite bare.
        return MathF.Max(MathF.Max(0.9f * Patches.Meadow(x, z), FringeAt(x, z, false)), fromRoad < 4.5f ? 0.3f : 0.04f);
    }

    private static bool IsBesidePaving(float x, float z)
    {
        const float reach = 1.6f;
        foreach (var way in (ReadOnlySpan<Vector2>)[new(reach, 0), new(-reach, 0), new(0, reach), new(0, -reach)])
            if (Land.KindAt(x + way.X, z + way.Y) is GroundKind.Asphalt or GroundKind.Concrete)
                return true;
        return false;
    }

    /// <summary>Around a place, and along the sides of its yard, nobody mows and nobody drives.</summary>
    private static float FringeAt(float x, float z, bool isPaved)
    {
        const float outside = 11,
            inside = 8;
        // The first place that is near enough decides, even with 0; later ones aren't asked.
        foreach (var place in WorldMap.Plan.Places)
        {
            // A cheap test before the exact distance. Half of width plus depth is never less than
            // half the diagonal, so it holds however the place is turned: 30 × 20 gives 25 + 11 =
            // 36.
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
            // Grows from 0 at the edge to 1 at the limit, outside over 11 and inside over 8, where
            // only the sides and the rear count as edges. Two metres in from a side gives 0.25, so
            // 0.75 of the patch value remains.
            var share = away > 0 ? away / outside : MathF.Min((place.Width / 2) - MathF.Abs(right), (place.Depth / 2) + ahead) / inside;
            return MathF.Max(0, 1 - share) * Maths.SmoothStep(0.25f, 0.45f, Patches.At(x, z, 7, 56));
        }
        return 0;
    }

    private static void Show(Node node, Model model, List<Placement> places, Material material)
    {
        // An empty list adds no component. The span looks straight into the list's storage, so it
        // is good only for this call: the list is cleared right after and filled again for the
        // next cell.
        if (places.Count > 0)
            node.Add<ModelInstances>(m => (m.Material, m.CastsShadow) = (material, false)).Set(model, CollectionsMarshal.AsSpan(places));
        places.Clear();
    }
}
