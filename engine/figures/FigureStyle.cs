namespace Quarnby.Engine;

/// <summary>Small changes that make a kind of person move in its own way. Degrees and metres.</summary>
public sealed class FigureStyle
{
    public float armOut,
        footOut,
        footYaw,
        chest;

    /// <summary>Factors of how high the feet rise and how far the hips swing.</summary>
    public float lift = 1,
        sway = 1;

    internal void Apply(Span<float> pose, HumanRig rig)
    {
        Step(pose, rig.RightFoot);
        Step(pose, rig.LeftFoot);
        pose[rig.HipsPlace.Start] *= sway;
        pose[rig.Hips.Start + 1] *= sway;
        pose[rig.Chest.Start] += chest;
        pose[rig.Head.Start] -= chest;
        if (armOut == 0)
            return;
        TurnOut(pose, rig.RightArm);
        TurnOut(pose, rig.LeftArm);
    }

    private void Step(Span<float> pose, PoseChannel foot)
    {
        pose[foot.Start] += footOut;
        pose[foot.Start + 1] *= lift;
        pose[foot.Start + 4] += footYaw;
    }

    /// <summary>Both arms are written as right ones.</summary>
    private void TurnOut(Span<float> pose, PoseChannel arm)
    {
        var numbers = pose.Slice(arm.Start, 4);
        var turned = Maths.Then(
            new Quaternion(numbers[0], numbers[1], numbers[2], numbers[3]),
            Quaternion.CreateFromAxisAngle(Vector3.UnitZ, armOut * Maths.ToRadians)
        );
        numbers[0] = turned.X;
        numbers[1] = turned.Y;
        numbers[2] = turned.Z;
        numbers[3] = turned.W;
    }
}
