namespace Quarnby;

/// <summary>Turns the distances of a model into screen sizes, so that an instance changes and vanishes where a node with the model would.</summary>
public static class ScreenSizes
{
    /// <summary>The height of the picture at one metre in the view of 60° that a model's distances are meant for.</summary>
    private const float UsualHeight = 1.154f;

    /// <summary>A layer's reach is in plain metres, and the game's narrower view sees things larger than the usual one.</summary>
    private const float ShareOfLayerReach = 0.8f;

    /// <summary>
    /// Twice the distance from the pivot to the farthest corner. Sources draw a chunk's box half this size around each pivot, and a
    /// tower's is at its foot.
    /// </summary>
    public static float ReferenceSizeOf(PrototypeData proto)
    {
        var reach = Vector3.Zero;
        foreach (var mesh in proto.lodMeshes ?? [])
            if (mesh is not null)
                reach = Vector3.Max(reach, Vector3.Max(Vector3.Abs(mesh.Bounds.Min), Vector3.Abs(mesh.Bounds.Max)));
        return 2 * reach.Length();
    }

    /// <summary>Sets the reference size and the screen sizes of a prototype that has its meshes.</summary>
    public static void TakeFromModel(PrototypeData proto, Model model, int layer)
    {
        if (proto.mesh is not { } finest)
            return;
        var end = Model.Of(finest).Size / View.SmallestShare;
        if (model.VanishAt > 0)
            end = Math.Min(end, model.VanishAt);
        if (KelvaneRenderer.Settings.layerReach.TryGetValue(Layers.NameOf(layer), out var reach))
            end = Math.Min(end, ShareOfLayerReach * reach);

        proto.LodReferenceSize = ReferenceSizeOf(proto);
        proto.lodScreenSizes = new float[proto.LODCount];
        var switches = Math.Min(Math.Min(model.Levels.Length, PrototypeData.kMaxLODs) - 1, model.SwitchAt.Length);
        for (var lod = 0; lod < proto.LODCount; lod++)
        {
            var distance = lod < switches ? Math.Min(end, model.SwitchAt[lod]) : end;
            proto.lodScreenSizes[lod] = distance > 0 ? proto.LodReferenceSize / (UsualHeight * distance) : 0;
        }
    }
}
