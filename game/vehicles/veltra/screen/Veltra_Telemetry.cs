using System.Globalization;

namespace Quarnby;

/// <summary>What the player's vehicle does, in numbers, for whoever tunes it. It changes nothing.</summary>
public sealed class Veltra_Telemetry : Veltra_GenericComponent
{
    /// <summary>Holds all lines; shown only at the wheel.</summary>
    public Node readout = null!;
    public WheelInfo[] wheelInfos = [];
    public Label ABS = null!,
        ESP = null!,
        TCS = null!;
    public Label wheelSpeed = null!,
        physicalSpeed = null!,
        engineRPM = null!,
        gear = null!,
        finalTorque = null!,
        controllable = null!;
    public Label throttle_P = null!,
        steer_P = null!,
        brake_P = null!,
        handbrake_P = null!,
        clutch_P = null!;
    public Label throttle_V = null!,
        steer_V = null!,
        brake_V = null!,
        handbrake_V = null!,
        clutch_V = null!;

    public Veltra_CarController? carController { get; private set; }

    protected override void Created() => Wiring.Check(this);

    protected override void Frame()
    {
        carController = VeltraSceneManager.activePlayerVehicle;
        readout.IsActive = carController is { IsEnabled: true };
        if (carController is not { IsEnabled: true } car)
            return;
        for (var i = 0; i < Math.Min(wheelInfos.Length, car.AllWheelColliders.Length); i++)
            wheelInfos[i].Show(car.AllWheelColliders[i]);
        ShowAids(car.Stability);
        ShowDrive(car);
        ShowInputs(car);
    }

    // The third section keeps a minus away from what rounds to nothing.
    internal static string Whole(float value) => value.ToString("0;-0;0", CultureInfo.InvariantCulture);

    internal static string Fine(float value) => value.ToString("0.00;-0.00;0.00", CultureInfo.InvariantCulture);

    private void ShowAids(Veltra_Stability? aids)
    {
        ABS.Text = "ABS: " + StateOf(aids?.ABSEngaged);
        ESP.Text = "ESP: " + StateOf(aids?.ESPEngaged);
        TCS.Text = "TCS: " + StateOf(aids?.TCSEngaged);
    }

    private static string StateOf(bool? isEngaged) =>
        isEngaged switch
        {
            true => "Engaged",
            false => "Not Engaged",
            null => "Not Equipped",
        };

    private void ShowDrive(Veltra_CarController car)
    {
        wheelSpeed.Text = "Wheel Speed Average: " + Whole(car.wheelRPM2Speed);
        physicalSpeed.Text = "Speed: " + Whole(car.speed);
        engineRPM.Text = "Engine RPM: " + Whole(car.engineRPM);
        finalTorque.Text = "Final Torque: " + Whole(car.producedDifferentialTorque);
        gear.Text =
            car.direction != 1 ? "Gear: R"
            : car.NGearNow ? "Gear: N"
            : "Gear: " + Whole(car.currentGear + 1);
        controllable.Text = "Controllable: " + car.IsControllableByPlayer();
    }

    private void ShowInputs(Veltra_CarController car)
    {
        throttle_P.Text = "Player Throttle: " + Fine(car.throttleInput_P);
        steer_P.Text = "Player Steer: " + Fine(car.steerInput_P);
        brake_P.Text = "Player Brake: " + Fine(car.brakeInput_P);
        handbrake_P.Text = "Player Handbrake: " + Fine(car.handbrakeInput_P);
        clutch_P.Text = "Player Clutch: " + Fine(car.clutchInput_P);
        throttle_V.Text = "Vehicle Throttle: " + Fine(car.throttleInput_V);
        steer_V.Text = "Vehicle Steer: " + Fine(car.steerInput_V);
        brake_V.Text = "Vehicle Brake: " + Fine(car.brakeInput_V);
        handbrake_V.Text = "Vehicle Handbrake: " + Fine(car.handbrakeInput_V);
        clutch_V.Text = "Vehicle Clutch: " + Fine(car.clutchInput_V);
    }
}
