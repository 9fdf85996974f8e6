namespace Quarnby.Engine;

/// <summary>Shows a figure whose meshes have a <see cref="Mesh.Skin"/>, bent by its bones.</summary>
public class SkinnedRenderer : ModelRenderer
{
    /// <summary>
    /// For each bone what takes a point of the mesh as it was modelled to where it is now, in the node's space: inverse bind
    /// pose, then the bone's pose. Change them in place.
    /// </summary>
    public Matrix4x4[] Bones { get; set; } = [];

    /// <summary>It is left out of pictures, but still moves and casts its shadow.</summary>
    public bool IsShadowOnly { get; set; }

    private protected override void AddMesh(DrawList list, View view, Mesh mesh, Instance instance, float distance)
    {
        if (IsShadowOnly && !view.IsShadow)
            return;
        if (mesh.Skin is not null)
        {
            if (Bones.Length == 0 || distance > GraphicsSettings.DrawDistance)
                return;
            instance.FirstBone = list.AddBones(Bones);
        }
        base.AddMesh(list, view, mesh, instance, distance);
    }
}
