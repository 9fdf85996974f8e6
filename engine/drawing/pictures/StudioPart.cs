/*
 * Flattens a node and what hangs below it into meshes with places, materials and bones, ready for
 * ModelPass. AllOf walks down the tree, multiplying places as it goes. Points gives the bent and
 * placed corners by which the camera is fitted.
 */
namespace Quarnby.Engine;

/// <summary>One mesh of a thing that <see cref="ModelPass"/> draws.</summary>
internal sealed record StudioPart(Mesh Mesh, Matrix4x4 Place, Color? Paint)
{
    public Material Material { get; init; } = Material.Standard;
    public ValueSet? Values { get; init; }
    public Matrix4x4[] Bones { get; init; } = [];

    /// <summary>All that is switched on below a node, in that node's axes.</summary>
    public static List<StudioPart> AllOf(Node root, Color? paint)
    {
        var parts = new List<StudioPart>();
        // Of the root only the scale counts: where it stands and how it is turned doesn't change
        // the picture.
        Collect(root, Matrix4x4.CreateScale(root.LocalScale));
        return parts;

        void Collect(Node node, Matrix4x4 place)
        {
            foreach (var component in node.Components)
                if (
                    component is ModelRenderer
                    {
                        IsEnabled: true,
                        Model: not null,
                        Material.Kind: not (MaterialKind.Halo or MaterialKind.Particle)
                    } shown
                )
                    parts.Add(Of(shown, place, paint));
            // A child that is switched off takes its whole branch with it. The root itself isn't
            // asked.
            foreach (var child in node.Children)
                if (child.IsActive)
                    Collect(child, LocalPlaceOf(child) * place);
        }
    }

    /// <summary>Where its corners are, bent by the bones.</summary>
    public IEnumerable<Vector3> Points() =>
        Mesh.Vertices.Select((v, i) => Vector3.Transform(Mesh.Skin is { } skin ? Bent(v.Position, skin[i]) : v.Position, Place));

    /// <summary>
    /// Bends a figure before its bones are read, so that they match its present pose. Paint from
    /// the photo goes before the renderer's own.
    /// </summary>
    private static StudioPart Of(ModelRenderer shown, Matrix4x4 place, Color? paint)
    {
        (shown as FigureSkin)?.Bend();
        return new(shown.Model!.Levels[0], place, paint ?? shown.Paint)
        {
            Material = shown.Material,
            Values = shown.Values,
            Bones = (shown as SkinnedRenderer)?.Bones ?? [],
        };
    }

    private static Matrix4x4 LocalPlaceOf(Node node) =>
        Matrix4x4.CreateScale(node.LocalScale)
        * Matrix4x4.CreateFromQuaternion(node.LocalRotation)
        * Matrix4x4.CreateTranslation(node.LocalPosition);

    /// <summary>
    /// Shares are bytes out of 255, so 204 and 51 weigh 0.8 and 0.2. Even a share of zero looks up
    /// its bone, so all four numbers must lie within Bones.
    /// </summary>
    private Vector3 Bent(Vector3 point, SkinWeight skin)
    {
        return By(skin.Bone0, skin.Share0) + By(skin.Bone1, skin.Share1) + By(skin.Bone2, skin.Share2) + By(skin.Bone3, skin.Share3);

        Vector3 By(byte bone, byte share) => Vector3.Transform(point, Bones[bone]) * (share / 255f);
    }
}
