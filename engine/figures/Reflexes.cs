namespace Quarnby.Engine;

/// <summary>
/// What a body does by itself, on top of every movement: it breathes, blinks, leans into curves, looks where it goes and
/// keeps its soles on the ground.
/// </summary>
internal sealed partial class Reflexes(Rig rig)
{
    private const float BlinkSeconds = 0.14f;

    private readonly int _headBone = rig.Skeleton["Head"],
        _chestBone = rig.Skeleton["Chest"];
    private readonly HumanRig? _human = rig as HumanRig;

    private readonly Pendulum _ears = new(0.5f),
        _tail = new(0.35f);

    private float _bend,
        _lean,
        _headTurn;
    private float _breath = Chance.Value,
        _effort;
    private float _untilBlink = Chance.Range(0.5f, 5);
    private Vector2 _gaze;
    private float _gazeShare;

    public void Apply(Animator animator, Stride stride, BonePlaces bones, Span<float> pose, float seconds, float onGround)
    {
        Balance(stride, pose, seconds, onGround);
        Breathe(stride.Speed * onGround, pose, seconds);
        Look(animator, bones, pose, seconds);
        Blink(pose, seconds);
        Stand(animator, stride, pose, seconds, onGround);
        if (rig is DogRig dog)
            Dangle(animator.Body, dog, bones, pose, seconds);
        var place = rig.HipsPlace.Start;
        pose[place] += animator.BodyShift.X;
        pose[place + 1] += animator.BodyShift.Y;
        pose[place + 2] += animator.BodyShift.Z;
    }

    /// <summary>Leans against what pushes the body: forward when it speeds up, and into the curve.</summary>
    private void Balance(Stride stride, Span<float> pose, float seconds, float onGround)
    {
        var bend = Math.Clamp(1.1f * stride.Acceleration, -8, 10) * onGround;
        var pull = MathF.Atan(stride.Speed * stride.TurnRate * Maths.ToRadians / 9.8f) * Maths.ToDegrees;
        var lean = Math.Clamp(0.6f * pull, -12, 12) * onGround;
        var headTurn = Math.Clamp(stride.TurnRate / 8, -15, 15) * onGround;
        _bend += (bend - _bend) * Maths.EaseShare(8, seconds);
        _lean += (lean - _lean) * Maths.EaseShare(8, seconds);
        _headTurn += (headTurn - _headTurn) * Maths.EaseShare(8, seconds);
        pose[rig.Hips.Start] += _bend;
        pose[rig.Hips.Start + 1] += _lean / 2;
        pose[rig.Spine.Start + 1] += _lean / 2;
        pose[rig.Head.Start] -= _bend * 0.6f;
        pose[rig.Head.Start + 1] -= _lean * 0.6f;
        pose[rig.Head.Start + 2] += _headTurn;
    }

    /// <summary>Fast and deep after a run, calming down over some seconds.</summary>
    private void Breathe(float speed, Span<float> pose, float seconds)
    {
        _effort = Maths.MoveTowards(_effort, speed > 4 ? 1 : 0, seconds / (speed > 4 ? 4 : 8));
        _breath += seconds / Maths.Lerp(3.8f, 1.4f, _effort);
        _breath -= MathF.Floor(_breath);
        var depth = MathF.Sin(_breath * MathF.Tau) * (1 + (2 * _effort));
        pose[rig.Chest.Start] -= 1.2f * depth;
        if (_human is null)
            return;
        pose[_human.RightShoulder.Start] += 0.75f * (1 + depth);
        pose[_human.LeftShoulder.Start] += 0.75f * (1 + depth);
    }

    private void Blink(Span<float> pose, float seconds)
    {
        _untilBlink -= seconds;
        if (_untilBlink < -BlinkSeconds)
            _untilBlink = Chance.Range(2.5f, 6);
        if (_untilBlink < 0)
            pose[rig.Eyes.Start] = MathF.Max(pose[rig.Eyes.Start], MathF.Sin(-_untilBlink / BlinkSeconds * MathF.PI));
    }

    /// <summary>The turn is shared between chest, neck, head and eyes, and gives up on what is behind.</summary>
    private void Look(Animator animator, BonePlaces bones, Span<float> pose, float seconds)
    {
        var wanted = animator.GazeShare;
        if (wanted > 0)
        {
            var way = animator.Body.ToLocal(animator.Gaze) - bones.Positions[_headBone];
            way = Vector3.Transform(way, Quaternion.Conjugate(bones.Rotations[_chestBone]));
            var turn = Maths.HeadingOf(way);
            var up = MathF.Atan2(way.Y, MathF.Sqrt((way.X * way.X) + (way.Z * way.Z))) * Maths.ToDegrees;
            if (MathF.Abs(turn) > 120)
                wanted = 0;
            else
                _gaze +=
                    (new Vector2(Math.Clamp(turn, -70, 70), Math.Clamp(up, -35, 35)) - _gaze)
                    * Maths.EaseShare(_gazeShare < 0.05f ? 1000 : 10, seconds);
        }
        _gazeShare += (wanted - _gazeShare) * Maths.EaseShare(10, seconds);
        if (_gazeShare < 0.01f)
            return;
        Turn(pose, rig.Chest, 0, 0.1f);
        Turn(pose, rig.Neck, _gazeShare, 0.3f);
        Turn(pose, rig.Head, _gazeShare, 0.5f);
        pose[rig.Eyes.Start + 1] += _gaze.X * 0.1f * _gazeShare;
        pose[rig.Eyes.Start + 2] += _gaze.Y * 0.1f * _gazeShare;
    }

    /// <param name="calm">How far the part's own movement steps back for the gaze.</param>
    private void Turn(Span<float> pose, PoseChannel part, float calm, float share)
    {
        pose[part.Start] = (pose[part.Start] * (1 - (calm * 0.7f))) - (_gaze.Y * share * _gazeShare);
        pose[part.Start + 2] = (pose[part.Start + 2] * (1 - calm)) + (_gaze.X * share * _gazeShare);
    }

    private void Dangle(Node body, DogRig dog, BonePlaces bones, Span<float> pose, float seconds)
    {
        var rotation = body.Rotation;
        pose[dog.Ears.Start] += _ears.Follow(body.ToWorld(bones.Positions[_headBone]), rotation, seconds).X;
        var tail = _tail.Follow(body.ToWorld(bones.Positions[0]), rotation, seconds);
        foreach (var part in dog.Tail)
        {
            pose[part.Start] += tail.X;
            pose[part.Start + 2] += tail.Y;
        }
    }
}
