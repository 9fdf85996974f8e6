namespace Quarnby;

public sealed partial class SettingsPanelUI
{
    public Slider lookSlider = null!;
    public Label lookValueText = null!;
    public Slider orbitSlider = null!;
    public Label orbitValueText = null!;
    public Slider followSlider = null!;
    public Label followValueText = null!;
    public Node steeringRowRoot = null!;
    public Button steerArrowsButton = null!;
    public Button steerTiltButton = null!;
    public Button steerWheelButton = null!;
    public Node tiltSensitivityRowRoot = null!;
    public Slider tiltSensitivitySlider = null!;
    public Label tiltSensitivityValueText = null!;

    private void BindControls()
    {
        var sensitivities = (CameraPrefs.MinSensitivity, CameraPrefs.MaxSensitivity);
        BindShare(
            lookSlider,
            lookValueText,
            sensitivities,
            static () => CameraPrefs.LookSensitivity,
            static v => CameraPrefs.LookSensitivity = v
        );
        BindShare(
            orbitSlider,
            orbitValueText,
            sensitivities,
            static () => CameraPrefs.VehicleOrbitSensitivity,
            static v => CameraPrefs.VehicleOrbitSensitivity = v,
            CameraPrefs.Apply
        );
        BindShare(
            followSlider,
            followValueText,
            (CameraPrefs.MinFollowSpeed, CameraPrefs.MaxFollowSpeed),
            static () => CameraPrefs.VehicleFollowSpeed,
            static v => CameraPrefs.VehicleFollowSpeed = v,
            CameraPrefs.Apply
        );
        BindSteering(steerArrowsButton, SteeringControl.Arrows);
        BindSteering(steerTiltButton, SteeringControl.Tilt);
        BindSteering(steerWheelButton, SteeringControl.Wheel);
        BindShare(
            tiltSensitivitySlider,
            tiltSensitivityValueText,
            (ControlPrefs.MinTiltSensitivity, ControlPrefs.MaxTiltSensitivity),
            static () => ControlPrefs.TiltSensitivity,
            static v => ControlPrefs.TiltSensitivity = v
        );
        _fill.Add(ShowSteeringRows);
    }

    private void BindSteering(Button button, SteeringControl steering) =>
        BindChoice(
            button,
            () => ControlPrefs.Controller == ControlPrefs.ToVeltra(steering),
            () =>
            {
                ControlPrefs.Steering = steering;
                ControlPrefs.Apply();
            }
        );

    private void ShowSteeringRows()
    {
        steeringRowRoot.IsActive = Input.HasTouchScreen;
        steerTiltButton.Node.IsActive = ControlPrefs.OffersTilt;
        tiltSensitivityRowRoot.IsActive = Input.HasTouchScreen && ControlPrefs.Steering == SteeringControl.Tilt;
    }
}
