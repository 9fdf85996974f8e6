namespace Quarnby;

/// <summary>Where each slot stands between two levels, for one camera. It is kept from frame to frame.</summary>
public sealed class ViewFadeState(GraphicsBuffer buffer) : IDisposable
{
    public const int Stride = 8;

    public GraphicsBuffer FadeStateBuffer = buffer;
    public uint lastSeenFrame;
    public uint lastFadeUpdateFrame;

    /// <summary>The next update takes every slot straight to its level.</summary>
    public bool snapRequested = true;
    public Vector3 lastEye;

    public static float DeltaTime => Time.RealDelta;

    public void Dispose() => FadeStateBuffer.Dispose();
}
