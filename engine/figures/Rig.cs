namespace Quarnby.Engine;

/// <summary>Turns the numbers of a pose into places of bones. One serves any number of figures.</summary>
public abstract class Rig(Skeleton skeleton, PoseLayout layout)
{
    private readonly int _hips = skeleton["Hips"],
        _spine = skeleton["Spine"],
        _chest = skeleton["Chest"],
        _neck = skeleton["Neck"];
    private readonly int _head = skeleton["Head"],
        _leftEye = skeleton["LeftEye"],
        _rightEye = skeleton["RightEye"];

    public Skeleton Skeleton { get; } = skeleton;
    public PoseLayout Layout { get; } = layout;
    internal PoseChannel HipsPlace { get; } = layout["hipsPlace"];
    internal PoseChannel Hips { get; } = layout["hips"];
    internal PoseChannel Spine { get; } = layout["spine"];
    internal PoseChannel Chest { get; } = layout["chest"];
    internal PoseChannel Neck { get; } = layout["neck"];
    internal PoseChannel Head { get; } = layout["head"];
    internal PoseChannel Eyes { get; } = layout["eyes"];
    internal PoseChannel Mouth { get; } = layout["mouth"];

    /// <summary>The feet that walk: outward, up, forward, then pitch.</summary>
    internal PoseChannel RightFoot { get; } = layout["rightFoot"];
    internal PoseChannel LeftFoot { get; } = layout["leftFoot"];

    public abstract void Place(ReadOnlySpan<float> pose, BonePlaces bones, Footing right, Footing left);

    /// <summary>Bend forward, lean right, turn right: first the turn, then one tilt about the level axis between the other two.</summary>
    protected static Quaternion Turned(float forward, float right, float turn)
    {
        var tilt = MathF.Sqrt((forward * forward) + (right * right));
        var turned = Quaternion.CreateFromAxisAngle(Vector3.UnitY, turn * Maths.ToRadians);
        return tilt < 1e-5f
            ? turned
            : Maths.Then(turned, Quaternion.CreateFromAxisAngle(new Vector3(forward, 0, -right) / tilt, tilt * Maths.ToRadians));
    }

    protected static Quaternion AboutX(float degrees) => Quaternion.CreateFromAxisAngle(Vector3.UnitX, degrees * Maths.ToRadians);

    protected static Quaternion AboutY(float degrees) => Quaternion.CreateFromAxisAngle(Vector3.UnitY, degrees * Maths.ToRadians);

    protected static Quaternion AboutZ(float degrees) => Quaternion.CreateFromAxisAngle(Vector3.UnitZ, degrees * Maths.ToRadians);

    protected void PlaceTrunk(ReadOnlySpan<float> pose, BonePlaces bones)
    {
        var place = HipsPlace.Start;
        bones.Shift(_hips, new(pose[place], pose[place + 1], pose[place + 2]));
        Turn(_hips, Hips, pose, bones);
        Turn(_spine, Spine, pose, bones);
        Turn(_chest, Chest, pose, bones);
        Turn(_neck, Neck, pose, bones);
        Turn(_head, Head, pose, bones);
        var eyes = Eyes.Start;
        var gaze = Turned(-pose[eyes + 2], 0, pose[eyes + 1]);
        bones.Scales[_leftEye] = bones.Scales[_rightEye] = new(1, MathF.Max(0.08f, 1 - pose[eyes]), 1);
        bones.Turn(_leftEye, gaze);
        bones.Turn(_rightEye, gaze);
    }

    private static void Turn(int bone, PoseChannel channel, ReadOnlySpan<float> pose, BonePlaces bones) =>
        bones.Turn(bone, Turned(pose[channel.Start], pose[channel.Start + 1], pose[channel.Start + 2]));
}
