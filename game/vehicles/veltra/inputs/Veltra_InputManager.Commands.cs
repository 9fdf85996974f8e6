namespace Quarnby;

// Commands of the driver: buttons on the screen call the methods, keys raise the same events.
public sealed partial class Veltra_InputManager
{
    public static Signal OnGearShiftedUp { get; } = new();
    public static Signal OnGearShiftedDown { get; } = new();
    public static Signal OnGearShiftedToN { get; } = new();
    public static Signal OnChangedCamera { get; } = new();
    public static Signal OnPressedLowBeamLights { get; } = new();
    public static Signal OnPressedHighBeamLights { get; } = new();
    public static Signal OnPressedLeftIndicatorLights { get; } = new();
    public static Signal OnPressedRightIndicatorLights { get; } = new();
    public static Signal OnPressedIndicatorLights { get; } = new();
    public static Signal OnStartEngine { get; } = new();
    public static Signal OnStopEngine { get; } = new();
    public static Signal OnSteeringHelper { get; } = new();
    public static Signal OnTractionHelper { get; } = new();
    public static Signal OnAngularDragHelper { get; } = new();
    public static Signal OnABS { get; } = new();
    public static Signal OnESP { get; } = new();
    public static Signal OnTCS { get; } = new();
    public static Signal OnRecord { get; } = new();
    public static Signal OnReplay { get; } = new();
    public static Signal OnTrailerDetach { get; } = new();
    public static Signal OnOptions { get; } = new();

    /// <summary>The gear's index; −1 is reverse.</summary>
    public static Signal<int> OnGearShiftedTo { get; } = new();
    public static Signal<TransmissionType> OnGearToggle { get; } = new();
    public static Signal<SemiAutomaticDNRPGear> OnAutomaticGear { get; } = new();

    /// <summary>True when pressed, false when let go.</summary>
    public static Signal<bool> OnLookBackCamera { get; } = new();

    public static Signal<bool> OnHoldOrbitCamera { get; } = new();

    public void GearShiftUp() => OnGearShiftedUp.Raise();

    public void GearShiftDown() => OnGearShiftedDown.Raise();

    public void GearShiftToN() => OnGearShiftedToN.Raise();

    public void ChangeCamera() => OnChangedCamera.Raise();

    public void LowBeamHeadlights() => OnPressedLowBeamLights.Raise();

    public void HighBeamHeadlights() => OnPressedHighBeamLights.Raise();

    public void IndicatorLeftlights() => OnPressedLeftIndicatorLights.Raise();

    public void IndicatorRightlights() => OnPressedRightIndicatorLights.Raise();

    public void Indicatorlights() => OnPressedIndicatorLights.Raise();

    public void StartEngine() => OnStartEngine.Raise();

    public void StopEngine() => OnStopEngine.Raise();

    public void SteeringHelper() => OnSteeringHelper.Raise();

    public void TractionHelper() => OnTractionHelper.Raise();

    public void AngularDragHelper() => OnAngularDragHelper.Raise();

    public void ABS() => OnABS.Raise();

    public void ESP() => OnESP.Raise();

    public void TCS() => OnTCS.Raise();

    public void Record() => OnRecord.Raise();

    public void Replay() => OnReplay.Raise();

    public void TrailDetach() => OnTrailerDetach.Raise();

    public void Options() => OnOptions.Raise();

    public void ToggleGear(TransmissionType type) => OnGearToggle.Raise(type);

    public void AutomaticGear(SemiAutomaticDNRPGear gear) => OnAutomaticGear.Raise(gear);

    public void LookBackCamera(bool state) => OnLookBackCamera.Raise(state);

    public void HoldOrbitCamera(bool state) => OnHoldOrbitCamera.Raise(state);

    private void ListenToButtons(InputActionMap? map)
    {
        foreach (var action in map?.Actions ?? [])
        {
            if (action.Kind != InputActionKind.Button)
                continue;
            WhileActive.Listen(action.Performed, Press);
            WhileActive.Listen(action.Cancelled, Release);
        }
    }

    private void Press(InputAction action)
    {
        switch (action.Name)
        {
            case "Start/Stop Engine":
                StartEngine();
                break;
            case "Low Beam Lights":
                LowBeamHeadlights();
                break;
            case "High Beam Lights":
                HighBeamHeadlights();
                break;
            case "Indicator Right":
                IndicatorRightlights();
                break;
            case "Indicator Left":
                IndicatorLeftlights();
                break;
            case "Indicator Hazard":
                Indicatorlights();
                break;
            case "Gear Shift Up":
                GearShiftUp();
                break;
            case "Gear Shift Down":
                GearShiftDown();
                break;
            case "Trail Detach":
                TrailDetach();
                break;
            case "Gear_N":
                GearShiftToN();
                break;
            case "Gear_R":
                OnGearShiftedTo.Raise(-1);
                break;
            case ['G', 'e', 'a', 'r', '_', >= '1' and <= '6' and var gear]:
                OnGearShiftedTo.Raise(gear - '1');
                break;
            case "Record":
                Record();
                break;
            case "Replay":
                Replay();
                break;
            case "Change Camera":
                ChangeCamera();
                break;
            case "Look Back":
                LookBackCamera(true);
                break;
            case "Hold":
                HoldOrbitCamera(true);
                break;
        }
    }

    private void Release(InputAction action)
    {
        if (action.Name == "Look Back")
            LookBackCamera(false);
        else if (action.Name == "Hold")
            HoldOrbitCamera(false);
    }
}
