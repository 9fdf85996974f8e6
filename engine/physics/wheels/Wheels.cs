using Jitter2.Collision;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Quarnby.Engine;

/// <summary>Drives all vehicles on their wheels, in the middle of each step.</summary>
internal static class Wheels
{
    /// <summary>Pieces of a whole step. Fewer press the springs in too little.</summary>
    private const int Pieces = 8;

    /// <summary>A wheel rolls over lighter things instead of climbing them.</summary>
    private const float CarriesFrom = 200;

    /// <summary>Bodies below this speed, on which others have come to rest, don't wake them.</summary>
    private const float Still = 0.05f;

    private static readonly Dictionary<Body, Vehicle> ByBody = [];
    private static readonly List<Vehicle> Vehicles = [];
    private static readonly DynamicTree.RayCastFilterPre IsGround = static proxy => proxy is IOwned owned && Carries(owned.Owner);

    // Not what the ray starts in, and not the face of a kerb that a tilted wheel looks at.
    private static readonly DynamicTree.RayCastFilterPost IsBelow = static hit => hit.Lambda > 0 && Vector3.Dot(hit.Normal, s_down) < -0.3f;
    private static WheelCollider s_asking = null!;
    private static Vector3 s_down;

    private sealed class Vehicle(Body body)
    {
        public readonly Body Body = body;
        public readonly List<WheelCollider> Wheels = [];
    }

    public static bool Carry(Body body) => ByBody.ContainsKey(body);

    public static void Add(WheelCollider wheel)
    {
        Remove(wheel);
        if (wheel.Node.GetInParents<Body>() is not { } body)
            return;
        if (!ByBody.TryGetValue(body, out var vehicle))
        {
            ByBody[body] = vehicle = new(body);
            Vehicles.Add(vehicle);
        }
        vehicle.Wheels.Add(wheel);
        wheel.Vehicle = body;
    }

    public static void Remove(WheelCollider wheel)
    {
        if (wheel.Vehicle is not { } body || !ByBody.TryGetValue(body, out var vehicle))
            return;
        vehicle.Wheels.Remove(wheel);
        wheel.Vehicle = null;
        if (vehicle.Wheels.Count > 0)
            return;
        ByBody.Remove(body);
        Vehicles.Remove(vehicle);
    }

    /// <summary>The vehicle was put elsewhere: what was under its wheels no longer carries them.</summary>
    public static void LoseGround(Body body)
    {
        if (!ByBody.TryGetValue(body, out var vehicle))
            return;
        foreach (var wheel in vehicle.Wheels)
            wheel.LoseGround();
    }

    /// <summary>Works on the velocities themselves: through the library's setters a parked vehicle would never fall asleep.</summary>
    /// <param name="looks">False in later parts of a step: looking for the ground is what costs the most.</param>
    public static void Drive(float seconds, bool looks)
    {
        foreach (var vehicle in Vehicles)
        {
            if (vehicle.Body.Rigid is not { MotionType: MotionType.Dynamic } rigid)
                continue;
            if (rigid.IsActive)
                Drive(vehicle, rigid, seconds, looks);
            else
                WakeIfCarriedAway(vehicle);
        }
    }

    private static void Drive(Vehicle vehicle, RigidBody rigid, float seconds, bool looks)
    {
        ref var body = ref rigid.Data;
        var onGround = 0;
        foreach (var wheel in vehicle.Wheels)
        {
            if (!wheel.HasSoundNumbers)
                return;
            var (position, rotation) = PlaceOnBody(vehicle.Body, wheel.Node);
            wheel.Feel(body, position, rotation, looks);
            if (wheel.IsGrounded)
                onGround++;
        }
        var inverseMass = 1 / vehicle.Body.Mass;
        foreach (var wheel in vehicle.Wheels)
            if (wheel.IsGrounded)
                wheel.WeighContact(body, inverseMass, onGround);

        var count = Math.Max(1, Pieces / Physics.World.SubstepCount);
        var piece = seconds / count;
        Vector3 velocity = body.Velocity,
            angularVelocity = body.AngularVelocity;
        Vector3 gravity = vehicle.Body.UsesGravity ? Physics.Gravity * piece : Vector3.Zero;
        var (gained, gainedAngular) = (Vector3.Zero, Vector3.Zero);
        for (var i = 0; i < count; i++)
        {
            velocity += gravity;
            var (push, turn) = (Vector3.Zero, Vector3.Zero);
            foreach (var wheel in vehicle.Wheels)
            {
                var impulse = wheel.Roll(velocity, angularVelocity, piece, seconds);
                push += impulse;
                turn += Vector3.Cross(wheel.Arm, impulse);
            }
            push *= inverseMass;
            turn = JVector.Transform(turn, body.InverseInertiaWorld);
            velocity += push;
            angularVelocity += turn;
            gained += push;
            gainedAngular += turn;
        }
        body.Velocity += gained;
        body.AngularVelocity += gainedAngular;
        foreach (var wheel in vehicle.Wheels)
        {
            wheel.EndStep(seconds);
            if (wheel.Carrier is { MotionType: MotionType.Dynamic } carrier)
                PushBack(carrier, wheel, (Vector3)body.Position + wheel.Arm);
        }
    }

