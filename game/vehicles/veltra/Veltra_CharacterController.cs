/*
 * Drives the animator of a figure from the state of its vehicle. Started looks up both, and Frame
 * does nothing while either is missing. Steering is eased, while shift and impact are timers that
 * sink from 1 to 0 at 5 per second, so that a brief event lasts long enough to be seen.
 */
namespace Quarnby;

/// <summary>Lets the figure of whoever drives reverse, shift and brace itself as the vehicle does.</summary>
public sealed class Veltra_CharacterController : Veltra_GenericComponent
{
    private const float HardHit = 2.5f;

    /// <summary>None: the first figure below the vehicle.</summary>
    public Animator? animator;
    public string driverSteeringParameter = "",
        driverShiftingGearParameter = "",
        driverDangerParameter = "",
        driverReversingParameter = "";

    private Veltra_CarController? _car;
    private float _steer,
        _impact,
        _gear;
    private bool _isReversing;

    protected override void Started()
    {
        _car = Get<Veltra_CarController>();
        animator ??= Node.GetInChildren<Animator>();
    }

    protected override void Frame()
    {
        if (_car.Live is not { } car || animator.Live is not { } figure)
            return;
        var fade = Time.Delta * 5;
        _steer += (car.steerInput_V - _steer) * Maths.Clamp01(fade);
        _impact = Maths.Clamp01(_impact - fade);
        // Held at 1 during the shift, then above 0.5 for about 0.1 s more.
        _gear = car.shiftingNow ? 1 : Maths.Clamp01(_gear - fade);
        var ahead = car.Rigid is { } body ? Vector3.Dot(body.Velocity, Node.Forward) : 0;
        // Two thresholds in m/s prevent flicker: reversing begins below -2 and ends above -1, so
        // at -1.5 the previous state stays.
        _isReversing = ahead < -2 || (_isReversing && ahead <= -1);
        figure.SetBool(driverReversingParameter, _isReversing);
        figure.SetBool(driverDangerParameter, _impact > 0.5f);
        figure.SetBool(driverShiftingGearParameter, _gear > 0.5f);
        figure.SetFloat(driverSteeringParameter, _steer);
    }

    protected override void CollisionBegan(Collision collision)
    {
        if (collision.RelativeVelocity.Length() >= HardHit)
            _impact = 1;
    }
}
