namespace Quarnby;

public sealed class OfflineRigReport
{
    public string rigId = "";
    public string rigName = "";
    public int barrels;
    public int income;

    /// <summary>Units that went into the rig's tank.</summary>
    public int tankAdded;

    /// <summary>The tank was filled to the brim.</summary>
    public bool wasCapped;
    public RigOfflineStatus status;

    /// <summary>Also tells why a stopped rig had stopped.</summary>
    public RigStatus leftAs;

    /// <summary>It earned nothing for want of fuel or of a repair.</summary>
    public bool WasNeglected => status != RigOfflineStatus.Ok && leftAs is (RigStatus.Broken or RigStatus.NoFuel);
}
