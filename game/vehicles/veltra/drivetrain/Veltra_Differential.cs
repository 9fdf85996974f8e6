namespace Quarnby;

/// <summary>Shares the torque of one axle between its two wheels.</summary>
[CallOrder(-46)]
public sealed class Veltra_Differential : Veltra_Component
{
    public DifferentialType differentialType = DifferentialType.Limited;

    /// <summary>Percent of the wheels' difference that the limited type locks out.</summary>
    public float limitedSlipRatio = 80;

    /// <summary>Follows from the engine's <see cref="Veltra_Engine.maximumSpeed"/>.</summary>
    public float finalDriveRatio = 3.73f;
    public Veltra_Axle? connectedAxle;
    public bool overrideDifferential;

    public float receivedTorqueAsNM { get; private set; }
    public float producedTorqueAsNM { get; private set; }
    public float leftWheelRPM { get; private set; }
    public float rightWheelRPM { get; private set; }
    public float outputLeft { get; private set; }
    public float outputRight { get; private set; }

    protected override void PhysicsStep()
    {
        if (connectedAxle.Live is not { } axle)
            return;
        if (!overrideDifferential)
        {
            leftWheelRPM = TurnsOf(axle.leftWheelCollider);
            rightWheelRPM = TurnsOf(axle.rightWheelCollider);
            var (left, right) = SharesOf(leftWheelRPM, rightWheelRPM, differentialType, limitedSlipRatio);
            var torque = receivedTorqueAsNM * finalDriveRatio;
            (outputLeft, outputRight) = (torque * left, torque * right);
        }
        Drive(axle);
    }

    public void ReceiveOutput(Veltra_Output output) => receivedTorqueAsNM = output.NM;

    public void OverrideDifferential(float left, float right)
    {
        overrideDifferential = true;
        outputLeft = left;
        outputRight = right;
        if (connectedAxle.Live is { } axle)
            Drive(axle);
    }

    public void DisableOverride() => overrideDifferential = false;

    public override void Reload()
    {
        receivedTorqueAsNM = producedTorqueAsNM = outputLeft = outputRight = 0;
        leftWheelRPM = rightWheelRPM = 0;
    }

    /// <summary>Shares of the torque for two wheels that turn at these speeds: the slower one gets more.</summary>
    public static (float Left, float Right) SharesOf(float leftRPM, float rightRPM, DifferentialType type, float limitedSlipRatio)
    {
        var freed = type switch
        {
            DifferentialType.Open => 1,
            DifferentialType.Limited => 1 - (limitedSlipRatio / 100),
            _ => 0,
        };
        var sum = leftRPM + rightRPM;
        var shifted = sum > 0 ? (leftRPM - rightRPM) / sum * freed : 0;
        return (0.5f - shifted, 0.5f + shifted);
    }

    private void Drive(Veltra_Axle axle)
    {
        producedTorqueAsNM = outputLeft + outputRight;
        axle.isPower = true;
        axle.ReceiveOutput(outputLeft, outputRight);
    }

    private static float TurnsOf(Veltra_WheelCollider? wheel) =>
        wheel.Live is { Node.IsActiveInTree: true } turning ? MathF.Abs(turning.WheelRPM) : 0;
}
