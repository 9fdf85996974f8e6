/*
 * Light probe harmonics pass from world positions through shared scratch arrays into staged lists,
 * and Flush sends those to the GPU, where a dispatch scatters them to their slots. Callers sample
 * a batch first and then stage parts of it, before any other sampling overwrites the scratch.
 * Positions are cached by slot as they are staged, so that slots in use can be sampled again when
 * probes, scenes or the ambient probe change. Initialize must come first, because nothing is
 * staged or sent without a renderer.
 */
using System.Runtime.InteropServices;

namespace Quarnby;

/// <summary>Samples the engine's light probes at every instance and keeps the results in the matrix buffer, where shaders read them.</summary>
public sealed class KelvaneLightProbes : IDisposable
{
    public const int kFloat4sPerInstance = KelvaneJobHelpers.kSHVectors;
    /// <summary>
    /// An entry takes 8 vectors of 4 components, so 32768 components hold 1024 entries, just one
    /// full resample batch.
    /// </summary>
    private const int kInitialScratchSize = 256,
        kInitialStagingUintCapacity = 32768,
        ResampleBatch = 1024;

    // Staged entries: eight vectors each, and the slot that they go to, or −1 when a later entry has the same.
    private readonly List<Vector4> _packBuffer = [];
    private readonly List<int> _shDstSlots = [];
    private readonly GrowingBuffer<Vector4> _stagingSHBuffer = new(kInitialStagingUintCapacity / 4, "KelvaneIR_StagingSH");
    private readonly GrowingBuffer<int> _shDstSlotBuffer = new(1024, "KelvaneIR_SHDstSlots");
    /// <summary>
    /// Rises with each flush, when staged indices start again at 0, to tell old stamps from new
    /// ones. New stamps are zero, so it starts at 1.
    /// </summary>
    private uint _shEpoch = 1;

    // By slot.
    private Vector3[] _cachedPositions = [];
    private ulong[] _shSlotStamp = [];

    // The batch that was sampled last.
    private Vector3[] _samplePositions = [];
    private Harmonics[] _shResults = [];
    private Vector4[] _occlusionResults = [];

    private KelvaneRenderer? _renderer;
    private Harmonics? _cachedAmbientProbe;

    public void Initialize(KelvaneRenderer renderer, int totalSlots)
    {
        // A second call must not join the events twice.
        if (_renderer is not null)
            return;
        _renderer = renderer;
        OnPoolResize(totalSlots);
        LightProbes.Changed.Join(ResampleAllLightProbes);
        Scenes.Loaded.Join(OnSceneLoaded);
        Scenes.Unloaded.Join(OnSceneUnloaded);
    }

    public void Dispose()
    {
        LightProbes.Changed.Leave(ResampleAllLightProbes);
        Scenes.Loaded.Leave(OnSceneLoaded);
        Scenes.Unloaded.Leave(OnSceneUnloaded);
        _stagingSHBuffer.Dispose();
        _shDstSlotBuffer.Dispose();
        _renderer = null;
    }

    public void OnPoolResize(int newTotalSlots)
    {
        // Resizing keeps the entries of slots that remain and sets new ones to zero.
        Array.Resize(ref _cachedPositions, newTotalSlots);
        Array.Resize(ref _shSlotStamp, newTotalSlots);
    }

    /// <summary>
    /// Moves only the cached positions. Harmonics that were already sent stay as they are until the
    /// next resample.
    /// </summary>
    public void ShiftCachedPositions(Vector3 offset)
    {
        foreach (ref var position in _cachedPositions.AsSpan())
            position += offset;
    }

    /// <summary>
    /// The count is cut at the end of the array: with 100 slots, offset 90 and count 20 clear 10.
    /// The offset itself must not lie beyond the end.
    /// </summary>
    public void ClearSlots(int slotOffset, int count) =>
        Array.Clear(_cachedPositions, slotOffset, Math.Min(count, _cachedPositions.Length - slotOffset));

    public void SampleAndStageSingle(in InstanceData instance, int liveSlotIndex)
    {
        BeginBatchSample(new(in instance), 0, 1);
        StageBatchRun(0, 1, liveSlotIndex);
    }

    /// <summary>
    /// Results start at index 0 of the scratch, whatever the source offset, and last until the next
    /// sampling, which includes SampleAndStageSingle and a resample.
    /// </summary>
    public void BeginBatchSample(ReadOnlySpan<InstanceData> instances, int srcOffset, int count)
    {
        MakeRoomFor(count);
        for (var i = 0; i < count; i++)
            _samplePositions[i] = instances[srcOffset + i].position;
        SampleRange(count);
    }

    /// <summary>
    /// The batch index counts within the last sampled batch, while the other offset counts within
    /// the slot list.
    /// </summary>
    public void StageBatchScatter(int batchIndex, int count, ReadOnlySpan<int> dstSlots, int dstOffset) =>
        PackAndStage(batchIndex, count, dstSlots.Slice(dstOffset, count), 0);

    public void StageBatchRun(int batchIndex, int count, int firstSlot) => PackAndStage(batchIndex, count, [], firstSlot);

    /// <summary>Once a frame.</summary>
    public void Tick()
    {
        // Resampling comes before the flush, so that its last entries go out in the same frame.
        TickDeferredResample();
        Flush();
    }

