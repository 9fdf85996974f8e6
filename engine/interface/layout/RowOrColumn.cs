namespace Quarnby.Engine;

/// <summary>What <see cref="Row"/> and <see cref="Column"/> share.</summary>
public abstract class RowOrColumn : Layout
{
    public float Spacing
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    /// <summary>Children get the width or height they need; otherwise they keep their own.</summary>
    public bool SetsWidth
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    } = true;
    public bool SetsHeight
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    } = true;

    /// <summary>Children share all the room there is.</summary>
    public bool ExpandsWidth
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }
    public bool ExpandsHeight
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    private protected abstract int Along { get; }

    private bool Sets(int axis) => axis == 0 ? SetsWidth : SetsHeight;

    private bool Expands(int axis) => axis == 0 ? ExpandsWidth : ExpandsHeight;

    private float WantedSize(Rectangle item, int axis) => Sets(axis) ? item.PreferredSize(axis) : item.ExtraSize[axis];

    private protected override float Measure(int axis)
    {
        float sum = 0,
            largest = 0;
        var items = Items;
        foreach (var item in items)
        {
            var size = WantedSize(item, axis);
            sum += size;
            largest = Math.Max(largest, size);
        }
        return Padding.Sum[axis] + (axis == Along ? sum + (Spacing * Math.Max(0, items.Count - 1)) : largest);
    }

    internal override void Arrange(int axis)
    {
        var room = Node.Rect.Size[axis] - Padding.Sum[axis];
        if (axis == Along)
            ArrangeAlong(axis, room);
        else
            ArrangeAcross(axis, room);
    }

    private void ArrangeAcross(int axis, float room)
    {
        foreach (var item in Items)
        {
            var size = Sets(axis) && Expands(axis) ? room : WantedSize(item, axis);
            // A text or a picture may shrink to what there is; what was sized by hand stays.
            if (Sets(axis))
                size = Math.Min(size, Math.Max(room, 0));
            item.Give(axis, Padding.Min[axis] + ((room - size) * Align.Shares()[axis]), size);
        }
    }

    private void ArrangeAlong(int axis, float room)
    {
        var items = Items;
        float used = Spacing * Math.Max(0, items.Count - 1),
            grow = 0;
        foreach (var item in items)
        {
            used += WantedSize(item, axis);
            grow += GrowOf(item, axis);
        }
        var spare = room - used;
        var kept = spare < 0 && Sets(axis) ? ShareKept(items, -spare) : 1;
        var before = axis == 0 ? Align.Shares().X : 1 - Align.Shares().Y;
        var start = spare > 0 && grow == 0 ? spare * before : 0;
        foreach (var item in items)
        {
            var size = WantedSize(item, axis);
            if (spare > 0 && grow > 0)
                size += spare * GrowOf(item, axis) / grow;
            else if (kept < 1 && Yields(item))
                size = Math.Max(size * kept, LeastWidth(item));
            // Columns run from the top, and y points up.
            item.Give(axis, axis == 0 ? Padding.Left + start : Padding.Bottom + room - start - size, size);
            start += size + Spacing;
        }
    }

    /// <summary>The share of its width that each text keeps. What one can't give for its least width, the others must.</summary>
    private float ShareKept(List<Rectangle> items, float lack)
    {
        var kept = 1f;
        while (true)
        {
            float yielding = 0,
                given = 0;
            foreach (var item in items)
            {
                if (!Yields(item))
                    continue;
                var width = WantedSize(item, 0);
                if (width * kept > LeastWidth(item))
                    yielding += width;
                else
                    given += width - LeastWidth(item);
            }
            var next = yielding > 0 ? Math.Max(0, yielding + given - lack) / yielding : kept;
            if (!(next < kept))
                return kept;
            kept = next;
        }
    }

    private static float LeastWidth(Rectangle item) => item.Node.Get<LayoutItem>()?.MinWidth ?? 0;

    private float GrowOf(Rectangle item, int axis) =>
        Sets(axis) ? Math.Max(Expands(axis) ? 1 : 0, item.Node.Get<LayoutItem>()?.Grow ?? 0) : 0;

    /// <summary>In a row that is too narrow the texts give way, also those that stand above each other, never the icons and buttons.</summary>
    private bool Yields(Rectangle item) =>
        Along == 0 && item.Node.Get<LayoutItem>()?.Width is null && (item.Node.Get<Label>() is not null || HoldsOnlyTexts(item.Node));

    private static bool HoldsOnlyTexts(Node item)
    {
        if (item.Get<Column>() is null)
            return false;
        foreach (var child in item.Children)
            if (child.Get<Label>() is null)
                return false;
        return item.ChildCount > 0;
    }
}
