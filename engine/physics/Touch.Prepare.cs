using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;

namespace Quarnby.Engine;

// What is seen to before the contacts are solved.
internal sealed partial class Touch
{
    /// <summary>Metres that nothing sinks in by its weight.</summary>
    private const float Deep = 0.05f;

    /// <summary>
    /// Kilograms from which on something crashes. What is lighter, such as a barrel under a wheel, has to give way, or it would overturn
    /// whoever drives over it.
    /// </summary>
    private const float Heavy = 300;

    /// <summary>Cosine from which on two pushes are against each other.</summary>
    private const float Against = -0.5f;

    private Meeting? _deepest;

    public bool IsDeep => _deepest?.Depth > Deep;

    /// <summary>Answers whether this is a crash.</summary>
    public bool Prepare()
    {
        _deepest = null;
        if (!IsAwake)
            return false;
        var crashes = _spared is null && (IsSwept(A) || IsSwept(B)) && IsHeavy(A) && IsHeavy(B);
        foreach (var key in _keys)
        {
            if (!Physics.World.GetArbiter(key.Key1, key.Key2, out var arbiter))
                continue;
            if (_spared is not null)
                SpareVehicle(arbiter);
            else if (FindDeepest(arbiter) is { } meeting)
            {
                if (_deepest is null || meeting.Depth > _deepest.Value.Depth)
                    _deepest = meeting;
                if (crashes && ShapeOf(A, key.Key1) is { } a && ShapeOf(B, key.Key2) is { } b)
                    meeting.CompleteSide(arbiter, a, b);
            }
        }
        return crashes;
    }

    /// <summary>Whether the same two are pushed in opposite ways, because a part of one is on either side of the other.</summary>
    public bool IsAgainst(Touch other)
    {
        if (_deepest is not { } here || other._deepest is not { } there)
            return false;
        var (a, b, otherA, otherB) = (ThingOf(A), ThingOf(B), ThingOf(other.A), ThingOf(other.B));
        var along = Vector3.Dot(here.Normal, there.Normal);
        return (a == otherA && b == otherB && along < Against) || (a == otherB && b == otherA && -along < Against);
    }

    /// <summary>Pushes nobody in this step.</summary>
    public void GiveIn()
    {
        foreach (var key in _keys)
            if (Physics.World.GetArbiter(key.Key1, key.Key2, out var arbiter))
            {
                arbiter.Handle.Data.ResetImpulses();
                arbiter.Handle.Data.Mode = ContactData.SolveMode.None;
            }
    }

    /// <summary>Else a vehicle would ride up on a hedge that can't get away.</summary>
    private void SpareVehicle(Arbiter arbiter) =>
        arbiter.Handle.Data.Mode &= ~(arbiter.Body1 == _spared!.Rigid ? ContactData.SolveMode.FullBody1 : ContactData.SolveMode.FullBody2);

    private static Meeting? FindDeepest(Arbiter arbiter)
    {
        ref var data = ref arbiter.Handle.Data;
        Meeting? deepest = null;
        for (var i = 0; i < 4; i++)
        {
            if (!IsUsed(data, i))
                continue;
            ref var contact = ref ContactOf(ref data, i);
            var meeting = new Meeting(
                arbiter.Body1.Position + contact.RelativePosition1,
                arbiter.Body2.Position + contact.RelativePosition2,
                contact.Normal
            );
            if (deepest is null || meeting.Depth > deepest.Value.Depth)
                deepest = meeting;
        }
        return deepest;
    }

    /// <summary>Null for the ground, which finds its contacts itself.</summary>
    private static RigidBodyShape? ShapeOf(Collider collider, ulong id)
    {
        foreach (var shape in collider.WorldShapes)
            if (shape.ShapeId == id)
                return shape;
        return null;
    }

    private static bool IsHeavy(Collider collider) => collider.AttachedBody is not { Mass: < Heavy };

    private static Component ThingOf(Collider collider) => (Component?)collider.AttachedBody ?? collider;
}
