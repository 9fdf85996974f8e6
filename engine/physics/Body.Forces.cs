using Jitter2.LinearMath;

namespace Quarnby.Engine;

// What moves the body. Forces and accelerations count for one physics step: call them in each one for a lasting push.
public sealed partial class Body
{
    /// <summary>Metres or radians a second. Aids that push a parked vehicle with next to nothing mustn't keep it awake.</summary>
    private const float Negligible = 1e-4f;

    /// <summary>Metres a second of what isn't put to sleep with others.</summary>
    private const float Moving = 0.5f;

    /// <summary>Metres per second, of the centre of mass.</summary>
    public Vector3 Velocity
    {
        get => Rigid?.Velocity ?? Vector3.Zero;
        set
        {
            if (Ready(value))
                Change(value - (Vector3)Rigid!.Velocity, Vector3.Zero);
        }
    }

    /// <summary>Radians per second about the world's axes.</summary>
    public Vector3 AngularVelocity
    {
        get => Rigid?.AngularVelocity ?? Vector3.Zero;
        set
        {
            if (Ready(value))
                Change(Vector3.Zero, value - (Vector3)Rigid!.AngularVelocity);
        }
    }

    /// <summary>Speed of the body where a point of the world is.</summary>
    public Vector3 VelocityAt(Vector3 point) =>
        Rigid is null ? Vector3.Zero : Velocity + Vector3.Cross(AngularVelocity, point - (Vector3)Rigid.Position);

    public void AddForce(Vector3 newtons) => AddVelocity(newtons * (Time.Step / _mass));

    public void AddForceAt(Vector3 newtons, Vector3 point) => AddImpulseAt(newtons * Time.Step, point);

    public void AddImpulse(Vector3 newtonSeconds) => AddVelocity(newtonSeconds / _mass);

    public void AddImpulseAt(Vector3 newtonSeconds, Vector3 point)
    {
        if (!Finite.Check(point, this) || !CanBePushed(newtonSeconds))
            return;
        Change(newtonSeconds / _mass, SpinOf(Vector3.Cross(point - (Vector3)Rigid!.Position, newtonSeconds)));
    }

    /// <summary>Metres per second squared, whatever the mass.</summary>
    public void AddAcceleration(Vector3 acceleration) => AddVelocity(acceleration * Time.Step);

    public void AddVelocity(Vector3 change)
    {
        if (CanBePushed(change))
            Change(change, Vector3.Zero);
    }

    /// <summary>Newton metres about the world's axes.</summary>
    public void AddTorque(Vector3 torque)
    {
        if (CanBePushed(torque))
            Change(Vector3.Zero, SpinOf(torque * Time.Step));
    }

    /// <summary>Newton metres about the node's own axes.</summary>
    public void AddLocalTorque(Vector3 torque) => AddTorque(Vector3.Transform(torque, Node.Rotation));

    /// <summary>Radians per second squared, whatever the inertia.</summary>
    public void AddAngularAcceleration(Vector3 acceleration) => AddAngularVelocity(acceleration * Time.Step);

    public void AddAngularVelocity(Vector3 change)
    {
        if (CanBePushed(change))
            Change(Vector3.Zero, change);
    }

    public void Wake()
    {
        _staysAsleep = false;
        Rigid?.SetActivationState(true);
    }

    /// <summary>Comes to rest at once, exactly where it is, until something touches or wakes it. It stays awake beside what is on its way.</summary>
    public void Sleep()
    {
        if (Rigid is null)
            return;
        Physics.Settle();
        Rest();
        _staysAsleep = true;
    }

    private void Rest()
    {
        _staysAsleep = _isJustPlaced = false;
        // The library puts all that touch each other to sleep together: a car would stop dead at a fence that leans on the one it hits.
        foreach (var other in Rigid!.Island.Bodies)
            if (other != Rigid && other.Velocity.LengthSquared() > Moving * Moving)
            {
                (Rigid.Velocity, Rigid.AngularVelocity) = (JVector.Zero, JVector.Zero);
                return;
            }
        Physics.World.ForceSleepIsland(Rigid.Island);
        Rigid.SetActivationState(false);
    }

    private void Change(Vector3 velocity, Vector3 spin)
    {
        if (velocity.LengthSquared() + spin.LengthSquared() < Negligible * Negligible)
        {
            if (!Rigid!.IsActive)
                return;
            // Past the setters, which start the time to sleep anew.
            ref var data = ref Rigid.Data;
            data.Velocity += velocity;
            data.AngularVelocity += spin;
            return;
        }
        _staysAsleep = false;
        if (velocity != Vector3.Zero)
            Rigid!.Velocity += velocity;
        if (spin != Vector3.Zero)
            Rigid!.AngularVelocity += spin;
    }

    private Vector3 SpinOf(Vector3 angularImpulse) => JVector.Transform(angularImpulse, Rigid!.Data.InverseInertiaWorld);

    private bool CanBePushed(Vector3 value) => !IsLed && Ready(value);

    private bool Ready(Vector3 value)
    {
        if (Rigid is null || !Finite.Check(value, this))
            return false;
        Physics.Settle();
        return true;
    }
}
