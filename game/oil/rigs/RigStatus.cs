namespace Quarnby;

/// <summary>What a rig does, or why it does nothing.</summary>
public enum RigStatus
{
    Broken = 0,
    NoFuel = 1,
    PadFull = 2,
    Running = 3,
    Stopped = 4,
}
