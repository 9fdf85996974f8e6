namespace Quarnby;

/// <summary>The one pin on the screen that hangs above where the guide wants the player, with the metres to it. The maps follow it.</summary>
// After the cameras have moved, or it would swim.
[CallOrder(1100)]
public sealed class FtueTargetMarker : Manager<FtueTargetMarker>
{
    /// <summary>Metres. Of a tower the pin shows the lower part, where the player has something to do.</summary>
    private const float Gap = 0.35f,
        HighestTop = 2.6f,
        BareTop = 1.2f,
        FlatTop = 0.5f;

    /// <summary>A vehicle that stands so near hides the spot, and the pin would hide the vehicle.</summary>
    private const float ArrivedWithin = 4;

    private static readonly List<ModelRenderer> Renderers = new(64);

    public Rectangle? markerRect;
    public Label? distanceText;

    /// <summary>Where it goes when its parent is switched off.</summary>
    public Node? persistentUIRoot;
    public Camera? mainCamera;

    private Camera? _forcedCamera;
    private Node? _target,
        _player;
    private Node? _savedParent;
    private int _savedSiblingIndex;
    private int? _lastShownMeters;
    private bool _stopHint;
    private float _height;

    protected override void Created()
    {
        // It passes behind all else on the screen.
        Node.SiblingIndex = 0;
        (_savedParent, _savedSiblingIndex) = (Node.Parent, Node.SiblingIndex);
        Hide();
    }

    protected override void LateFrame()
    {
        if (_target is null || markerRect is null)
            return;
        if (_target.Live is not { } target || _player.Live is not { } player || ResolveCamera() is not { } camera)
        {
            markerRect.Node.IsActive = false;
            return;
        }
        var seen = camera.ToScreen(target.Position + new Vector3(0, _height, 0));
        var distance = Vector3.Distance(player.Position, target.Position);
        markerRect.Node.IsActive = seen.Z >= 0 && (distance > ArrivedWithin || CarEnterExit.CurrentDrivenCar is null);
        if (!markerRect.Node.IsActive)
            return;
        markerRect.LocalPosition = Node.Rect.ToLocal(new(seen.X, seen.Y));
        ShowDistance(Maths.Round(distance));
    }

    public Node? GetCurrentTarget() => _target.Live;

    public void Show(Node target, Node player)
    {
        (_target, _player) = (target, player);
        (_stopHint, _lastShownMeters, _height) = (false, null, TopOf(target) + Gap);
        GameSfx.Play2D("ftue_marker_ping", 0.8f, 0.5f);
    }

    public void Hide()
    {
        (_target, _player, _stopHint) = (null, null, false);
        markerRect?.Node.IsActive = false;
    }

    /// <summary>A word in place of the metres.</summary>
    public void SetStopHint(bool show)
    {
        (_stopHint, _lastShownMeters) = (show, null);
        if (show)
            distanceText?.Text = Loc.GetOr("ftue_marker_stop", "Остановись");
    }

    public void SetCamera(Camera? camera, bool force) => (mainCamera, _forcedCamera) = (camera, force ? camera : null);

    public void ClearForcedCamera() => _forcedCamera = null;

    public void MoveUnder(Node? parent)
    {
        if (parent.Live is not null)
            Enter(parent!, siblingIndex: 0);
    }

    public void RestoreParent()
    {
        if (_savedParent.Live is { } parent)
            Enter(parent, _savedSiblingIndex);
    }

    /// <summary>How high it stands, so that the pin doesn't cover what it marks. A vehicle's banner belongs to it.</summary>
    private static float TopOf(Node target)
    {
        if (target.GetInChildren<VehicleCargoWorldUI>() is { } banner)
            return banner.Node.Position.Y - target.Position.Y + Gap;
        target.GetInChildren(Renderers);
        var top = Renderers.Count == 0 ? 0 : Renderers.Max(static r => r.WorldBounds.Max.Y) - target.Position.Y;
        Renderers.Clear();
        return top < FlatTop ? BareTop : Math.Min(top, HighestTop);
    }

    private static Camera? Usable(Camera? camera) => camera is { IsActiveAndEnabled: true } ? camera : null;

    private Camera? ResolveCamera() => Usable(_forcedCamera) ?? Usable(mainCamera) ?? (mainCamera = Camera.Main);

    private void Enter(Node parent, int siblingIndex)
    {
        if ((parent.IsActiveInTree ? parent : persistentUIRoot.Live) is not { } home)
            return;
        Node.SetParent(home, keepPlace: false);
        Node.SiblingIndex = siblingIndex;
    }

    private void ShowDistance(int meters)
    {
        if (_stopHint || meters == _lastShownMeters)
            return;
        _lastShownMeters = meters;
        distanceText?.Text = Loc.GetOr("marker_distance_fmt", "{0} м", meters);
    }
}
