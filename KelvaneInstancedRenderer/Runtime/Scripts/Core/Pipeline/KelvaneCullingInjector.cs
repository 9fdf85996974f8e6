/*
 * Joins the engine's camera events to the renderer's deferred culling. When a camera begins to
 * draw, its culling is requested and it is noted in s_PendingPasses; when the renderer reports
 * that culling as cached, the note is taken out and the passes are enqueued. Without occlusion
 * that is one culling pass, otherwise a first culling and a pyramid build, with a second culling
 * if the retest is active. The end of drawing removes what is left.
 */
namespace Quarnby;

/// <summary>Puts the renderer's kernels between the passes of each camera that has instances to draw.</summary>
public static class KelvaneCullingInjector
{
    private static readonly KelvaneCullingPass s_CullingPass = new("KelvaneIR Camera Compute Dispatches");
    private static readonly KelvaneCullingPass s_Pass0 = new("KelvaneIR Camera Compute Dispatches (Pass 0)");
    private static readonly KelvaneHZBBuildPass s_HZBBuild = new();
    private static readonly KelvaneHZBCullPass s_HZBCull = new();

    /// <summary>Cameras that have begun to draw and weren't culled yet, by view id.</summary>
    private static readonly Dictionary<int, PendingPassInfo> s_PendingPasses = [];

    private readonly record struct PendingPassInfo(Camera camera, bool useHZB);

    /// <summary>
    /// With a shadow distance of 150 and a reach of 80 this gives 80. A result nearer than the near
    /// plane gives 0.
    /// </summary>
    public static float GetSceneShadowDistance(Camera camera) =>
        MathF.Min(GraphicsSettings.ShadowDistance, camera.Reach) is var distance && distance >= camera.Near ? distance : 0;

    [AtStart(StartStage.Earliest)]
    private static void Init()
    {
        s_PendingPasses.Clear();
        Camera.Drawing.Join(OnBeginCameraRendering);
        Camera.Drawn.Join(OnEndCameraRendering);
        // The engine has forgotten the last game's subscribers; the renderer hasn't.
        KelvaneRenderer.OnDeferredCullingCached.Leave(OnDeferredCullingCached);
        KelvaneRenderer.OnDeferredCullingCached.Join(OnDeferredCullingCached);
        KelvaneRenderer.SceneShadowDistanceProvider = GetSceneShadowDistance;
    }

    private static void OnBeginCameraRendering(Camera camera)
    {
        // Goes through Existing, so that a camera that draws never brings a renderer into being.
        if (KelvaneRenderer.Existing is not { IsInitialized: true } renderer || KelvaneCameraSettings.IsExcluded(camera))
            return;
        var useHZB = renderer.IsGPUOcclusionEnabled && !camera.DrawsSinglePicture;
        renderer.EnqueueDeferredCulling(camera.ViewId, useHZB);
        // The retest needs depth from this very picture, so the camera's own solids have to be
        // drawn before the pyramid is built.
        if (useHZB && renderer.HZBRetestActive)
            camera.DrawOwnSolidsFirst();
        s_PendingPasses[camera.ViewId] = new(camera, useHZB);
    }

    private static void OnDeferredCullingCached(int cameraId)
    {
        // Taking the note out means that a second report for the same drawing enqueues nothing.
        // Cameras passed over at the beginning have no note.
        if (!s_PendingPasses.Remove(cameraId, out var pending) || KelvaneRenderer.Existing is not { } renderer)
            return;
        var (camera, view) = (pending.camera, DeferredCullingView.Capture(renderer, cameraId));
        if (!pending.useHZB)
        {
            s_CullingPass.EnqueueFor(camera, view);
            return;
        }
        s_Pass0.EnqueueFor(camera, view);
        // The build pass is one object shared by all cameras, so its place is set anew before each
        // use.
        s_HZBBuild.Point = renderer.HZBRetestActive ? PassPoint.AfterOwnSolids : PassPoint.AfterSolids;
        s_HZBBuild.EnqueueFor(camera, view);
        if (renderer.HZBRetestActive)
            s_HZBCull.EnqueueFor(camera, view);
    }

    /// <summary>
    /// A note left behind would let a later report enqueue passes for a drawing that is over.
    /// </summary>
    private static void OnEndCameraRendering(Camera camera) => s_PendingPasses.Remove(camera.ViewId);
}
