/*
 * Binds the buffers and numbers for the kernels of the upload program and starts them. Most
 * methods here follow one pattern: they chain arguments by name onto a kernel of _upload and end
 * in Run with the number of work items, which is not always the number of instances. Offsets into
 * the matrix buffer depend on the total number of slots, so that number goes along with many of
 * the calls. The source buffers must be filled before a method is called; only the two that take a
 * span of slots send it themselves, through one shared buffer.
 */
namespace Quarnby;

// What each kernel of the upload program is given.
public sealed partial class KelvaneRenderer
{
    /// <summary>
    /// The most thread groups that one dimension of a dispatch accepts.
    /// </summary>
    internal const int kDispatchMaxX = 65535;
    internal const int kThreadsInstances = 256;
    internal const int kThreadsChunks = 64;
    private const int kGPUInstanceDataStride = 4;
    private const int kGPUInstanceRotScaleStride = 40;
    private const int kGPUChunkStride = 40;
    private const string kMatrixBufferName = "KelvaneIR_matrixBuffer";

    // The matrix kernel either keeps a slot's previous matrix, or begins the slot anew: no motion, no colour.
    private const int kPrevMPreserve = 0;
    private const int kPrevMInit = 1;

    private UploadKernels _upload = UploadKernels.None;

    /// <summary>−1 when there is no such program or kernel.</summary>
    public static int FindKernelSafe(ComputeProgram? program, string name) => program?.FindKernel(name) ?? -1;

    /// <summary>More groups than one dimension takes go on in the second.</summary>
    public static void DispatchSafe(ComputeProgram program, int kernel, int groupCount)
    {
        // 65535 groups run as 65535 × 1, but 65536 run as 65535 × 2, far more than asked for. A
        // kernel therefore has to compare its index with the count it is given. Zero or fewer
        // groups start nothing.
        if (groupCount > 0)
            program.Dispatch(kernel, Math.Min(groupCount, kDispatchMaxX), ((groupCount - 1) / kDispatchMaxX) + 1);
    }

    /// <summary>
    /// Takes byte offsets on both sides, because the regions of the matrix buffer begin elsewhere
    /// once the number of slots changes.
    /// </summary>
    public void DispatchCopyBufferRegion(GraphicsBuffer src, int srcOffsetBytes, GraphicsBuffer dst, int dstOffsetBytes, int sizeBytes)
    {
        // Whole blocks of four words come first, then single words: 52 bytes are 13 words, so 3
        // blocks and 1 word, 4 work items in all. A size that is no multiple of 4 loses its last
        // bytes.
        var (blocks, tailWords) = Math.DivRem(sizeBytes / 4, 4);
        _upload
            .CopyBufferRegion.With("_CopySrc", src)
            .With("_CopyDst", dst)
            .With("_CopySrcOffsetBytes", srcOffsetBytes)
            .With("_CopyDstOffsetBytes", dstOffsetBytes)
            .With("_CopyCountUint4", blocks)
            .With("_CopyTailUints", tailWords)
            .Run(blocks + tailWords);
    }

    /// <summary>
    /// One work item per vector, not per instance. Unlike the colour offset, the region's offset is
    /// in bytes and comes from the caller.
    /// </summary>
    public void DispatchScatterSH(GraphicsBuffer shSrc, GraphicsBuffer slotSrc, int instanceCount, int regionOffsetBytes) =>
        _upload
            .ScatterWriteSH.With("_SHScatterSrc", shSrc)
            .With("_SHScatterSlots", slotSrc)
            .With("_CopyDst", _matrixBuffer)
            .With("_SHScatterCount", instanceCount)
            .With("_SHRegionOffsetBytes", regionOffsetBytes)
            .With("_TRSTotalSlots", TotalSlots)
            .Run(instanceCount * KelvaneJobHelpers.kSHVectors);

    /// <summary>
    /// The two sources run in parallel: entry i of the staged data belongs to slot number i of the
    /// list. This fills the instance and rotation-scale buffers but not the matrices, which are
    /// computed in a separate dispatch.
    /// </summary>
    private void GPUScatterUploadInstances(GraphicsBuffer stagedSrc, GraphicsBuffer slots, int count) =>
        _upload
            .ScatterUploadInstances.With("_ScatterDst", slots)
            .With("_UploadStagedSrc", stagedSrc)
            .With("_UploadInstanceDst", _instanceBuffer)
            .With("_UploadRotScaleDst", _instanceRotScaleBuffer)
            .With("_ScatterCount", count)
            .With("_TRSTotalSlots", TotalSlots)
            .Run(count);

