namespace Quarnby;

/// <summary>Lays both hands on the sides of what hangs in the carry socket, however wide it is.</summary>
public sealed class CarryGrip : Component
{
    private const float Height = 0.42f;
    private const float EaseSeconds = 0.2f;
    private static readonly Quaternion PalmsInward = Maths.FromAngles(-70, 0, 0);

    public Node? Socket;

    private Animator? _animator;
    private float _share;
    private (Node Node, Bounds Box)? _model;

    protected override void Started()
    {
        _animator = Get<Animator>();
        Listen(_animator?.Posing, Hold);
    }

    /// <summary>For a thing that is only drawn, and has no collider to tell its size; none lets go.</summary>
    public void HoldModel(Node? thing) => _model = CargoPack.TryComputeLocalBounds(thing, out var box) ? (thing!, box) : null;

    private void Hold()
    {
        var thing = _animator!.GetBool("IsCarrying") ? _model ?? Carried() : null;
        var step = Time.Delta / EaseSeconds;
        if (thing is null && _share <= 0)
            return;
        _share = Maths.MoveTowards(_share, thing is null ? 0 : 1, step);
        _animator.RightHand = thing is null ? _animator.RightHand with { Share = _share, RotationShare = _share } : GoalOn(thing.Value, 1);
        _animator.LeftHand = thing is null ? _animator.LeftHand with { Share = _share, RotationShare = _share } : GoalOn(thing.Value, -1);
    }

    private (Node Node, Bounds Box)? Carried()
    {
        if (Socket.Live is not { } socket)
            return null;
        foreach (var child in socket.Children)
            if (!child.IsDestroyed && child.GetInChildren<Collider>(evenInactive: true) is { } collider)
                return (collider.Node, collider.LocalBounds);
        return null;
    }

    /// <summary>A little behind the widest point, where the arms still reach.</summary>
    private HandGoal GoalOn((Node Node, Bounds Box) thing, int side)
    {
        var (node, box) = thing;
        var half = box.Size / 2;
        var at = new Vector3(side * half.X * 0.9f, box.Min.Y + (box.Size.Y * Height), box.Centre.Z - (half.Z * 0.5f));
        var rotation = Maths.Then(Maths.Then(PalmsInward, Maths.Yaw(side * -18)), node.Rotation);
        // The goal is the wrist's; the palm lies in front of it.
        return new(node.ToWorld(at) - Vector3.Transform(new(0, -0.085f, 0), rotation), rotation, _share, _share);
    }
}
