/*
 * Services player-owned rigs for free and adds up in a Result what was done and what it would have
 * cost. ServiceOne hands a single rig to ServiceRig without a budget. ServiceAll first gathers the
 * needy rigs, sorts them by urgency and serves them in turn until a limit on rigs or money stops
 * it. With apply false, the same path only fills the Result, so a plan and a real run share their
 * arithmetic. The Result is added to rather than reset, so call Clear before using it again.
 */
using static Quarnby.AnalyticsParam;

namespace Quarnby;

/// <summary>Repairs and refuels rigs for a video: one in full, or the neediest of all as far as one video reaches.</summary>
public static partial class RigServiceAdOffer
{
    public const string LiveOpsKey = "rig_service_on";
    public const string LiveOpsMaxRigsKey = "rig_service_all_max_rigs";
    public const string LiveOpsMaxMoneyKey = "rig_service_all_max_money";
    public const string SourceRigPanel = "rig_panel";
    public const string SourceOffice = "office";
    public const string AnalyticsEvent = "rig_service";
    /// <summary>
    /// A smaller gap counts as a full tank: with 100 litres of room, 99.6 needs nothing, while 99.5
    /// does.
    /// </summary>
    public const float FullTankToleranceLiters = 0.5f;
    /// <summary>
    /// Bit flags, so that GetNeed can join them with | and LitersToServe can test for fuel alone
    /// with &amp;.
    /// </summary>
    public const int NeedNone = 0,
        NeedRepair = 1,
        NeedFuel = 2,
        NeedBoth = NeedRepair | NeedFuel;

    /// <summary>What one video did, or would do.</summary>
    public sealed class Result
    {
        public int rigs,
            repaired,
            liters;

        /// <summary>What it would have cost.</summary>
        public int value;

        /// <summary>Of the serviced rigs, those that stood still for want of it.</summary>
        public int stalled;
        /// <summary>
        /// Counted by ServiceAll before any limit applies, so it can exceed rigs. ServiceOne leaves
        /// it as it was.
        /// </summary>
        public int needy;

        /// <summary>A limit ended it before every needy rig was done.</summary>
        public bool capped;

        /// <summary>
        /// ServiceAll counts rigs and value against its limits, so figures left from an earlier run
        /// would use up part of the next one's allowance.
        /// </summary>
        public void Clear()
        {
            rigs = repaired = liters = value = stalled = needy = 0;
            capped = false;
        }
    }

    /// <summary>Repair and fuel; otherwise a video only repairs.</summary>
    public static bool ServiceEnabled => IsOffered(RewardedPointId.RigService);
    public static bool ServiceAllEnabled => IsOffered(RewardedPointId.RigServiceAll);
    public static int MaxRigs => LiveOps.GetInt(LiveOpsMaxRigsKey, GameBalanceConfig.Instance.rigServiceAllMaxRigs, 1, 50);

    /// <summary>0: no limit.</summary>
    public static int MaxMoney => LiveOps.GetInt(LiveOpsMaxMoneyKey, GameBalanceConfig.Instance.rigServiceAllMaxMoney, 0, 1_000_000);

    /// <summary>What a barrel takes before class, talents and diesel. <see cref="OilRigController.HasFuelForCycle"/> asks the rig itself.</summary>
    public static float StallFuelLiters => Math.Max(0.01f, GameBalanceConfig.Instance.rigFuelPerCycle);

    public static bool IsOwnRig(OilRigController? rig) => rig.Live is { IsPlayerOwned: true };

    public static int GetNeed(OilRigController? rig)
    {
        if (rig.Live is not { } found)
            return NeedNone;
        var need = found.NeedsRepair ? NeedRepair : NeedNone;
        // Repair and fuel are judged apart, so a rig that lacks both yields NeedBoth.
        return FuelNeedLiters(found) >= FullTankToleranceLiters ? need | NeedFuel : need;
    }

    public static float FuelNeedLiters(OilRigController rig) => Math.Max(0, rig.MaxFuel - rig.CurrentFuel);

    public static int EstimateValue(OilRigController rig) => RepairCost(rig) + FuelCost(LitersToServe(rig));

    /// <summary>
    /// The budget is int.MaxValue, so money doesn't cut the service short. The ownership check
    /// comes first and also keeps a null from reaching ServiceRig.
    /// </summary>
    public static bool ServiceOne(OilRigController? rig, Result result) =>
        IsOwnRig(rig) && ServiceRig(rig!, int.MaxValue, apply: true, result, out _);

