/*
 * Looks up the kernels of the upload program once, so that callers can bind and run them without
 * searching by name. Each field is independent: a name the program lacks gives a kernel whose
 * calls do nothing and whose Run returns false, while the others keep working.
 */
namespace Quarnby;

/// <summary>The kernels of the upload program.</summary>
internal sealed class UploadKernels(ComputeProgram? program)
{
    /// <summary>
    /// Stands in where there is no program, which spares callers a null check. They can still tell
    /// from Run that nothing was done.
    /// </summary>
    public static readonly UploadKernels None = new(null);

    /// <summary>
    /// Buffers are bound for one kernel, but numbers and vectors are set on the program that all
    /// these kernels share, so set them again before each run.
    /// </summary>
    public readonly Kernel UpdateFadeStatesPerInstance = new(program, "UpdateFadeStatesPerInstance");
    public readonly Kernel UpdateFadeStatesPerPrototype = new(program, "UpdateFadeStatesPerPrototype");
    public readonly Kernel CopyBufferRegion = new(program, "CopyBufferRegion");
    public readonly Kernel InitFadeStateTyped = new(program, "InitFadeStateTyped");
    public readonly Kernel CopyChunkRegion = new(program, "CopyChunkRegion");
    public readonly Kernel CopyFadeStateRegion = new(program, "CopyFadeStateRegion");
    public readonly Kernel ScatterWriteChunks = new(program, "ScatterWriteChunks");
    public readonly Kernel SettleMotionVectors = new(program, "SettleMotionVectors");
    public readonly Kernel ComputeMatricesFromTRSBatched = new(program, "ComputeMatricesFromTRSBatched");
    public readonly Kernel ScatterUploadInstances = new(program, "ScatterUploadInstances");
    public readonly Kernel ScatterUploadInts = new(program, "ScatterUploadInts");
    public readonly Kernel ScatterClearInstances = new(program, "ScatterClearInstances");
    public readonly Kernel ScatterInitFadeStates = new(program, "ScatterInitFadeStates");
    public readonly Kernel ScatterWriteSH = new(program, "ScatterWriteSH");
    public readonly Kernel TRSPatchInstances = new(program, "TRSPatchInstances");
    public readonly Kernel CopyInstanceBuffer = new(program, "CopyInstanceBuffer");
    public readonly Kernel ScatterWriteColors = new(program, "ScatterWriteColors");
    public readonly Kernel ScatterWriteSigOverrides = new(program, "ScatterWriteSigOverrides");
    public readonly Kernel ScatterWriteSignatures = new(program, "ScatterWriteSignatures");
    public readonly Kernel CopyRotScaleBuffer = new(program, "CopyRotScaleBuffer");
    public readonly Kernel ShiftAllInstances = new(program, "ShiftAllInstances");
    public readonly Kernel ShiftAllChunks = new(program, "ShiftAllChunks");
}
