namespace Quarnby;

/// <summary>A pass of the renderer, for the view that it was last enqueued with.</summary>
public abstract class KelvanePass(PassPoint point) : CameraPass(point)
{
    protected DeferredCullingView View { get; private set; }

    public void EnqueueFor(Camera camera, DeferredCullingView view)
    {
        View = view;
        camera.Enqueue(this);
    }

    public sealed override void Run(Camera camera, GraphicsPicture depth)
    {
        if (KelvaneRenderer.Existing is { } renderer)
            Run(renderer, camera, depth);
    }

    protected abstract void Run(KelvaneRenderer renderer, Camera camera, GraphicsPicture depth);
}
