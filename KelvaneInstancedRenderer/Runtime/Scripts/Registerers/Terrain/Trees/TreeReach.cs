namespace Quarnby;

/// <summary>How far a tree reaches from its pivot; at least a metre each way.</summary>
public readonly record struct TreeReach(float Up, float Down, float Aside)
{
    public static readonly TreeReach Least = new(1, 1, 1);

    /// <summary>To the side it goes by the corner of the box, for the tree may be turned.</summary>
    public static TreeReach Of(Bounds box)
    {
        var far = Vector3.MaxNumber(Vector3.Abs(box.Min), Vector3.Abs(box.Max));
        return Least.With(new(box.Max.Y, -box.Min.Y, new Vector2(far.X, far.Z).Length()));
    }

    public TreeReach With(TreeReach other) =>
        new(float.MaxNumber(Up, other.Up), float.MaxNumber(Down, other.Down), float.MaxNumber(Aside, other.Aside));
}
