/*
 * Turns a human pose, a flat list of numbers, into places of bones. Place sets the trunk first,
 * because arms and legs start from it, then the jaw, both arms and both legs. Arms are turned
 * joint by joint, while each leg is solved backwards from its foot through a Limb. ReachWithHand
 * can afterwards pull a placed arm to a goal. A Side holds the bones, channels and sign of one
 * half, so the same code serves both.
 */
namespace Quarnby.Engine;

/// <summary>People. Their legs are solved from the feet, so that a planted foot never slips.</summary>
public sealed class HumanRig : Rig
{
    private const float Ball = 0.135f,
        Heel = -0.07f;

    private readonly int _hips,
        _chest,
        _jaw;
    private readonly Side _right,
        _left;

    public HumanRig(Skeleton skeleton, PoseLayout layout)
        : base(skeleton, layout)
    {
        _hips = skeleton["Hips"];
        _chest = skeleton["Chest"];
        _jaw = skeleton["Jaw"];
        _right = new(skeleton, layout, "Right", "right", 1);
        _left = new(skeleton, layout, "Left", "left", -1);
    }

    internal PoseChannel RightArm => _right.Arm;
    internal PoseChannel LeftArm => _left.Arm;
    internal PoseChannel RightShoulder => _right.Shoulder;
    internal PoseChannel LeftShoulder => _left.Shoulder;

    public override void Place(ReadOnlySpan<float> pose, BonePlaces bones, Footing right, Footing left)
    {
        PlaceTrunk(pose, bones);
        // A mouth value of 0 still leaves the jaw a twentieth of its height.
        bones.Scales[_jaw] = new(1, 0.05f + pose[Mouth.Start], 1);
        bones.Settle(_jaw);
        PlaceArm(_right, pose, bones);
        PlaceArm(_left, pose, bones);
        PlaceLeg(_right, pose, bones, right);
        PlaceLeg(_left, pose, bones, left);
    }

    /// <summary>Brings a hand to a place in the figure's space, more or less, with the elbow down and outward.</summary>
    internal void ReachWithHand(BonePlaces bones, bool right, Vector3 goal, Quaternion rotation, float share, float rotationShare)
    {
        var side = right ? _right : _left;
        if (share > 0)
        {
            // The elbow's direction is given relative to the chest, so it turns with the body.
            var elbow = Vector3.Transform(new(0.5f * side.Sign, -0.87f, -0.2f), bones.Rotations[_chest]);
            side.ArmLimb.Reach(bones, Vector3.Lerp(bones.Positions[side.Hand], goal, share), elbow, bendsForward: false);
        }
        // Read after the arm has moved, so the blend starts from the hand's new rotation.
        if (rotationShare > 0)
            bones.Face(side.Hand, Quaternion.Slerp(bones.Rotations[side.Hand], rotation, rotationShare));
        bones.Settle(side.Fingers);
        bones.Settle(side.Thumb);
    }

    private static void PlaceArm(Side side, ReadOnlySpan<float> pose, BonePlaces bones)
    {
        var sign = side.Sign;
        var shoulder = pose.Slice(side.Shoulder.Start, 2);
        bones.Turn(side.ShoulderBone, Maths.Then(AboutY(-sign * shoulder[1]), AboutZ(sign * shoulder[0])));
        var arm = pose.Slice(side.Arm.Start, 4);
        // Mirroring left and right flips y and z of a quaternion and keeps x and w: (0.1, 0.2,
        // 0.3, w) becomes (0.1, -0.2, -0.3, w) on the left.
        bones.Turn(side.UpperArm, new(arm[0], sign * arm[1], sign * arm[2], arm[3]));
        bones.Turn(side.LowerArm, AboutX(-pose[side.Elbow.Start]));
        var hand = pose.Slice(side.HandChannel.Start, 3);
        bones.Turn(side.Hand, Maths.Then(Turned(-hand[1], sign * hand[0], 0), AboutY(-sign * hand[2])));
        var grip = pose.Slice(side.Grip.Start, 2);
        // A grip of 1 closes the fingers by 115 degrees.
        bones.Turn(side.Fingers, AboutZ(-115 * sign * grip[0]));
        bones.Turn(side.Thumb, Turned(-18 + (30 * grip[1]), 50 * sign * grip[1], 0));
    }

