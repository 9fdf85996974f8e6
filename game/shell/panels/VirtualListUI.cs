namespace Quarnby;

/// <summary>
/// A long list of rows that are equally high, of which only those in sight exist. An item keeps its row while it is in sight, so
/// that the selection and a press in progress stay with it.
/// </summary>
public sealed class VirtualListUI : Component
{
    private const float UnknownViewportHeight = 800;

    public ScrollView? scrollRect;
    public Rectangle? content;
    public Rectangle? rowTemplate;
    public float rowHeight = 96;
    public float spacing = 6;
    public float padding = 6;
    public int extraRows = 2;

    /// <summary>Kept above the view as well, so that the arrows find a row to go up to.</summary>
    public int rowsAbove;

    private readonly List<Rectangle> _rows = new(16);
    private Action<int, Node>? _bind;
    private int _firstVisible = -1;
    private int _visibleSlots = -1;
    private bool _initialized;

    public int Count { get; private set; }
    public bool HasRequiredRefs => content is not null && rowTemplate is not null;
    public float Step => rowHeight + spacing;
    public float ContentHeight => (2 * padding) + (Count > 0 ? (Count * Step) - spacing : 0);
    public float ViewportHeight => content?.Parent?.Size.Y is > 1 and var height ? height : UnknownViewportHeight;

    protected override void Activated()
    {
        if (_initialized)
            Refresh();
    }

    // The view may grow without a scroll.
    protected override void Frame()
    {
        if (_initialized)
            UpdateVisible();
    }

    public void BindRefs(ScrollView? scroll, Rectangle content, Rectangle template, float rowHeight, float spacing, float padding)
    {
        scrollRect = scroll;
        this.content = content;
        rowTemplate = template;
        (this.rowHeight, this.spacing, this.padding) = (rowHeight, spacing, padding);
    }

    /// <param name="bind">Fills a row with the item of an index. The same rows come back for other items.</param>
    public void Init(Action<int, Node>? bind)
    {
        _bind = bind;
        if (_initialized)
            return;
        _initialized = true;
        rowTemplate?.Node.IsActive = false;
        Listen(scrollRect?.Moved, _ => UpdateVisible());
    }

    public void SetCount(int count, bool resetScroll)
    {
        Count = Math.Max(0, count);
        content?.SetSize(content.Size with { Y = ContentHeight });
        if (resetScroll)
            ScrollTo(0);
        Refresh();
    }

    /// <summary>For items that have changed in their places.</summary>
    public void Refresh()
    {
        _firstVisible = -1;
        UpdateVisible();
    }

    /// <summary>To the top of the view, as far as the list is long.</summary>
    public void ScrollToIndex(int index)
    {
        ScrollTo(Math.Clamp(padding + (Math.Max(0, index) * Step), 0, Math.Max(0, ContentHeight - ViewportHeight)));
        Refresh();
    }

    public void UpdateVisible()
    {
        if (!HasRequiredRefs)
            return;
        var first = Math.Max(0, (int)MathF.Floor((content!.Position.Y - padding) / Step) - rowsAbove);
        var slots = rowsAbove + Math.Max(0, extraRows) + (int)MathF.Ceiling(ViewportHeight / Step);
        if ((first, slots) == (_firstVisible, _visibleSlots))
            return;
        (_firstVisible, _visibleSlots) = (first, slots);
        EnsureRows(slots);
        for (var index = first; index < first + _rows.Count; index++)
        {
            var row = _rows[index % _rows.Count];
            row.Node.IsActive = index < Math.Min(first + slots, Count);
            if (!row.Node.IsActive)
                continue;
            row.Position = row.Position with { Y = -(padding + (index * Step)) };
            _bind?.Invoke(index, row.Node);
        }
    }

    public void EnsureRows(int needed)
    {
        while (HasRequiredRefs && _rows.Count < needed)
        {
            var row = rowTemplate!.Node.Copy(content!.Node).Rect;
            (row.Node.Name, row.Node.IsActive) = ($"Row{_rows.Count}", false);
            (row.FitsWidth, row.FitsHeight) = (false, false);
            (row.AnchorMin, row.AnchorMax, row.Pivot) = (new(0, 1), Vector2.One, new(0.5f, 1));
            (row.ExtraSize, row.Position) = (new(0, rowHeight), Vector2.Zero);
            _rows.Add(row);
        }
    }

    private void ScrollTo(float top)
    {
        scrollRect?.StopMovement();
        content?.Position = content.Position with { Y = top };
    }
}
