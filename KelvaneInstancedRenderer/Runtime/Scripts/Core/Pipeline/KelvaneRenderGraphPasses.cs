namespace Quarnby;

/// <summary>The renderer's work between a camera's passes. Each does nothing when the view's context has gone on to serve another.</summary>
public static class KelvaneRenderGraphPasses
{
    public static void RecordDeferredCullingPass(KelvaneRenderer renderer, DeferredCullingView view, string passName)
    {
        if (!view.IsPending(renderer) || view.SplitCount == 0)
            return;
        renderer.ExecuteDeferredCulling(view.CameraId);
        PassClock.Lap(passName);
    }

    public static void RecordHZBBuildPass(KelvaneRenderer renderer, DeferredCullingView view, string passName, GraphicsPicture depth)
    {
        if (!view.IsCurrent(renderer))
            return;
        renderer.ExecuteHZBBuild(depth);
        PassClock.Lap(passName);
    }

    public static void RecordHZBCullPass(KelvaneRenderer renderer, DeferredCullingView view, string passName)
    {
        if (!view.IsCurrent(renderer))
            return;
        renderer.ExecuteDeferredCullingPhase1();
        PassClock.Lap(passName);
    }
}
