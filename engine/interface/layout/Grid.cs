namespace Quarnby.Engine;

/// <summary>Children in cells of one size, row by row from the top left.</summary>
public sealed class Grid : Layout
{
    /// <summary>0: as many as fit.</summary>
    public int Columns
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }
    public Vector2 CellSize
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    } = new(100);
    public Vector2 Spacing
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    private int ColumnsIn(float width) =>
        Columns > 0 ? Columns : Math.Max(1, (int)((width - Padding.Sum.X + Spacing.X + 0.001f) / (CellSize.X + Spacing.X)));

    private protected override float Measure(int axis)
    {
        var count = Items.Count;
        if (axis == 0)
            return LengthOf(Columns > 0 ? Columns : count, 0);
        var columns = ColumnsIn(Node.Rect.Size.X);
        return LengthOf((count + columns - 1) / columns, 1);
    }

    private float LengthOf(int cells, int axis) => Padding.Sum[axis] + (cells * CellSize[axis]) + (Math.Max(0, cells - 1) * Spacing[axis]);

    internal override void Arrange(int axis)
    {
        var size = Node.Rect.Size;
        var columns = ColumnsIn(size.X);
        var items = Items;
        var spare = size[axis] - LengthOf(axis == 0 ? Math.Min(columns, items.Count) : (items.Count + columns - 1) / columns, axis);
        var start = Math.Max(0, spare) * (axis == 0 ? Align.Shares().X : 1 - Align.Shares().Y);
        for (var i = 0; i < items.Count; i++)
        {
            var step = (axis == 0 ? i % columns : i / columns) * (CellSize[axis] + Spacing[axis]);
            items[i].Give(axis, axis == 0 ? Padding.Left + start + step : size.Y - Padding.Top - start - step - CellSize.Y, CellSize[axis]);
        }
    }
}
