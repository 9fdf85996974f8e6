namespace Quarnby;

public enum GraphicsQuality
{
    Low,
    Medium,
    High,
}
