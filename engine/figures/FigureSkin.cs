/*
 * Turns the local places of a figure's bone nodes into the matrices that move its mesh. Drawing a
 * mesh bends the figure first, but only once per frame number, and the base renderer then finds
 * the result in Bones. InverseBind and BoneNodes must follow the skeleton's order of bones.
 */
namespace Quarnby.Engine;

/// <summary>Bends a figure's mesh to where its bone nodes are, whoever moves them: an <see cref="Animator"/>, physics or the game.</summary>
public sealed class FigureSkin : SkinnedRenderer
{
    public Rig? Rig;
    public Matrix4x4[] InverseBind = [];
    public Node[] BoneNodes = [];
    public FigureStyle? Style;

    private Matrix4x4[] _places = [];
    private long _bentAt = -1;

    private protected override void AddMesh(DrawList list, View view, Mesh mesh, Instance instance, float distance)
    {
        // Several views draw the same frame.
        if (_bentAt != Time.FrameNumber)
            Bend();
        _bentAt = Time.FrameNumber;
        base.AddMesh(list, view, mesh, instance, distance);
    }

    internal void Bend()
    {
        if (Rig?.Skeleton is not { } skeleton)
            return;
        if (_places.Length == 0)
            (_places, Bones) = (new Matrix4x4[skeleton.Count], new Matrix4x4[skeleton.Count]);
        for (var i = 0; i < _places.Length; i++)
        {
            var node = BoneNodes[i];
            var parent = skeleton.Parents[i];
            var place = Matrix4x4.CreateFromQuaternion(node.LocalRotation);
            if (node.LocalScale != Vector3.One)
                place = Matrix4x4.CreateScale(node.LocalScale) * place;
            place.Translation = node.LocalPosition;
            // A parent's matrix is read in the same pass, so parents must stand before their
            // children in the skeleton. The root's place is relative to the figure.
            _places[i] = parent < 0 ? place : place * _places[parent];
            Bones[i] = InverseBind[i] * _places[i];
        }
    }
}
