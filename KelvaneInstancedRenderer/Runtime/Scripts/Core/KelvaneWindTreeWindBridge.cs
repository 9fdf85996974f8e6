namespace Quarnby;

/// <summary>The engine has one wind for all trees. It fills the first vector; the others stay 0.</summary>
public static class KelvaneWindTreeWindBridge
{
    public const int kVectors = 16;

    /// <summary>The wind's velocity, and its speed in w.</summary>
    public static void ComputeWindParams(Span<Vector4> into)
    {
        var wind = Daylight.Wind;
        into[0] = new(wind.X, 0, wind.Y, wind.Length());
    }
}
