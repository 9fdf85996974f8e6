namespace Quarnby.Content;

/// <summary>
/// Draws props without a node for each. Those that are painted or can be taken away keep their order, by which their slots are found;
/// the others are sorted into cells.
/// </summary>
internal sealed class PropGroup : KelvaneInstanceGroup
{
    private readonly List<ChunkLink> _chunks = [];
    private readonly HashSet<int> _takenAway = [];

    /// <summary>Empty when they are sorted.</summary>
    private (Prop Prop, Placement Place)[] _inOrder = [];
    private Dictionary<Prop, ModelPlaces> _footings = [];
    private float _reach = float.MaxValue;

    protected override void LateFrame()
    {
        var isLimited = (GraphicsSettings.DrawDistanceLayers & (1 << Node.Layer)) != 0;
        var reach = Math.Min(float.MaxValue, isLimited ? GraphicsSettings.DrawDistance : float.MaxValue);
        if (reach == _reach)
            return;
        _reach = reach;
        _chunks.ForEach(ApplyReach);
    }

    protected override void OnShutdown() => _chunks.Clear();

    protected override void OnChunkWritten(int chunkId)
    {
        var first = _chunks.Count * MaxInstancesPerChunk;
        _chunks.Add(new(chunkId));
        ApplyReach(_chunks[^1]);
        for (var i = first; i < Math.Min(_inOrder.Length, first + MaxInstancesPerChunk); i++)
        {
            if (_inOrder[i].Place.Paint is { } paint)
                StageColor(LinkOf(i), AsPaint(paint));
            if (_takenAway.Contains(i))
                StageSetEnabled(LinkOf(i), false);
        }
    }

    /// <summary>The places are in the world. Without a window it adds nothing.</summary>
    public static List<PropGroup> Show(Node parent, IEnumerable<(Prop Prop, Placement Place)> copies)
    {
        var groups = new List<PropGroup>();
        if (!GraphicsSettings.CanDraw)
            return groups;
        foreach (var alike in copies.GroupBy(static c => (KeepsOrder: c.Place.Paint is not null || c.Prop.Topples, c.Prop.IsSeenFromAfar)))
        {
            var node = new Node("Copies", parent) { Layer = alike.Key.IsSeenFromAfar ? Layers.Default : Layers.Named("PropsMedium") };
            groups.Add(node.Add<PropGroup>(group => group.Fill(node, [.. alike], alike.Key.KeepsOrder)));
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

    /// <summary>Takes the one that stands there away or puts it back, if it is among those that keep their order.</summary>
    public void SetShown(Prop prop, Vector3 position, bool isShown)
    {
        var index = Array.FindIndex(_inOrder, copy => ReferenceEquals(copy.Prop, prop) && copy.Place.Matrix.Translation == position);
        if (index < 0)
            return;
        _ = isShown ? _takenAway.Remove(index) : _takenAway.Add(index);
        StageSetEnabled(LinkOf(index), isShown);
        if (_footings.TryGetValue(prop, out var footings))
            footings.SetPresent(Array.IndexOf(footings.Places, _inOrder[index].Place.Matrix), isShown);
    }

    private void Fill(Node node, (Prop Prop, Placement Place)[] copies, bool keepsOrder)
    {
        var templates = copies.Select(static copy => copy.Prop).Distinct().ToDictionary(static prop => prop, PropTemplates.Of);
        InstanceGroupBaker.Bake(
            this,
            copies.Select(copy => (templates[copy.Prop], copy.Place.Matrix)),
            keepsOrder ? ChunkMode.StaticSingleChunk : ChunkMode.Static
        );
        (_inOrder, _footings) = (keepsOrder ? copies : [], AddFootings(node, copies));
    }

    private InstanceLink LinkOf(int index)
    {
        var (chunk, local) = Math.DivRem(index, MaxInstancesPerChunk);
        return chunk < _chunks.Count ? GetInstanceLink(_chunks[chunk], local) : InstanceLink.Invalid;
    }

    private void ApplyReach(ChunkLink chunk) => SetChunkCullDistances(chunk, _reach < float.MaxValue ? _reach : 0, _reach);

    /// <summary>Pure white would mean no paint.</summary>
    private static Color32 AsPaint(Color paint) =>
        paint.WithAlpha(1).Packed == uint.MaxValue ? new Color32(254, 254, 254) : paint.WithAlpha(1);
}
