using Stage = Quarnby.FtueMissionGuide.Stage;
using Step = Quarnby.FtueManager.Step;

namespace Quarnby;

/// <summary>
/// Which keys a step of the guide needs where the player is now, as the device in hand names them. One that does something else here,
/// such as opening the door, isn't named before it does what is meant.
/// </summary>
public static class FtueKeys
{
    private static bool HasGamepad => Input.Device == InputDevice.Gamepad;
    private static bool IsDriving => CarEnterExit.CurrentDrivenCar is not null;

    private static KeyHint Walk =>
        new(HasGamepad ? KeyNames.Of(InputAxis.GamepadLeftX) : KeyNames.Of(Key.W, Key.A, Key.S, Key.D), "ftue_keys_walk");
    private static KeyHint Look => new(HasGamepad ? KeyNames.Of(InputAxis.GamepadRightX) : Loc.Get("ftue_keys_mouse"), "ftue_keys_look");
    private static KeyHint Run => new(Cap(Key.LeftShift, Key.GamepadLeftStick), "ftue_keys_run");
    private static KeyHint GetIn => new(Cap(Key.F, Key.GamepadNorth), "hud_enter_car");
    private static KeyHint GetOut => GetIn with { TextKey = "ftue_keys_get_out" };
    private static KeyHint Pedals => new(DrivingCaps("Throttle", "Brake"), "ftue_keys_drive");
    private static KeyHint Steer => new(DrivingCaps("Steering"), "ftue_keys_steer");
    private static KeyHint Handbrake => new(DrivingCaps("Handbrake"), "ftue_keys_handbrake");
    private static KeyHint Unstick => new(Cap(Key.R, Key.GamepadLeftStick), "ftue_keys_unstick");
    private static KeyHint Drop => new(Cap(Key.Q, Key.GamepadDown), "hud_drop");
    private static KeyHint OpenRig => new(ActionCap, "rig_open_panel");
    private static KeyHint[] Drive => [Pedals, Steer];
    private static KeyHint Phone => new(Cap(Key.Tab, Key.GamepadStart), "ftue_keys_phone");
    private static KeyHint Confirm => new(Cap(Key.Enter, Key.GamepadSouth), "ftue_keys_confirm");
    private static KeyHint SkipWhenDry => new(Cap(Key.Backspace, Key.GamepadStart), "ftue_keys_dry");
    private static InteractionUI? Actions => InteractionUI.Instance;
    private static string ActionCap => Cap(Key.E, Key.GamepadWest);

    /// <summary>The button for things in the hands takes the action's key while it is the only one.</summary>
    private static string ItemCap => Actions?.ShownItemButton?.Get<ButtonKey>()?.Cap?.GetInChildren<Label>()?.Text ?? ActionCap;

    /// <summary>Behind a loaded truck the empty hands could take a barrel out again, which is no help in loading it.</summary>
    public static bool IsUnloadOffered =>
        FtueManager.Instance is { CarriesBarrel: false } && Actions?.FindShownInteractableButton<VehicleTrunkInteractable>() is not null;

    private static bool IsDoorOffered => CarEnterManager.Instance?.enterButton.Live is { IsUsable: true };

    private static bool IsRigOffered => Actions?.FindShownInteractableButton<OilRigController>() is not null;

    public static KeyHint[] For(Step step) =>
        step switch
        {
            // Its keys write and send.
            _ when ChatPanelUI.Instance is { IsOpen: true } => [],
            _ when Modal.Topmost is not null => [Confirm],
            _ when FtueManager.Instance is { IsStranded: true } => [SkipWhenDry],
            Step.WalkToPoint => [Walk, Look, Run],
            >= Step.OpenRig and <= Step.LoadBarrels when IsDriving => [Pedals, Steer, GetOut],
            >= Step.OpenRig and <= Step.StartRig => IsRigOffered ? [OpenRig] : [Walk, Look],
            Step.WaitBarrel when FtueManager.Instance is { NeedsRigRestart: true } => ForStalledRig(),
            Step.WaitBarrel => [Walk, Look],
            Step.LoadBarrels => ForLoading(),
            Step.Intro or >= Step.Handoff => [],
            Step.Refuel when FtueManager.Instance is { IsRefueling: true } => [],
            Step.Refuel when Actions?.FindShownOfferButton<FuelStationZone>() is not null => [new(ActionCap, "ftue_keys_refuel")],
            // Also for who stands beside his truck.
            Step.Sell when Actions?.FindShownOfferButton<OilRefineryZone>() is not null => [new(ActionCap, "interact_sell_oil")],
            _ when !IsDriving => IsDoorOffered ? [Walk, GetIn] : [Walk],
            Step.Refuel or Step.Sell => Drive,
            _ => [Pedals, Steer, Handbrake, Unstick],
        };

    public static KeyHint[] For(Stage stage) =>
        stage switch
        {
            Stage.EnterTruck when IsDriving => [GetOut],
            Stage.EnterTruck when FtueMissionGuide.Instance is { IsAtNewTruck: true } => [GetIn with { TextKey = "ftue_keys_new_truck" }],
            Stage.EnterTruck => [Walk with { TextKey = "ftue_keys_walk_to_truck" }, Look],
            Stage.HireLandman or Stage.HireDriver or Stage.AssignDriver or Stage.SendDelivery => [Phone],
            Stage.GatherCargo when !IsDriving => ForLoading(),
            _ => [],
        };

    /// <summary>Walking and driving have their controls on the screen. Nothing shows that a drag beside them looks around.</summary>
    public static KeyHint[] ForFingers(Step step) => step == Step.WalkToPoint ? [new(Loc.Get("ftue_keys_drag"), "ftue_keys_look")] : [];

    private static KeyHint[] ForLoading() =>
        FtueManager.Instance switch
        {
            { CarriesBarrel: true } =>
            [
                Actions?.ShownItemButton is null ? Walk with { TextKey = "ftue_keys_walk_to_back" } : new(ItemCap, "ftue_keys_load"),
                Drop,
            ],
            { NeedsRigRestart: true } => ForStalledRig(),
            // The barrels may stand behind him.
            _ when IsUnloadOffered || Actions?.ShownItemButton is null => [Walk, Look],
            _ => [new(ItemCap, "ftue_keys_take")],
        };

    private static KeyHint[] ForStalledRig() => IsRigOffered ? [OpenRig with { TextKey = "ftue_keys_restart_rig" }] : [Walk];

    private static string Cap(Key key, Key gamepadKey) => KeyNames.Of(HasGamepad ? gamepadKey : key);

    /// <summary>The player may have chosen other keys for driving. Of several for one direction, the first.</summary>
    private static string DrivingCaps(params string[] actions)
    {
        var map = Veltra_InputActions.Instance?.inputActions.FindMap("Vehicle");
        var caps = actions.SelectMany(action =>
            (map?.Find(action)?.Bindings ?? [])
                .Where(static binding => binding.Control.Device == "Gamepad" == HasGamepad)
                .DistinctBy(static binding => binding.Part)
                .Select(static binding =>
                    binding.Control.Key != Key.None ? KeyNames.Of(binding.Control.Key) : KeyNames.Of(binding.Control.Axis)
                )
        );
        return string.Join(' ', caps);
    }
}
