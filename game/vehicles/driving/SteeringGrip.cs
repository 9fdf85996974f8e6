namespace Quarnby;

/// <summary>
/// On a steering wheel: two places where hands hold its rim. They ride along as it turns, and take a new hold one after
/// the other before the arms would cross.
/// </summary>
[CallOrder(-1100)]
public sealed class SteeringGrip : Component
{
    private const float FromTop = 65;
    private const float FarthestRide = 60;
    private const float RegripSeconds = 0.2f;
    private const float PalmFromWrist = 0.085f;
    private const float RegripLift = 0.05f;

    /// <summary>Metres from the middle to the rim. The wheel turns about its forward axis.</summary>
    public float Radius = 0.19f;

    private Quaternion _rest;
    private Hand _right,
        _left;

    /// <summary>Where one hand took hold: the wheel's turn at that moment, and how far it is in taking a new one.</summary>
    private struct Hand
    {
        public float HeldAt,
            From,
            Regrip;
        public readonly bool IsRegripping => Regrip > 0;
    }

    public Node? RightHandTarget { get; private set; }
    public Node? LeftHandTarget { get; private set; }

    protected override void Created()
    {
        _rest = Node.LocalRotation;
        RightHandTarget = new("RightHandTarget", Node);
        LeftHandTarget = new("LeftHandTarget", Node);
        LateFrame();
    }

    protected override void LateFrame()
    {
        var turn = Maths.Then(Node.LocalRotation, Quaternion.Conjugate(_rest));
        var turned = Maths.DeltaAngle(0, 2 * MathF.Atan2(turn.Z, turn.W) * Maths.ToDegrees);
        Hold(ref _right, turned, mayRegrip: !_left.IsRegripping);
        Hold(ref _left, turned, mayRegrip: !_right.IsRegripping);
        Place(RightHandTarget, _right, turned, 1);
        Place(LeftHandTarget, _left, turned, -1);
    }

    private static void Hold(ref Hand hand, float turned, bool mayRegrip)
    {
        if (hand.IsRegripping)
        {
            hand.Regrip = MathF.Max(0, hand.Regrip - (Time.Delta / RegripSeconds));
            hand.HeldAt = Maths.Lerp(turned, hand.From, Maths.SmoothStep(0, 1, hand.Regrip));
        }
        else if (mayRegrip && MathF.Abs(turned - hand.HeldAt) > FarthestRide)
            (hand.From, hand.Regrip) = (hand.HeldAt, 1);
    }

    private void Place(Node? target, Hand hand, float turned, int side)
    {
        // Clockwise from the top, as the driver sees it.
        var angle = (side * FromTop) - (turned - hand.HeldAt);
        var (sin, cos) = MathF.SinCos(angle * Maths.ToRadians);
        var away = PalmFromWrist + (RegripLift * MathF.Sin(hand.Regrip * MathF.PI));
        // Fingers forward around the rim, thumb along it.
        var grip = Maths.Then(Maths.FromAngles(-90, 0, 0), Maths.FromAngles(0, 0, (side * 90) - angle));
        var unturned = Node.Parent is { } cabin ? Maths.Then(_rest, cabin.Rotation) : _rest;
        target?.SetPlace(Node.Position + Vector3.Transform(new(sin * Radius, cos * Radius, -away), unturned), Maths.Then(grip, unturned));
    }
}
