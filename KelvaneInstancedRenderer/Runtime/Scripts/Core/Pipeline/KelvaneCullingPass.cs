namespace Quarnby;

/// <summary>Runs the kernels of a camera and of its lights, before anything is drawn.</summary>
public sealed class KelvaneCullingPass(string passName) : KelvanePass(PassPoint.BeforeShadows)
{
    protected override void Run(KelvaneRenderer renderer, Camera camera, GraphicsPicture depth) =>
        KelvaneRenderGraphPasses.RecordDeferredCullingPass(renderer, View, passName);
}
