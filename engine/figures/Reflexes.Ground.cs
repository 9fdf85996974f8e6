/*
 * Fits a standing pose to the ground. Stand first lets the footholds shift a human's feet in the
 * pose, then casts a ray at each resulting foot place, and last lowers the hips. The footings it
 * leaves behind tell how high and how steep the ground is below each foot.
 */
namespace Quarnby.Engine;

// The feet feel the ground below them, and the hips come down with the lower one.
internal sealed partial class Reflexes
{
    private const float Reach = 0.5f,
        FarthestTilt = 0.75f;
    private readonly Foothold _rightHold = new(rig.RightFoot, HipX(rig, "RightUpperLeg"), 1),
        _leftHold = new(rig.LeftFoot, HipX(rig, "LeftUpperLeg"), -1);
    private readonly float _hipX = HipX(rig, "RightUpperLeg");

    private float _drop;
    private bool _hasStood;

    public Footing RightFooting { get; private set; } = Footing.Level;
    public Footing LeftFooting { get; private set; } = Footing.Level;

    private void Stand(Animator animator, Stride stride, Span<float> pose, float seconds, float onGround)
    {
        // Off the ground all memory is dropped, so the next landing starts afresh.
        if (onGround < 0.01f)
        {
            _rightHold.LetGo();
            _leftHold.LetGo();
            RightFooting = Footing.Level;
            LeftFooting = Footing.Level;
            _drop = 0;
            _hasStood = false;
            return;
        }
        if (_human is not null)
        {
            var mayStep = stride.Moving < 0.3f;
            _rightHold.Apply(animator.Body, pose, seconds, mayStep && !_leftHold.IsStepping);
            // The right foot was asked first, and a step it has just begun already keeps the left
            // one from a small step.
            _leftHold.Apply(animator.Body, pose, seconds, mayStep && !_rightHold.IsStepping);
        }
        // The first time on the ground takes the full value instead of easing up from level.
        var soft = _hasStood ? Maths.EaseShare(14, seconds) : 1;
        RightFooting = Feel(animator, pose, rig.RightFoot, 1, RightFooting, soft, onGround);
        LeftFooting = Feel(animator, pose, rig.LeftFoot, -1, LeftFooting, soft, onGround);
        // Only the lower foot counts, and only below the root: heights of 0.1 and -0.2 aim at
        // -0.2, two raised feet at 0.
        _drop +=
            (MathF.Min(0, MathF.Min(RightFooting.Height, LeftFooting.Height)) - _drop) * (_hasStood ? Maths.EaseShare(10, seconds) : 1);
        _hasStood = true;
        pose[rig.HipsPlace.Start + 1] += _drop;
    }

    private static float HipX(Rig rig, string bone) => rig.Skeleton.Rest[rig.Skeleton[bone]].X;

    private Footing Feel(Animator animator, Span<float> pose, PoseChannel foot, float sign, Footing before, float soft, float onGround)
    {
        var body = animator.Body;
        // The foot's own height is left out, so a lifted foot feels the same ground.
        var sole = new Vector3(sign * (_hipX + pose[foot.Start]), 0, pose[foot.Start + 2]);
        var above = body.ToWorld(sole) + (Vector3.UnitY * Reach);
        var now = Footing.Level;
        // Ground steeper than about 41 degrees counts as level, as does a miss.
        if (Physics.Raycast(above, -Vector3.UnitY, out var hit, 2 * Reach, animator.GroundLayers) && hit.Normal.Y > FarthestTilt)
        {
            var normal = Vector3.Transform(hit.Normal, Quaternion.Conjugate(body.Rotation));
            // The ray starts 0.5 above the root's height: a hit after 0.3 means ground 0.2 up, or
            // 0.1 when half of the pose is on the ground.
            now = new((Reach - hit.Distance) * onGround, Vector3.Lerp(Vector3.UnitY, normal, onGround));
        }
        return new(before.Height + ((now.Height - before.Height) * soft), Vector3.Normalize(Vector3.Lerp(before.Normal, now.Normal, soft)));
    }
}
