/*
 * Runs a ride as passenger from boarding to getting out. TryBoard creates the manager if there is
 * none, and Board seats the player, keeps the view, seat and player, and reports the driver's
 * actor number. From then on Frame checks whether the ride must end, and LateFrame puts the player
 * on the seat before Orbit turns the camera. Dismount, reached from a key, the exit button, a lost
 * driver or DismountIfRiding, takes it all back.
 */
namespace Quarnby;

/// <summary>Seats the player in the ghost of another player's vehicle and carries them along, until they get out or the driver does.</summary>
// Between the views, which move the seat, and the camera, which follows the player.
[CallOrder(-500)]
public sealed partial class PassengerRideController : Manager<PassengerRideController>
{
    private const float DismountSideOffset = 2.2f;

    private RemoteAvatarView? _view;
    private Node? _anchor,
        _playerRoot;
    private bool _riding;
    /// <summary>
    /// The button's parent before its first move. Null also means that Dismount isn't yet listening
    /// to the button.
    /// </summary>
    private Node? _exitButtonHome;

    /// <summary>While it is off nobody is offered a ride. The passengers of others are shown all the same.</summary>
    public static bool FeatureEnabled => false;
    public static bool IsRiding => Instance is { _riding: true };

    protected override void Frame()
    {
        if (!_riding)
            return;
        // The keys are asked last, so no press is taken when the ride ends anyway because the
        // driver or the seat is gone.
        if (_view.Live is not { IsDrivingVisible: true } || _anchor.Live is not { IsActiveInTree: true } || WantsOut())
            Dismount();
    }

    protected override void LateFrame()
    {
        if (!_riding || _anchor.Live is not { } seat)
            return;
        _playerRoot.Live?.SetPlace(seat.Position, seat.Rotation);
        Orbit(seat);
    }

    protected override void Destroyed() => RestoreCamera();

    /// <summary>
    /// The switch is tested first: while it is off, no manager is created.
    /// </summary>
    public static bool TryBoard(RemoteAvatarView? view) =>
        FeatureEnabled && (Instance ?? Scenes.Active.Add("PassengerRide").Add<PassengerRideController>()).Board(view);

    public static void DismountIfRiding() => Instance?.Dismount();

    /// <summary>Refuses a player who rides or drives already, and a view that isn't shown driving.</summary>
    public bool Board(RemoteAvatarView? view)
    {
        if (_riding || view.Live is not { } driver || CarEnterExit.CurrentDrivenCar is not null)
            return false;
        // Both are found before anything is changed, so a refusal leaves player, camera and
        // controls as they were.
        if (LocalPlayerRig.PlayerTransform is not { } player || SeatIn(driver) is not { } seat)
            return false;
        Seating.SitDown(player, seat);
        (_view, _anchor, _playerRoot) = (driver, seat, player);
        _riding = true;
        TuneCamera(player, seat);
        MultiplayerConnector.Instance?.SetPassengerOf(driver.OwnerActorNumber);
        ShowControls(riding: true);
        HudHintToastUI.Instance?.Show(Loc.GetOr("mp_ride_started", "Вы едете с {0}", driver.OwnerNickname));
        Log.Info($"[PassengerRide] Сели пассажиром к '{driver.OwnerNickname}'.");
        return true;
    }

    public void Dismount()
    {
        if (!_riding)
            return;
        // Cleared first, so a call that comes back here during the steps below ends at the check
        // above.
        _riding = false;
        RestoreCamera();
        if (_playerRoot.Live is { } player)
        {
            // The seat's parent is taken for the vehicle. If the seat is gone, FindExit gets null
            // and starts from the player's own position.
            var (place, heading) = FindExit(player, _anchor.Live?.Parent);
            Seating.StandUp(player, place, heading);
            player.Get<ThirdPersonController>()?.ResetCameraYaw(player.Angles.Y);
        }
        // Zero stands for riding with nobody.
        MultiplayerConnector.Instance?.SetPassengerOf(0);
        ShowControls(riding: false);
        Log.Info("[PassengerRide] Вышли из чужой машины" + (_view.Live is { } driver ? $" ('{driver.OwnerNickname}')." : "."));
        (_view, _anchor) = (null, null);
    }

    /// <summary>The keys that the exit button shows.</summary>
    private bool WantsOut() => Modal.LetsKeysReach(Node) && (Input.Take(Key.F) || Input.Take(Key.GamepadNorth));

    private static Node? SeatIn(RemoteAvatarView driver) =>
        driver.GetPassengerAnchorFor(GhostPassengerAnchors.SlotForActor(RemoteAvatarView.LocalActorNumber));

    private static (Vector3 Place, float Heading) FindExit(Node player, Node? vehicle)
    {
        // 2.2 metres to the vehicle's right, slightly raised.
        var place =
            (vehicle is null ? player.Position : vehicle.Position + (vehicle.Right * DismountSideOffset)) + new Vector3(0, 0.35f, 0);
        // The ray starts 2 metres above that place and is 8 long, so it finds ground down to 6
        // metres below it. Without a hit the place stays as it is.
        if (Physics.Raycast(place + new Vector3(0, 2, 0), -Vector3.UnitY, out var ground, 8, GhostGround.GroundMask))
            place = ground.Point + new Vector3(0, 0.08f, 0);
        var away = (vehicle is null ? player.Forward : place - vehicle.Position) with { Y = 0 };
        // Faces away from the vehicle, measured flat. A way of almost no length has no direction,
        // so the heading is then 0.
        return (place, away.LengthSquared() < 0.001f ? 0 : Maths.HeadingOf(away));
    }

    private void ShowControls(bool riding)
    {
        DrivingScene.Current.ShowWalkingControls(!riding);
        if (CarEnterManager.Instance is not { ExitButton: { } exit } buttons)
        {
            if (riding)
                Log.Warning("[PassengerRide] Кнопка ExitCarButton не найдена — выход только автоматический.", this);
            return;
        }
        // Must stand before the assignment below, which ends the null state; the other way round
        // the button would never be listened to.
        if (_exitButtonHome is null)
            Listen(exit.Clicked, Dismount);
        // It belongs to the driver's HUD, which a passenger doesn't see.
        _exitButtonHome ??= exit.Node.Parent;
        exit.Node.SetParent(riding ? DrivingScene.Current.CarUI?.Parent : _exitButtonHome, keepPlace: false);
        exit.Node.SiblingIndex = 0;
        if (riding)
        {
            exit.Node.Rect.PlaceAt(Anchor.Bottom, 0, Theme.ScreenEdge);
            buttons.HideButton();
        }
        buttons.ShowExitButton(riding);
    }
}
