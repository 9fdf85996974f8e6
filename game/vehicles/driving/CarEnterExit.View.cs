namespace Quarnby;

// What the player looks through, and the HUD that goes with it.
public sealed partial class CarEnterExit
{
    /// <summary>Something else showed the player another picture, and is done with it.</summary>
    public void ForceRestorePlayerCamera()
    {
        if (DrivingScene.Current.Player is not { } player)
            return;
        if (_isInCar && carController.Live is { } car)
            LookFromVehicle(player, car);
        else
            LookFromPlayer(player);
    }

    private static void LookFromVehicle(Node player, Veltra_CarController car)
    {
        if (DrivingScene.Current.Camera is not { } view)
            return;
        WalkingView.GiveWay(player);
        SwitchCamera(view, true);
        Veltra.RegisterPlayerVehicle(car);
        FtueTargetMarker.Instance?.SetCamera(view.actualCamera, force: true);
    }

    private static void LookFromPlayer(Node player)
    {
        if (DrivingScene.Current.Camera is { } view)
        {
            view.RemoveTarget();
            SwitchCamera(view, false);
        }
        FtueTargetMarker.Instance?.ClearForcedCamera();
        WalkingView.LookAhead(player);
        WalkingView.Return(player);
    }

    private static void SwitchCamera(Veltra_Camera view, bool on)
    {
        (view.Node.IsActive, view.IsEnabled) = (on, on);
        MainCameraRenderSwitch.SetRender(!on);
    }

    private static void ShowHud(bool driving)
    {
        DrivingScene.Current.ShowControls(driving);
        if (driving)
            CarEnterManager.Instance?.HideButton();
        CarEnterManager.Instance?.ShowExitButton(driving);
        if (FtueTargetMarker.Instance is not { } marker)
            return;
        if (driving)
            marker.MoveUnder(DrivingScene.Current.CarUI);
        else
            marker.RestoreParent();
    }
}
