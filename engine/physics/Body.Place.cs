using Jitter2.LinearMath;

namespace Quarnby.Engine;

// Where the body is: between node and physics world, and between two steps.
public sealed partial class Body
{
    private Vector3 _position,
        _lastPosition;
    private Quaternion _rotation = Quaternion.Identity,
        _lastRotation = Quaternion.Identity;
    private (Vector3 Position, Quaternion Rotation)? _goal;
    private bool _isShownBetween,
        _isWritten,
        _staysAsleep,
        _isJustPlaced;

    /// <summary>Puts it somewhere else at rest, with all that hangs on it in the tree.</summary>
    public void Teleport(Vector3 position, Quaternion rotation)
    {
        if (!Finite.Check(position, rotation, this))
            return;
        Node.SetPlace(position, rotation);
        (Velocity, AngularVelocity) = (Vector3.Zero, Vector3.Zero);
    }

    /// <summary>Takes a kinematic body there during the next step, pushing what is in the way and carrying what stands on it.</summary>
    public void MoveTo(Vector3 position, Quaternion rotation)
    {
        if (!Finite.Check(position, rotation, this))
            return;
        if (_isKinematic && Rigid is not null)
            _goal = (position, Quaternion.Normalize(rotation));
        else
            Node.SetPlace(position, rotation);
    }

    private void PlaceMoved()
    {
        // While results are written, only one that is led follows what carries it; the others are written themselves.
        if (_isMoved || _isWritten || (Physics.IsWriting && !IsLed))
            return;
        _isMoved = true;
        Physics.Moved(this);
    }

    /// <summary>The node was moved by hand: the body follows.</summary>
    internal void TakePlace()
    {
        if (Rigid is null)
            return;
        if (!Finite.Check(Node.Position, Node.Rotation, this))
            Node.SetPlace(_position, _rotation);
        var (position, rotation) = (Node.Position, Quaternion.Normalize(Node.Rotation));
        ReadPlaces();
        _isMoved = false;
        if (CountCarriers() is var carriers && carriers != Depth)
        {
            Depth = carriers;
            Physics.Reorder(this);
        }
        if (position == _position && rotation == _rotation)
            return;
        (_position, _rotation) = (_lastPosition, _lastRotation) = (position, rotation);
        (_goal, _isShownBetween) = (null, false);
        Wheels.LoseGround(this);
        Rigid.Orientation = rotation;
        Rigid.Position = position + Vector3.Transform(CentreOnNode, rotation);
        _isJustPlaced = true;
    }

    internal void BeforeStep(float seconds)
    {
        if (_staysAsleep)
            Rest();
        if (_goal is { } goal)
            HeadFor(goal.Position, goal.Rotation, seconds);
        // Only at speed, and until it stands: swept contacts cost more and swallow the bounce.
        var wasFast = VelocityBefore.LengthSquared() > _slipsFrom * _slipsFrom;
        VelocityBefore = Rigid!.Velocity;
        var isFast = wasFast || VelocityBefore.LengthSquared() > _slipsFrom * _slipsFrom;
        if (isFast != Rigid.EnableCcd)
            Rigid.EnableCcd = isFast;
        if (_dampedFor == (Damping, AngularDamping, seconds))
            return;
        _dampedFor = (Damping, AngularDamping, seconds);
        Rigid.Damping = (1 - MathF.Exp(-Damping * seconds), 1 - MathF.Exp(-AngularDamping * seconds));
    }

    /// <summary>Gives it the speed that ends at the goal, so that it pushes and carries on the way.</summary>
    private void HeadFor(Vector3 position, Quaternion rotation, float seconds)
    {
        var turn = Quaternion.Normalize(Maths.Then(Quaternion.Conjugate(_rotation), rotation));
        if (turn.W < 0)
            turn = -turn;
        var half = MathF.Acos(Math.Clamp(turn.W, -1, 1));
        Rigid!.AngularVelocity = half < 1e-4f ? JVector.Zero : Vector3.Normalize(new(turn.X, turn.Y, turn.Z)) * (2 * half / seconds);
        Rigid.Velocity = (position + Vector3.Transform(CentreOnNode, rotation) - (Vector3)Rigid.Position) / seconds;
    }

    internal void TakeResult()
    {
        // In the step in which it dozes off where it was, the library doesn't notice that it hangs in the air now.
        if (_isJustPlaced && !Rigid!.IsActive)
            Rigid.SetActivationState(true);
        _isJustPlaced = false;
        if (IsLed && _goal is null)
            return;
        if (_goal is { } goal)
        {
            _goal = null;
            (Rigid!.Velocity, Rigid.AngularVelocity) = (JVector.Zero, JVector.Zero);
            Take(goal.Position, goal.Rotation);
            Rigid.Orientation = goal.Rotation;
            Rigid.Position = goal.Position + Vector3.Transform(CentreOnNode, goal.Rotation);
        }
        else if (Rigid!.IsActive || Depth > 0 || _lastPosition != _position || _lastRotation != _rotation)
        {
            Quaternion rotation = Rigid.Orientation;
            Take((Vector3)Rigid.Position - Vector3.Transform(CentreOnNode, rotation), rotation);
        }
    }

    private void Take(Vector3 position, Quaternion rotation)
    {
        (_lastPosition, _lastRotation) = (_position, _rotation);
        (_position, _rotation) = (position, rotation);
        _isShownBetween = false;
        Write(position, rotation);
    }

    /// <summary>Shows the node between the last two steps; 1 is the last one.</summary>
    internal void ShowResult(float share)
    {
        if (share < 1 ? !IsInterpolated || (_lastPosition == _position && _lastRotation == _rotation) : !_isShownBetween)
            return;
        if (_isMoved)
            return;
        _isShownBetween = share < 1;
        if (share >= 1)
            Write(_position, _rotation);
        else
            Write(Vector3.Lerp(_lastPosition, _position, share), Quaternion.Slerp(_lastRotation, _rotation, share));
    }

    private void Write(Vector3 position, Quaternion rotation)
    {
        _isWritten = true;
        Node.SetPlace(position, rotation);
        ReadPlaces();
        _isWritten = false;
    }

    /// <summary>Nodes tell of a move only once their place was read; see <see cref="Node.PlaceMoved"/>.</summary>
    internal void ReadPlaces()
    {
        _ = Node.Matrix;
        foreach (var collider in Colliders)
            _ = collider.Node.Matrix;
    }
}
