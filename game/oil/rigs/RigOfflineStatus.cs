namespace Quarnby;

/// <summary>Why a rig earned something while the game was closed, or why not.</summary>
public enum RigOfflineStatus
{
    Ok = 0,
    NoFuel = 1,
    Broken = 2,
    Inactive = 3,
    BarrelCap = 4,
}
