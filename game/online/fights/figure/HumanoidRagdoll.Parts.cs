/*
 * Builds the bodies, colliders and joints with which the ragdoll falls. EnsureParts checks that
 * the skeleton is fit for it and calls Build when there are no bodies yet, when they are gone or
 * when the hips are another bone. Build goes through Parts in order and fills _limbs, which the
 * rest of the class uses to place the bodies and to copy their turns to the bones. The new bodies
 * stay inactive until Activate has put them in place.
 */
namespace Quarnby;

// The eleven bodies, sized from the skeleton. They stand in the scene by themselves: on the bones they would be dragged along
// by whatever moves the figure's node, and would own the colliders of all that the figure carries.
public sealed partial class HumanoidRagdoll
{
    private const int ChestIndex = 1;

    /// <summary>From hips to head, in the figure that the radii are meant for.</summary>
    private const float UsualTrunk = 0.7f;
    private const float HipsRadius = 0.14f,
        ChestRadius = 0.16f,
        HeadRadius = 0.19f,
        HeadRise = 0.18f;

    /// <summary>In degrees from the rest pose, in which the limbs hang and no bone is turned. Without swings it is a hinge.</summary>
    private readonly record struct Limits(Vector3 Axis, Vector3 SwingAxis, float Low, float High, float Swing1 = 0, float Swing2 = 0);

    /// <param name="RadiusScale">A share of its length; 0 for the trunk and the head.</param>
    private readonly record struct Part(string Bone, int Parent, float MassShare, float RadiusScale, string? End, Limits Joint)
    {
        /// <summary>
        /// True for the hips, which have no parent, and for the four parts whose names end in Leg.
        /// Activate gives these a share of the nudge of their own.
        /// </summary>
        public bool IsLowerBody => Parent < 0 || Bone.EndsWith("Leg", StringComparison.Ordinal);
    }

    private readonly record struct RagdollLimb(Part Part, Node Bone, Body Body, Collider Collider);

    // About x, a positive turn takes what hangs backward; about z, to the right.
    private static readonly Limits JointSpine = new(Vector3.UnitX, Vector3.UnitZ, -20, 20, 10, 10),
        JointHead = new(Vector3.UnitX, Vector3.UnitZ, -25, 40, 25, 25),
        JointHip = new(Vector3.UnitX, Vector3.UnitZ, -70, 20, 30, 20),
        JointKnee = new(Vector3.UnitX, Vector3.UnitZ, 0, 90),
        JointLeftShoulder = new(Vector3.UnitZ, Vector3.UnitX, -70, 10, 50, 30),
        JointRightShoulder = JointLeftShoulder with { Low = -10, High = 70 },
        JointElbow = new(Vector3.UnitX, Vector3.UnitZ, -90, 0);

    /// <summary>
    /// Parent is a row number in this table, and a parent must stand above its children because
    /// Build looks up its body. The hips must stay first, since FollowBodies takes the first limb
    /// for them. Moving a row means changing the numbers that point at it, and ChestIndex for the
    /// chest.
    /// </summary>
    private static readonly Part[] Parts =
    [
        new("Hips", -1, 0.16f, 0, "Spine", default),
        new("Chest", 0, 0.24f, 0, "Neck", JointSpine),
        new("Head", 1, 0.08f, 0, null, JointHead),
        new("LeftUpperArm", 1, 0.035f, 0.2f, "LeftLowerArm", JointLeftShoulder),
        new("LeftLowerArm", 3, 0.025f, 0.18f, "LeftHand", JointElbow),
        new("RightUpperArm", 1, 0.035f, 0.2f, "RightLowerArm", JointRightShoulder),
        new("RightLowerArm", 5, 0.025f, 0.18f, "RightHand", JointElbow),
        new("LeftUpperLeg", 0, 0.1f, 0.2f, "LeftLowerLeg", JointHip),
        new("LeftLowerLeg", 7, 0.06f, 0.16f, "LeftFoot", JointKnee),
        new("RightUpperLeg", 0, 0.1f, 0.2f, "RightLowerLeg", JointHip),
        new("RightLowerLeg", 9, 0.06f, 0.16f, "RightFoot", JointKnee),
    ];

    /// <summary>Each after the one that it hangs on.</summary>
    private readonly List<RagdollLimb> _limbs = [];
    private Node? _root,
        _builtForHips;

    private bool EnsureParts()
    {
        // A skeleton with a bone called Tail1 is refused even if it has hips, as the parts fit a
        // human shape.
        if (Hips is not { } hips || Figure!.Bone("Tail1") is not null)
        {
            Log.Warning("[FistFight] Регдолл: аниматор не Humanoid — нокаут без физики.", this);
            return false;
        }
        if (Chest is null)
        {
            Log.Warning("[FistFight] Регдолл: нет костей таза/груди в Avatar.", this);
            return false;
        }
        // Other hips mean that the figure has changed, and the old limbs would still move the
        // bones of the one before.
        if (hips != _builtForHips || _root.Live is null)
            Build(hips);
        return true;
    }

