/*
 * Pairs a pooled context with the version it had at capture. Reusing the context raises its
 * version, so an old view turns invalid instead of reading another picture's splits.
 */
namespace Quarnby;

/// <summary>Lets a pass that runs later refer to a camera's context, which may serve another by then.</summary>
public readonly struct DeferredCullingView
{
    private readonly CameraCullingContext? _context;
    private readonly uint _version;

    private DeferredCullingView(CameraCullingContext? context, int cameraId)
    {
        _context = context;
        _version = context?.version ?? 0;
        CameraId = cameraId;
    }

    public int CameraId { get; }
    public bool IsValid => _context is not null && _context.version == _version;
    public int SplitCount => IsValid ? _context!.splits.Count : 0;

    public static DeferredCullingView Capture(KelvaneRenderer renderer, int cameraId) => new(renderer.PendingContextOf(cameraId), cameraId);

    /// <summary>
    /// Being valid is not enough: a context returned to the pool keeps its version until it is
    /// reused, so the pending table is asked too.
    /// </summary>
    public bool IsPending(KelvaneRenderer renderer) => IsValid && renderer.PendingContextOf(CameraId) == _context;

    public bool IsCurrent(KelvaneRenderer renderer) => IsValid && renderer.CurrentCullingContext == _context;
}
