/*
 * Places a dog's bones from the numbers of a pose. The constructor looks up bones and channels
 * once and describes each leg by its rest position. Place then settles the trunk, turns jaw, tail
 * and ears, and hands each leg to the private Place, which works back from the paw to the joint.
 * The results go into the BonePlaces that the caller passes in.
 */
namespace Quarnby.Engine;

/// <summary>Dogs. All four legs are solved from the paws; shoulders and hips give way when a leg can't reach.</summary>
public sealed class DogRig : Rig
{
    private readonly int _chest,
        _hips,
        _jaw,
        _leftEar,
        _rightEar;
    private readonly int[] _tailBones;
    private readonly Leg _rightFront,
        _leftFront,
        _rightHind,
        _leftHind;

    public DogRig(Skeleton skeleton, PoseLayout layout)
        : base(skeleton, layout)
    {
        _hips = skeleton["Hips"];
        _chest = skeleton["Chest"];
        _jaw = skeleton["Jaw"];
        _leftEar = skeleton["LeftEar"];
        _rightEar = skeleton["RightEar"];
        _tailBones = [skeleton["Tail1"], skeleton["Tail2"], skeleton["Tail3"]];
        Tail = [layout["tail1"], layout["tail2"], layout["tail3"]];
        Ears = layout["ears"];
        _rightFront = Leg.Front(skeleton, layout["rightPaw"], "Right", 1);
        _leftFront = Leg.Front(skeleton, layout["leftPaw"], "Left", -1);
        _rightHind = Leg.Hind(skeleton, layout["rightFoot"], "Right", 1);
        _leftHind = Leg.Hind(skeleton, layout["leftFoot"], "Left", -1);
    }

    /// <summary>From the root to the tip: up, unused, right.</summary>
    internal PoseChannel[] Tail { get; }

    /// <summary>How far they fly up.</summary>
    internal PoseChannel Ears { get; }

    public override void Place(ReadOnlySpan<float> pose, BonePlaces bones, Footing right, Footing left)
    {
        // Has to come first: every Turn and Shift below builds on a parent that is already placed.
        PlaceTrunk(pose, bones);
        bones.Turn(_jaw, AboutX(32 * pose[Mouth.Start]));
        for (var i = 0; i < Tail.Length; i++)
            bones.Turn(_tailBones[i], Turned(-pose[Tail[i].Start], 0, pose[Tail[i].Start + 2]));
        var lift = pose[Ears.Start];
        bones.Turn(_rightEar, Turned(-lift, -0.3f * lift, 0));
        bones.Turn(_leftEar, Turned(-lift, 0.3f * lift, 0));
        Place(_rightFront, _chest, pose, bones, right);
        Place(_leftFront, _chest, pose, bones, left);
        Place(_rightHind, _hips, pose, bones, right);
        Place(_leftHind, _hips, pose, bones, left);
    }

    private static void Place(Leg leg, int parent, ReadOnlySpan<float> pose, BonePlaces bones, Footing ground)
    {
        var paw = pose.Slice(leg.Channel.Start, 4);
        var tip = leg.Tip + new Vector3(leg.Sign * paw[0], paw[1] + ground.Height, paw[2]);
        var rotation = AboutX(paw[3]);
        // The paw rolls about its tip, so the limb's end swings around that point. With a pose of
        // zeros on ground of height 0 the goal is the end's rest position.
        var goal = tip + Vector3.Transform(leg.FromTip, rotation);
        // Takes back the slide of an earlier call and settles the joint on its parent, so that the
        // distance is measured from its proper place.
        bones.Shift(leg.Joint, Vector3.Zero);
        var way = goal - bones.Positions[leg.Joint];
        // Stops at 99% so that the limb keeps a slight bend. A limb of 0.5 reaches 0.495: a goal
        // 0.52 away lacks 0.025, and the joint slides by that much, but never by more than Give.
        var missing = way.Length() - (0.99f * leg.Limb.Length);
        if (missing > 0)
        {
            var slide = Vector3.Normalize(way) * MathF.Min(missing, leg.Give);
            // Shift expects the parent's space, so the slide is turned back from the figure's. The
            // parent must be the bone that the joint hangs from.
            bones.Shift(leg.Joint, Vector3.Transform(slide, Quaternion.Conjugate(bones.Rotations[parent])));
        }
        var ahead = Vector3.Transform(leg.IsFront ? -Vector3.UnitZ : Vector3.UnitZ, bones.Rotations[parent]);
        leg.Limb.Reach(bones, goal, ahead, bendsForward: !leg.IsFront);
        // Only after Reach, because Face works from the rotation of the bone above.
        bones.Face(leg.Limb.End, rotation);
        // Undoes the paw's roll so that the toes stay flat on the ground, and less so as the paw
        // lifts: a roll of 40 is undone by 40 on the ground, by 20 at 0.05 and by 10 from 0.075
        // up.
        if (leg.Toes >= 0)
            bones.Turn(leg.Toes, AboutX(-Math.Clamp(paw[3], 0, 55) * Math.Clamp(1 - (paw[1] / 0.1f), 0.25f, 1)));
    }

    private sealed record Leg(
        PoseChannel Channel,
        Limb Limb,
        int Joint,
        int Toes,
        float Sign,
        Vector3 Tip,
        Vector3 FromTip,
        float Give,
        bool IsFront
    )
    {
        /// <summary>
        /// A front leg has no toe bone, so its tip is set near the ground, a little along Z from
        /// the hand.
        /// </summary>
        public static Leg Front(Skeleton skeleton, PoseChannel channel, string side, float sign)
        {
            var hand = skeleton.Rest[skeleton[side + "Hand"]];
            var tip = new Vector3(hand.X, 0.03f, hand.Z + 0.03f);
            return new(
                channel,
                new(skeleton, side + "UpperArm", side + "LowerArm", side + "Hand"),
                skeleton[side + "UpperArm"],
                -1,
                sign,
                tip,
                hand - tip,
                0.09f,
                true
            );
        }

        public static Leg Hind(Skeleton skeleton, PoseChannel channel, string side, float sign)
        {
            var toes = skeleton[side + "Toes"];
            var tip = skeleton.Rest[toes];
            return new(
                channel,
                new(skeleton, side + "UpperLeg", side + "LowerLeg", side + "Foot"),
                skeleton[side + "UpperLeg"],
                toes,
                sign,
                tip,
                skeleton.Rest[skeleton[side + "Foot"]] - tip,
                0.05f,
                false
            );
        }
    }
}
