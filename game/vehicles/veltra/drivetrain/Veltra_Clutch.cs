/*
 * Each physics step settles how far the clutch is open, then passes on the received torque times
 * the closed share and raises outputEvent. In automatic mode TargetFor picks the opening and Move
 * approaches it gradually. An override skips all of this and uses clutchInput as it was given, so
 * it must be from 0 to 1.
 */
namespace Quarnby;

/// <summary>Lets the engine's torque through to the gearbox, as far as it is closed. By default it works itself.</summary>
[CallOrder(-48)]
public sealed class Veltra_Clutch : Veltra_Component
{
    /// <summary>0 closed, so that all torque passes; 1 open.</summary>
    public float clutchInput = 1;
    public bool overrideClutch;
    public bool automaticClutch = true;
    public bool forceToPressClutch;
    public bool pressClutchWhileShiftingGears = true,
        pressClutchWhileHandbraking = true;

    /// <summary>0 to 1; more makes it slower.</summary>
    public float clutchInertia = 0.5f;

    /// <summary>Below this engine speed it slips more.</summary>
    public float engageRPM = 1600;

    /// <summary>
    /// The opening before Move rounds its ends. Moving on from the rounded value could stick: a
    /// step of 0.01 from 0 would be rounded back to 0 each time.
    /// </summary>
    private float _raw = 1;

    [field: Authored]
    public Signal<Veltra_Output> outputEvent { get; } = new();

    /// <summary>
    /// The same object is refilled each step, so a listener that keeps it will see later torque.
    /// </summary>
    public Veltra_Output output { get; } = new();
    public float receivedTorqueAsNM { get; private set; }
    public float producedTorqueAsNM { get; private set; }

    protected override void PhysicsStep()
    {
        if (!overrideClutch)
        {
            if (automaticClutch && CarController is { } car)
                Move(TargetFor(car));
            clutchInput = forceToPressClutch ? 1 : Maths.Clamp01(clutchInput);
        }
        output.NM = producedTorqueAsNM = receivedTorqueAsNM * (1 - clutchInput);
        outputEvent.Raise(output);
    }

    public void ReceiveOutput(Veltra_Output output) => receivedTorqueAsNM = output.NM;

    public void OverrideInput(float value) => (clutchInput, overrideClutch) = (value, true);

    public void DisableOverride() => overrideClutch = false;

    public override void Reload()
    {
        (clutchInput, _raw) = (1, 1);
        (receivedTorqueAsNM, producedTorqueAsNM) = (0, 0);
    }

    private float TargetFor(Veltra_CarController car)
    {
        if (pressClutchWhileHandbraking && car.handbrakeInput_V >= 0.75f)
            return 1;
        if (pressClutchWhileShiftingGears && car.shiftingNow)
            return 1;
        var throttle = car.throttleInput_P;
        // At low speed the throttle closes it: 0.04 leaves 0.6 open, 0.1 or more closes it fully.
        var target = car.absoluteSpeed < 10 ? 1 - Maths.Clamp01(10 * throttle) : 0;
        if (throttle > 0.1f && car.engineRPM < engageRPM)
            target += Maths.Clamp01((engageRPM - car.engineRPM) / 100) * 0.25f;
        return Maths.Clamp01(target);
    }

    private void Move(float target)
    {
        // Inertia 0.5 takes one second from open to closed; 1 would stop it moving.
        _raw = Maths.MoveTowards(_raw, target, (1 - clutchInertia) * 2 * Time.Delta);
        clutchInput =
            _raw > 0.98f ? 1
            : _raw < 0.02f ? 0
            : _raw;
    }
}
