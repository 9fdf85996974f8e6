namespace Quarnby.Engine;

/// <summary>
/// The ground that interface elements are drawn on: the screen, or a board in the world whose node's scale turns units
/// into metres. A canvas below another one belongs to it and may draw above the rest with an order of its own.
/// </summary>
public sealed class Canvas : Component
{
    /// <summary>Boards in the world whose units are smaller than this many pixels can't be read anyway, and aren't drawn.</summary>
    internal const float LeastPixelsPerUnit = 0.12f;

    public bool IsInWorld
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    /// <summary>Higher ones are drawn on top and tapped first.</summary>
    public int Order
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    /// <summary>Lets a canvas below another one use its own <see cref="Order"/>.</summary>
    public bool HasOwnOrder
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    /// <summary>Switched off, nothing on it is drawn or tapped, but everything stays active.</summary>
    public bool IsVisible
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    } = true;

    /// <summary>For a board in the world that is paint and no lamp: it grows dark at night.</summary>
    public bool TakesLight { get; set; }

    public Rectangle Rect => Node.Rect;
    internal Canvas? Above => Node.Parent?.GetInParents<Canvas>();
    public bool IsRoot => Above is null;

    public Canvas Root
    {
        get
        {
            var root = this;
            while (root.Above is { } above)
                root = above;
            return root;
        }
    }

    /// <summary>True for one that is drawn by itself and not as a part of the canvas above.</summary>
    internal bool IsSorted => HasOwnOrder || IsRoot;

    internal bool IsPictureStale { get; set; } = true;
    internal QuadList Quads { get; } = new();
    internal float PaintedUnit { get; set; }

    /// <summary>Of a board in the world, as the camera sees it at the moment; 0 when it doesn't.</summary>
    internal float PixelsPerUnit { get; private set; }

    /// <summary>Of a board in the world, in front of the camera.</summary>
    internal float Distance { get; private set; }

    protected internal override void Activated()
    {
        _ = Rect;
        Interface.Join(this);
        Changed();
    }

    protected internal override void Deactivated()
    {
        Interface.Leave(this);
        Changed();
    }

    protected internal override void Destroyed() => Quads.Dispose();

    /// <summary>Of the nearest canvas that has one.</summary>
    internal int ShownOrder => IsSorted ? Order : Above!.ShownOrder;

    internal bool IsVisibleInTree => IsVisible && (Above?.IsVisibleInTree ?? true);

    /// <summary>The point below a pixel of the screen, in units of the root canvas.</summary>
    internal bool TryFindPoint(Vector2 pixel, out Vector2 point)
    {
        point = pixel / Interface.PixelsPerUnit;
        if (Root is not { IsInWorld: true } root)
            return true;
        if (Camera.Main is not { } camera)
            return false;
        var (from, direction) = camera.RayThrough(pixel);
        var facing = Vector3.Dot(direction, root.Node.Forward);
        var distance = Vector3.Dot(root.Node.Position - from, root.Node.Forward) / facing;
        var met = root.Node.ToLocal(from + (direction * distance));
        point = new(met.X, met.Y);
        return facing > 1e-4f && distance > 0;
    }

    /// <summary>Where a point of this root canvas is seen. Behind the camera it is nowhere near the screen.</summary>
    internal Vector2 ToPixel(Vector2 point)
    {
        if (!IsInWorld)
            return point * Interface.PixelsPerUnit;
        var seen = Camera.Main?.ToScreen(Node.ToWorld(new(point, 0))) ?? new(0, 0, -1);
        return seen.Z > 0 ? new(seen.X, seen.Y) : new(float.MinValue / 4);
    }

    /// <summary>Of a board in the world: it is in front of the camera, and not too far away to be drawn.</summary>
    public bool IsReadableFrom(Camera camera) => PixelsPerUnitFrom(camera) >= LeastPixelsPerUnit;

    internal float FollowCamera(Camera? camera)
    {
        if (camera is null)
            return PixelsPerUnit = 0;
        Distance = DistanceFrom(camera);
        return PixelsPerUnit = PixelsPerUnitFrom(camera);
    }

    private float DistanceFrom(Camera camera) => Vector3.Dot(Node.Position - camera.Node.Position, camera.Node.Forward);

    /// <summary>
    /// A board in the world is painted as large as the camera sees it, in steps, so that its texts are sharp from near and
    /// calm from afar.
    /// </summary>
    private float PixelsPerUnitFrom(Camera camera)
    {
        const float stepsForDouble = 2;
        var distance = DistanceFrom(camera);
        if (distance <= camera.Near)
            return 0;
        // One that passes far to the side is hardly in front at all, and its letters would burst the atlas.
        var away = MathF.Max(distance, 0.6f * Vector3.Distance(Node.Position, camera.Node.Position));
        var pixelsPerMetre = Screen.Height / (2 * camera.HalfHeight * (camera.IsOrthographic ? 10 : away));
        return MathF.Pow(2, MathF.Round(MathF.Log2(Node.Scale.Y * pixelsPerMetre) * stepsForDouble) / stepsForDouble);
    }

    private void Changed()
    {
        if (Node is not null)
            MarkPicture(Node);
        Interface.IsOrderStale = true;
    }

    /// <summary>The canvas that shows this node is drawn anew.</summary>
    internal static void MarkPicture(Node node)
    {
        for (var above = node; above is not null; above = above.Parent)
        {
            if (above.Get<Canvas>() is not { } canvas)
                continue;
            canvas.IsPictureStale = true;
            if (canvas.HasOwnOrder)
                return;
        }
    }
}
