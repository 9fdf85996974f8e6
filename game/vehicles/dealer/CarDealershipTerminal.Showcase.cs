namespace Quarnby;

// The player sees the new vehicle where it stands, and then has the view back.
public sealed partial class CarDealershipTerminal
{
    private const string GuideShot = "DealershipShowcase";
    private const int WalkingPriority = 20;
    private const float WaitsWithin = 40;

    /// <summary>Belongs to the showroom alone: a message of the guide in it would leave the view on the new vehicle.</summary>
    public FtuePopupPanel? purchasePopup;
    public VirtualCamera? showcaseCamera;
    public int showcasePriority = 100;

    private bool _isShowing,
        _followsNewVehicle;

    private void HandOver(VehicleData vehicle, Node? bought)
    {
        if (_isVisited && IsActiveAndEnabled)
        {
            panelUI.Live?.Close();
            Run(ShowcaseNewVehicle(vehicle, bought));
            return;
        }
        // The player is on the way elsewhere and keeps the view.
        HudHintToastUI.Instance?.Show(
            Loc.GetOr("shop_vehicle_delivered", "Доставлено в гараж: {0}", vehicle.LocalizedName),
            DeliveredNoticeSeconds
        );
    }

    private IEnumerator<Wait> ShowcaseNewVehicle(VehicleData? vehicle, Node? newVehicle)
    {
        yield return Wait.Frame;
        yield return Wait.Seconds(0.15f);
        ActivateShowcaseCamera(newVehicle.Live);
        yield return Wait.Seconds(0.1f);
        if (purchasePopup.Live is { } popup)
        {
            Congratulate(popup, vehicle);
            // However it closes: by its button, or with all others.
            yield return Wait.Until(() => popup is not { IsDestroyed: false, IsOpen: true });
        }
        else
        {
            Log.Error("[CarDealershipTerminal] ❌ purchasePopup НЕ НАЗНАЧЕН! Восстанавливаю камеру через 2 сек.", this);
            yield return Wait.Seconds(2);
        }
        LowerShowcaseCamera();
        TurnTo(newVehicle.Live);
        yield return Wait.Frames(2);
        ReturnView();
        EndVisit();
    }

    /// <summary>One that waits here would else stand behind the player's back.</summary>
    private static void TurnTo(Node? vehicle)
    {
        if (vehicle is null || Scenes.FindTagged("Player") is not { } player)
            return;
        if (Maths.FlatDistance(vehicle.Position, player.Position) < WaitsWithin)
            player.Get<ThirdPersonController>()?.ResetCameraYaw(Maths.HeadingOf(vehicle.Position - player.Position));
    }

    private static void Congratulate(FtuePopupPanel popup, VehicleData? vehicle)
    {
        var fromGuide = FtueGates.DealerPurchaseMessageOverride(vehicle);
        popup.Show(
            fromGuide ?? Loc.Get("dealer_new_vehicle_message", vehicle?.LocalizedName ?? Loc.Get("dealer_vehicle_generic")),
            fromGuide is null ? "OK" : Loc.GetOr("ftue5_btn_next", "Дальше"),
            null,
            dimBackground: true
        );
    }

    private void ActivateShowcaseCamera(Node? newVehicle)
    {
        _isShowing = true;
        if (showcaseCamera.Live is { } camera)
        {
            _followsNewVehicle = newVehicle is not null && camera.LookAt.Live is null;
            if (_followsNewVehicle)
                camera.LookAt = newVehicle;
            WalkingView.Show(camera, showcasePriority);
        }
        else if (FtueStepCamDirector.Instance is { } director)
            director.Activate(GuideShot, cutInstant: false);
        else
            Log.Warning("[CarDealershipTerminal] Ни showcaseCamera, ни FtueStepCamDirector не доступны!", this);
        // A driver looks through the vehicle's own camera, which has to rest meanwhile.
        if (CarEnterExit.CurrentDrivenCar is not null)
            MainCameraRenderSwitch.SetRender(true);
    }

    private void LowerShowcaseCamera()
    {
        if (showcaseCamera.Live is not { } camera)
        {
            FtueStepCamDirector.Instance?.ReturnToDefault(cutInstant: false);
            return;
        }
        camera.Priority = 0;
        // The next purchase is shown with the next vehicle.
        if (_followsNewVehicle)
            camera.LookAt = null;
        _followsNewVehicle = false;
    }

    private void ReturnView()
    {
        _isShowing = false;
        if (CarEnterExit.CurrentDrivenCar is { } car)
        {
            car.ForceRestorePlayerCamera();
            return;
        }
        if (Scenes.FindTagged("Player") is not { } player || WalkingView.Find(player) is not { } camera)
        {
            Log.Error("[CarDealershipTerminal] Камера игрока не найдена!", this);
            return;
        }
        WalkingView.Show(camera, WalkingPriority);
        WalkingView.LowerOthers(camera);
    }

    /// <summary>Nobody is left to wait for the player's answer.</summary>
    private void EndShowcaseAtOnce()
    {
        if (!_isShowing)
            return;
        purchasePopup.Live?.ForceClose();
        LowerShowcaseCamera();
        if (Scenes.FindTagged("Player") is not null)
            ReturnView();
    }
}
