/*
 * Checks what buffers and renderer do when an allocation is refused: nothing may leak, and work
 * must go on once there is room. LeaveRoomFor sets the static limit GraphicsBuffer.MostBytes
 * relative to the bytes in use. Being static, the limit would outlast a failed test, so Dispose
 * lifts it.
 */
namespace Quarnby.Tests;

/// <summary>The renderer on a graphics device whose memory is full.</summary>
public sealed class InstanceMemoryTests : IDisposable
{
    public void Dispose() => LeaveRoomFor(null);

    [Fact]
    public void A_buffer_that_the_device_refuses_is_an_error_and_the_next_one_works()
    {
        using var bench = new InstanceBench(withDevice: true);
        var before = GraphicsBuffer.BytesInUse;

        Assert.Throws<InsufficientMemoryException>(static () => new GraphicsBuffer(int.MaxValue, 4096, "terabytes"));

        Assert.Equal(before, GraphicsBuffer.BytesInUse);
        new GraphicsBuffer(1, 4, "word").Dispose();
    }

    [Fact]
    public void A_start_without_room_keeps_nothing_and_can_be_tried_again()
    {
        using var bench = new InstanceBench();
        var before = GraphicsBuffer.BytesInUse;
        bench.Run.ExpectError("Failed to allocate GPU buffers during initialization");
        // Enough for the first two buffers.
        LeaveRoomFor(12_000);

        // This first access starts the renderer, which fails halfway. The next access hands out
        // the uninitialized instance instead of throwing, and the buffers that did fit have been
        // given back.
        Assert.Throws<InsufficientMemoryException>(() => bench.Renderer);

        Assert.Equal((false, before), (bench.Renderer.IsInitialized, GraphicsBuffer.BytesInUse));
        LeaveRoomFor(null);
        bench.Renderer.Reinitialize();
        Assert.True(bench.Renderer.IsChunkWritten(bench.NewChunk(20, bench.NewPrototype())));
    }

    [Fact]
    public void What_finds_no_room_is_dropped_and_all_else_is_still_drawn()
    {
        using var yard = new InstanceYard(static config => (config.initialChunkCount, config.initialPoolCapacity) = (16, 16));
        var (renderer, cube) = (yard.Renderer, yard.Register(InstanceYard.Cube));
        var one = InstanceYard.At(cube, 0, 4, 0);
        // At 16 instances to a pool, 256 copies fill all 16 pools of the initial capacity, so one
        // more instance needs a larger buffer.
        yard.Add([.. Enumerable.Repeat(one, 256)]);
        // These use up the 16 chunks of the initial capacity. ToArray makes all the allocations
        // happen before the first chunk is picked.
        var late = Enumerable.Range(0, 15).Select(_ => renderer.AllocateChunk()).ToArray()[0];
        yard.Frames(2);
        foreach (
            var error in (string[])["resize chunk capacity to 32", "resize pool buffer to 24", "AllocatePools", "CommitDeferredWrites"]
        )
            yard.Run.ExpectError(error);
        LeaveRoomFor(8000);

        Assert.Equal((-1, -1), (renderer.AllocateChunk(), renderer.AddInstance(late, one)));
        renderer.WriteChunk(late, [one], InstanceBench.Everywhere, 0);
        yard.Frames(2);

        Assert.Contains(yard.Run.Lines, static line => line.Contains("dropped 1 chunk(s) (1 instances)"));
        Assert.Equal((false, 256), (renderer.IsChunkWritten(late), InstanceYard.Copies(InstanceYard.Cube)));
        LeaveRoomFor(null);
        // The chunk whose write was dropped is still valid, and writing it again adds the one
        // missing copy to the 256.
        renderer.WriteChunk(late, [one], InstanceBench.Everywhere, 0);
        yard.Frames(2);
        Assert.Equal(257, InstanceYard.Copies(InstanceYard.Cube));
    }

    /// <summary>
    /// The sum is taken before the ??, and adding null gives null, so null lifts the limit. With
    /// 1,000 bytes in use, 8,000 sets it to 9,000.
    /// </summary>
    private static void LeaveRoomFor(long? bytes) => GraphicsBuffer.MostBytes = GraphicsBuffer.BytesInUse + bytes ?? long.MaxValue;
}
