/*
 * Works out how many rewarded videos a day a point allows, from the balance limit and the live
 * values. Off switches and a zero limit come first, then the bonus, and last the ceiling for free
 * gems. The set of warned keys is shared with the rest of LiveOps and is emptied when the values
 * change.
 */
namespace Quarnby;

// How the live values change the daily limits of videos.
public static partial class LiveOps
{
    public const string KeyAdsOn = "ads_on";
    public const string KeyAdsDayBonus = "ads_day_bonus";
    public const int MaxAdLimitPerDay = 50;
    public const int MaxAdsDayBonus = 5;

    /// <summary>
    /// Keys of a document are stored in lower case and looked up exactly, so a placement must be in
    /// lower case for its keys to be found.
    /// </summary>
    private static readonly Dictionary<RewardedPointId, (string On, string Day)> AdKeys = Enum.GetValues<RewardedPointId>()
        .ToDictionary(
            id => id,
            id => ($"ad_{RewardedPointsManager.GetPlacement(id)}_on", $"ad_{RewardedPointsManager.GetPlacement(id)}_day")
        );

    /// <summary>What the balance has switched off stays off, and free gems can only become fewer.</summary>
    public static int AdPointLimit(RewardedPointId id, int balanceLimit)
    {
        if (balanceLimit < 1 || !IsOn(KeyAdsOn, true))
            return 0;
        if (!AdKeys.TryGetValue(id, out var keys))
            return balanceLimit;
        // Has is asked first because GetInt would clamp its fallback too: a balance of 60 must
        // stay 60 when no day key is set.
        var requested = Has(keys.Day) ? GetInt(keys.Day, 0, 0, MaxAdLimitPerDay) : balanceLimit;
        // Tested before the bonus is added, or a bonus of 2 would revive a point whose day limit
        // is 0.
        if (requested < 1 || !IsOn(keys.On, true))
            return 0;
        // The bonus comes on top of the cap, so 50 and 5 give 55. For free gems with a balance of
        // 5, a day limit of 4 and a bonus of 2 ask for 6 and get 5.
        requested += GetInt(KeyAdsDayBonus, 0, 0, MaxAdsDayBonus);
        if (!IsLowerOnlyAdPoint(id) || requested <= balanceLimit)
            return requested;
        if (LowerOnlyWarned.Add(keys.Day))
            WarnLowerOnly(id, requested, balanceLimit);
        return balanceLimit;
    }

    private static bool IsLowerOnlyAdPoint(RewardedPointId id) => id == RewardedPointId.ShopFreeGems;

    private static void WarnLowerOnly(RewardedPointId id, int requested, int balanceLimit) =>
        Log.Warning(
            $"[LiveOps] {RewardedPointsManager.GetPlacement(id)}: слитки за рекламу — конфиг может только сузить лимит; "
                + $"просит {requested} в сутки при балансе {balanceLimit} — использую {balanceLimit}"
        );
}
