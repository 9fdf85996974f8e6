/*
 * Checks how the instanced renderer stores what it draws: chunks hold instances in pools of 16
 * slots, writes are staged first, and a frame carries them into the GPU buffers. Apart from the
 * packing test, the tests build an InstanceBench, act on the renderer, let Run.Frames apply what
 * waits, and then read buffers, counters or logged lines. The bench must be disposed, because the
 * renderer is reached through a static instance that the next test would otherwise meet. Pools are
 * handed out in order, so tests can name slot numbers in advance.
 */
namespace Quarnby.Tests;

public sealed class InstanceStorageTests
{
    /// <summary>
    /// Writes +name or -name to a list that several sources share, so one string shows the order in
    /// which the renderer stopped and restarted them.
    /// </summary>
    private sealed class Source(List<string> calls, string name) : IKelvaneRegistration
    {
        public bool IsRegistered { get; private set; }
        public uint RegistrationVersion { get; private set; }

        public bool Initialize()
        {
            // Tracking is what lets the renderer call Shutdown and Initialize later on; the test
            // calls Initialize once for each source and Shutdown not at all.
            KelvaneRenderer.Instance!.TrackRegistration(this);
            return Note(true);
        }

        public void Shutdown() => Note(false);

        public void FlushToCore() { }

        /// <summary>
        /// Returns its argument, since an assignment has a value, so Initialize logs and reports
        /// success in one call.
        /// </summary>
        private bool Note(bool isRegistered)
        {
            calls.Add((isRegistered ? "+" : "-") + name);
            RegistrationVersion++;
            return IsRegistered = isRegistered;
        }
    }

    [Fact]
    public void Full_staging_areas_lose_nothing()
    {
        // 256 instances need 16 pools of 16 slots, hence 16 references per chunk. The 280 chunks
        // take 4,480 pools, so with 4,500 at the start no write has to wait for room.
        using var bench = new InstanceBench(
            static config => (config.maxPoolRefsPerChunk, config.initialPoolCapacity) = (16, 4500),
            withDevice: true
        );
        var (renderer, proto) = (bench.Renderer, bench.NewPrototype());
        for (var i = 0; i < 280; i++)
            bench.NewChunk(256, proto);
        for (var slot = 0; slot < 10_000; slot++)
        {
            renderer.SetInstancePosition(slot, new(-slot, 0, 0));
            renderer.StageColorWrite(slot, 7);
            renderer.SetInstanceEnabled(slot, slot % 2 == 0);
        }
        // These counts prove that each staging area ran full and was emptied early. Without them
        // the buffer check below could pass although nothing had overflowed.
        Assert.Equal(
            [1, 1, 1, 1, 4],
            [
                renderer.StatInstanceOverflowFlushes,
                renderer.StatPoolRefOverflowFlushes,
                renderer.StatChunkOverflowFlushes,
                renderer.StatTRSPatchOverflowFlushes,
                renderer.StatColorOverflowFlushes,
            ]
        );
        // Sends what is still staged since the last overflow; before this the buffers are
        // incomplete.
        Run.Frames(1);

        const int count = 280 * 256;
        // A matrix takes three rows per slot, and W of its first row is the X position.
        var (rows, colors, words) = (new Vector4[3 * count], new uint[count], new uint[count]);
        renderer.MatrixBuffer!.Read<Vector4>(0, rows);
        // The offset is in bytes but Read counts in elements of its type, hence the division by 4.
        renderer.MatrixBuffer.Read<uint>(renderer.ColorRegionByteOffset / 4, colors);
        // The low 16 bits hold the prototype, or 0xFFFF for a disabled slot. Slot 3 must give (-3,
        // 7, 0xFFFF). Slot 10,001 was not touched, so it keeps its place in the chunk as X, 10,001
        // % 256 = 17, with colour and prototype 0.
        renderer.InstanceBuffer!.Read<uint>(0, words);
        Assert.DoesNotContain(
            Enumerable.Range(0, count),
            slot =>
                (rows[3 * slot].W, colors[slot], words[slot] & 0xFFFF)
                != (slot < 10_000 ? (-slot, 7, slot % 2 * 0xFFFF) : (slot % 256, 0, 0))
        );
    }

