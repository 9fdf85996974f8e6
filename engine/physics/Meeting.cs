using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Quarnby.Engine;

/// <summary>Where two shapes meet or are about to: a point on each, and the way that pushes B out of A.</summary>
internal readonly record struct Meeting(Vector3 OnA, Vector3 OnB, Vector3 Normal)
{
    /// <summary>Radians by which a side may be askew and still meet as a whole.</summary>
    private const float Askew = 0.1f;

    /// <summary>Metres below its surface at which the other one must be solid.</summary>
    private const float Skin = 0.03f;

    /// <summary>In which corners are looked for. A side has four, however it is turned.</summary>
    private const int Directions = 8;

    /// <summary>Metres by which one is inside the other.</summary>
    public float Depth => Vector3.Dot(OnA - OnB, Normal);

    /// <summary>
    /// Has the two meet with their whole sides. The library finds only the corner that comes first if they are the least bit askew,
    /// and all the weight of a truck on one corner would throw the car that it presses against a wall.
    /// </summary>
    public void CompleteSide(Arbiter arbiter, RigidBodyShape a, RigidBodyShape b)
    {
        ref var data = ref arbiter.Handle.Data;
        var aside = Askew * (Vector3)MathHelper.CreateOrthonormal(Normal);
        for (var i = 0; i < Directions; i++)
        {
            var tilt = Vector3.Transform(aside, Quaternion.CreateFromAxisAngle(Normal, i * MathF.Tau / Directions));
            if (!IsFull(data) && Meets(a, b, Normal, tilt, OnB, out var corner, out var place))
                data.AddContact(corner, place, Normal);
            if (!IsFull(data) && Meets(b, a, -Normal, tilt, OnA, out corner, out place))
                data.AddContact(place, corner, Normal);
        }
    }

    private static bool IsFull(in ContactData data) => (data.UsageMask & ContactData.MaskContactAll) == ContactData.MaskContactAll;

    /// <summary>Whether a corner has the other one's surface straight ahead.</summary>
    private static bool Meets(
        RigidBodyShape shape,
        RigidBodyShape other,
        Vector3 ahead,
        Vector3 tilt,
        Vector3 surface,
        out Vector3 corner,
        out Vector3 place
    )
    {
        var (body, otherBody) = (shape.RigidBody, other.RigidBody);
        shape.SupportMap(JVector.ConjugatedTransform(ahead + tilt, body.Orientation), out var onBody);
        corner = body.Position + JVector.Transform(onBody, body.Orientation);
        place = corner - (ahead * Vector3.Dot(corner - surface, ahead));
        var below = place + (ahead * Skin) - (Vector3)otherBody.Position;
        return NarrowPhase.PointTest(other, JVector.ConjugatedTransform(below, otherBody.Orientation));
    }
}
