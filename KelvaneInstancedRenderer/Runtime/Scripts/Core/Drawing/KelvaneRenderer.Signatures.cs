/*
 * Describes each prototype to the GPU in a packed record and keeps the buffer of these records in
 * step with the CPU side. FlushSignatureUploads refreshes the bounds and then calls
 * UpdateGPUSignatureBuffer, which grows the buffer if it must and either rewrites it whole or
 * scatters the dirty records through the staging arrays and a kernel. Both ways take their records
 * from RecordOf. Packing reads the arrays by prototype and the bucket layouts, so these have to be
 * up to date before a flush.
 */
using static Quarnby.GPUSignatureData;

namespace Quarnby;

// One packed record for each prototype, in the buffer that the kernels read.
public sealed partial class KelvaneRenderer
{
    public const int kSigStagingCapacity = 64;
    /// <summary>
    /// The fade duration is packed as a fraction of this, so 2.5 seconds becomes 0.25; whoever
    /// unpacks it has to scale by the same number.
    /// </summary>
    private const float LongestFadeSeconds = 10;

    private readonly HashSet<int> _dirtySignatureProtos = [];
    private readonly GPUSignatureData[] _sigStagingData = new GPUSignatureData[kSigStagingCapacity];
    private readonly int[] _sigStagingIndices = new int[kSigStagingCapacity];
    /// <summary>
    /// Outranks the set of dirty prototypes: while it is set, the whole buffer is written and the
    /// set is just emptied.
    /// </summary>
    private bool _allSignaturesDirty;
    private GPUSignatureData[] _gpuSignatureScratch = [];
    private GraphicsBuffer? _gpuSignatureBuffer;
    private GraphicsBuffer? _sigStagingGpuBuffer;
    private GraphicsBuffer? _sigStagingIndexGpuBuffer;

    /// <summary>Nothing is large enough to be drawn with it.</summary>
    public static GPUSignatureData VacantSignature()
    {
        var record = new GPUSignatureData();
        record.lodScreenSizes01 = record.lodScreenSizes23 = record.lodScreenSizes45 = record.lodScreenSizes67 = PackHalf2(1, 1);
        return record;
    }

    public static void GetLODScreenSizes(RenderSignature proto, out Vector4 sizes0, out Vector4 sizes1) =>
        (sizes0, sizes1) = FirstEight(proto.lodScreenSizes, missing: 0);

    public static void GetLODFadeWidths(RenderSignature proto, out Vector4 widths0, out Vector4 widths1) =>
        (widths0, widths1) = FirstEight(proto.lodFadeTransitionWidths, PrototypeData.kDefaultFadeWidth);

    public void FlushSignatureUploads()
    {
        // A missing buffer counts as work even when nothing is dirty. Without prototypes the marks
        // stay set for a later flush.
        if (_renderSignatures.Count == 0 || (_gpuSignatureBuffer is not null && _dirtySignatureProtos.Count == 0 && !_allSignaturesDirty))
            return;
        CachePrototypeBounds();
        UpdateGPUSignatureBuffer();
    }

