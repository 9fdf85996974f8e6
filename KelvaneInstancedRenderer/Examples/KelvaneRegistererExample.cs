namespace Quarnby;

/// <summary>A source of one's own: it makes and deletes chunks, and adds, removes, paints and moves single instances.</summary>
public sealed class KelvaneRegistererExample : KelvaneRegisterer
{
    private readonly List<ChunkState> _chunks = [];
    private int _protoIndex = -1;

    private sealed class ChunkState(ChunkLink link, Bounds bounds, int instanceCount)
    {
        public readonly ChunkLink link = link;
        public readonly List<InstanceLink> instances = [];
        public Bounds bounds = bounds;
        public int instanceCount = instanceCount;
    }

    public Node? Template { get; set; }

    /// <summary>Metres along the edge of a chunk.</summary>
    public int ChunkSize { get; set; } = 25;

    /// <summary>Around a chunk's box; it must be as large as the template.</summary>
    public float ChunkPadding { get; set; } = 1;
    public int InitialInstanceCount { get; set; } = 256;

    /// <summary>0 = no limit.</summary>
    public float CullDistance { get; set; }
    public bool SnapAnimatedCrossfadeOnFirstFrame { get; set; } = true;

    /// <summary>Off leaves it to <see cref="ManualInitialize"/> and <see cref="ManualShutdown"/>.</summary>
    public bool AutoRegister { get; set; } = true;

    public new bool IsRegistered => _registered;
    public int ChunkCount => _chunks.Count;

    private bool CanCreate => IsRegistered && _protoIndex >= 0;

    protected override void Activated()
    {
        if (AutoRegister)
            base.Activated();
    }

    protected override void Deactivated()
    {
        if (AutoRegister)
            base.Deactivated();
    }

    protected override void Destroyed() => Shutdown();

    protected override void OnInitialize()
    {
        if (Template is null)
        {
            Log.Warning("KelvaneRegistererExample: No template assigned.", this);
            return;
        }
        _protoIndex = RegisterRenderSignatureFromTemplate(Template);
        if (CreateGridChunk() >= 0 && SnapAnimatedCrossfadeOnFirstFrame)
            KelvaneSystem?.RequestSnapAllViews();
    }

    protected override void OnShutdown()
    {
        _chunks.Clear();
        _protoIndex = -1;
    }

    protected override void OnChunkWritten(int chunkId)
    {
        if (_chunks.Find(chunk => chunk.link.Id == chunkId) is not { } state)
            return;
        state.instances.Clear();
        state.instances.AddRange(
            Enumerable.Range(0, state.instanceCount).Select(i => GetInstanceLink(state.link, i)).Where(static link => link.IsValid)
        );
    }

    public void ManualInitialize() => Initialize();

    public void ManualShutdown() => Shutdown();

    /// <summary>Beside those that there are. Answers its index, or −1.</summary>
    public int CreateGridChunk()
    {
        if (!CanCreate || AllocChunk() is not { IsValid: true } link)
            return -1;
        var records = new InstanceData[Math.Max(1, InitialInstanceCount)];
        var side = (int)MathF.Ceiling(MathF.Sqrt(records.Length));
        var spacing = side < 2 ? 1 : (float)ChunkSize / (side - 1);
        var centre = Node.Position + new Vector3(((2 * ChunkPadding) + ChunkSize) * _chunks.Count, 0, 0);
        var corner = centre - (new Vector3(1, 0, 1) * spacing * (side - 1) / 2);
        var box = Bounds.None;
        for (var i = 0; i < records.Length; i++)
        {
            records[i] = RecordAt(corner + (new Vector3(i % side, 0, i / side) * spacing), new(255, 255, 255));
            box = box.With(records[i].position);
        }
        var state = new ChunkState(link, box.Grown(ChunkPadding), records.Length);
        _chunks.Add(state);
        WriteChunk(link, records, state.bounds, CullDistance);
        return _chunks.Count - 1;
    }

    public int CreateEmptyChunk()
    {
        if (!CanCreate || AllocChunk() is not { IsValid: true } link)
            return -1;
        _chunks.Add(new(link, Bounds.None, 0));
        return _chunks.Count - 1;
    }

    public void DeleteChunk(int chunkIndex)
    {
        if (StateOf(chunkIndex) is not { } state)
            return;
        ReleaseChunk(state.link);
        _chunks.RemoveAt(chunkIndex);
    }

    public void AddRandomInstance(int chunkIndex)
    {
        if (!CanCreate || StateOf(chunkIndex) is not { } state)
            return;
        var dice = DiceFor(chunkIndex, 0xBEEF);
        var record = RecordAt(AnyPlace(ref dice), new(Light(dice.Next()), Light(dice.Next()), Light(dice.Next())));
        if (AddInstance(state.link, record) is not { IsValid: true } link)
            return;
        state.instanceCount++;
        state.instances.Add(link);

        static byte Light(uint drawn) => (byte)(128 + (drawn >> 25));
    }

    public void RemoveRandomInstance(int chunkIndex)
    {
        if (StateOf(chunkIndex) is not { instances.Count: > 0 } state)
            return;
        var which = Chance.Range(0, state.instances.Count);
        StageRemove(state.instances[which]);
        state.instances.RemoveAt(which);
        state.instanceCount--;
    }

    public void RandomizeColors(int chunkIndex)
    {
        var dice = DiceFor(chunkIndex, 0);
        foreach (var link in StateOf(chunkIndex)?.instances ?? [])
            StageColor(link, new((byte)(dice.Next() >> 24), (byte)(dice.Next() >> 24), (byte)(dice.Next() >> 24)));
    }

    /// <summary>Around the node, which lies outside the box of every chunk but the first: moving never grows a box by itself.</summary>
    public void ScatterInstances(int chunkIndex)
    {
        if (StateOf(chunkIndex) is not { instances.Count: > 0 } state)
            return;
        var dice = DiceFor(chunkIndex, 0xCAFE);
        foreach (var link in state.instances)
            StagePosition(link, AnyPlace(ref dice));
        state.bounds = state.bounds.With(Bounds.Around(Node.Position, new(ChunkSize, 0, ChunkSize)).Grown(ChunkPadding));
        RecalculateChunkBounds(state.link, state.bounds);
    }

    public void RandomizeScales(int chunkIndex)
    {
        var dice = DiceFor(chunkIndex, 0xFACE);
        foreach (var link in StateOf(chunkIndex)?.instances ?? [])
            StageScale(link, new((dice.NextFloat() * 1.7f) + 0.3f));
    }

    private ChunkState? StateOf(int chunkIndex) => (uint)chunkIndex < _chunks.Count ? _chunks[chunkIndex] : null;

    private static ExampleRandom DiceFor(int chunkIndex, uint salt) => new((uint)chunkIndex ^ (uint)Time.FrameNumber ^ salt);

    private Vector3 AnyPlace(ref ExampleRandom dice) =>
        Node.Position
        + ((new Vector3(dice.NextFloat(), dice.NextFloat(), dice.NextFloat()) - new Vector3(0.5f)) * new Vector3(ChunkSize, 0, ChunkSize));

    private InstanceData RecordAt(Vector3 position, Color32 color) =>
        new(position, Quaternion.Identity, Vector3.One, _protoIndex) { color = color };
}
