namespace Quarnby;

/// <summary>A window of a view's visibility buffer, and how many instances the kernels have put there.</summary>
public record struct DrawBucket(int bufferOffset, int instanceCount, int maxSlots)
{
    public const int Stride = 12;
}
