namespace Quarnby;

/// <summary>Plays one camera shot at a time: without the HUD, with the player held still, and with a line of the mentor.</summary>
public sealed class FtueCutscene : Manager<FtueCutscene>
{
    /// <param name="frameTarget">A vehicle around which the camera finds its own place.</param>
    /// <param name="focusTarget">What is looked at when there is no camera of that id.</param>
    public readonly record struct Shot(string? camId, Node? frameTarget, Node? focusTarget, bool cut);

    public const float DefaultShotSeconds = 2.5f;

    private const float CutLineDelaySeconds = 0.25f,
        MinShotSeconds = 0.5f;

    private Routine? _shot;
    private string? _lineId;
    private bool _brakeHeld;

    public bool IsPlaying { get; private set; }

    private static FtueManager? Guide => FtueManager.Instance;

    /// <summary>False, and nothing happens, when no camera can show it.</summary>
    /// <param name="onDone">Hears how many milliseconds the shot took; not when it is cancelled.</param>
    public bool Play(Shot shot, string lineId, string lineFallback, Action<int>? onDone)
    {
        Cancel();
        if (!TryShow(shot))
            return false;
        // Of a chat that was opened meanwhile, the shot would leave little to see.
        WindowPanel.LeaveAll();
        FtueSubtitles.StopAll();
        FtueSubtitles.Instance?.SetBlocked(false);
        (IsPlaying, _lineId) = (true, lineId);
        Input.HoldBack(this);
        _brakeHeld = Guide is { HoldBrakeDuringPopup: true };
        if (_brakeHeld)
            FtueBrakeHold.Hold();
        Guide?.Popup?.SetHudHidden(true);
        _shot = Run(Roll(shot.cut, new(lineId, lineFallback), onDone));
        return true;
    }

    public void Cancel()
    {
        if (!IsPlaying)
            return;
        _shot?.Stop();
        if (FtueSubtitles.Instance?.CurrentLineId == _lineId)
            FtueSubtitles.StopAll();
        End(cut: true);
    }

    public void ReleaseBrake()
    {
        if (_brakeHeld)
            FtueBrakeHold.Release();
        _brakeHeld = false;
    }

    private static bool TryShow(Shot shot)
    {
        if (FtueStepCamDirector.Instance is not { } director)
            return false;
        if (director.GetCam(shot.camId) is { } camera)
        {
            if (shot.frameTarget.Live is { } vehicle && Guide is { CarIntroAutoFrame: true } guide)
                VehicleReveal.FrameVehicle(camera, vehicle, guide.Player, guide.CarIntroCamOffset, guide.CarIntroScreenPoint);
            director.Activate(shot.camId!, shot.cut);
            return true;
        }
        if (!string.IsNullOrEmpty(shot.camId))
        {
            var instead = shot.focusTarget.Live is null ? "без камеры" : "Focus-камера";
            Log.Warning($"[FtueCutscene] В FtueStepCamDirector нет слота '{shot.camId}' — {instead}");
        }
        return director.ActivateFocus(shot.focusTarget, shot.cut);
    }

    private IEnumerator<Wait> Roll(bool cut, FtueLine line, Action<int>? onDone)
    {
        var startedAt = Time.RealNow;
        yield return Wait.RealSeconds(cut ? CutLineDelaySeconds : Guide?.CutsceneLineDelay ?? 0);
        line.Speak();
        yield return Wait.RealSeconds(Math.Max(MinShotSeconds, Guide?.CutsceneShotSeconds ?? DefaultShotSeconds));
        End(cut);
        onDone?.Invoke(Maths.Round((Time.RealNow - startedAt) * 1000));
    }

    private void End(bool cut)
    {
        IsPlaying = false;
        FtueStepCamDirector.Instance?.ReturnToDefault(cut);
        Guide?.Popup?.SetHudHidden(false);
        Input.LetGo(this);
        ReleaseBrake();
    }
}
