namespace Quarnby;

/// <summary>All that the kernels need of a camera, from its culling call until they run. Pooled.</summary>
public sealed class CameraCullingContext
{
    /// <summary>Grows each time it serves another picture.</summary>
    public uint version;
    public LodView lod;
    public float perCameraLodBias;
    public KelvaneHZBBridge.HZBCameraData hzbView;
    public KelvaneRenderer.CameraHZBState? hzbState;
    public bool useHZB;
    public ViewFadeState? fadeState;
    public bool shouldDispatchFade;
    public bool shouldSnap;

    /// <summary>Shows every instance at its level, and leaves the fades of the running game as they are.</summary>
    public bool isSinglePicture;

    /// <summary>Those that the view lacks are zero, which everything passes.</summary>
    public readonly Vector4[] frustumPlanes = new Vector4[6];
    public readonly List<DeferredCullContext> splits = [];
    public readonly List<ShadowViewContext> shadowViews = [];

    /// <summary>The pyramid of the picture before, when there is one to test against.</summary>
    public KelvaneRenderer.CameraHZBState? PreviousPyramid =>
        useHZB && hzbState is { hzbValid: true, prevDataValid: true, hzbAtlas: not null } ? hzbState : null;

    /// <summary>By how many of the pyramid's pixels a thing at one metre has moved since that picture.</summary>
    public float TranslationScale(KelvaneRenderer.CameraHZBState pyramid)
    {
        var moved = (hzbView.viewOriginWorldSpace - pyramid.prevView.viewOriginWorldSpace).AsVector3().Length();
        return moved > 0.001f && lod.cameraHalfFOV > 0 ? moved * pyramid.topMipHeight / (2 * lod.cameraHalfFOV) : 0;
    }
}
