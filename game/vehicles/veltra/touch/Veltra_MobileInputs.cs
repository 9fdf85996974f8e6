/*
 * Turns the on-screen controls into one set of driving values, which other code reads through the
 * static instance and its read-only properties. Each frame it first shows the controls that fit
 * the chosen controller type, then reads them all into one struct. The pedals, arrows, wheel and
 * joystick keep their own state; this component only polls them.
 */
namespace Quarnby;

/// <summary>Gathers what a driver does on a touch screen. Which controls there are follows <see cref="MobileController"/>.</summary>
[CallOrder(-61)]
public sealed class Veltra_MobileInputs : Veltra_UIComponent
{
    private static Veltra_MobileInputs? s_instance;

    /// <summary>Around all of them.</summary>
    public Node? mobileCanvas;
    public Veltra_UIController? throttle,
        brake,
        left,
        right,
        ebrake,
        nos;
    public Veltra_UI_SteeringWheelController? steeringWheel;
    public Veltra_UI_Joystick? joystick;

    private Veltra_Controls _controls;

    public float throttleInput => _controls.throttle;
    public float steerInput => _controls.steer;
    public float brakeInput => _controls.brake;
    public float ebrakeInput => _controls.handbrake;
    public float nosInput => _controls.nos;

    /// <summary>None where nobody drives by touch.</summary>
    public static Veltra_MobileInputs? Instance => s_instance.Live ?? (s_instance = Scenes.Find<Veltra_MobileInputs>());

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_instance = null;

    protected override void Frame()
    {
        var isOn = VeltraSettings is { mobileControllerEnabled: true };
        mobileCanvas.Live?.IsActive = isOn;
        if (!isOn)
            return;
        // The nos button shows only if the player's vehicle has that addon; with no player vehicle
        // it stays as it was.
        if (PlayerVehicle is { } car)
            nos.Live?.Node.IsActive = car.OtherAddonsManager?.Nos is not null;
        var type = VeltraSettings!.mobileController;
        ShowControls(type);
        Gather(type);
    }

    /// <summary>
    /// Clears every value, so that no throttle or steering stays held while this is inactive.
    /// </summary>
    protected override void Deactivated() => _controls = new();

    protected override void AppFocused(bool focused)
    {
        if (focused)
            MobileTiltSteering.Recalibrate();
    }

    private void ShowControls(MobileController type)
    {
        steeringWheel.Live?.Node.IsActive = type == MobileController.SteeringWheel;
        joystick.Live?.Node.IsActive = type == MobileController.Joystick;
        left.Live?.Node.IsActive = type == MobileController.TouchScreen;
        right.Live?.Node.IsActive = type == MobileController.TouchScreen;
    }

    private void Gather(MobileController type)
    {
        // All kinds can be added up, because a control sets its input to 0 when deactivated. Right
        // at 1 and left at 0.25 give 0.75.
        var steer =
            (right.Live?.input ?? 0) - (left.Live?.input ?? 0) + (steeringWheel.Live?.input ?? 0) + (joystick.Live?.inputHorizontal ?? 0);
        if (type == MobileController.Gyro)
            steer += MobileTiltSteering.ReadSteer();
        // Must come before the throttle, which adds the new nosInput: throttle 0.4 with nos 0.8
        // makes 1.2, clamped to 1.
        _controls.nos = nos.Live?.input ?? nosInput;
        _controls.throttle = Maths.Clamp01((throttle.Live?.input ?? 0) + nosInput);
        _controls.steer = Math.Clamp(steer, -1, 1);
        _controls.brake = brake.Live?.input ?? 0;
        _controls.handbrake = ebrake.Live?.input ?? 0;
    }
}