    private static void PushBack(RigidBody carrier, WheelCollider wheel, Vector3 point)
    {
        ref var data = ref carrier.Data;
        if (!data.IsActive)
            return;
        data.Velocity -= (JVector)wheel.Push * (1 / carrier.Mass);
        data.AngularVelocity -= JVector.Transform(Vector3.Cross(point - (Vector3)data.Position, wheel.Push), data.InverseInertiaWorld);
    }

    /// <summary>Wheels are no contacts to the library, so it doesn't know that this vehicle stands on something that moves.</summary>
    private static void WakeIfCarriedAway(Vehicle vehicle)
    {
        foreach (var wheel in vehicle.Wheels)
            if (
                wheel.Carrier is { } carrier
                && (
                    !carrier.IsValid
                    || (carrier.IsActive && WheelCollider.VelocityAt(carrier.Data, wheel.Node.Position).LengthSquared() > Still * Still)
                )
            )
                vehicle.Body.Wake();
    }

    /// <summary>From the centre of mass, in the body's axes.</summary>
    private static (Vector3 Position, Quaternion Rotation) PlaceOnBody(Body body, Node wheel)
    {
        var back = Quaternion.Conjugate(body.Node.Rotation);
        return (Vector3.Transform(wheel.Position - body.Node.Position, back) - body.CentreOnNode, Maths.Then(wheel.Rotation, back));
    }

    /// <summary>One by the mass that a push at a point along an axis has to move.</summary>
    public static float Lightness(in RigidBodyData body, float inverseMass, Vector3 arm, Vector3 axis)
    {
        var turn = Vector3.Cross(arm, axis);
        return inverseMass + Vector3.Dot(turn, JVector.Transform(turn, body.InverseInertiaWorld));
    }

    public static bool FindGround(
        WheelCollider wheel,
        Vector3 from,
        Vector3 down,
        float reach,
        out Collider ground,
        out RigidBody? carrier,
        out Vector3 normal,
        out float distance
    )
    {
        ground = null!;
        carrier = null;
        normal = default;
        distance = 0;
        (s_asking, s_down) = (wheel, down);
        Terrain.RayReach = reach;
        var found = Physics.World.DynamicTree.RayCast(from, down, reach, IsGround, IsBelow, out var proxy, out var surface, out distance);
        Terrain.RayReach = float.PositiveInfinity;
        if (!found)
            return false;
        ground = ((IOwned)proxy!).Owner;
        carrier = ground.AttachedBody?.Rigid;
        normal = surface;
        return true;
    }

    private static bool Carries(Collider collider)
    {
        if (collider.IsTrigger || collider is Walker || !collider.CanBeFound)
            return false;
        if (!Layers.Touch(s_asking.Node.Layer, collider.Node.Layer) || (collider.ExcludedLayers & (1 << s_asking.Node.Layer)) != 0)
            return false;
        var body = collider.AttachedBody;
        return body is null
            || (
                body != s_asking.Vehicle && (body.IsKinematic || body.Mass >= CarriesFrom) && !TouchRules.IsIgnored(body, s_asking.Vehicle!)
            );
    }

    [AtStart(StartStage.Clean)]
    private static void Reset()
    {
        ByBody.Clear();
        Vehicles.Clear();
    }
}
