/*
 * Turns time away into barrels, money and tank oil. CaptureOfflineSnapshot freezes status,
 * condition and speed, and CalculateOfflineIncome multiplies them out with the balance factors. A
 * snapshot captured earlier can be passed in, while the tank's level and free room are read from
 * the live rig. Of the rig's own state, only TankAmount is changed here.
 */
namespace Quarnby;

// What the rig earns while the game is closed.
public sealed partial class OilRigController
{
    private const float UsualSecondsPerBarrel = 20,
        LeastSecondsPerBarrel = 0.01f;

    /// <summary>The rig as it was left.</summary>
    public readonly record struct OfflineRigSnapshot(RigOfflineStatus status, float conditionFactor, float secondsPerBarrel);

    public OfflineRigSnapshot CaptureOfflineSnapshot()
    {
        // The order decides: a rig that is switched off counts as Inactive even if it is also
        // broken or empty.
        var status =
            !IsRunning ? RigOfflineStatus.Inactive
            : !HasFuelForCycle ? RigOfflineStatus.NoFuel
            : currentCondition <= 0 ? RigOfflineStatus.Broken
            : RigOfflineStatus.Ok;
        if (status != RigOfflineStatus.Ok)
            return new(status, 0, UsualSecondsPerBarrel);
        // An entry below 0.01 is replaced by 20 seconds. Richer ground shortens the time: 20
        // seconds at a deposit factor of 2 become 10.
        var seconds = speedSecondsPerBarrel.Length > 0 ? AtLeastUsual(speedSecondsPerBarrel[SpeedLevelIndex]) : UsualSecondsPerBarrel;
        return new(status, maxCondition > 0.01f ? ConditionNormalized : 1, seconds / FactorOr1(_depositSpeedMultiplier));
    }

    public OfflineRigReport CalculateOfflineIncome(long elapsedSeconds, float oilPricePerBarrel) =>
        CalculateOfflineIncome(elapsedSeconds, oilPricePerBarrel, CaptureOfflineSnapshot());

    /// <param name="fillsTank">Only for the report that is paid out: the tank would else be filled again for each look at it.</param>
    public OfflineRigReport CalculateOfflineIncome(
        long elapsedSeconds,
        float oilPricePerBarrel,
        OfflineRigSnapshot snapshot,
        bool fillsTank = true
    )
    {
        var report = new OfflineRigReport
        {
            rigId = Get<OilRigIdentity>()?.RigId ?? Node.Name,
            rigName = Node.Name,
            status = snapshot.status,
            leftAs = Status,
        };
        if (snapshot.status != RigOfflineStatus.Ok)
            return report;
        var balance = GameBalanceConfig.Instance;
        var cycles = elapsedSeconds / AtLeastUsual(snapshot.secondsPerBarrel);
        // At 20 seconds a barrel, 3600 seconds are 180 cycles; efficiency 0.5 and condition 0.5
        // leave 45 barrels. Part barrels are dropped, and negative time gives 0.
        report.barrels = (int)Math.Max(0, MathF.Floor(balance.oilOfflineEfficiency * cycles * Maths.Clamp01(snapshot.conditionFactor)));
        report.income = Maths.Round(balance.oilOfflineMoneyMultiplier * report.barrels * oilPricePerBarrel);
        if (report.barrels == 0 || !TankBuilt)
            return report;
        var free = Math.Max(0, TankCapacity - TankAmount);
        report.tankAdded = Math.Min(report.barrels, free);
        // An exact fit counts as capped too, such as 5 barrels into 5 free places.
        report.wasCapped = free > 0 && report.tankAdded >= free;
        if (fillsTank)
            TankAmount += report.tankAdded;
        return report;
    }

    private static float AtLeastUsual(float seconds) => seconds < LeastSecondsPerBarrel ? UsualSecondsPerBarrel : seconds;
}
