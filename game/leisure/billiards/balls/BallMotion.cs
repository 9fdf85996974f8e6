namespace Quarnby;

public enum BallMotion : byte
{
    Stationary,

    /// <summary>The point that touches the cloth slips over it.</summary>
    Sliding,
    Rolling,

    /// <summary>On the spot, about the upright axis.</summary>
    Spinning,
    Airborne,
}