    /// <param name="buffer">Room to work in; it is left empty.</param>
    /// <param name="apply">False only plans.</param>
    public static void ServiceAll(IReadOnlyList<OilRigController> rigs, List<OilRigController> buffer, bool apply, Result result)
    {
        buffer.Clear();
        try
        {
            // Rigs are copied out because sorting must not disturb the caller's read-only list,
            // and because needy has to be known before the first one is served.
            for (var i = 0; i < rigs.Count; i++)
                if (IsOwnRig(rigs[i]) && GetNeed(rigs[i]) != NeedNone)
                    buffer.Add(rigs[i]);
            buffer.Sort(static (a, b) => Urgency(a).CompareTo(Urgency(b)));
            result.needy = buffer.Count;
            // Zero means no limit, so it becomes int.MaxValue; taken as it is, it would stop the
            // run at once.
            var limit = MaxMoney is > 0 and var money ? money : int.MaxValue;
            foreach (var rig in buffer)
            {
                // Tested before each rig and not after it, so a limit that is met exactly by the
                // last needy rig doesn't count as capped. With MaxRigs at 3, three needy rigs give
                // false and four give true.
                result.capped = result.rigs >= MaxRigs || result.value >= limit;
                if (!result.capped)
                    ServiceRig(rig, limit - result.value, apply, result, out result.capped);
                // A rig that the money covers only in part also ends the run. Less urgent rigs are
                // not tried, even if one would fit into what is left.
                if (result.capped)
                    break;
            }
        }
        finally
        {
            buffer.Clear();
        }
    }

    public static void Refund(RewardedPointId id) => RewardedPointsManager.RefundUse(id);

    public static void Track(string? source, Result result) =>
        AnalyticsManager.Track(
            AnalyticsEvent,
            Of("source", MonetizationAnalytics.OrUnknown(source)),
            Of("count", result.rigs),
            Of("repaired", result.repaired),
            Of("fuel_liters", result.liters),
            Of("price", result.value),
            Of("stalled", result.stalled),
            Of("needy", result.needy),
            Of("capped", result.capped),
            Of("vip", AdsManager.IsVipSkipActiveFor(RewardedPointsManager.GetPlacement(RewardedPointId.RigService)))
        );

    private static bool ServiceRig(OilRigController rig, int budget, bool apply, Result result, out bool partial)
    {
        var repairCost = RepairCost(rig);
        // A repair is done whole or not at all. If it is too dear, the budget stays untouched and
        // may still go to fuel.
        var repairs = rig.NeedsRepair && repairCost <= budget;
        if (repairs)
            budget -= repairCost;
        var liters = LitersToServe(rig);
        partial = repairs != rig.NeedsRepair || FuelCost(liters) > budget;
        // Fuel, unlike repair, can be given in part. With a budget of 500, a repair for 300 and a
        // price of 10 a litre, 200 remain, so a need of 40 litres is cut to 20.
        if (FuelCost(liters) > budget)
            liters = budget / RigRemoteActions.FuelPricePerLiter;
        // Has to be read before ServiceFree, which may change the condition and the fuel that it
        // depends on.
        var wasStalled = !rig.IsRunning && (rig.GetCurrentCondition() <= 0 || !rig.HasFuelForCycle);
        // When applied, ServiceFree overwrites repairs and liters with what it reports, and the
        // sums below use those. A rig that gets nothing, or that refuses, is left out of the
        // Result.
        if ((!repairs && liters <= 0) || (apply && !rig.ServiceFree(repairs, liters, out repairs, out liters)))
            return false;
        result.rigs++;
        result.repaired += repairs ? 1 : 0;
        // Any fuel at all shows as at least one litre, so 0.3 counts as 1. The value below is
        // still worked out from the unrounded amount.
        result.liters += liters > 0 ? Math.Max(1, Maths.Round(liters)) : 0;
        result.value += (repairs ? repairCost : 0) + FuelCost(liters);
        result.stalled += wasStalled ? 1 : 0;
        return true;
    }

    /// <summary>
    /// One live switch covers both offers, while the balance decides on each by its id.
    /// </summary>
    private static bool IsOffered(RewardedPointId id) => LiveOps.IsOn(LiveOpsKey, true) && RewardedPointsManager.IsEnabledInBalance(id);

    /// <summary>The lowest comes first.</summary>
    private static (float, int, int) Urgency(OilRigController rig) =>
        (Math.Min(rig.ConditionNormalized, rig.FuelNormalized), -EstimateValue(rig), rig.Node.Id);

    private static int RepairCost(OilRigController rig) => Math.Max(0, rig.GetRepairCostPreview());

    /// <summary>
    /// Goes through GetNeed, so a gap below the tolerance is neither filled nor charged.
    /// </summary>
    private static float LitersToServe(OilRigController rig) => (GetNeed(rig) & NeedFuel) != 0 ? FuelNeedLiters(rig) : 0;

    /// <summary>
    /// Rounds a part of a coin up: 2.15 litres at 10 each make 21.5, and so 22.
    /// </summary>
    private static int FuelCost(float liters) => (int)MathF.Ceiling(liters * RigRemoteActions.FuelPricePerLiter);
}