    [Fact]
    public void The_previous_matrix_is_a_frame_behind_and_catches_up_after_the_last_move()
    {
        using var bench = new InstanceBench(withDevice: true);
        var renderer = bench.Renderer;
        var chunk = bench.NewChunk(1, bench.NewPrototype());
        Assert.Equal((0, 0), After(null));
        Assert.Equal((5, 0), After(5));
        // The move from 5 to 9 leaves 5 as the previous position. The next frame has no move but
        // must still write once more, or the instance would seem to be moving for ever.
        Assert.Equal((9, 5), After(9));
        Assert.Equal((9, 9), After(null));
        // A shift of the world moves both matrices, so it does not count as motion: 9 becomes 109
        // in each. The chunk's box moves by the shift alone, to 100.
        renderer.ShiftInstances(new(100, 0, 0));
        Assert.Equal((109, 109), After(null));
        Assert.Equal(100, renderer.GetChunkBounds(chunk).Centre.X);

        (float Now, float Before) After(float? x)
        {
            // Null runs a frame without a move, which is how the catching up is seen.
            if (x is not null)
                renderer.SetInstancePosition(0, new(x.Value, 0, 0));
            Run.Frames(1);
            // Reads the rows that lie before the light probes, which include both matrices. Layout
            // offsets are in bytes, and a Vector4 has 16.
            var rows = new Vector4[renderer.MatrixLayout.LightProbes / 16];
            renderer.MatrixBuffer!.Read<Vector4>(0, rows);
            return (rows[0].W, rows[renderer.MatrixLayout.PreviousObjectToWorld / 16].W);
        }
    }

    [Fact]
    public void A_write_that_waits_for_pools_takes_later_settings_and_is_announced_once()
    {
        using var bench = new InstanceBench();
        var (renderer, proto, announced) = (bench.Renderer, bench.NewPrototype(), 0);
        var chunks = Enumerable.Range(0, 4).Select(_ => bench.NewChunk(128, proto)).ToArray();
        // 128 instances take 8 pools, so the first two chunks use up the 16 there are and the
        // other two wait for a frame to make room.
        Assert.Equal([true, true, false, false], chunks.Select(renderer.IsChunkWritten));
        renderer.OnDeferredWritesCompleted.Join(() => announced++);
        // These distances are set while the write still waits, so the write must not put its own
        // back when it is carried out.
        renderer.SetChunkCullDistances(chunks[2], 100, 50);
        // Freeing a chunk must also drop its waiting write. The total at the end shows it: chunks
        // 0, 1 and 2 and the new one make 4 * 128.
        renderer.FreeChunk(chunks[3]);
        Run.Frames(1);
        bench.NewChunk(128, proto);
        Run.Frames(1);

        Assert.Equal(1, announced);
        Assert.Equal(new(InstanceBench.Everywhere, 128, 8, 100, 0, 4, 50), renderer.GetChunkDebugInfo(chunks[2]));
        Assert.Equal(4 * 128, renderer.GetPrototypeInstanceCount(proto));
    }

    [Fact]
    public void Wrong_calls_are_told_and_change_nothing()
    {
        using var bench = new InstanceBench();
        var (renderer, proto) = (bench.Renderer, bench.NewPrototype());
        // The order matters: the chunks get the IDs 0, 1 and 2, which the messages below name.
        var (small, large, gone) = (bench.NewChunk(3, proto), bench.NewChunk(129, proto), renderer.AllocateChunk());
        // Taken while the chunk is still allocated, so the last assertion can show that freeing
        // makes an old handle invalid.
        var generation = renderer.GetChunkGeneration(gone);
        bench.Run.ExpectError("KelvaneInstancedRenderer: ");
        renderer.FreeChunk(gone);
        // Only this second call is an error; the first one frees the chunk properly.
        renderer.FreeChunk(gone);
        renderer.FreeChunk(16);
        renderer.WriteChunk(gone, InstanceBench.Row(1, proto), default, 1);
        // Slot 0 lies in pool 0, which belongs to the small chunk.
        renderer.RemoveInstance(large, 0);
        // The pool is the right one here, but the chunk fills only its slots 0 to 2.
        renderer.RemoveInstance(small, 3);
        // Five entries would do for a count of 5, but there are only four slot indices.
        renderer.BulkStageTRSPatches(new GPUTRSPatchEntry[5], new int[4], 5);
        Assert.Equal(-1, renderer.AddInstance(gone, default));

        string[] told =
        [
            "Chunk 1 has 129 instances, exceeds max 128. Truncating.",
            "Chunk 2 is already free.",
            "Invalid chunk ID 16",
            "Chunk 2 is not allocated.",
            "Pool 0 does not belong to chunk 1",
            "Slot 3 is already empty",
            "BulkStageTRSPatches count 5 exceeds entries 5 / slotIndices 4",
            "Invalid or inactive chunk ID 2",
        ];
        // Single also fails on a repeated message. The total of 131 is 3 plus the 128 left of the
        // 129.
        Assert.All(told, text => Assert.Single(bench.Run.Lines, line => line.Contains(text)));
        Assert.Equal(131, renderer.GetPrototypeInstanceCount(proto));
        Assert.False(renderer.IsChunkValid(gone, generation));
    }

