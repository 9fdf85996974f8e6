namespace Quarnby;

/// <summary>
/// Some frames after a save was applied, puts the player on both feet: out of a seat, upright, and seen through the
/// player's own camera.
/// </summary>
public sealed class PlayerSpawnNormalizer : Component
{
    private const int PlayerPriority = 100;
    private static readonly string[] CameraNames = ["PlayerFollowCamera", "PlayerCamera", "ThirdPersonCamera", "FollowCamera"];

    public int waitFrames = 2;
    public bool forceLowerOtherCameras = true;
    public bool enableDebugLogs = true;

    private SaveManager? _subscribedTo;
    private CameraBlend? _usualBlend;

    protected override void Activated() => TrySubscribe();
    protected override void Started() => TrySubscribe();

    protected override void Deactivated()
    {
        if (_subscribedTo is not null) _subscribedTo.OnAfterLoad -= HandleAfterLoad;
        _subscribedTo = null;
    }

    private void TrySubscribe()
    {
        if (_subscribedTo is not null || SaveManager.Instance is not { } save) return;
        _subscribedTo = save;
        save.OnAfterLoad += HandleAfterLoad;
        if (save.IsSlotActive && save.CurrentData is not null) Run(NormalizeAfterFrames());
    }

    private void HandleAfterLoad(SaveData data) => Run(NormalizeAfterFrames());

    private IEnumerator<Wait> NormalizeAfterFrames()
    {
        yield return Wait.Frames(Math.Max(1, waitFrames));
        Normalize();
    }

    private void Normalize()
    {
        if (Scenes.FindTagged("Player") is not { } player) return;
        var controller = player.Get<ThirdPersonController>();
        UnparentFromVehicle(player);
        controller?.ResetCameraYaw(player.Angles.Y);
        if (Scenes.Find<GameIntroFTUE>(evenInactive: true) is null or { introCompleted: true }) ShowPlayerCamera(player, controller);
        PointAtMainCamera(controller);
    }

    private static void UnparentFromVehicle(Node player)
    {
        if (player.Parent is not { } seat) return;
        var isSeat = seat.Name.Contains("seat", StringComparison.OrdinalIgnoreCase) || seat.Name.Contains("driver", StringComparison.OrdinalIgnoreCase);
        if (!isSeat && seat.GetInParents<Veltra_CarController>() is null) return;
        player.SetParent(null);
        player.Rotation = Maths.Yaw(player.Angles.Y);
    }

    private void ShowPlayerCamera(Node player, ThirdPersonController? controller)
    {
        var cameras = Scenes.FindAll<VirtualCamera>(evenInactive: true);
        if (cameras.Count == 0) return;
        var own = FindPlayerCamera(cameras, player, controller);
        if (own is not null)
        {
            own.Node.IsActive = true;
            own.Priority = PlayerPriority;
            own.IsPreviousStateValid = false;
        }
        else if (enableDebugLogs) Log.Warning("[PlayerSpawnNormalizer] Player VCam не найден");
        foreach (var camera in cameras)
            if (forceLowerOtherCameras && camera != own && camera.Priority > 0) camera.Priority = 0;
        if (Scenes.Find<CameraBrain>() is { } brain) CutOnce(brain);
    }

    private static VirtualCamera? FindPlayerCamera(List<VirtualCamera> cameras, Node player, ThirdPersonController? controller)
    {
        if (controller?.CameraTarget.Live is { } target && cameras.Find(c => c.Follow == target || c.LookAt == target) is { } following) return following;
        foreach (var name in CameraNames)
            if (cameras.Find(c => c.Node.Name.Contains(name, StringComparison.Ordinal)) is { } named) return named;
        return cameras.Find(c => c.Follow.Live?.Root == player.Root);
    }

    /// <summary>The change to the player's camera is a cut; later ones blend as before.</summary>
    private void CutOnce(CameraBrain brain)
    {
        // A second change within the two frames must not take the cut for the usual blend.
        if (_usualBlend is not null) return;
        _usualBlend = brain.DefaultBlend;
        brain.DefaultBlend = CameraBlend.Cut;
        Run(RestoreBlend(brain));
    }

    private IEnumerator<Wait> RestoreBlend(CameraBrain brain)
    {
        try { yield return Wait.Frames(2); }
        finally
        {
            if (brain.Live is { } live) live.DefaultBlend = _usualBlend!.Value;
            _usualBlend = null;
        }
    }

    private void PointAtMainCamera(ThirdPersonController? controller)
    {
        if (controller is null) return;
        if (Scenes.FindTagged("MainCamera") is { } camera) controller.MainCamera = camera;
        else if (enableDebugLogs) Log.Warning("[PlayerSpawnNormalizer] Главная камера не найдена, ссылка контроллера не обновлена");
    }
}
