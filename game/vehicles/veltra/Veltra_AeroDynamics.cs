namespace Quarnby;

/// <summary>Balance, air and rolling resistance; and puts a vehicle that fell over back on its wheels.</summary>
public sealed class Veltra_AeroDynamics : Veltra_Component
{
    private const float LiftOfReset = 3;

    /// <summary>Marks the centre of mass.</summary>
    public Node? com;

    /// <summary>Sets it anew in each step.</summary>
    public bool dynamicCOM;
    public float downForce = 10,
        airResistance = 10,
        wheelResistance = 10;

    /// <summary>The throttle takes the body's own damping away.</summary>
    public bool ignoreBodyDragOnAccelerate;

    /// <summary>−1 takes it from the body.</summary>
    public float defaultDrag = -1;
    public bool autoReset = true;

    /// <summary>Seconds that it lies before it is put upright.</summary>
    public float autoResetTime = 3;

    public float autoResetTimer { get; private set; }

    public Node COM => com.Live ?? (com = Node.Find("COM") ?? new Node("COM", Node));

    protected override void Started() => Balance();

    protected override void PhysicsStep()
    {
        if (CarController is not { Rigid: { } body } car)
            return;
        if (dynamicCOM)
            Balance();
        if (defaultDrag < 0)
            defaultDrag = body.Damping;
        if (ignoreBodyDragOnAccelerate)
            body.Damping = defaultDrag * (1 - car.throttleInput_V);
        Resist(car, body);
        if (autoReset)
            StandUp(car, body);
    }

    private void Balance()
    {
        if (CarController is { Rigid: { } body } car)
            body.CentreOfMass = car.Node.ToLocal(COM.Position);
    }

    private void Resist(Veltra_CarController car, Body body)
    {
        var speed = car.speed / 3.6f;
        // What stands still mustn't be kept awake.
        if (MathF.Abs(speed) < 0.1f)
            return;
        var wheels = car.AllWheelColliders;
        var press = car.Node.Up * (-speed * speed * downForce * 0.15f / Math.Max(1, wheels.Length));
        foreach (var wheel in wheels)
            body.AddForceAt(press, wheel.Node.Position);
        var against = car.Node.Forward * -MathF.Sign(speed);
        body.AddForce(against * (MathF.Abs(speed) * airResistance * (0.5f - (0.465f * MathF.Min(MathF.Abs(speed) / 80, 1)))));
        if (car.IsGrounded)
            body.AddForce(against * (wheelResistance * (1 - car.throttleInput_V) * 50));
    }

    private void StandUp(Veltra_CarController car, Body body)
    {
        var lies = car.absoluteSpeed < 8 && !body.IsKinematic && car.Node.Up.Y < 0.5f;
        autoResetTimer = lies ? autoResetTimer + Time.Delta : 0;
        if (autoResetTimer <= autoResetTime)
            return;
        autoResetTimer = 0;
        Veltra.Transport(car, car.Node.Position + new Vector3(0, LiftOfReset, 0), Maths.Yaw(Maths.HeadingOf(car.Node.Forward)));
    }
}
