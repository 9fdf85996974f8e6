namespace Quarnby;

/// <summary>Builds the camera's depth pyramid from what is drawn so far.</summary>
public sealed class KelvaneHZBBuildPass() : KelvanePass(PassPoint.AfterOwnSolids)
{
    protected override void Run(KelvaneRenderer renderer, Camera camera, GraphicsPicture depth)
    {
        if (!renderer.IsGPUOcclusionEnabled)
            return;
        renderer.EnsureHZBAtlas(camera, depth.Width, depth.Height);
        KelvaneRenderGraphPasses.RecordHZBBuildPass(renderer, View, "KelvaneIR HZB Build Compute Dispatches", depth);
    }
}
