namespace Quarnby;

/// <summary>The lines of one wheel in the <see cref="Veltra_Telemetry"/>.</summary>
[Authored]
public sealed class WheelInfo
{
    public Label wheelName = null!;
    public Label RPM_Wheel = null!;
    public Label Torque_Wheel = null!;
    public Label Brake_Wheel = null!;
    public Label Force_Wheel = null!;
    public Label Angle_Wheel = null!;
    public Label Sideways_Wheel = null!;
    public Label Forward_Wheel = null!;
    public Label GroundHit_Wheel = null!;

    internal void Show(Veltra_WheelCollider wheel)
    {
        if (wheel.Collider is not { } collider)
            return;
        wheelName.Text = "Name: " + wheel.Node.Name;
        RPM_Wheel.Text = "RPM: " + Veltra_Telemetry.Whole(collider.Rpm);
        Torque_Wheel.Text = "Torque: " + Veltra_Telemetry.Whole(collider.MotorTorque);
        Brake_Wheel.Text = "Brake: " + Veltra_Telemetry.Whole(collider.BrakeTorque);
        Force_Wheel.Text = "Force: " + Veltra_Telemetry.Whole(wheel.bumpForce);
        Angle_Wheel.Text = "Angle: " + Veltra_Telemetry.Whole(collider.SteerAngle);
        Sideways_Wheel.Text = "Slip_Sd: " + Veltra_Telemetry.Fine(wheel.SidewaysSlip);
        Forward_Wheel.Text = "Slip_Fwd: " + Veltra_Telemetry.Fine(wheel.ForwardSlip);
        GroundHit_Wheel.Text = "Hit: " + (wheel.isGrounded ? wheel.wheelHit.Collider.Live?.Node.Name : "");
    }
}
