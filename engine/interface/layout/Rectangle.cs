namespace Quarnby.Engine;

/// <summary>
/// The place of an interface element inside its parent's rectangle. Lengths are units of 1/1080 of a usual screen's
/// height, x right and y up. What is read back is always up to date, also in the frame of a change.
/// </summary>
public sealed partial class Rectangle : Component, IHearsChildren, IHearsParent
{
    private Vector2 _restingScale;

    /// <summary>The points of the parent, as shares of its size, that the lower left and upper right corners hold on to.</summary>
    public Vector2 AnchorMin
    {
        get;
        set => this.Set(ref field, value)?.Reshaped();
    } = new(0.5f);
    public Vector2 AnchorMax
    {
        get;
        set => this.Set(ref field, value)?.Reshaped();
    } = new(0.5f);

    /// <summary>The point of the element itself that is placed, and that it turns and grows about.</summary>
    public Vector2 Pivot
    {
        get;
        set => this.Set(ref field, value)?.Reshaped();
    } = new(0.5f);

    /// <summary>Where the pivot sits, seen from the anchors.</summary>
    public Vector2 Position
    {
        get;
        set => this.Set(ref field, value)?.Moved();
    }

    /// <summary>What the element has beyond the span between its anchors.</summary>
    public Vector2 ExtraSize
    {
        get;
        set => this.Set(ref field, value)?.Reshaped();
    } = new(100);

    public Vector2 Scale
    {
        get;
        set => this.Set(ref field, value)?.Moved();
    } = Vector2.One;

    /// <summary>Degrees, against the clock.</summary>
    public float Angle
    {
        get;
        set => this.Set(ref field, value)?.Moved();
    }

    /// <summary>The element becomes as wide, or as high, as its text or its row of children.</summary>
    public bool FitsWidth
    {
        get;
        set => this.Set(ref field, value)?.Reshaped();
    }
    public bool FitsHeight
    {
        get;
        set => this.Set(ref field, value)?.Reshaped();
    }

    /// <summary>The lower left corner, seen from its anchor.</summary>
    public Vector2 OffsetMin
    {
        get => Position - (ExtraSize * Pivot);
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>The upper right corner, seen from its anchor.</summary>
    public Vector2 OffsetMax => Position + (ExtraSize * (Vector2.One - Pivot));

    public void SetOffsets(Vector2 min, Vector2 max)
    {
        ExtraSize = max - min;
        Position = min + (ExtraSize * Pivot);
    }

    /// <summary>Covers the parent but for some room at its sides.</summary>
    public void Cover(Insets room = default)
    {
        (AnchorMin, AnchorMax) = (Vector2.Zero, Vector2.One);
        SetOffsets(new(room.Left, room.Bottom), new(-room.Right, -room.Top));
    }

    /// <summary>Holds on to a spot of the parent with the same spot of its own. Positive distances lead inward.</summary>
    public void PlaceAt(Anchor anchor, float x = 0, float y = 0)
    {
        var shares = anchor.Shares();
        AnchorMin = shares;
        AnchorMax = shares;
        Pivot = shares;
        Position = new(shares.X > 0.5f ? -x : x, shares.Y > 0.5f ? -y : y);
    }

    /// <summary>Sets the real size, whatever the anchors are.</summary>
    public void SetSize(Vector2 size) => ExtraSize += size - Size;

    /// <summary>A tween is changing its scale.</summary>
    public bool IsScaling { get; private set; }

    /// <summary>The scale that a movement leads to: texts keep the sharpness they will have there.</summary>
    internal Vector2 RestingScale => IsScaling ? _restingScale : Scale;

    /// <summary>Kept, so that zooming in every frame leaves no garbage.</summary>
    internal Tween? ZoomRest { get; set; }

    internal void SetMovingScale(Vector2 scale, bool isMoving, Vector2 rest)
    {
        var before = RestingScale;
        (IsScaling, _restingScale) = (isMoving, rest);
        Scale = scale;
        if (RestingScale != before)
            Moved();
    }

    protected internal override void Activated()
    {
        // A plain node in between would hide all that is below it.
        if (Node.Parent is { } parent && parent.Get<Rectangle>() is null && parent.GetInParents<Canvas>() is not null)
            parent.Rect.Cover();
        Reshaped();
    }

    protected internal override void Deactivated() => Reshaped();

    void IHearsChildren.ChildrenChanged()
    {
        Interface.IsOrderStale = true;
        Reshaped();
    }

    void IHearsParent.ParentChanged()
    {
        _given = Given.None;
        Reshaped();
    }

    /// <summary>Something changed that the rows and columns around may depend on.</summary>
    internal void Reshaped()
    {
        Moved();
        Layouter.MarkStale(this);
    }

    internal void Moved()
    {
        Layouter.GeometryVersion++;
        if (Node is not null)
            Canvas.MarkPicture(Node);
    }
}
