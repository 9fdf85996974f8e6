namespace Quarnby.Engine;

/// <summary>A box inside the walls of a building that has a node of its own. What is wholly behind it isn't drawn.</summary>
public sealed class OpaqueBox : Component, IHidesSpace
{
    public Bounds Box { get; set; }

    protected internal override void Activated() => HiddenSpace.Join(this);

    protected internal override void Deactivated() => HiddenSpace.Leave(this);

    void IHidesSpace.AddTo(HiddenSpace hidden, View view) => Add(hidden, view, Box, Node.Matrix);

    internal static void Add(HiddenSpace hidden, View view, Bounds box, in Matrix4x4 place)
    {
        var (middle, half) = (Vector3.Transform(box.Centre, place), box.Size / 2);
        if (view.Sees(middle, half.Length()))
            hidden.Add(
                view.Eye,
                middle,
                Vector3.TransformNormal(new(half.X, 0, 0), place),
                Vector3.TransformNormal(new(0, half.Y, 0), place),
                Vector3.TransformNormal(new(0, 0, half.Z), place)
            );
    }
}