    [Fact]
    public void Single_adds_grow_the_box_around_their_spheres()
    {
        using var bench = new InstanceBench();
        var (renderer, chunk) = (bench.Renderer, bench.Renderer.AllocateChunk());
        // Without a prototype (-1) the sphere has radius 1 before scaling. The largest scale by
        // magnitude is 3, so the box is 6 wide.
        renderer.AddInstance(chunk, new(new(50, 0, 0), Quaternion.Identity, new(1, -3, 2), -1));
        Assert.Equal(Bounds.Around(new(50, 0, 0), new(6)), renderer.GetChunkBounds(chunk));
        renderer.AddInstance(chunk, new(new(90, 0, 0), Quaternion.Identity, new(10), bench.NewPrototype()));
        // At scale 10 the prototype's sphere reaches 20 from X = 90, while 47 = 50 - 3 is the edge
        // of the first box, which must still be inside.
        Assert.True(renderer.GetChunkBounds(chunk).Contains(new(90, 20, 0)) && renderer.GetChunkBounds(chunk).Contains(new(47, 0, 0)));
    }

    [Fact]
    public void Room_is_given_back_by_itself_but_not_soon_after_it_grew()
    {
        using var bench = new InstanceBench(static config => config.enableAutoCompaction = true);
        var (renderer, proto) = (bench.Renderer, bench.NewPrototype());
        var chunks = Enumerable.Range(0, 40).Select(_ => bench.NewChunk(100, proto)).ToList();
        // Lets the waiting writes finish: 100 instances take 7 pools, so 40 chunks need 280.
        Run.Frames(2);
        chunks[1..].ForEach(renderer.FreeChunk);
        Run.Frames(290);
        // Nearly everything is free by now, yet the room has to stay for a while after growth. It
        // shrinks only within the next 20 frames, and then to 16, not to the 7 pools in use.
        Assert.Equal((64, 280), (renderer.ChunkCapacity, renderer.PoolCapacity));
        Run.Frames(20);
        Assert.Equal((16, 16), (renderer.ChunkCapacity, renderer.PoolCapacity));
        Assert.Equal(100, renderer.GetPrototypeInstanceCount(proto));
    }

