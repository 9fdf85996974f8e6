namespace Quarnby.Engine;

// What the figure reaches for and looks at. Goals stay until they are changed.
public sealed partial class Animator
{
    public HandGoal RightHand { get; set; }
    public HandGoal LeftHand { get; set; }

    /// <summary>A point in the world to look at, as far as the neck allows.</summary>
    public Vector3 Gaze { get; set; }
    public float GazeShare { get; set; }

    /// <summary>Moves the whole body, in metres to the right, up and forward; hands with a goal and planted feet stay.</summary>
    public Vector3 BodyShift { get; set; }

    /// <summary>Where the soles find ground.</summary>
    public int GroundLayers { get; set; } = Physics.AllLayers;

    /// <summary>Leans a part of the trunk ("hips", "spine", "chest", "neck", "head") in this frame. For <see cref="Posing"/>.</summary>
    public void Bend(string part, float forward, float right, float turn = 0)
    {
        if (_rig is not { } rig || !rig.Layout.Has(part))
            return;
        var start = rig.Layout[part].Start;
        _pose[start] += forward;
        _pose[start + 1] += right;
        _pose[start + 2] += turn;
    }

    /// <summary>The node in whose space the bones are: the model below this one.</summary>
    internal Node Body => _boneNodes.Length > 0 && _boneNodes[0].Live is { Parent: { } body } ? body : Node;

    private float Size => Body.Scale.Y;

    private void PlaceHands(BonePlaces bones)
    {
        if (_rig is not HumanRig rig)
            return;
        PlaceHand(rig, bones, RightHand, isRight: true);
        PlaceHand(rig, bones, LeftHand, isRight: false);
    }

    private void PlaceHand(HumanRig rig, BonePlaces bones, HandGoal goal, bool isRight)
    {
        if (goal.Share <= 0 && goal.RotationShare <= 0)
            return;
        var body = Body;
        var rotation = Maths.Then(goal.Rotation, Quaternion.Conjugate(body.Rotation));
        rig.ReachWithHand(bones, isRight, body.ToLocal(goal.Position), rotation, goal.Share, goal.RotationShare);
    }
}
