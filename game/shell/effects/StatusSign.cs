namespace Quarnby;

/// <summary>A board in the world that tells how things stand. It is off while the camera is far, and written only when it has something new to say.</summary>
public abstract class StatusSign(float visibleFrom) : Component
{
    private const float VisibilityCheckInterval = 0.5f;

    public Canvas? canvas;
    public float visibleDistance = visibleFrom;
    public bool autoBillboard = true;
    public Billboard.Mode billboardMode = Billboard.Mode.LockYAxis;
    public Color idleColor = Color.Hex("#B9C2CC"),
        readyColor = Color.Hex("#6FD08C");

    private Billboard? _billboard;
    private float _visibilityTimer = VisibilityCheckInterval;
    private bool _visible = true,
        _dirty = true;

    protected override void Created()
    {
        canvas ??= Get<Canvas>();
        if (autoBillboard)
            _billboard = Billboard.Ensure(Node, billboardMode);
    }

    protected override void Started() => Listen(LocalizationManager.OnLanguageChanged, MarkDirty);

    protected override void Frame()
    {
        WatchDistance();
        if (!_visible)
            return;
        if (_dirty)
        {
            _dirty = false;
            Refresh();
        }
        RefreshLive();
    }

    protected abstract void Refresh();

    /// <summary>In every frame in which it is seen.</summary>
    protected virtual void RefreshLive() { }

    protected void MarkDirty() => _dirty = true;

    private void WatchDistance()
    {
        _visibilityTimer += Time.RealDelta;
        if (_visibilityTimer < VisibilityCheckInterval || Camera.Main.Live is not { } camera)
            return;
        _visibilityTimer = 0;
        _visible = Vector3.Distance(camera.Node.Position, Node.Position) <= visibleDistance;
        canvas.Live?.IsVisible = _visible;
        _billboard.Live?.IsEnabled = _visible;
    }
}