    public GPUSignatureData PackSignatureData(int p)
    {
        if (GetPrototype(p) is not { } sig)
            return VacantSignature();
        // A bias of 2 halves the screen sizes, so a level meant for 0.5 lasts down to 0.25. No
        // group, or a bias of 0 or less, leaves them as they are.
        var shrink = sig.prototypeGroup is { lodBias: > 0 } biased ? 1 / biased.lodBias : 1;
        var density = sig.prototypeGroup?.density ?? 1;
        var (densityMode, densityParameters) = PackThinning(sig, shrink);
        var camera = _camera.LayoutOf(p);
        var shadow = _shadow.LayoutOf(p);
        var levels = LevelLayoutOf(p);
        // The distance may be kUseSceneShadowDistance, which is -1. Squared it would pass for a
        // real limit of 1, so the record gets 0 instead and a flag in flags1 tells the two cases
        // apart.
        var (extents, shadowDistance) = (_protoBoundsExtents[p], _prototypeMaxShadowDistance[p]);
        GetLODScreenSizes(sig, out var sizes0, out var sizes1);
        GetLODFadeWidths(sig, out var widths0, out var widths1);
        (sizes0, sizes1) = (sizes0 * shrink, sizes1 * shrink);
        return new()
        {
            boundsCenter = _protoBoundsCenter[p],
            shadowDistanceSq = shadowDistance > 0 ? shadowDistance * shadowDistance : 0,
            lodScreenSizes01 = PackHalf2(sizes0.X, sizes0.Y),
            lodScreenSizes23 = PackHalf2(sizes0.Z, sizes0.W),
            lodScreenSizes45 = PackHalf2(sizes1.X, sizes1.Y),
            lodScreenSizes67 = PackHalf2(sizes1.Z, sizes1.W),
            lodFadeWidths01 = PackHalf2(widths0.X, widths0.Y),
            lodFadeWidths23 = PackHalf2(widths0.Z, widths0.W),
            lodFadeWidths45 = PackHalf2(widths1.X, widths1.Y),
            lodFadeWidths67 = PackHalf2(widths1.Z, widths1.W),
            densMinFrac_fadeDur = PackScaledUNORM16(sig.densityMinFraction, 1, sig.lodFadeDuration, LongestFadeSeconds),
            boundsRadiusLodSize = PackHalf2UpLo(_protoBoundsRadius[p], _protoLodReferenceSize[p]),
            densParam1_densParam2 = densityParameters,
            fadeWidth_pad = PackHalf2(sig.densityFadeWidth, density == 0 ? -1 : density),
            boundsExtentsXY = PackHalf2Up(extents.X, extents.Y),
            boundsExtentZ_cylRadius = PackHalf2Up(extents.Z, _protoBoundsCylRadius[p]),
            cameraBucketOffset = (uint)camera.FirstBucket,
            shadowBucketOffset = (uint)shadow.FirstBucket,
            flipBucketOffset = (uint)camera.FlipOffset,
            shadowFlipBucketOffset = (uint)shadow.FlipOffset,
            flags0 = PackFlags0(
                sig.LODCount,
                _prototypeCrossfadeEnabled[p],
                _prototypeAnimatedCrossfade[p],
                densityMode,
                _prototypeShadowMaskCache[p],
                levels.PercentageFadeMask,
                FirstShadowLevelOf(sig),
                Math.Clamp(_prototypeMaxShadowCascade[p], 1, 4),
                Math.Clamp(MaxCrossfadeCascadeOf(sig), 0, 4)
            ),
            flags1 = PackFlags1(
                levels.CrossfadeCascades,
                Math.Max(1, levels.ShadowStride),
                ImproperShadowFrustumPadding(sig),
                shadowDistance == kUseSceneShadowDistance
            ),
        };
    }

    public void UpdateGPUSignatureBuffer()
    {
        var count = _renderSignatures.Count;
        // With a buffer but no prototypes left it goes on, so that a full upload can still
        // overwrite the old records.
        if (count == 0 && _gpuSignatureBuffer is null)
            return;
        if (_gpuSignatureBuffer is null || _gpuSignatureBuffer.Count < count)
        {
            _gpuSignatureBuffer?.Dispose();
            // Powers of two from 16 up keep reallocation rare: 17 prototypes get room for 32. The
            // buffer is not made smaller here.
            _gpuSignatureBuffer = new(Math.Max(16, (int)BitOperations.RoundUpToPowerOf2((uint)count)), Stride, "KelvaneIR_SignatureBuffer");
            // The new buffer has none of the old records, so the dirty ones alone would not do,
            // and bindings to the disposed buffer must be renewed.
            _allSignaturesDirty = true;
            _dirtyBufferBindings |= BufferBindingFlags.Signatures;
        }
        // The full upload writes the whole scratch array, so its length has to equal that of the
        // buffer.
        Array.Resize(ref _gpuSignatureScratch, _gpuSignatureBuffer.Count);
        // Without the scatter kernel even a single dirty record costs a full upload.
        if (_allSignaturesDirty || (_dirtySignatureProtos.Count > 0 && !_upload.ScatterWriteSignatures.Exists))
            UploadAllSignatures(_gpuSignatureBuffer);
        else
            ScatterDirtySignatures();
        _allSignaturesDirty = false;
        _dirtySignatureProtos.Clear();
    }

