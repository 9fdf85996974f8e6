namespace Quarnby;

/// <summary>
/// What all vehicles of a scene share: the player, the driving camera, and the HUDs and touch controls of walking and of
/// driving, which are known by a part of their names. Looked up once a scene.
/// </summary>
internal sealed class DrivingScene
{
    private static DrivingScene? s_current;

    private readonly int _scene = Scenes.Active.Handle;
    private Node? _carUI,
        _playerUI,
        _controlsWalk,
        _controlsDrive;
    private Node? _player;
    private Veltra_Camera? _camera;

    private DrivingScene()
    {
        Scenes.FindNode(node =>
        {
            if (node.Name.Contains("CarUI", StringComparison.Ordinal))
                _carUI ??= node;
            else if (node.Name.Contains("PlayerUI", StringComparison.Ordinal))
                _playerUI ??= node;
            else if (node.Name.Contains("MobileControlsWalk", StringComparison.Ordinal))
                _controlsWalk ??= node;
            else if (node.Name.Contains("MobileControlsDrive", StringComparison.Ordinal))
                _controlsDrive ??= node;
            return false;
        });
        Radio = Scenes.Find<RadioUI>(evenInactive: true);
    }

    public static DrivingScene Current => s_current?._scene == Scenes.Active.Handle ? s_current : s_current = new();

    public Node? Player => _player.Live ?? (_player = Scenes.FindTagged("Player"));
    public Veltra_Camera? Camera => _camera.Live ?? (_camera = Scenes.Find<Veltra_Camera>(evenInactive: true));
    public Node? CarUI => _carUI.Live;
    public RadioUI? Radio { get; }

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_current = null;

    public void ShowControls(bool driving)
    {
        _carUI.Live?.IsActive = driving;
        _playerUI.Live?.IsActive = !driving;
        _controlsDrive.Live?.IsActive = driving;
        ShowWalkingControls(!driving);
    }

    public void ShowWalkingControls(bool show) => _controlsWalk.Live?.IsActive = show;
}
