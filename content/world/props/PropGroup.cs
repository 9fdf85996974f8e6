namespace Quarnby.Content;

/// <summary>
/// Draws props without a node for each. Those that vanish early have groups of their own with small cells: a chunk that is too far away
/// costs nothing, while one in view costs a draw for each level of each model in it.
/// </summary>
internal sealed class PropGroup : KelvaneInstanceGroup
{
    private const float NearCell = 64,
        FarCell = 256;

    /// <summary>With the number of each one's first copy.</summary>
    private readonly List<(ChunkLink Link, int First)> _chunks = [];
    private readonly HashSet<int> _takenAway = [];

    /// <summary>Cell after cell, as the chunks hold them.</summary>
    private (Prop Prop, Placement Place)[] _copies = [];
    private Dictionary<Prop, ModelPlaces> _footings = [];
    private float _layerReach,
        _reach;

    private float Reach =>
        (GraphicsSettings.DrawDistanceLayers & (1 << Node.Layer)) != 0 ? Math.Min(_layerReach, GraphicsSettings.DrawDistance) : _layerReach;

    protected override void LateFrame()
    {
        if (Reach == _reach)
            return;
        _reach = Reach;
        foreach (var chunk in _chunks)
            ApplyReach(chunk.Link);
    }

    protected override void OnShutdown() => _chunks.Clear();

    protected override void OnChunkWritten(int chunkId)
    {
        var (chunk, first) = (new ChunkLink(chunkId), _chunks is [.., var last] ? last.First + GetTotalChunkInstanceCount(last.Link) : 0);
        _chunks.Add((chunk, first));
        ApplyReach(chunk);
        for (var i = 0; i < GetTotalChunkInstanceCount(chunk); i++)
        {
            if (_copies[first + i].Place.Paint is { } paint)
                StageColor(GetInstanceLink(chunk, i), AsPaint(paint));
            if (_takenAway.Contains(first + i))
                StageSetEnabled(GetInstanceLink(chunk, i), false);
        }
    }

    /// <summary>The places are in the world. Without a window it adds nothing.</summary>
    public static List<PropGroup> Show(Node parent, IEnumerable<(Prop Prop, Placement Place)> copies)
    {
        var groups = new List<PropGroup>();
        if (!GraphicsSettings.CanDraw)
            return groups;
        var reaches = KelvaneInstancedRendererConfig.Instance!.layerReach;
        foreach (var alike in copies.GroupBy(copy => reaches.ContainsKey(copy.Prop.Layer) ? copy.Prop.Layer : "Default"))
        {
            var node = new Node("Copies", parent) { Layer = Layers.Named(alike.Key) };
            groups.Add(node.Add<PropGroup>(group => group.Fill(node, alike, reaches.GetValueOrDefault(alike.Key, float.MaxValue))));
        }
        return groups;
    }

    /// <summary>For what the instanced renderer draws: the ground below it is darkened, and it hides what is behind it.</summary>
    public static Dictionary<Prop, ModelPlaces> AddFootings(Node parent, IEnumerable<(Prop Prop, Placement Place)> copies) =>
        copies
            .Where(static copy => copy.Prop.Material.Kind == MaterialKind.Standard)
            .GroupBy(static copy => copy.Prop, static copy => copy.Place.Matrix)
            .ToDictionary(
                static alike => alike.Key,
                alike =>
                    new Node(alike.Key.Model.Name, parent) { Layer = Layers.Named(alike.Key.Layer) }.Add<ModelPlaces>(places =>
                        (places.Model, places.Opaque, places.Places) = (alike.Key.Model, alike.Key.Opaque, [.. alike])
                    )
            );

    /// <summary>Takes the one that stands there away or puts it back, if this group has it.</summary>
    public void SetShown(Prop prop, Vector3 position, bool isShown)
    {
        var index = Array.FindIndex(_copies, copy => ReferenceEquals(copy.Prop, prop) && copy.Place.Matrix.Translation == position);
        if (index < 0)
            return;
        _ = isShown ? _takenAway.Remove(index) : _takenAway.Add(index);
        if (_chunks.FindLastIndex(chunk => chunk.First <= index) is >= 0 and var at)
            StageSetEnabled(GetInstanceLink(_chunks[at].Link, index - _chunks[at].First), isShown);
        if (_footings.TryGetValue(prop, out var footings))
            footings.SetPresent(Array.IndexOf(footings.Places, _copies[index].Place.Matrix), isShown);
    }

    /// <summary>They are sorted here as the group would sort them, so that it leaves their order alone.</summary>
    private void Fill(Node node, IEnumerable<(Prop Prop, Placement Place)> copies, float reach)
    {
        var cell = reach < float.MaxValue ? NearCell : FarCell;
        _layerReach = _reach = reach;
        _copies =
        [
            .. copies.GroupBy(copy => KelvaneChunkBuilder.CellOf(copy.Place.Matrix.Translation, cell)).SelectMany(static inCell => inCell),
        ];
        _footings = AddFootings(node, _copies);
        var templates = _copies.Select(static copy => copy.Prop).Distinct().ToDictionary(static prop => prop, PropTemplates.Of);
        InstanceGroupBaker.Bake(this, _copies.Select(copy => (templates[copy.Prop], copy.Place.Matrix)), ChunkMode.Static, cell);
    }

    private void ApplyReach(ChunkLink chunk) => SetChunkCullDistances(chunk, _reach < float.MaxValue ? _reach : 0, _reach);

    /// <summary>Pure white would mean no paint.</summary>
    private static Color32 AsPaint(Color paint) =>
        paint.WithAlpha(1).Packed == uint.MaxValue ? new Color32(254, 254, 254) : paint.WithAlpha(1);
}