    /// <summary>
    /// Sends the first count entries of both staging arrays to the GPU, where the kernel copies
    /// each record to the index beside it. The count must not exceed kSigStagingCapacity, or taking
    /// the spans throws; 0 does nothing.
    /// </summary>
    public void FlushSignatureStaging(int count)
    {
        if (count < 1 || _gpuSignatureBuffer is null)
            return;
        _sigStagingGpuBuffer ??= new(kSigStagingCapacity, Stride, "KelvaneIR_SigStaging");
        _sigStagingIndexGpuBuffer ??= new(kSigStagingCapacity, sizeof(int), "KelvaneIR_SigStagingIdx");
        _sigStagingGpuBuffer.Write<GPUSignatureData>(0, _sigStagingData.AsSpan(0, count));
        _sigStagingIndexGpuBuffer.Write<int>(0, _sigStagingIndices.AsSpan(0, count));
        _upload
            .ScatterWriteSignatures.With("_SigStagingSrc", _sigStagingGpuBuffer)
            .With("_SigStagingIndices", _sigStagingIndexGpuBuffer)
            .With("_SigScatterDst", _gpuSignatureBuffer)
            .With("_SigScatterCount", count)
            .Run(count, kSigStagingCapacity);
    }

    private void UploadAllSignatures(GraphicsBuffer buffer)
    {
        // Runs to the end of the buffer, not of the prototypes, so that the spare places are
        // written too. RecordOf must therefore cope with indices past the last prototype.
        for (var p = 0; p < buffer.Count; p++)
            _gpuSignatureScratch[p] = RecordOf(p);
        buffer.Write<GPUSignatureData>(0, _gpuSignatureScratch);
    }

    private void ScatterDirtySignatures()
    {
        var staged = 0;
        foreach (var p in _dirtySignatureProtos)
        {
            // A marked index may lie outside the present list of prototypes; it is dropped.
            if (p < 0 || p >= _renderSignatures.Count)
                continue;
            _sigStagingData[staged] = _gpuSignatureScratch[p] = RecordOf(p);
            _sigStagingIndices[staged++] = p;
            // A full stage goes out at once and is filled again from the front: 130 dirty records
            // leave as 64, 64 and 2.
            if (staged < kSigStagingCapacity)
                continue;
            FlushSignatureStaging(staged);
            staged = 0;
        }
        FlushSignatureStaging(staged);
    }

    /// <summary>Until a prototype has buckets, its offsets of 0 would put its instances into those of another.</summary>
    private GPUSignatureData RecordOf(int p) => _camera.LayoutOf(p).BucketCount > 0 ? PackSignatureData(p) : VacantSignature();

    /// <summary>
    /// Mode 0 means no thinning; the enum's values are moved up by one to keep 0 free. The
    /// parameters are a start and an inverse span for raw distances, but a start and an end for
    /// screen sizes. Only the latter follow the LOD bias.
    /// </summary>
    private static (int Mode, uint Parameters) PackThinning(RenderSignature sig, float shrink)
    {
        const float shortestSpan = 0.001f;
        var mode = sig.enableDistanceDensity ? (int)sig.distanceDensityMode + 1 : 0;
        if (sig.distanceDensityMode == DistanceDensityMode.RawDistance)
        {
            // The lower limit keeps the inverse finite when the end is not beyond the start. From
            // 50 to 150 the span is 100 and 0.01 is packed.
            var span = float.MaxNumber(sig.densityEndDistance - sig.densityStartDistance, shortestSpan);
            return (mode, PackHalf2(sig.densityStartDistance, 1 / span));
        }
        var start = sig.densityStartScreenSize * shrink;
        var end = (sig.lodScreenSizes is [.., var last] ? last : 0) * shrink;
        // Screen sizes fall with distance, so the start must be the larger. They are compared as
        // halves because that is how they are stored: two floats that differ only slightly can
        // round to the same half, which would leave no span to thin over.
        return (PackHalf(start) > PackHalf(end) ? mode : 0, PackHalf2(start, end));
    }

    /// <summary>
    /// Entries past the eighth are dropped and absent ones get the given value: 0.6 and 0.3 with 0
    /// for missing give (0.6, 0.3, 0, 0) and (0, 0, 0, 0).
    /// </summary>
    private static (Vector4, Vector4) FirstEight(ReadOnlySpan<float> values, float missing)
    {
        Span<float> eight = stackalloc float[8];
        eight.Fill(missing);
        values[..Math.Min(values.Length, 8)].CopyTo(eight);
        return (new(eight), new(eight[4..]));
    }
}