    public void Flush()
    {
        if (_shDstSlots.Count == 0 || _renderer is null)
            return;
        var harmonics = _stagingSHBuffer.Send(CollectionsMarshal.AsSpan(_packBuffer));
        var slots = _shDstSlotBuffer.Send(CollectionsMarshal.AsSpan(_shDstSlots));
        _renderer.DispatchScatterSH(harmonics, slots, _shDstSlots.Count, _renderer.MatrixLayout.LightProbes);
        // The lists are emptied and the epoch raised together, as a stamp from before would
        // otherwise point into entries that are gone.
        _packBuffer.Clear();
        _shDstSlots.Clear();
        _shEpoch++;
    }

    public void ResampleAllLightProbes()
    {
        if (_renderer is null)
            return;
        Span<int> slots = stackalloc int[ResampleBatch];
        var count = 0;
        for (var pool = 0; pool < _renderer.PoolInUse.Length; pool++)
        for (var mask = _renderer.PoolInUse[pool] ? _renderer.PoolSlotMask[pool] : 0; mask != 0; mask &= mask - 1)
        {
            // The loop clears the lowest set bit each time. With a pool size of 32, mask 0b1010 in
            // pool 2 gives slots 65 and 67.
            slots[count++] = (pool * _renderer.PoolSize) + BitOperations.TrailingZeroCount(mask);
            if (count < slots.Length)
                continue;
            Resample(slots);
            count = 0;
        }
        // The remainder may be empty, and then nothing is staged.
        Resample(slots[..count]);
    }

    /// <summary>A scene that replaces the others has new instances, which are sampled as they come.</summary>
    private void OnSceneLoaded(Scene scene)
    {
        if (Scenes.All.Count > 1)
            ResampleAllLightProbes();
    }

    private void OnSceneUnloaded(Scene scene) => ResampleAllLightProbes();

    private void TickDeferredResample()
    {
        var ambient = LightProbes.Ambient;
        var sum = 0f;
        // A NaN or an infinity in any coefficient leaves the sum non-finite, so one test covers
        // them all.
        foreach (var coefficient in ambient)
            sum += coefficient;
        // Non-finite values don't replace the cached probe. The first finite one finds no cached
        // probe and so resamples.
        if (!float.IsFinite(sum) || (_cachedAmbientProbe is { } before && ambient[..].SequenceEqual(before)))
            return;
        _cachedAmbientProbe = ambient;
        ResampleAllLightProbes();
    }

    private void Resample(ReadOnlySpan<int> slots)
    {
        MakeRoomFor(slots.Length);
        for (var i = 0; i < slots.Length; i++)
            _samplePositions[i] = _cachedPositions[slots[i]];
        SampleRange(slots.Length);
        PackAndStage(0, slots.Length, slots, 0);
    }

    private void MakeRoomFor(int samples)
    {
        if (_samplePositions.Length >= samples)
            return;
        // Rounds up to a power of two, at least 256: 300 samples get 512. Old contents are
        // dropped, so room must be made before positions are written.
        var capacity = (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(samples, kInitialScratchSize));
        _samplePositions = new Vector3[capacity];
        _shResults = new Harmonics[capacity];
        // The engine's probes hide nothing from any light.
        _occlusionResults = [.. Enumerable.Repeat(Vector4.One, capacity)];
    }

    private void SampleRange(int count)
    {
        var job = new KelvaneProbeQueryJob(LightProbes.Sample, _samplePositions, _shResults);
        // Waits for the job, because callers read the results straight away.
        Jobs.For(job, count, KelvaneProbeQueryJob.kProbesPerBatch).Complete();
    }

    /// <summary>Without a list of slots they run on from the first.</summary>
    private void PackAndStage(int firstSample, int count, ReadOnlySpan<int> slots, int firstSlot)
    {
        if (count <= 0 || _renderer is null)
            return;
        // With 1000 entries staged, 100 more would need 35200 components, so the 1000 are sent
        // first. A batch above 1024 is still staged whole.
        if ((_packBuffer.Count + (count * kFloat4sPerInstance)) * 4 > kInitialStagingUintCapacity)
            Flush();
        // The unsigned comparison also skips negative slots.
        for (var i = 0; i < count; i++)
            if ((slots.IsEmpty ? firstSlot + i : slots[i]) is var slot && (uint)slot < _cachedPositions.Length)
                _cachedPositions[slot] = _samplePositions[firstSample + i];

        var first = _shDstSlots.Count;
        // SetCount leaves the new entries unset until the two helpers below fill them. Spans are
        // taken only afterwards, since growing may move the lists' storage.
        CollectionsMarshal.SetCount(_shDstSlots, first + count);
        CollectionsMarshal.SetCount(_packBuffer, (first + count) * kFloat4sPerInstance);
        // Occlusion is read from its start and not from the first sample, which makes no
        // difference while all its values are one.
        KelvaneJobHelpers.PackSH(
            MemoryMarshal.Cast<Harmonics, float>(_shResults.AsSpan(firstSample, count)),
            _occlusionResults,
            CollectionsMarshal.AsSpan(_packBuffer)[(first * kFloat4sPerInstance)..],
            count
        );
        // Gets the whole slot list, not just the new part, since an earlier entry for the same
        // slot may have to become −1.
        KelvaneJobHelpers.AppendSHDstSlots(CollectionsMarshal.AsSpan(_shDstSlots), first, slots, firstSlot, count, _shSlotStamp, _shEpoch);
    }
}
