namespace Quarnby;

/// <summary>Puts one of the guide's named cameras before the player's own, on foot or at the wheel, and takes it away again.</summary>
public sealed class FtueStepCamDirector : Manager<FtueStepCamDirector>
{
    public sealed record CamSlot(string? id, VirtualCamera? vcam);

    public CamSlot[] stepCams = [];
    public VirtualCamera? defaultPlayerCam;
    public int ftuePriority = 100;
    public string focusCamId = "Focus";

    private VirtualCamera? _activeFtueCam;

    private static bool IsDriving => CarEnterExit.CurrentDrivenCar is not null;

    protected override void Created() => LowerAll();

    public bool HasCam(string? camId) => GetCam(camId) is not null;

    public VirtualCamera? GetCam(string? camId) =>
        string.IsNullOrEmpty(camId) ? null : Array.Find(stepCams, slot => slot.vcam.Live is not null && slot.id?.Trim() == camId)?.vcam;

    public void Activate(string camId, bool cutInstant)
    {
        if (GetCam(camId) is not { } camera)
        {
            Log.Warning($"[FtueStepCamDirector] Camera id '{camId}' not found!");
            return;
        }
        if (camera == _activeFtueCam)
            return;
        if (_activeFtueCam is null && IsDriving)
            TakeOverFromVehicle();
        LowerAll();
        _activeFtueCam = camera;
        GameSfx.Play2D("ftue_cam_whoosh", 0.8f, 0.3f);
        if (cutInstant)
            WalkingView.Show(camera, ftuePriority);
        else
            camera.Priority = ftuePriority;
    }

    public bool ActivateFocus(Node? target, bool cutInstant)
    {
        if (target.Live is null || GetCam(focusCamId) is not { } camera)
            return false;
        camera.Follow = camera.LookAt = target;
        Activate(focusCamId, cutInstant);
        return true;
    }

    /// <summary>Goes by where the player is now, who may have got in or out meanwhile.</summary>
    public void ReturnToDefault(bool cutInstant)
    {
        if (_activeFtueCam is null)
            return;
        _activeFtueCam = null;
        LowerAll();
        MainCameraRenderSwitch.SetRender(!IsDriving);
        if (cutInstant && !IsDriving && defaultPlayerCam.Live is { } own)
            WalkingView.Show(own, own.Priority);
    }

    /// <summary>A driver looks through a camera of the vehicle, from whose place a blend has to begin.</summary>
    private static void TakeOverFromVehicle()
    {
        if (DrivingScene.Current.Camera?.actualCamera is { } from)
            Scenes.Find<CameraBrain>()?.Node.SetPlace(from.Node.Position, from.Node.Rotation);
        MainCameraRenderSwitch.SetRender(true);
    }

    /// <summary>Below the other idle cameras too: one that the brain rests on could not be blended to.</summary>
    private void LowerAll()
    {
        foreach (var slot in stepCams)
            slot.vcam.Live?.Priority = -1;
    }
}
