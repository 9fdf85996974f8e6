/*
 * Takes a figure from animation to falling bodies and back. Activate puts the bodies on the bones,
 * switches the animator off and gives them their speed; LateFrame then copies the bodies to the
 * bones. Deactivate switches the animator on again, records the lying pose and starts a tween,
 * during which LateFrame mixes that pose with the animated one. Falling and blending exclude each
 * other, as each start ends the other. The measuring methods tell how the body lies, on the ground
 * or in the movement that plays.
 */
namespace Quarnby;

/// <summary>Lets the figure of the animator on its node fall as a body, and leads it back into its movements afterwards.</summary>
public sealed partial class HumanoidRagdoll : Component
{
    /// <summary>For a body that lies otherwise than the movement begins: a slow blend would roll it through the ground.</summary>
    public const float MismatchGetUpBlend = 0.1f;

    private const float ShortestBlend = 0.01f;
    private const float MismatchDegrees = 100;

    /// <summary>
    /// Local turns of the bones below the hips when the fall ended. The hips are kept apart in
    /// _poseHips because their position is blended too.
    /// </summary>
    private readonly List<(Node Bone, Quaternion Turn)> _pose = [];
    private (Vector3 Position, Quaternion Rotation) _poseHips;
    private Tween? _blendTween;
    private float _blend;

    public bool IsActive { get; private set; }

    private Animator? Figure => field ??= Get<Animator>();
    private bool IsBlending => _blendTween is { IsDone: false };
    private Node? Hips => Figure?.Bone("Hips");
    private Node? Chest => Figure?.Bone("Chest") ?? Figure?.Bone("Spine");

    protected override void LateFrame()
    {
        // With another skeleton in place the limbs refer to bones of the old one, so the fall ends
        // at once and without a blend.
        if (IsActive && Hips != _builtForHips)
            Deactivate(0);
        if (IsActive)
            FollowBodies();
        else if (IsBlending)
            BlendPose();
    }

    protected override void Deactivated()
    {
        // Deactivate returns early when the figure has stopped falling, so a running blend has to
        // be stopped here.
        _blendTween?.Stop();
        Deactivate(0);
    }

    /// <summary>
    /// The bodies don't hang below this node and so wouldn't go with it.
    /// </summary>
    protected override void Destroyed() => _root.Live?.Destroy();

    public static HumanoidRagdoll? Ensure(Animator? animator) => animator?.Node.GetOrAdd<HumanoidRagdoll>();

    /// <summary>
    /// The difference is taken the short way round: 170 and -170 degrees are 20 apart and match,
    /// while 0 and 120 don't.
    /// </summary>
    public static bool IsPoseMismatch(float ragdollYaw, bool ragdollFaceUp, float clipYaw, bool clipFaceUp) =>
        ragdollFaceUp != clipFaceUp || MathF.Abs(Maths.DeltaAngle(ragdollYaw, clipYaw)) > MismatchDegrees;

    /// <param name="nudge">Metres a second.</param>
    public bool Activate(Vector3 nudge)
    {
        // Bones that nobody sees aren't placed.
        if (!IsActive)
            Figure?.Update(0);
        // Comes before the animator is switched off, so a figure that can't fall goes on with its
        // animation.
        if (!EnsureParts())
            return false;
        _blendTween?.Stop();
        (Figure!.IsEnabled, IsActive) = (false, true);
        // Placed while still inactive; otherwise the joints would start from where the last fall
        // left the bodies and pull them together.
        foreach (var limb in _limbs)
            limb.Body.Node.SetPlace(limb.Bone.Position, limb.Bone.Rotation);
        _root!.IsActive = true;
        foreach (var limb in _limbs)
        {
            limb.Body.Velocity = nudge * (limb.Part.IsLowerBody ? FistFightConfig.Get().ragdollNudgeLegsShare : 1);
            limb.Body.AngularVelocity = Vector3.Zero;
        }
        return true;
    }

    public void Deactivate(float blendSeconds)
    {
        // A second call ends here, so it neither restarts a running blend nor overwrites the
        // recorded pose.
        if (!IsActive)
            return;
        IsActive = false;
        _root.Live?.IsActive = false;
        Figure.Live?.IsEnabled = true;
        if (blendSeconds <= ShortestBlend || !IsActiveAndEnabled || Hips is not { } hips)
            return;
        // The bones still hold the pose of the fall here, since the animator hasn't placed them
        // again. Recorded later, it would be lost.
        _poseHips = (hips.Position, hips.Rotation);
        _pose.Clear();
        CapturePoseBelow(hips);
        _blend = 0;
        BlendOn(blendSeconds).With(Ease.InOutSine);
    }

