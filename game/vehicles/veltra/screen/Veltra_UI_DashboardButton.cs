namespace Quarnby;

/// <summary>A button of the dashboard, which shows whether its feature is on.</summary>
public sealed class Veltra_UI_DashboardButton : Veltra_UIComponent
{
    public enum ButtonType
    {
        StartEngine,
        StopEngine,
        ABS,
        ESP,
        TCS,
        Headlights,
        LeftIndicator,
        RightIndicator,
        Low,
        Med,
        High,
        SH,
        GearUp,
        GearDown,
        HazardLights,
        ChangeCamera,
        SteeringHelper,
        TractionHelper,
        AngularDragHelper,
        TurnHelper,
        TrailAttachDetach,
        GearToggle,
        AutomaticGear_D,
        AutomaticGear_N,
        AutomaticGear_R,
        AutomaticGear_P,
        GearToggleAutomatic,
        GearToggleDNRP,
        GearToggleManual,
        Options,
    }

    public ButtonType buttonType;

    /// <summary>There while the feature is on.</summary>
    public Node? imageOn;

    protected override void Activated()
    {
        WhileActive.Listen(Get<Button>()?.Clicked, OnClicked);
        WhileActive.Listen(Veltra_Events.OnVehicleChanged, ShowState);
        ShowState();
    }

    private void OnClicked()
    {
        Send(Veltra_InputManager.Instance);
        ShowState();
    }

    private void Send(Veltra_InputManager inputs)
    {
        switch (buttonType)
        {
            case ButtonType.StartEngine:
                inputs.StartEngine();
                break;
            case ButtonType.StopEngine:
                inputs.StopEngine();
                break;
            case ButtonType.ABS:
                inputs.ABS();
                break;
            case ButtonType.ESP:
                inputs.ESP();
                break;
            case ButtonType.TCS:
                inputs.TCS();
                break;
            case ButtonType.Headlights:
                inputs.LowBeamHeadlights();
                break;
            case ButtonType.LeftIndicator:
                inputs.IndicatorLeftlights();
                break;
            case ButtonType.RightIndicator:
                inputs.IndicatorRightlights();
                break;
            case ButtonType.HazardLights:
                inputs.Indicatorlights();
                break;
            case ButtonType.GearUp:
                inputs.GearShiftUp();
                break;
            case ButtonType.GearDown:
                inputs.GearShiftDown();
                break;
            case ButtonType.ChangeCamera:
                inputs.ChangeCamera();
                break;
            case ButtonType.SteeringHelper:
                inputs.SteeringHelper();
                break;
            case ButtonType.TractionHelper:
                inputs.TractionHelper();
                break;
            case ButtonType.AngularDragHelper:
                inputs.AngularDragHelper();
                break;
            case ButtonType.Options:
                inputs.Options();
                break;
            case ButtonType.GearToggle or ButtonType.GearToggleAutomatic:
                inputs.ToggleGear(TransmissionType.Automatic);
                break;
            case ButtonType.GearToggleDNRP:
                inputs.ToggleGear(TransmissionType.Automatic_DNRP);
                break;
            case ButtonType.GearToggleManual:
                inputs.ToggleGear(TransmissionType.Manual);
                break;
            case >= ButtonType.AutomaticGear_D and <= ButtonType.AutomaticGear_P:
                inputs.AutomaticGear((SemiAutomaticDNRPGear)(buttonType - ButtonType.AutomaticGear_D));
                break;
            case ButtonType.TrailAttachDetach:
                PlayerVehicle?.ConnectedTrailer?.DetachTrailer();
                break;
        }
    }

    private void ShowState()
    {
        if (imageOn.Live is { } image && PlayerVehicle is { } car && IsOn(car) is { } isOn)
            image.IsActive = isOn;
    }

    /// <summary>Null: the button has no state.</summary>
    private bool? IsOn(Veltra_CarController car) =>
        buttonType switch
        {
            ButtonType.ABS => car.Stability?.ABS,
            ButtonType.ESP => car.Stability?.ESP,
            ButtonType.TCS => car.Stability?.TCS,
            ButtonType.SteeringHelper => car.Stability?.steeringHelper,
            ButtonType.TractionHelper => car.Stability?.tractionHelper,
            ButtonType.AngularDragHelper => car.Stability?.angularDragHelper,
            ButtonType.Headlights => car.Lights?.lowBeamHeadlights,
            ButtonType.GearToggleAutomatic => car.Gearbox?.transmissionType == TransmissionType.Automatic,
            ButtonType.GearToggleDNRP => car.Gearbox?.transmissionType == TransmissionType.Automatic_DNRP,
            ButtonType.GearToggleManual => car.Gearbox?.transmissionType == TransmissionType.Manual,
            _ => null,
        };
}