    /// <summary>
    /// Reads the rotation-scale buffer, so uploads for these slots must be dispatched first. The
    /// mode is kPrevMPreserve or kPrevMInit and holds for the whole batch, so slots of both kinds
    /// need two calls. The answer is that of Run.
    /// </summary>
    private bool GPUComputeMatricesFromBuffer(GraphicsBuffer slotBuffer, int count, int prevMMode) =>
        _upload
            .ComputeMatricesFromTRSBatched.With("_InstanceRotScale", _instanceRotScaleBuffer)
            .With("_CopyDst", _matrixBuffer)
            .With("_SettleSlotIndices", slotBuffer)
            .With("_TRSBatchCount", count)
            .With("_TRSTotalSlots", TotalSlots)
            .With("_TRSPrevMMode", prevMMode)
            .With("_ColorEnabled", PerInstanceColorEnabled ? 1 : 0)
            .With("_ColorRegionOffsetUint", ColorRegionByteOffset / 4)
            .Run(count);

    /// <summary>
    /// An empty list answers false and sends nothing. The index buffer is shared with
    /// GPUSettleMotionVectors and is overwritten from its start, so a list must be dispatched
    /// before the next one is sent.
    /// </summary>
    private bool GPUComputeMatricesFromTRSBatched(ReadOnlySpan<int> slots, int prevMMode) =>
        !slots.IsEmpty && GPUComputeMatricesFromBuffer(_settleIndexBuffer.Send(slots), slots.Length, prevMMode);

    private void GPUSettleMotionVectors(ReadOnlySpan<int> slots)
    {
        if (slots.IsEmpty)
            return;
        // The region of previous matrices comes third, after two of 48 bytes per slot: with 1000
        // slots it begins at byte 96000.
        _upload
            .SettleMotionVectors.With("_CopyDst", _matrixBuffer)
            .With("_SettleSlotIndices", _settleIndexBuffer.Send(slots))
            .With("_SettleCount", slots.Length)
            .With("_TRSTotalSlots", TotalSlots)
            .With("_SettlePrevMBaseBytes", _matrixLayout.PreviousObjectToWorld)
            .Run(slots.Length);
    }

    /// <summary>
    /// Binds the matrix buffer beside the two instance buffers, so a patch reaches the stored
    /// transform and its matrices in one dispatch. No list of slots goes along; the patch entries
    /// have to name their own.
    /// </summary>
    private void GPUTRSPatchInstances(GraphicsBuffer patchSrc, int count) =>
        _upload
            .TRSPatchInstances.With("_TRSPatchSrc", patchSrc)
            .With("_UploadInstanceDst", _instanceBuffer)
            .With("_UploadRotScaleDst", _instanceRotScaleBuffer)
            .With("_CopyDst", _matrixBuffer)
            .With("_TRSPatchCount", count)
            .With("_TRSTotalSlots", TotalSlots)
            .Run(count);

    /// <summary>
    /// The count is of slot sets, each spanning up to one pool, so 3 sets make 48 work items.
    /// </summary>
    private void GPUScatterClearInstances(GraphicsBuffer slotSets, int count) =>
        _upload
            .ScatterClearInstances.With("_SlotSetCmds", slotSets)
            .With("_ClearInstanceDst", _instanceBuffer)
            .With("_ClearRotScaleDst", _instanceRotScaleBuffer)
            .With("_SlotSetCount", count)
            .With("_TRSTotalSlots", TotalSlots)
            .Run(count * kPoolSize);

    /// <summary>
    /// Takes the same slot sets as the clear. The capacity it passes is the number of slots, so the
    /// fade buffer must have an entry for each of them.
    /// </summary>
    private void GPUScatterInitFadeStates(GraphicsBuffer slotSets, int count, GraphicsBuffer fadeDst) =>
        _upload
            .ScatterInitFadeStates.With("_SlotSetCmds", slotSets)
            .With("_InitFadeDst", fadeDst)
            .With("_SlotSetCount", count)
            .With("_InitFadeDstCapacity", TotalSlots)
            .Run(count * kPoolSize);

    /// <summary>
    /// Value i of the source goes with index i, so both buffers need at least count entries. The
    /// target may be null and is passed on untested.
    /// </summary>
    private void GPUScatterUploadInts(GraphicsBuffer src, GraphicsBuffer indices, GraphicsBuffer? dst, int count) =>
        _upload
            .ScatterUploadInts.With("_IntScatterDst", indices)
            .With("_UploadIntSrc", src)
            .With("_UploadIntDst", dst)
            .With("_IntScatterCount", count)
            .Run(count);

