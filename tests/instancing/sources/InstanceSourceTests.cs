namespace Quarnby.Tests;

/// <summary>What any source may count on. The bench's chunks hold 128 instances, and its first write has to wait for pools.</summary>
public sealed class InstanceSourceTests : IDisposable
{
    private readonly InstanceBench _bench = new();
    private readonly Source _source;

    private sealed class Source : KelvaneRegisterer
    {
        public readonly List<string> Heard = [];
        public Action? WhenInitialized;

        protected override void OnInitialize()
        {
            Heard.Add("begun");
            WhenInitialized?.Invoke();
        }

        protected override void OnShutdown() => Heard.Add("ended");

        protected override void OnChunkWritten(int chunkId) => Heard.Add($"written {chunkId}");
    }

    public InstanceSourceTests() => _source = _bench.Run.Scene.Add("source").Add<Source>();

    private KelvaneRegistrationTracker Tracker => _source.Registration;

    public void Dispose() => _bench.Dispose();

    [Fact]
    public void A_large_write_spills_over_and_only_the_last_one_is_announced()
    {
        var (proto, chunk) = (Tracker.RegisterRenderSignature(InstanceBench.NewSignature()), Tracker.AllocChunk());
        Tracker.WriteChunk(chunk, InstanceBench.Row(500, proto), InstanceBench.Everywhere, 0);
        Tracker.WriteChunk(chunk, InstanceBench.Row(266, proto), InstanceBench.Everywhere, 0);
        Assert.Equal(["begun"], _source.Heard);

        Run.Frames(2);

        var counts = new List<int>();
        Tracker.GetPerChunkInstanceCounts(chunk, counts);
        Assert.Equal([128, 128, 10], counts);
        Assert.Equal(["begun", $"written {chunk.Id}"], _source.Heard);
        Assert.Equal(3, _bench.Renderer.AllocatedChunkCount);
        Assert.Equal(Tracker.GetOverflowChunkIds(chunk.Id)![0], Tracker.GetInstanceLink(chunk, 130).ChunkId);
        Assert.Equal((true, false), (Tracker.GetInstanceLink(chunk, 265).IsValid, Tracker.GetInstanceLink(chunk, 266).IsValid));
    }

    [Fact]
    public void Added_instances_find_room_and_a_shutdown_gives_everything_back()
    {
        var (proto, chunk) = (Tracker.RegisterRenderSignature(InstanceBench.NewSignature()), Tracker.AllocChunk());
        var links = Tracker.AddInstances(chunk, InstanceBench.Row(200, proto), 200);
        var extra = Tracker.AddInstance(chunk, InstanceBench.Row(1, proto)[0]);
        Assert.Equal(201, links.Append(extra).Where(static link => link.IsValid).Distinct().Count());
        Assert.Equal(1, Tracker.GetOverflowChunkCount(chunk));

        _source.IsEnabled = false;
        Assert.Equal((0, 0), (_bench.Renderer.AllocatedChunkCount, _bench.Renderer.GetPrototypeRefCount(proto)));

        _source.IsEnabled = true;
        var next = Tracker.AllocChunk();
        Tracker.ReleaseChunk(chunk with { Id = next.Id });
        Assert.Equal((false, true, 3u), (chunk.IsAlive, next.IsAlive, Tracker.RegistrationVersion));
    }

    [Fact]
    public void An_edit_never_reaches_the_next_instance_of_its_slot()
    {
        var (proto, chunk) = (Tracker.RegisterRenderSignature(InstanceBench.NewSignature()), Tracker.AllocChunk());
        var links = Tracker.AddInstances(chunk, InstanceBench.Row(3, proto), 3);
        _source.StageSetEnabled(links[0], false);
        _source.StageSetEnabled(links[1], false);
        _source.StageRemove(links[1]);
        Assert.Equal(links[1], Tracker.AddInstance(chunk, InstanceBench.Row(1, proto)[0]));

        Run.Frames(1);

        Assert.Equal([false, true, true], links.Select(link => _bench.Renderer.IsInstanceEnabled(link.GlobalKelvaneSlotIndex)));
    }

    [Fact]
    public void A_source_that_fails_or_is_switched_off_holds_nothing()
    {
        _bench.Run.ExpectError("Source: InitializeCallback failed: no luck");
        _source.WhenInitialized = () => throw new InvalidOperationException(Tracker.AllocChunk().IsValid ? "no luck" : "");
        _bench.Renderer.RefreshAllRegistrations();
        Assert.Equal(["begun", "ended", "begun", "ended"], _source.Heard);
        Assert.Equal(0, _bench.Renderer.AllocatedChunkCount);

        _source.IsEnabled = false;
        Assert.False(Tracker.Initialize());
    }

    [Fact]
    public void Cells_come_in_the_order_of_their_first_instance_and_their_boxes_hold_what_is_scaled()
    {
        InstanceData[] instances = [At(300, 1), At(5, -2), At(256, 1), At(-1, 1), At(310, 1)];

        var (sorted, ranges) = KelvaneChunkBuilder.Build(instances, [3], maxPerChunk: 2, ChunkMode.Static, 256);

        Assert.Equal([300, 256, 310, 5, -1], sorted.Select(static instance => instance.position.X));
        Assert.Equal([(0, 2), (2, 1), (3, 1), (4, 1)], ranges.Select(static range => (range.start, range.count)));
        Assert.Equal(Bounds.Around(new(5, 0, 0), new(12)), ranges[2].Bounds);

        static InstanceData At(float x, float width) => new(new(x, 0, 0), Quaternion.Identity, new(width, 1, 1), 0);
    }
}
