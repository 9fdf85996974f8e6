namespace Quarnby;

/// <summary>
/// A window onto a board that is panned and zoomed. A derived view calls <see cref="WireBoard"/>, puts its nodes under
/// <see cref="content"/>, calls <see cref="SetBounds"/> and <see cref="MarkBoardBuilt"/>, and then says what is to be seen.
/// The board point p is shown at p · zoom + pan from the middle of the viewport.
/// </summary>
public abstract partial class TreeBoardViewBase : Widget
{
    private const string CameraMove = "camera";

    /// <summary>A point nearer than this to the viewport's edge doesn't count as seen.</summary>
    private static readonly Vector2 FocusMargin = new(90, 110);

    /// <summary>None: the view's own rectangle.</summary>
    public Rectangle? viewport;
    public Rectangle content = null!;
    public Button? zoomInButton,
        zoomOutButton,
        fitButton;
    public float maxZoom = 1.3f;
    public float openZoom = 0.8f;
    public float labelsMinZoom = 0.6f;
    public float labelMaxScale = 1.8f;
    public float buttonZoomStep = 1.3f;
    public float wheelZoomStep = 1.12f;
    public float boundsPadding = 180;
    public float cameraMoveSeconds = 0.25f;
    public float tapSlopInches = 0.09f;

    private bool _boardWired;
    private bool _viewValid;
    private float _minZoom = 0.3f;
    private Vector2 _pan;
    private Vector2 _viewportSize;
    private Tween? _cameraTween;

    public float Zoom { get; private set; } = 1;

    /// <summary>The board point in the middle of the viewport.</summary>
    public Vector2 Centre => -_pan / Zoom;

    /// <summary>Near enough for the nodes' labels.</summary>
    public bool IsNear => Zoom >= labelsMinZoom;
    public bool BoardReady { get; private set; }

    protected Rectangle Viewport => viewport ?? Node.Rect;
    protected Rectangle Content => content;
    protected float BoundsPadding => boundsPadding;
    protected Area BoardBounds { get; private set; } = new(-500, -500, 1000, 1000);

    protected override void Frame()
    {
        if (!BoardReady || !_viewValid)
            return;
        FollowViewportSize();
        if (Modal.LetsKeysReach(Node))
            FollowKeys();
    }

    protected override void Deactivated()
    {
        ForgetPointers();
        StopCamera();
    }

    /// <summary>Shows the whole board at once.</summary>
    public void Fit()
    {
        if (!BoardReady)
            return;
        UpdateMinZoom();
        MoveCamera(_minZoom, BoardBounds.Centre, animate: false);
    }

    /// <summary>The node that this press began on; −1 for none.</summary>
    protected abstract int NodeUnderPress(PointerEvent eventData);

    /// <summary>A press on a node wandered too far for its button, but not far enough to pan.</summary>
    protected abstract void OnNodeTapped(int node);

    protected virtual void OnViewApplied(bool near, float labelScale) { }

    protected void WireBoard()
    {
        if (_boardWired)
            return;
        _boardWired = true;
        Listen(zoomInButton?.Clicked, () => ZoomAround(Vector2.Zero, buttonZoomStep));
        Listen(zoomOutButton?.Clicked, () => ZoomAround(Vector2.Zero, 1 / buttonZoomStep));
        Listen(fitButton?.Clicked, Fit);
    }

    /// <summary>A copy of a hidden template from one board point to another, as thick as the template is high.</summary>
    protected static Image DrawLine(Image template, Rectangle parent, string name, Vector2 from, Vector2 to)
    {
        var line = template.Node.Copy(parent.Node).Get<Image>()!.Named(name).Width(Vector2.Distance(from, to));
        line.Rect.Position = (from + to) / 2;
        line.Rect.Angle = float.RadiansToDegrees(MathF.Atan2(to.Y - from.Y, to.X - from.X));
        line.Node.IsActive = true;
        return line;
    }

