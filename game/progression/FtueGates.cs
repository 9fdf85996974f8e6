namespace Quarnby;

/// <summary>What the first-time guide holds back until its core steps are done.</summary>
[Pending]
public static class FtueGates
{
    public static bool SuppressOilBoom => false;

    /// <summary>Seconds for a barrel of the rig that the guide shows; below 0 for the usual time.</summary>
    public static float RigProductionIntervalOverride(OilRigController rig) => -1;
}