    [Fact]
    public void A_frame_in_which_things_move_and_are_rewritten_makes_no_garbage()
    {
        using var bench = new InstanceBench();
        var (renderer, proto) = (bench.Renderer, bench.NewPrototype());
        var (row, streamed) = (InstanceBench.Row(60, proto), bench.NewChunk(0, proto));
        bench.NewChunk(60, proto);
        bench.Run.Scene.Add("camera").Add<Camera>();
        var before = 0L;
        for (var frame = 0; frame < 60; frame++)
        {
            // The first 40 frames let lists and buffers reach their final size; only the last 20
            // are measured.
            if (frame == 40)
                before = GC.GetAllocatedBytesForCurrentThread();
            renderer.FreeChunk(streamed);
            renderer.WriteChunk(streamed = renderer.AllocateChunk(), row, InstanceBench.Everywhere, 80);
            // 60 instances leave 4 slots free in their fourth pool, so the added one needs no new
            // pool, and removing it gives each frame the same load.
            renderer.RemoveInstance(streamed, renderer.AddInstance(streamed, row[0]));
            renderer.MoveInstance(3, new(frame), Quaternion.Identity, Vector3.One);
            renderer.SetInstanceColor(4, Color.Black);
            renderer.SetInstanceEnabled(5, frame % 2 == 0);
            renderer.SystemUpdate();
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void Without_settings_it_says_so_and_begins_when_they_are_there()
    {
        using var bench = new InstanceBench();
        // Must come before the first use of bench.Renderer, which is what creates the renderer and
        // makes it look for its settings.
        Resources.Add(KelvaneInstancedRendererConfig.ResourceName, static () => null);
        bench.Run.ExpectError("KelvaneInstancedRendererConfig");
        Assert.False(bench.Renderer.IsInitialized);
        bench.Renderer.Reinitialize();
        Run.Frames(1);
        // Two failed starts must still leave a single label.
        Assert.Equal("KelvaneInstancedRendererConfig is null", Assert.Single(Scenes.FindAll<Label>()).Text);

        Resources.Add(KelvaneInstancedRendererConfig.ResourceName, () => bench.Config);
        bench.Renderer.Reinitialize();
        Assert.True(bench.Renderer.IsInitialized);
    }

    [Fact]
    public void Sources_are_stopped_last_first_and_come_back_in_order_but_not_after_a_kill()
    {
        // Outlives both benches, so the string at the end covers both runs.
        var calls = new List<string>();
        using (var bench = new InstanceBench())
        {
            new Source(calls, "a").Initialize();
            new Source(calls, "b").Initialize();
            bench.NewChunk(20, bench.NewPrototype());
            bench.Renderer.Reinitialize();
            // A restart drops prototypes, chunks and pools; sources have to supply their content
            // again.
            Assert.Equal((0, 0, 0), (bench.Renderer.PrototypeCount, bench.Renderer.AllocatedChunkCount, bench.Renderer.AllocatedPoolCount));
            Assert.Equal(20, bench.Renderer.GetChunkInstanceCount(bench.NewChunk(20, bench.NewPrototype())));
            // After this the end of the bench must not stop the sources: no -b -a stands between
            // +b and +c below.
            GameLoop.Abandon();
        }
        using (new InstanceBench())
        {
            // The bench alone creates no renderer; the registration of c on the next line does.
            Assert.False(KelvaneRenderer.HasInstance);
            new Source(calls, "c").Initialize();
        }
        Assert.Equal("+a +b -b -a +a +b +c -c", string.Join(' ', calls));
        Assert.Null(KelvaneRenderer.Instance);
    }

    [Fact]
    public void Moves_of_watched_nodes_and_of_their_parents_are_reported_once()
    {
        using var bench = new InstanceBench();
        var (parent, heard) = (bench.Run.Scene.Add("parent"), new List<float>());
        var watched = Enumerable.Range(0, 3).Select(_ => new Node("child", parent).Add<KelvaneMeshLodData>()).ToList();
        Assert.True(bench.Renderer.IsInitialized);
        watched.ForEach(KelvaneChangeTracker.Watch);
        // Child 0 is dropped before anything moves, so the first move is heard twice, from
        // children 1 and 2, and the second once, from child 1.
        KelvaneChangeTracker.Unwatch(watched[0]);
        KelvaneChangeTracker.TrackTransforms((changes, _) => heard.AddRange(changes.localToWorldMatrices.ToArray().Select(m => m.M41)));
        parent.Position = new(1, 0, 0);
        // The second frame would show a move that is reported again.
        Run.Frames(2);
        KelvaneChangeTracker.Unwatch(watched[2]);
        parent.Position = new(2, 0, 0);
        Run.Frames(2);
        Assert.Equal([1, 1, 2], heard);
    }

    [Fact]
    public void Packings_are_those_that_the_kernels_read()
    {
        // The first number goes to the low 16 bits and the second, as a fraction of 65,535, to the
        // high ones: 70,000 wraps to 0x1170 and 0.5 rounds to 0x8000. Prototype -1 becomes 0xFFFF.
        Assert.Equal(
            [5u, 0xFFFFFFFF, 0x80001170],
            [GPUStagedInstanceData.Pack(5, 0), GPUStagedInstanceData.Pack(-1, 1), GPUStagedInstanceData.Pack(70000, 0.5f)]
        );
        // Channels are stored inverted with red lowest, so white is 0 and a zeroed buffer means no
        // tint. A default colour is packed as white, not as black.
        Assert.Equal([0u, 0u, 0x00FFFF00u], new Color32[] { default, Color.White, new(255, 0, 0) }.Select(KelvaneJobHelpers.PackColor));
        Assert.Equal(21206 / 65535f, KelvaneJobHelpers.StableDensityHash(new(1.5f, -2, 300.25f)));
        var layout = new MatrixLayout(Slots: 256, HasLightProbes: false, HasColors: true, WindSlots: 1);
        // 256 slots of 144 bytes come before the colours, and 4 bytes of colour per slot before
        // the wind. Words counts uints: 9,600 * 4 = 38,400 bytes.
        Assert.Equal((36864, 37888, 9600), (layout.Colors, layout.Wind, layout.Words));
    }
}
