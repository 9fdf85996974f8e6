namespace Quarnby;

// The leaf turns about one upright edge of its largest part, wherever the origin of its model lies.
public sealed partial class MotelRoomDoor
{
    private const float Tiny = 0.0001f;

    /// <summary>The leaf; none is the door's own node.</summary>
    public Node? doorPivot;
    public bool animateDoor = true;
    public float openAngle = 100;
    public float animSeconds = 0.35f;
    public bool flipHinge;

    /// <summary>Away from the exit point.</summary>
    public bool openInward = true;

    private bool _open;
    private Hinge? _hinge;
    private float _angle;
    private Tween? _swing;

    private readonly record struct Pose(Node Node, Vector3 Position, Quaternion Rotation)
    {
        public static Pose Of(Node node) => new(node, node.Position, node.Rotation);
    }

    /// <param name="Pinned">What hangs below the leaf, but stays where it is.</param>
    private sealed record Hinge(Pose Closed, Pose[] Pinned, Vector3 Axis, float OpenAngle);

    private void SetOpen(bool open)
    {
        if (open == _open)
            return;
        _open = open;
        if (!animateDoor)
            return;
        // Measured only now, for measuring makes the model.
        _hinge ??= Measure(doorPivot.Live ?? Node);
        var target = open ? _hinge.OpenAngle : 0;
        _swing?.Stop();
        if (Node.IsActiveInTree && animSeconds > 0.01f)
            _swing = Tween.Start(this, "swing", _angle, target, animSeconds, ApplyAngle).With(Ease.InOutSine);
        else
            ApplyAngle(target);
    }

    private void ApplyAngle(float angle)
    {
        _angle = angle;
        var (closed, pinned, axis, _) = _hinge!;
        var turn = Maths.Yaw(angle);
        closed.Node.SetPlace(axis + Vector3.Transform(closed.Position - axis, turn), Maths.Then(closed.Rotation, turn));
        foreach (var pose in pinned)
            pose.Node.Live?.SetPlace(pose.Position, pose.Rotation);
    }

    private Hinge Measure(Node leaf)
    {
        var aboutOrigin = new Hinge(Pose.Of(leaf), [.. PinnedOn(leaf).Select(Pose.Of)], leaf.Position, openAngle);
        var largest = leaf.GetAllInChildren<ModelRenderer>(evenInactive: true)
            .Where(part => part.Model is not null && !aboutOrigin.Pinned.Any(pin => part.Node == pin.Node || part.Node.IsBelow(pin.Node)))
            .MaxBy(static part => part.WorldBounds.Size.X * part.WorldBounds.Size.Y * part.WorldBounds.Size.Z);
        if (largest is null)
        {
            Log.Warning($"[MotelRoomDoor] Комната {roomNumber}: у двери нет меша — вращаю вокруг origin.");
            return aboutOrigin;
        }
        var (centre, halfWidth) = (largest.Node.ToWorld(largest.Model!.Bounds.Centre), HalfWidthOf(largest));
        if (halfWidth.LengthSquared() < Tiny)
            return aboutOrigin;
        var fromHinge = flipHinge ? -halfWidth : halfWidth;
        return aboutOrigin with { Axis = centre - fromHinge, OpenAngle = SignedAngle(centre, fromHinge) };
    }

    private IEnumerable<Node> PinnedOn(Node leaf)
    {
        var triggers = leaf.GetAllInChildren<Collider>(evenInactive: true).Where(static c => c.IsTrigger).Select(static c => c.Node);
        Node?[] staying = [exitPoint, numberText?.Node, plateText?.Node, .. triggers];
        return staying.OfType<Node>().Where(node => node != leaf && node.IsBelow(leaf)).Distinct();
    }

    /// <summary>The longer of the two half sides that don't stand upright, laid level.</summary>
    private static Vector3 HalfWidthOf(ModelRenderer part)
    {
        var (half, place) = (part.Model!.Bounds.Size / 2, part.Node.Matrix);
        var (x, y, z) = (Side(Vector3.UnitX), Side(Vector3.UnitY), Side(Vector3.UnitZ));
        var upright = new[] { y, z, x }.MaxBy(static side => MathF.Abs(side.Y));
        return new[] { x, y, z }.Where(side => side != upright).MaxBy(static side => side.Length()) with { Y = 0 };

        Vector3 Side(Vector3 axis) => Vector3.TransformNormal(axis * half, place);
    }

    private float SignedAngle(Vector3 centre, Vector3 fromHinge)
    {
        var outward = exitPoint.Live is { } exit ? (exit.Position - centre) with { Y = 0 } : Vector3.Zero;
        if (outward.LengthSquared() <= Tiny)
            return openAngle;
        var swingsOut = Vector3.Dot(outward, Vector3.Transform(fromHinge, Maths.Yaw(1)) - fromHinge) > 0;
        return MathF.Abs(openAngle) * (openInward == swingsOut ? -1 : 1);
    }
}