    private void GPUScatterWriteChunks(GraphicsBuffer stagingSrc, GraphicsBuffer indices, int count) =>
        _upload
            .ScatterWriteChunks.With("_ChunkStagingSrc", stagingSrc)
            .With("_ChunkStagingIndices", indices)
            .With("_ChunkScatterDst", _chunkBuffer)
            .With("_ChunkScatterCount", count)
            .Run(count);

    /// <summary>
    /// The offset is turned from bytes into words. MatrixLayout gives the colours no room when they
    /// are switched off, so this is for use while they are on.
    /// </summary>
    private void GPUScatterWriteColors(GraphicsBuffer colorSrc, int count) =>
        _upload
            .ScatterWriteColors.With("_ColorStagingSrc", colorSrc)
            .With("_CopyDst", _matrixBuffer)
            .With("_ColorScatterCount", count)
            .With("_ColorRegionOffsetUint", ColorRegionByteOffset / 4)
            .With("_TRSTotalSlots", TotalSlots)
            .Run(count);

    /// <summary>
    /// Touches the instance buffer alone. A hidden instance, staged with −1, thus keeps its
    /// transform and needs no new upload when it is shown again.
    /// </summary>
    private void GPUScatterWriteSigOverrides(GraphicsBuffer src, int count) =>
        _upload
            .ScatterWriteSigOverrides.With("_SigOverrideSrc", src)
            .With("_UploadInstanceDst", _instanceBuffer)
            .With("_SigOverrideCount", count)
            .Run(count);

    /// <summary>
    /// Moves everything by one offset. Vacant slots are shifted as well, which spares a list of the
    /// occupied ones.
    /// </summary>
    private void GPUShiftAll(Vector3 offset)
    {
        _upload
            .ShiftAllInstances.With("_UploadRotScaleDst", _instanceRotScaleBuffer)
            .With("_CopyDst", _matrixBuffer)
            .With("_ShiftOffset", offset.AsVector4())
            .With("_ShiftCount", TotalSlots)
            .With("_ShiftTotalSlots", TotalSlots)
            .Run(TotalSlots);
        // The chunks must move by the same offset as their instances, or their boxes would stay
        // behind. The pass ends at the high-water mark instead of covering the buffer's full
        // capacity.
        _upload
            .ShiftAllChunks.With("_ChunkScatterDst", _chunkBuffer)
            .With("_ShiftOffset", offset.AsVector4())
            .With("_ShiftCount", _chunkHighWaterMark)
            .Run(_chunkHighWaterMark, kThreadsChunks);
    }

    /// <summary>
    /// The offset lets a caller begin part of a buffer anew and leave the entries before it alone.
    /// </summary>
    private void GPUInitFadeStateTyped(GraphicsBuffer dst, int dstOffset, int count) =>
        _upload.InitFadeStateTyped.With("_InitFadeDst", dst).With("_InitFadeDstOffset", dstOffset).With("_InitFadeCount", count).Run(count);

    private void GPUCopyChunkRegion(GraphicsBuffer src, GraphicsBuffer dst, int count) =>
        DispatchTypedCopy(_upload.CopyChunkRegion.With("_CopyChunkSrc", src).With("_CopyChunkDst", dst), count);

    private void GPUCopyInstanceBuffer(GraphicsBuffer src, GraphicsBuffer dst, int count) =>
        DispatchTypedCopy(_upload.CopyInstanceBuffer.With("_CopyInstanceSrc", src).With("_CopyInstanceDst", dst), count);

    private void GPUCopyRotScaleBuffer(GraphicsBuffer src, GraphicsBuffer dst, int count) =>
        DispatchTypedCopy(_upload.CopyRotScaleBuffer.With("_CopyRotScaleSrc", src).With("_CopyRotScaleDst", dst), count);

    private void GPUCopyFadeStateRegion(GraphicsBuffer src, GraphicsBuffer dst, int count) =>
        DispatchTypedCopy(_upload.CopyFadeStateRegion.With("_CopyFadeSrc", src).With("_CopyFadeDst", dst), count);

    /// <summary>
    /// Both offsets are zero, so entries keep their index and slots stay valid in the new buffer.
    /// Source and target must each hold count entries, and the caller has to bind them before
    /// handing over the kernel.
    /// </summary>
    private static void DispatchTypedCopy(Kernel copy, int count) =>
        copy.With("_UploadSrcOffset", 0).With("_UploadDstOffset", 0).With("_UploadCount", count).Run(count);
}
