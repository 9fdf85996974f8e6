namespace Quarnby;

/// <summary>Hands the drawing of nodes over to a <see cref="KelvaneGameObjectGroup"/>.</summary>
public static class GameObjectGroupBaker
{
    /// <summary>
    /// Each instance stands for the node's own renderer, not for those below it. Instances have no glow or values of their own and
    /// don't follow a renderer's paint, so nodes with any of these go on drawing themselves.
    /// </summary>
    public static KelvaneGameObjectGroup Convert(Node holder, IEnumerable<Node> nodes, float chunkSize = 256, float cullDistance = 0)
    {
        var group = holder.Add<KelvaneGameObjectGroup>(static group => group.IsEnabled = false);
        (group.ChunkSize, group._cullDistance) = (chunkSize, cullDistance);
        var looks = new Dictionary<(Model, Material, bool, int), int>();
        foreach (var node in nodes)
        {
            if (node.Get<ModelRenderer>() is not { Model: { } model, Paint: null, Glow: null, Values: null or { IsEmpty: true } } shown)
                continue;
            var look = (model, shown.Material, shown.CastsShadow, node.Layer);
            if (looks.TryAdd(look, looks.Count))
                group._prototypeSources.Add(TemplateOf(shown));
            group._sourceObjects.Add(node);
            group._sourceProtoIndices.Add(looks[look]);
            node.GetOrAdd<KelvaneGameObjectLink>().Group = group;
        }
        group._cachedChunks =
        [
            .. Enumerable
                .Range(0, group._sourceObjects.Count)
                .GroupBy(i => KelvaneChunkBuilder.CellOf(group._sourceObjects[i].Position, chunkSize))
                .Select(cell => ChunkOf(group, [.. cell])),
        ];
        group._converted = true;
        group.IsEnabled = true;
        return group;
    }

    /// <summary>Not one of the nodes themselves, which may be gone by the next registration.</summary>
    private static Node TemplateOf(ModelRenderer shown)
    {
        var template = new Node(shown.Node.Name) { Layer = shown.Node.Layer };
        template.Add<ModelRenderer>(renderer =>
        {
            renderer.Model = shown.Model;
            renderer.Material = shown.Material;
            renderer.CastsShadow = shown.CastsShadow;
            renderer.FadeMode = shown.FadeMode;
            renderer.FadeWidth = shown.FadeWidth;
            renderer.AnimatesFade = shown.AnimatesFade;
        });
        return template;
    }

    /// <summary>Its box has room for each of them to turn about its pivot, or to fall over.</summary>
    private static CachedChunk ChunkOf(KelvaneGameObjectGroup group, int[] sources)
    {
        var (instances, box) = (new InstanceData[sources.Length], Bounds.None);
        foreach (var (i, source) in sources.Index())
        {
            var node = group._sourceObjects[source];
            var shown = node.Get<ModelRenderer>()!.WorldBounds;
            var reach = Vector3.Max(Vector3.Abs(shown.Min - node.Position), Vector3.Abs(shown.Max - node.Position)).Length();
            instances[i] = new(node.Position, node.Rotation, node.Scale, group._sourceProtoIndices[source]);
            box = box.With(Bounds.Around(node.Position, new(2 * reach)));
        }
        return new(instances, box, sources);
    }
}
