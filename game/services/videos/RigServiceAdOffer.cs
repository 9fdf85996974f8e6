namespace Quarnby;

/// <summary>Repairs and refuels rigs for a video.</summary>
[Pending]
public static class RigServiceAdOffer
{
    public const string SourceRigPanel = "rig_panel";

    /// <summary>What one video did.</summary>
    public sealed class Result
    {
        public int rigs,
            repaired,
            liters,
            value,
            stalled,
            needy;
        public bool capped;
    }

    /// <summary>Repair and fuel; otherwise a video only repairs.</summary>
    public static bool ServiceEnabled => false;

    public static bool IsOwnRig(OilRigController? rig) => rig.Live is { IsPlayerOwned: true };

    /// <summary>0 nothing, 1 a repair, 2 fuel, 3 both.</summary>
    public static int GetNeed(OilRigController rig) => 0;

    public static string RigButtonLabel(int need) => "";

    public static string RigButtonVipLabel(int need) => "";

    public static bool ServiceOne(OilRigController rig, Result result) => false;

    public static void Track(string source, Result result) { }

    public static string RigResultText(Result result) => "";

    public static string NothingToServiceText() =>
        Loc.GetOr("ad_rig_service_nothing", "Обслуживать уже нечего — просмотр не списан с лимита");

    public static void Refund(RewardedPointId point) => RewardedPointsManager.RefundUse(point);
}
