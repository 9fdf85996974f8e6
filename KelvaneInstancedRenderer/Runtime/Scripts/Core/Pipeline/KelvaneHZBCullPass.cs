namespace Quarnby;

/// <summary>Culls the camera's instances again, against the pyramid that was just built.</summary>
public sealed class KelvaneHZBCullPass() : KelvanePass(PassPoint.AfterOwnSolids)
{
    protected override void Run(KelvaneRenderer renderer, Camera camera, GraphicsPicture depth)
    {
        if (renderer.IsGPUOcclusionEnabled)
            KelvaneRenderGraphPasses.RecordHZBCullPass(renderer, View, "KelvaneIR HZB Retest Compute Dispatches");
    }
}