    private void Build(Node hips)
    {
        _root.Live?.Destroy();
        _limbs.Clear();
        (_root, _builtForHips) = (Node.Scene!.Add("Ragdoll"), hips);
        // Inactive bodies don't fall or collide before Activate has placed them on the bones.
        _root.IsActive = false;
        // Hips and head 0.7 apart give 1, and 0.35 gives 0.5. The floor of 0.3 keeps the radii
        // from shrinking to nothing when the two bones nearly coincide; without a head bone the
        // usual size is taken.
        var size = Figure!.Bone("Head") is { } head ? MathF.Max(0.3f, Vector3.Distance(hips.Position, head.Position) / UsualTrunk) : 1;
        var bodies = new Body?[Parts.Length];
        foreach (var (row, part) in Parts.Index())
        {
            // The chest goes through the Chest property, which takes the spine when there is no
            // chest bone. A missing bone is skipped, and what hangs on it then gets no joint.
            if ((row == ChestIndex ? Chest : Figure.Bone(part.Bone)) is not { } bone)
                continue;
            var limb = BuildLimb(part, bone, size);
            bodies[row] = limb.Body;
            if (part.Parent >= 0 && bodies[part.Parent] is { } parent)
                limb.Body.Add<Joint>(joint => Join(joint, parent, part.Joint));
            // Comes before the limb joins the list, so each new collider is paired with the ones
            // built earlier: every pair is covered once, and none with itself.
            IgnoreCollisionsWith(limb.Collider);
            _limbs.Add(limb);
        }
    }

    private RagdollLimb BuildLimb(Part part, Node bone, float size)
    {
        var config = FistFightConfig.Get();
        var node = new Node("Ragdoll " + part.Bone, _root!) { Layer = Layers.Named(config.ragdollLayer) };
        Collider collider = part.End is null
            ? node.Add<SphereCollider>(head => (head.Radius, head.Centre) = (HeadRadius * size, new(0, HeadRise * size, 0)))
            : node.Add<CapsuleCollider>(capsule => Fit(capsule, part, bone, size));
        (collider.ExcludedLayers, collider.SetsOffTriggers) = (RemoteAvatarView.VehicleLayers, false);
        var body = node.Add<Body>(body =>
        {
            // With a ragdollMass of 10 a forearm would get 0.25, and is raised to 0.5.
            body.Mass = MathF.Max(0.5f, part.MassShare * config.ragdollMass);
            (body.Damping, body.AngularDamping) = (0.3f, 2);
            (body.IsInterpolated, body.SleepsBelow) = (true, 0.4f);
        });
        return new(part, bone, body, collider);
    }

    private void Fit(CapsuleCollider capsule, Part part, Node bone, float size)
    {
        // Without the end bone the limb is drawn on in the direction from its parent, at 0.8 of
        // that distance: a forearm without a hand gets 0.8 of the upper arm's length.
        var end = Figure!.Bone(part.End!)?.Position ?? bone.Position + ((bone.Position - bone.Parent!.Position) * 0.8f);
        var way = bone.DirectionToLocal(end - bone.Position);
        var length = way.Length();
        var isTrunk = part.RadiusScale == 0;
        capsule.Radius =
            !isTrunk ? part.RadiusScale * length
            : part.Parent < 0 ? HipsRadius * size
            : ChestRadius * size;
        // A limb of 0.3 with a scale of 0.2 gets a radius of 0.06 and a height of 0.3. The trunk's
        // radii come from the figure's size instead, and its capsules are longer than the bone by
        // one radius.
        capsule.Height = isTrunk ? length + capsule.Radius : length;
        capsule.Centre = way / 2;
    }

    /// <summary>
    /// The identity as rest turn makes the limits count from unturned bones, so the pose at the
    /// time of building doesn't matter.
    /// </summary>
    private static void Join(Joint joint, Body parent, Limits limits)
    {
        (joint.ConnectedBody, joint.RestTurn) = (parent, Quaternion.Identity);
        joint.MakeHinge(limits.Axis, limits.Low, limits.High);
        // Knees and elbows have no swing and stay hinges; the other joints get limited movement
        // about the two remaining axes.
        if (limits.Swing1 == 0)
            return;
        joint.SecondaryAxis = limits.SwingAxis;
        joint.AngularLimitY = limits.Swing1;
        joint.AngularLimitZ = limits.Swing2;
        joint.AngularMotionY = joint.AngularMotionZ = JointMotion.Limited;
    }
}