    public void ShortenBlend(float seconds)
    {
        // Goes on from the share already reached: at 0.4, the remaining 0.6 is covered in the new
        // time, without a jump.
        if (IsBlending)
            BlendOn(MathF.Max(ShortestBlend, seconds));
    }

    /// <summary>
    /// Reaches the limbs that exist at the time of the call; with none built it does nothing.
    /// </summary>
    public void IgnoreCollisionsWith(Collider other)
    {
        foreach (var limb in _limbs)
            Physics.IgnoreTouch(limb.Collider, other);
    }

    public bool TryGetHipsPosition(out Vector3 position)
    {
        position = Hips?.Position ?? default;
        return Hips is not null;
    }

    /// <summary>Where the body points from hips to chest.</summary>
    public float GetBodyYaw(float fallback) =>
        (Hips, Chest) is ({ } hips, { } chest) ? FightGeometry.HeadingOf(chest.Position - hips.Position) ?? fallback : fallback;

    /// <summary>
    /// The cross product of the shoulder line and the trunk points where the chest faces, so a
    /// positive Y means face up. If a bone is missing the answer is true.
    /// </summary>
    public bool IsFaceUp() =>
        (Hips, Chest, Figure?.Bone("LeftUpperArm"), Figure?.Bone("RightUpperArm")) is not ({ } hips, { } chest, { } left, { } right)
        || Vector3.Cross(right.Position - left.Position, chest.Position - hips.Position).Y > 0;

    /// <summary>How the body lies in the movement that plays now, seen from the figure's node.</summary>
    public bool TryMeasureAnimatedBody(out Vector3 hipsLocal, out float bodyYawLocal, out bool faceUp)
    {
        (hipsLocal, bodyYawLocal, faceUp) = (default, 0, true);
        if (Figure is not { IsActiveAndEnabled: true } figure || (Hips, Chest) is not ({ } hips, { } chest))
            return false;
        // Places the bones for the movement that plays now; without it a move started this frame
        // would be measured in the pose before it.
        figure.Update(0);
        hipsLocal = Node.DirectionToLocal(hips.Position - Node.Position);
        // An upright trunk has no heading. The hips are already filled in by then, so the values
        // count only when the answer is true.
        if (FightGeometry.HeadingOf(Node.DirectionToLocal(chest.Position - hips.Position)) is not { } yaw)
            return false;
        (bodyYawLocal, faceUp) = (yaw, IsFaceUp());
        return true;
    }

    /// <summary>Only the hips take their body's place, so that no limb is seen to stretch where a joint gives.</summary>
    private void FollowBodies()
    {
        // The first limb is the hips. The list has parents before children, so a bone turned by
        // its parent gets its own turn afterwards.
        _limbs[0].Bone.Position = _limbs[0].Body.Node.Position;
        foreach (var limb in _limbs)
            limb.Bone.Rotation = limb.Body.Node.Rotation;
    }

    private void CapturePoseBelow(Node parent)
    {
        foreach (var child in parent.Children)
        {
            // What isn't a bone of the animator is left out together with all below it, such as
            // things that the figure carries.
            if (Figure!.Bone(child.Name) != child)
                continue;
            _pose.Add((child, child.LocalRotation));
            CapturePoseBelow(child);
        }
    }

    private Tween BlendOn(float seconds) => _blendTween = Tween.Start(this, "blend", _blend, 1, seconds, share => _blend = share);

    private void BlendPose()
    {
        if (Hips is not { } hips)
            return;
        // Poses the bones afresh, so that the recorded pose is mixed with the animation and not
        // with last frame's mixture.
        Figure!.Update(0);
        foreach (var (bone, turn) in _pose)
            bone.Live?.LocalRotation = Quaternion.Slerp(turn, bone.LocalRotation, _blend);
        // The hips are mixed in world space, so the body starts from where it lay even if the node
        // has been moved since.
        hips.SetPlace(Vector3.Lerp(_poseHips.Position, hips.Position, _blend), Quaternion.Slerp(_poseHips.Rotation, hips.Rotation, _blend));
    }
}
