namespace Quarnby.Engine;

/// <summary>Where the bones are: relative to their parents, and in the figure's space.</summary>
public sealed class BonePlaces
{
    private readonly Skeleton _skeleton;

    internal Vector3[] LocalPositions { get; }
    internal Quaternion[] LocalRotations { get; }
    internal Vector3[] Scales { get; }
    public Vector3[] Positions { get; }
    internal Quaternion[] Rotations { get; }

    public BonePlaces(Skeleton skeleton)
    {
        _skeleton = skeleton;
        LocalPositions = [.. skeleton.Offsets];
        Positions = [.. skeleton.Rest];
        LocalRotations = new Quaternion[skeleton.Count];
        Rotations = new Quaternion[skeleton.Count];
        Scales = new Vector3[skeleton.Count];
        Array.Fill(LocalRotations, Quaternion.Identity);
        Array.Fill(Rotations, Quaternion.Identity);
        Array.Fill(Scales, Vector3.One);
    }

    /// <summary>Turns a bone relative to its parent, which is placed already.</summary>
    internal void Turn(int bone, Quaternion local)
    {
        LocalRotations[bone] = local;
        Settle(bone);
    }

    /// <summary>Gives a bone a rotation in the figure's space.</summary>
    internal void Face(int bone, Quaternion rotation)
    {
        var parent = _skeleton.Parents[bone];
        Turn(bone, parent < 0 ? rotation : Maths.Then(rotation, Quaternion.Conjugate(Rotations[parent])));
    }

    internal void Shift(int bone, Vector3 by)
    {
        LocalPositions[bone] = _skeleton.Offsets[bone] + by;
        Settle(bone);
    }

    /// <summary>Takes over what its parent did.</summary>
    internal void Settle(int bone)
    {
        var parent = _skeleton.Parents[bone];
        if (parent < 0)
        {
            (Positions[bone], Rotations[bone]) = (LocalPositions[bone], LocalRotations[bone]);
            return;
        }
        Positions[bone] = Positions[parent] + Vector3.Transform(LocalPositions[bone], Rotations[parent]);
        Rotations[bone] = Maths.Then(LocalRotations[bone], Rotations[parent]);
    }
}
