namespace Quarnby;

// Commands of the driver: buttons on the screen call the methods, keys raise the same events.
public sealed partial class Veltra_InputManager
{
    public static event Action? OnGearShiftedUp;
    public static event Action? OnGearShiftedDown;
    public static event Action? OnGearShiftedToN;
    public static event Action? OnChangedCamera;
    public static event Action? OnPressedLowBeamLights;
    public static event Action? OnPressedHighBeamLights;
    public static event Action? OnPressedLeftIndicatorLights;
    public static event Action? OnPressedRightIndicatorLights;
    public static event Action? OnPressedIndicatorLights;
    public static event Action? OnStartEngine;
    public static event Action? OnStopEngine;
    public static event Action? OnSteeringHelper;
    public static event Action? OnTractionHelper;
    public static event Action? OnAngularDragHelper;
    public static event Action? OnABS;
    public static event Action? OnESP;
    public static event Action? OnTCS;
    public static event Action? OnRecord;
    public static event Action? OnReplay;
    public static event Action? OnTrailerDetach;
    public static event Action? OnOptions;

    /// <summary>The gear's index; −1 is reverse.</summary>
    public static event Action<int>? OnGearShiftedTo;
    public static event Action<TransmissionType>? OnGearToggle;
    public static event Action<SemiAutomaticDNRPGear>? OnAutomaticGear;

    /// <summary>True when pressed, false when let go.</summary>
    public static event Action<bool>? OnLookBackCamera,
        OnHoldOrbitCamera;

    [AtStart(StartStage.Earliest)]
    private static void ForgetListeners()
    {
        (OnGearShiftedUp, OnGearShiftedDown, OnGearShiftedToN, OnGearShiftedTo, OnGearToggle, OnAutomaticGear) = (
            null,
            null,
            null,
            null,
            null,
            null
        );
        (
            OnPressedLowBeamLights,
            OnPressedHighBeamLights,
            OnPressedLeftIndicatorLights,
            OnPressedRightIndicatorLights,
            OnPressedIndicatorLights
        ) = (null, null, null, null, null);
        (OnStartEngine, OnStopEngine, OnSteeringHelper, OnTractionHelper, OnAngularDragHelper, OnABS, OnESP, OnTCS) = (
            null,
            null,
            null,
            null,
            null,
            null,
            null,
            null
        );
        (OnRecord, OnReplay, OnTrailerDetach, OnOptions, OnChangedCamera, OnLookBackCamera, OnHoldOrbitCamera) = (
            null,
            null,
            null,
            null,
            null,
            null,
            null
        );
    }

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
            WhileActive.Listen(action, a => a.Performed += Press, a => a.Performed -= Press);
            WhileActive.Listen(action, a => a.Cancelled += Release, a => a.Cancelled -= Release);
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