    private void PlaceLeg(Side side, ReadOnlySpan<float> pose, BonePlaces bones, Footing ground)
    {
        var foot = pose.Slice(side.Foot.Start, 5);
        float up = foot[1],
            pitch = foot[3];
        // The foot rolls over its ball or its heel, and turns about the sole point below the hip joint.
        var sole = new Vector3(side.HipX + (side.Sign * foot[0]), up, foot[2]);
        var pivot = new Vector3(0, 0, pitch > 0 ? Ball : Heel);
        var ankle = new Vector3(0, side.AnkleHeight, 0);
        var yaw = AboutY(side.Sign * foot[4]);
        // Finds the ankle relative to the sole point. With an ankle 0.08 high and a pitch of 30,
        // rolling over the ball brings it to about 0.137 high and 0.058 forward. At pitch 0 the
        // pivot makes no difference.
        var rolled = Vector3.Transform(pivot + Vector3.Transform(ankle - pivot, AboutX(pitch)), yaw);
        var rotation = Maths.Then(AboutX(pitch), yaw);
        if (ground != Footing.Level)
        {
            var slope = Slope(ground.Normal);
            // Ankle and foot tilt together about the sole point, so the sole lies on the slope.
            rolled = Vector3.Transform(rolled, slope);
            rotation = Maths.Then(rotation, slope);
            sole.Y += ground.Height;
        }

        // The limb is measured from the stored place of the upper leg, which must follow the hips
        // first.
        bones.Settle(side.UpperLeg);
        var pelvis = bones.Rotations[_hips];
        // The knee points between pelvis and foot, nearer to the pelvis: a foot turned by 90
        // degrees takes it about 34 along. Unequal weights keep the sum from becoming zero.
        var ahead = Vector3.Normalize((1.2f * Vector3.Transform(Vector3.UnitZ, pelvis)) + (0.8f * Vector3.Transform(Vector3.UnitZ, yaw)));
        var (sin, cos) = MathF.SinCos(pose[side.Knee.Start] * Maths.ToRadians);
        var outward = Vector3.Transform(new(side.Sign, 0, 0), pelvis);
        // A knee value of 0 points the knee ahead, 90 straight outward.
        side.LegLimb.Reach(bones, sole + rolled, (ahead * cos) + (outward * sin));
        // Must come after the reach, which settles the foot with the leg.
        bones.Face(side.FootBone, rotation);
        // The toes turn back against the pitch to stay flat while the heel rises. This fades with
        // height: at pitch 40 they turn back 40 on the ground, 20 at 5 cm, and 10 from 7.5 cm up.
        bones.Turn(side.Toes, AboutX(pitch > 0 ? -MathF.Min(pitch, 55) * Math.Clamp(1 - (up / 0.1f), 0.25f, 1) : 0));
    }

    private static Quaternion Slope(Vector3 normal)
    {
        // The length of the cross product is the sine of the tilt: a normal of (0, 0.8, 0.6) gives
        // 0.6 and about 37 degrees. On nearly flat ground there is no axis to divide out.
        var axis = Vector3.Cross(Vector3.UnitY, normal);
        var sin = axis.Length();
        return sin < 1e-4f ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(axis / sin, MathF.Atan2(sin, normal.Y));
    }

    /// <summary>Bones and channels of one half of the body; the sign mirrors values that mean the same on both.</summary>
    private sealed class Side(Skeleton skeleton, PoseLayout layout, string bone, string channel, float sign)
    {
        public readonly float Sign = sign;
        /// <summary>
        /// A channel that the layout lacks throws here, when the rig is built, not while a figure
        /// moves.
        /// </summary>
        public readonly PoseChannel Shoulder = layout[channel + "Shoulder"],
            Arm = layout[channel + "Arm"],
            Elbow = layout[channel + "Elbow"];
        public readonly PoseChannel HandChannel = layout[channel + "Hand"],
            Grip = layout[channel + "Grip"];
        public readonly PoseChannel Foot = layout[channel + "Foot"],
            Knee = layout[channel + "Knee"];
        public readonly int ShoulderBone = skeleton[bone + "Shoulder"],
            UpperArm = skeleton[bone + "UpperArm"],
            LowerArm = skeleton[bone + "LowerArm"];
        public readonly int Hand = skeleton[bone + "Hand"],
            Fingers = skeleton[bone + "MiddleProximal"],
            Thumb = skeleton[bone + "ThumbProximal"];
        public readonly int UpperLeg = skeleton[bone + "UpperLeg"],
            FootBone = skeleton[bone + "Foot"],
            Toes = skeleton[bone + "Toes"];
        public readonly Limb LegLimb = new(skeleton, bone + "UpperLeg", bone + "LowerLeg", bone + "Foot");
        public readonly Limb ArmLimb = new(skeleton, bone + "UpperArm", bone + "LowerArm", bone + "Hand");
        public readonly float HipX = skeleton.Rest[skeleton[bone + "UpperLeg"]].X;
        /// <summary>
        /// Height of the ankle over the sole, as the figure at rest stands at height 0.
        /// </summary>
        public readonly float AnkleHeight = skeleton.Rest[skeleton[bone + "Foot"]].Y;
    }
}
