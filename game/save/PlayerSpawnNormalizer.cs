namespace Quarnby;

/// <summary>
/// Some frames after a save was applied, puts the player on both feet: out of a seat, upright, and seen through the
/// player's own camera.
/// </summary>
public sealed class PlayerSpawnNormalizer : Component
{
    private const int PlayerPriority = 100;

    public int waitFrames = 2;
    public bool forceLowerOtherCameras = true;
    public bool enableDebugLogs = true;

    private bool _subscribed;

    protected override void Activated() => TrySubscribe();

    protected override void Started() => TrySubscribe();

    protected override void Deactivated() => _subscribed = false;

    private void TrySubscribe()
    {
        if (_subscribed || SaveManager.Instance is not { } save)
            return;
        _subscribed = true;
        WhileActive.Listen(save.OnAfterLoad, HandleAfterLoad);
        if (save.IsSlotActive && save.CurrentData is not null)
            Run(NormalizeAfterFrames());
    }

    private void HandleAfterLoad(SaveData data) => Run(NormalizeAfterFrames());

    private IEnumerator<Wait> NormalizeAfterFrames()
    {
        yield return Wait.Frames(Math.Max(1, waitFrames));
        Normalize();
    }

    private void Normalize()
    {
        if (Scenes.FindTagged("Player") is not { } player)
            return;
        var controller = player.Get<ThirdPersonController>();
        UnparentFromVehicle(player);
        WalkingView.LookAhead(player);
        if (GameIntroFTUE.Instance?.IsIntroCompleted() != false)
            ShowPlayerCamera(player);
        PointAtMainCamera(controller);
    }

    [Unplaced("Seats are known by either word; ours are called \"DriversPlace\".")]
    private static void UnparentFromVehicle(Node player)
    {
        if (player.Parent is not { } seat)
            return;
        var isSeat =
            seat.Name.Contains("seat", StringComparison.OrdinalIgnoreCase)
            || seat.Name.Contains("driver", StringComparison.OrdinalIgnoreCase);
        if (!isSeat && seat.GetInParents<Veltra_CarController>() is null)
            return;
        player.SetParent(null);
        player.Rotation = Maths.Yaw(player.Angles.Y);
    }

    private void ShowPlayerCamera(Node player)
    {
        var own = WalkingView.Find(player);
        if (own is not null)
            WalkingView.Show(own, PlayerPriority);
        else if (enableDebugLogs)
            Log.Warning("[PlayerSpawnNormalizer] Player VCam не найден");
        if (forceLowerOtherCameras)
            WalkingView.LowerOthers(own);
    }

    private void PointAtMainCamera(ThirdPersonController? controller)
    {
        if (controller is null)
            return;
        if (Scenes.FindTagged("MainCamera") is { } camera)
            controller.MainCamera = camera;
        else if (enableDebugLogs)
            Log.Warning("[PlayerSpawnNormalizer] Главная камера не найдена, ссылка контроллера не обновлена");
    }
}
