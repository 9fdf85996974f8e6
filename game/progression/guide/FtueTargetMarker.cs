namespace Quarnby;

/// <summary>The one pin on the screen that hangs above where the guide wants the player, with the metres to it. The maps follow it.</summary>
// After the cameras have moved, or it would swim.
[CallOrder(1100)]
public sealed class FtueTargetMarker : Manager<FtueTargetMarker>
{
    /// <summary>Metres. Of a tower the pin shows the lower part, where the player has something to do; a board can be read below it.</summary>
    private const float Gap = 0.35f,
        HighestTop = 3.4f,
        BareTop = 1.2f,
        FlatTop = 0.5f;

    private const float HudGap = 8;

    /// <summary>A vehicle that stands so near hides the spot, and the pin would hide the vehicle.</summary>
    private const float ArrivedWithin = 4;

    private static readonly List<ModelRenderer> Renderers = new(64);

    public Rectangle? markerRect;
    public Label? distanceText;

    /// <summary>How far the HUD reaches down from the upper edge.</summary>
    public float upperHud;

    /// <summary>What hangs lower than that at some places.</summary>
    public Rectangle[] hangingHud = [];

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
        markerRect.Node.IsActive =
            seen.Z >= 0 && (distance > ArrivedWithin || CarEnterExit.CurrentDrivenCar is null) && !IsPlayerOnOtherWay(target);
        if (!markerRect.Node.IsActive)
            return;
        markerRect.LocalPosition = Node.Rect.ToLocal(ClearOfHud(new(seen.X, seen.Y), markerRect));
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

    /// <summary>
    /// Below the upper part of the HUD, and at the nearer edge of its left column: behind them it would hang unread.
    /// </summary>
    private Vector2 ClearOfHud(Vector2 tip, Rectangle marker)
    {
        if (tip.X < 0 || tip.X > Screen.Width)
            return tip;
        var (own, sign) = (marker.ScreenArea.Centre, marker.ScreenArea);
        foreach (var part in marker.Node.Children)
            sign = sign.With(part.Rect.ScreenArea);
        var (left, right, up) = (own.X - sign.Min.X, sign.Max.X - own.X, sign.Max.Y - own.Y);
        tip.Y = Math.Min(tip.Y, Screen.Height - (upperHud * Interface.PixelsPerUnit) - up);
        var gap = HudGap * Interface.PixelsPerUnit;
        if (HudLeftDock.Instance is { Node.IsActiveInTree: true, TakenArea: var column })
        {
            var free = new Vector2(column.Max.X + left + gap, column.Min.Y - up - gap);
            if (tip.X < free.X && tip.Y > free.Y)
                tip = free.X - tip.X < tip.Y - free.Y ? tip with { X = free.X } : tip with { Y = free.Y };
        }
        foreach (var part in hangingHud)
            if (part is { Node.IsActiveInTree: true, ScreenArea: var area } && tip.X + right > area.X && tip.X - left < area.Max.X)
                tip.Y = Math.Min(tip.Y, area.Y - up - gap);
        return tip;
    }

    private static bool IsPlayerOnOtherWay(Node target) =>
        MinimapUI.Instance is { IsPlayersGoal: true } minimap && minimap.GetDynamicMarkerTarget() != target;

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
