namespace Quarnby.Engine;

/// <summary>The ground as a height grid. It stands where its numbers say, wherever its node is.</summary>
public sealed class TerrainCollider : Collider
{
    private Terrain? _terrain;
    private HeightGrid? _grid;

    public HeightGrid? Grid
    {
        get => _grid;
        set => this.Set(ref _grid, value)?.ShapeChanged();
    }

    /// <summary>What kind of ground each cell is, row by row; null when it is all of one kind.</summary>
    public byte[]? Kinds { get; set; }

    public override Bounds LocalBounds =>
        _grid is null
            ? default
            : new Bounds(
                _grid.PointOf(0, 0) with
                {
                    Y = _grid.Heights.Min(),
                },
                _grid.PointOf(_grid.Columns - 1, _grid.Rows - 1) with
                {
                    Y = _grid.Heights.Max(),
                }
            );

    public int KindAt(Vector3 point)
    {
        if (Kinds is null || _grid is null)
            return 0;
        var column = Math.Clamp((int)((point.X - _grid.Corner.X) / _grid.Cell), 0, _grid.Columns - 2);
        var row = Math.Clamp((int)((point.Z - _grid.Corner.Y) / _grid.Cell), 0, _grid.Rows - 2);
        return Kinds[(row * (_grid.Columns - 1)) + column];
    }

    internal override void Refresh()
    {
        IsQueued = false;
        if (!IsActiveAndEnabled || (_terrain is not null && _terrain.Grid == _grid))
            return;
        Detach();
        if (_grid is null)
            return;
        _terrain = new Terrain(this, _grid);
        IsInWorld = true;
    }

    internal override void Detach()
    {
        _terrain?.Remove();
        _terrain = null;
        IsInWorld = false;
    }

    private protected override void MakeShapes(Vector3 scale, bool canMove) { }
}
