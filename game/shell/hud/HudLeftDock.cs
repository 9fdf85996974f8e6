namespace Quarnby;

/// <summary>
/// The column at the left edge of the HUD. Whoever has something to show there brings it with an order, so that the column
/// looks the same whatever came first: <c>HudLeftDock.Instance?.Attach(chip, 150)</c>.
/// </summary>
public sealed class HudLeftDock : Component
{
    /// <summary>How far below its anchor the column may reach.</summary>
    public float bottomLimitOnFoot = 800,
        bottomLimitInCar = 600;

    /// <summary>A crowded column may hang so far over its limit. What lies below that is not drawn until there is room.</summary>
    public float overhang = 160;

    /// <summary>The HUD of the driver; found by its name beside the dock when it isn't set.</summary>
    public Node? carUiRoot;
    public string carUiName = "CarUI";
    public float pollInterval = 0.25f;

    private static HudLeftDock? s_instance;

    private readonly List<(Rectangle Rect, int Order)> _items = new(4);
    private readonly List<Rectangle> _corner = new(4);
    private float _pollTimer;
    private float _appliedHeight = -1;
    private bool _carLookupDone;

    public static HudLeftDock? Instance => s_instance.Live;

    public Rectangle Content => Node.Rect;

    /// <summary>Leaves room for the driver's instruments.</summary>
    public bool IsCompact { get; private set; }

    /// <summary>The room between its lowest item and the lower edge of the HUD.</summary>
    public float FreeBelow { get; private set; } = float.MaxValue;

    /// <summary>In pixels, the column of its items and what stands above them.</summary>
    public Area TakenArea
    {
        get
        {
            var (column, bottom) = (Content.ScreenArea, FreeBelow * Interface.PixelsPerUnit);
            return new(column.X, bottom, column.Width, Screen.Height - bottom);
        }
    }

    private float ToLowerEdge => (Content.Parent?.Height ?? 0) + Content.Position.Y;
    private float Reach =>
        Math.Min(Content.Height + overhang, TakenBelow is > 0 and var taken ? ToLowerEdge - taken - Gap : float.MaxValue);
    private float Gap => Get<Column>()?.Spacing ?? 0;

    /// <summary>From the lower edge of the HUD up.</summary>
    private float TakenBelow
    {
        get
        {
            var taken = 0f;
            foreach (var one in _corner)
                if (one.Live is { Node.IsActiveInTree: true } shown)
                    taken = Math.Max(taken, shown.ScreenArea.Max.Y / Interface.PixelsPerUnit);
            return taken;
        }
    }

    protected override void Created()
    {
        if (Instance is null)
            s_instance = this;
        else
            Log.Warning($"[HudLeftDock] В сцене второй док — этот игнорируется: {Node.Name}", this);
    }

    protected override void Activated()
    {
        _appliedHeight = -1;
        FollowMode();
    }

    protected override void Frame()
    {
        _pollTimer -= Time.RealDelta;
        if (_pollTimer <= 0)
            FollowMode();
    }

    protected override void LateFrame()
    {
        var room = Reach;
        FreeBelow = ToLowerEdge + Gap;
        foreach (var (item, _) in _items)
        {
            if (!TakesRoom(item))
                continue;
            // Scaled away and not switched off, it keeps its place, and its button in the phone's strip.
            var fits = item.Height <= room;
            if (!fits || item.Scale == Vector2.Zero)
                item.Scale = fits ? Vector2.One : Vector2.Zero;
            room -= item.Height + Gap;
            FreeBelow -= fits ? item.Height + Gap : 0;
        }
    }

    protected override void Destroyed()
    {
        if (s_instance == this)
            s_instance = null;
    }

    /// <summary>Lower orders stand higher; equal ones in the order they came. Attached again, an item moves.</summary>
    public void Attach(Rectangle? item, int order)
    {
        if (item.Live is not { } rect)
            return;
        if (rect.Node.Parent != Node)
            rect.Node.SetParent(Node, keepPlace: false);
        Detach(rect);
        var place = _items.FindIndex(other => other.Order > order);
        _items.Insert(place < 0 ? _items.Count : place, (rect, order));
        for (var i = 0; i < _items.Count; i++)
            _items[i].Rect.Node.SiblingIndex = i;
    }

    /// <summary>While that is shown in the lower left corner, the items leave it its room.</summary>
    public void GiveWayTo(Rectangle neighbour) => _corner.Add(neighbour);

    /// <summary>Forgets the item; its owner takes it away.</summary>
    public void Detach(Rectangle? item) => _items.RemoveAll(known => known.Rect.IsDestroyed || known.Rect == item);

    /// <summary>The height that the other items leave for this one.</summary>
    public float RoomFor(Rectangle item) => Content.Height - TakenBeside(item);

    /// <summary>With less than its height, this item would push the lowest ones out of sight.</summary>
    public float MostRoomFor(Rectangle item) => Reach - TakenBeside(item);

    /// <summary>The most that this item may take if those below it give way.</summary>
    public float RoomFrom(Rectangle item)
    {
        var room = Reach;
        for (var i = 0; i < _items.Count && _items[i].Rect != item; i++)
            if (_items[i].Rect is var above && TakesRoom(above))
                room -= above.Height + Gap;
        return room;
    }

    /// <summary>An item may be there with nothing to show.</summary>
    private static bool TakesRoom(Rectangle item) =>
        item.Live is { Node.IsActive: true } shown && shown.Node.Get<LayoutItem>() is not { IsFree: true };

    private float TakenBeside(Rectangle item)
    {
        var taken = 0f;
        foreach (var (other, _) in _items)
            if (other != item && TakesRoom(other))
                taken += other.Height + Gap;
        return taken;
    }

    private void FollowMode()
    {
        _pollTimer = pollInterval;
        if (carUiRoot is null && !_carLookupDone)
            FindCarUi();
        IsCompact = carUiRoot.Live is { IsActiveInTree: true };
        var height = Math.Max(0, (IsCompact ? bottomLimitInCar : bottomLimitOnFoot) + Content.Position.Y);
        if (Maths.Approximately(height, _appliedHeight))
            return;
        _appliedHeight = height;
        Content.ExtraSize = Content.ExtraSize with { Y = height };
    }

    private void FindCarUi()
    {
        _carLookupDone = true;
        if (carUiName.Length == 0 || Node.Parent is not { } parent)
            return;
        carUiRoot = parent.Find(carUiName);
        if (carUiRoot is null)
            Log.Warning(
                $"[HudLeftDock] Не нашёл '{carUiName}' среди детей канваса — режим «в машине» не определяется, док всегда пешей высоты.",
                this
            );
    }
}
