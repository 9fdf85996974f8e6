namespace Quarnby;

/// <summary>How the camera follows from behind: each angle by itself, or the whole direction at once.</summary>
public enum TPSMode
{
    TPS1,
    TPS2,
}
