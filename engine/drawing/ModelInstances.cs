/*
 * Set sorts the copies by square cells of the land, so that the copies of one cell lie side by
 * side in one array. The first view to draw them then measures a sphere around each cell, which
 * has to wait because it needs the finished model. From then on a view tests cells first, and
 * looks at single copies only where a cell lies partly outside it or spans several levels of
 * detail. Numbers of copies refer to the sorted array, and a new Set makes them void.
 */
namespace Quarnby.Engine;

/// <summary>
/// One model at many places without a node for each: trees, houses, grass, lamps by the ten thousand. Places are in the
/// world and don't follow the node.
/// </summary>
public class ModelInstances : Component, IDrawSource, IHidesSpace
{
    private const float CellSize = 32;

    [Authored]
    private Instance[] _instances = [];

    [Authored]
    private Cell[] _cells = [];

    /// <summary>
    /// Not null only between Set and the first drawing. Entry i belongs to _instances[i]; its Place
    /// is the index in the caller's list.
    /// </summary>
    [Authored]
    private (long Cell, int Place)[]? _order;

    /// <summary>
    /// Reaches from a copy's position around its whole sphere, for the copy where this is farthest,
    /// so one number serves to test them by position alone.
    /// </summary>
    [Authored]
    private float _radius;

    /// <summary>
    /// A run of _instances with the sphere that holds its copies.
    /// </summary>
    private record struct Cell(int First, int Count, Vector3 Centre, float Radius);

    [field: Authored]
    public Model? Model { get; private set; }
    public Material Material { get; set; } = Material.Standard;
    public bool CastsShadow { get; set; } = true;

    /// <summary>Drawn up to this many times the <see cref="GraphicsSettings.DrawDistance"/>, whatever the layer.</summary>
    public float DrawDistances { get; set; } = float.PositiveInfinity;
    public int Count => _instances.Length;

    /// <summary>For buildings: a box inside the model's walls, which hides what is behind it.</summary>
    public Bounds? Opaque { get; set; }

    public void Set(Model model, ReadOnlySpan<Placement> places)
    {
        Model = model;
        var cells = new (long Cell, int Place)[places.Length];
        for (var i = 0; i < places.Length; i++)
            cells[i] = (CellOf(places[i].Matrix.Translation), i);
        // Pairs compare by cell, then by place, so copies of one cell keep the caller's order.
        Array.Sort(cells);
        _instances = new Instance[places.Length];
        for (var i = 0; i < cells.Length; i++)
        {
            ref readonly var place = ref places[cells[i].Place];
            _instances[i] = new Instance(place.Matrix, place.Paint, -1);
        }
        _order = cells;
        // The old runs would point into the replaced array.
        _cells = [];
    }

    /// <summary>The number of the copy that stands there, or −1.</summary>
    public int IndexAt(Vector3 position)
    {
        // Compares exactly, so the position must be the very one given; of several copies on one
        // spot the first is found.
        for (var i = 0; i < _instances.Length; i++)
            if (_instances[i].Position == position)
                return i;
        return -1;
    }

    /// <summary>Of one copy's lamps and windows: 0 off to 1 on.</summary>
    public void SetGlow(int index, float glow) => _instances[index].Glow = glow;

    /// <summary>Shows one copy otherwise, near its first place; a scale of 0 hides it.</summary>
    public void Change(int index, Placement place) => _instances[index] = new(place.Matrix, place.Paint, _instances[index].Glow);

    /// <summary>
    /// Opaque must be set before this, for only here is it decided whether to join; the box itself
    /// is read afresh for each view.
    /// </summary>
    protected internal override void Activated()
    {
        DrawSources.Add(this);
        if (Opaque is not null)
            HiddenSpace.Join(this);
    }

    protected internal override void Deactivated()
    {
        DrawSources.Remove(this);
        HiddenSpace.Leave(this);
    }

    void IHidesSpace.AddTo(HiddenSpace hidden, View view)
    {
        const float farthest = 400;
        if (Opaque is not { } box)
            return;
        var half = box.Size / 2;
        foreach (ref readonly var i in _instances.AsSpan())
        {
            if (Vector3.DistanceSquared(i.Position, view.Eye) > farthest * farthest)
                continue;
            // With 1 as fourth part, the dot products below add the shift kept in W.
            var at = new Vector4(box.Centre, 1);
            var middle = new Vector3(Vector4.Dot(i.ToX, at), Vector4.Dot(i.ToY, at), Vector4.Dot(i.ToZ, at));
            if (!view.Sees(middle, half.Length()))
                continue;
            // The three vectors run from the middle to the faces of the box, turned and scaled
            // like the copy.
            hidden.Add(
                view.Eye,
                middle,
                new Vector3(i.ToX.X, i.ToY.X, i.ToZ.X) * half.X,
                new Vector3(i.ToX.Y, i.ToY.Y, i.ToZ.Y) * half.Y,
                new Vector3(i.ToX.Z, i.ToY.Z, i.ToZ.Z) * half.Z
            );
        }
    }

