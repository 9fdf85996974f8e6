namespace Quarnby.Engine;

/// <summary>Work that is put between the passes of one picture with <see cref="Camera.Enqueue"/>.</summary>
public abstract class CameraPass(PassPoint point)
{
    public PassPoint Point { get; set; } = point;

    /// <summary>The depth has the size that the world is drawn in. Before the shadows it still holds an earlier picture.</summary>
    public abstract void Run(Camera camera, GraphicsPicture depth);
}
