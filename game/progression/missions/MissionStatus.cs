namespace Quarnby;

public enum MissionStatus
{
    Locked = 0,
    Active = 1,

    /// <summary>The reward waits.</summary>
    Completed = 2,
    Claimed = 3,
}