    protected void SetBounds(Area bounds) => BoardBounds = bounds;

    protected void MarkBoardBuilt() => (BoardReady, _viewValid) = (true, false);

    protected void ShowAtPoint(Vector2 point)
    {
        if (!BoardReady)
            return;
        UpdateMinZoom();
        MoveCamera(Allowed(openZoom), point, animate: false);
    }

    /// <summary>Comes near enough to read, and moves only when the point isn't well in sight.</summary>
    protected void FocusPoint(Vector2 point)
    {
        if (!BoardReady || !_viewValid)
        {
            ShowAtPoint(point);
            return;
        }
        StopCamera();
        if (!IsNear)
            Zoom = Allowed(Math.Max(labelsMinZoom, openZoom));
        if (!IsSeen(point, (Viewport.Size / 2) - FocusMargin))
            _pan = -point * Zoom;
        Apply();
    }

    protected void FitRect(Area rect, bool animate)
    {
        if (!BoardReady)
            return;
        UpdateMinZoom();
        if (ZoomThatFits(rect) is { } zoom)
            MoveCamera(Allowed(zoom), rect.Centre, animate);
    }

    private bool IsSeen(Vector2 point, Vector2 reach)
    {
        var shown = Vector2.Abs(_pan + (point * Zoom));
        return shown.X <= reach.X && shown.Y <= reach.Y;
    }

    private float Allowed(float zoom) => Math.Clamp(zoom, _minZoom, maxZoom);

    private float? ZoomThatFits(Area rect)
    {
        var room = Viewport.Size;
        return room is { X: > 1, Y: > 1 } && rect is { Width: > 1, Height: > 1 }
            ? Math.Min(room.X / rect.Width, room.Y / rect.Height)
            : null;
    }

    private void UpdateMinZoom()
    {
        _viewportSize = Viewport.Size;
        _minZoom = Math.Min(ZoomThatFits(BoardBounds) ?? _minZoom, maxZoom);
    }

    private void FollowViewportSize()
    {
        if (Viewport.Size == _viewportSize)
            return;
        UpdateMinZoom();
        Zoom = Math.Max(Zoom, _minZoom);
        Apply();
    }

    private void MoveCamera(float zoom, Vector2 centre, bool animate)
    {
        StopCamera();
        if (!animate || !_viewValid || cameraMoveSeconds <= 0)
        {
            LookAt(zoom, centre);
            return;
        }
        var (fromZoom, fromCentre) = (Zoom, Centre);
        _cameraTween = Tween.Start(
            this,
            CameraMove,
            0,
            1,
            cameraMoveSeconds,
            t => LookAt(Maths.Lerp(fromZoom, zoom, t), Vector2.Lerp(fromCentre, centre, t))
        );
    }

    private void StopCamera() => _cameraTween?.Stop();

    private void LookAt(float zoom, Vector2 centre)
    {
        (Zoom, _pan) = (zoom, -centre * zoom);
        Apply();
    }

    /// <summary>What lies under the focus, seen from the middle of the viewport, stays there.</summary>
    private void ZoomAround(Vector2 focus, float factor)
    {
        if (!BoardReady)
            return;
        StopCamera();
        UpdateMinZoom();
        var zoom = Allowed(Zoom * factor);
        if (Maths.Approximately(zoom, Zoom))
            return;
        _pan = focus - ((focus - _pan) * zoom / Zoom);
        Zoom = zoom;
        Apply();
    }

    private void Apply()
    {
        _viewValid = true;
        _pan = -Vector2.Clamp(Centre, BoardBounds.Min, BoardBounds.Max) * Zoom;
        if (content.Scale.X != Zoom)
            content.Zoom(Zoom);
        content.LocalPosition = Viewport.LocalArea.Centre + _pan;
        OnViewApplied(IsNear, Math.Clamp(1 / Zoom, 1, labelMaxScale));
    }
}
