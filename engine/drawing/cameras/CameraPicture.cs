namespace Quarnby.Engine;

/// <summary>A picture that a camera draws into, to be shown elsewhere.</summary>
public sealed class CameraPicture(int width, int height)
{
    public int Width { get; } = width;
    public int Height { get; } = height;
    internal GpuTarget? Target { get; set; }
}