    void IDrawSource.AddTo(DrawList list, View view)
    {
        if (Model is null || (view.IsShadow && !CastsShadow))
            return;
        // The model's size is known only once it is made, which a game that draws nothing never does.
        if (_order is { } order)
            (_cells, _order) = (FindCells(order), null);
        foreach (ref readonly var cell in _cells.AsSpan())
        {
            // With a radius of 20, −20 or less skips the cell, 20 or more takes it whole, and
            // anything between has its copies tested singly.
            var inside = view.SpaceInside(cell.Centre, cell.Radius);
            if (inside <= -cell.Radius)
                continue;
            var distance = view.DistanceTo(cell.Centre);
            // Measured to the cell's centre, so its copies come and go together.
            if (!view.Shows(Node.Layer, distance) || distance > DrawDistances * GraphicsSettings.DrawDistance)
                continue;
            AddCell(list, view, cell, distance, isWhole: inside >= cell.Radius);
        }
    }

    private void AddCell(DrawList list, View view, in Cell cell, float distance, bool isWhole)
    {
        var instances = _instances.AsSpan(cell.First, cell.Count);
        var nearest = view.LevelOf(Model!, Math.Max(0, distance - cell.Radius));
        if (nearest < 0)
            return;
        // If the near and far edge share a level, so does what lies between, and one call adds the
        // run. Were levels to switch at 20, 55 and 115, a radius of 25 at 85 spans 60 to 110,
        // level 2 throughout; at 60 it spans 35 to 85 and must be split.
        if (isWhole && nearest == view.LevelOf(Model!, distance + cell.Radius))
        {
            list.Add(Model!.Levels[nearest], Material, instances, distance);
            return;
        }
        foreach (ref readonly var instance in instances)
        {
            var centre = instance.Position;
            if (!isWhole && !view.Sees(centre, _radius))
                continue;
            var away = view.DistanceTo(centre);
            var level = view.LevelOf(Model!, away);
            if (level >= 0)
                list.Add(Model!.Levels[level], Material, instance, away);
        }
    }

    /// <summary>
    /// Expects the sorted order, since a cell ends where the next entry has another number.
    /// </summary>
    private Cell[] FindCells((long Cell, int Place)[] order)
    {
        _radius = 0;
        var cells = new List<Cell>();
        for (var first = 0; first < order.Length; )
        {
            var end = first;
            var bounds = Bounds.None;
            while (end < order.Length && order[end].Cell == order[first].Cell)
            {
                ref readonly var i = ref _instances[end++];
                // An instance keeps the matrix as three rows with the shift in W; this turns it
                // back, with the shift in the last row.
                var matrix = new Matrix4x4(
                    i.ToX.X,
                    i.ToY.X,
                    i.ToZ.X,
                    0,
                    i.ToX.Y,
                    i.ToY.Y,
                    i.ToZ.Y,
                    0,
                    i.ToX.Z,
                    i.ToY.Z,
                    i.ToZ.Z,
                    0,
                    i.ToX.W,
                    i.ToY.W,
                    i.ToZ.W,
                    1
                );
                var (centre, radius) = ModelRenderer.SphereAround(Model!, matrix);
                _radius = Math.Max(_radius, radius + Vector3.Distance(centre, i.Position));
                bounds = bounds.With(new Bounds(centre - new Vector3(radius), centre + new Vector3(radius)));
            }
            // Half the diagonal of the box is generous: a lone sphere of radius 2 gives a cell
            // radius of about 3.46.
            cells.Add(new(first, end - first, bounds.Centre, bounds.Size.Length() / 2));
            first = end;
        }
        return [.. cells];
    }

    /// <summary>
    /// X fills the upper 32 bits and Z is added below. Rounding down keeps −1 and 1 in different
    /// cells: X 40 and Z −1 give cells 1 and −1, thus 2^32 − 1.
    /// </summary>
    private static long CellOf(Vector3 p) => ((long)MathF.Floor(p.X / CellSize) << 32) + (long)MathF.Floor(p.Z / CellSize);
}
