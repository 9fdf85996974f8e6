namespace Quarnby;

/// <summary>What the window, the shop's card and the badge say about VIP.</summary>
public static class VipUi
{
    public enum State
    {
        None = 0,
        Active = 1,

        /// <summary>Still active, but it won't be renewed.</summary>
        Cancelled = 2,
    }

    public enum Perk
    {
        Badge = 0,
        AdSkip = 1,
        Offline = 2,
        Welcome = 3,
        Chest = 4,
        Talents = 5,
    }

    public static State CurrentState =>
        !VipManager.IsActive ? State.None
        : VipManager.IsCancelled ? State.Cancelled
        : State.Active;

    public static bool IsAvailable => true;
    public static bool SalesOpen => VipManager.ConfiguredProductId.Length > 0 && LiveOps.IsOn(VipPerks.KeySales, true);
    public static bool ShowEntry => VipManager.IsActive || SalesOpen;

    public static string Price =>
        IAPManager.Instance?.GetLocalizedPriceByProductId(VipManager.ConfiguredProductId) is { Length: > 0 } price ? price : "—";

    public static string StatusTitle(State state) =>
        state switch
        {
            State.Active => Loc.GetOr("vip_ui_status_active", "VIP активен"),
            State.Cancelled => Loc.GetOr("vip_ui_status_cancelled", "Подписка отменена"),
            _ => Loc.GetOr("vip_ui_status_none", "Подписка не оформлена"),
        };

    public static string ShortStatus(State state) =>
        VipManager.ExpiryUnix > 0 ? Loc.GetOr("vip_ui_until", "До {0}", DateOf(VipManager.ExpiryUnix))
        : state == State.Cancelled ? Loc.GetOr("vip_ui_until_paid", "До конца оплаченного периода")
        : Loc.GetOr("vip_ui_renews", "Продление раз в месяц");

    /// <summary>False for a perk that is switched off or gives nothing.</summary>
    public static bool TryGetPerkLine(Perk perk, out string line)
    {
        var isOffered = perk switch
        {
            Perk.Badge => LiveOps.IsOn(VipPerks.KeyBadge, true),
            Perk.AdSkip => LiveOps.IsOn(VipPerks.KeyAdSkip, true),
            Perk.Offline => VipPerks.OfferedOfflineHours > 0,
            Perk.Welcome => VipWelcomeGems.Amount > 0,
            Perk.Chest => VipChest.IsOffered,
            _ => VipPerks.OfferedTalentCap > VipPerks.BaseTalentCap,
        };
        line = isOffered ? LineOf(perk) : "";
        return isOffered;
    }

    internal static string LineOf(Perk perk) =>
        perk switch
        {
            Perk.Badge => Loc.Get("vip_perk_badge"),
            Perk.AdSkip => Loc.Get("vip_perk_ad_skip"),
            Perk.Offline => Loc.Get("vip_perk_offline", $"{VipPerks.OfferedOfflineHours:0.#}"),
            Perk.Welcome => Loc.Get("vip_perk_welcome", VipWelcomeGems.Amount),
            Perk.Chest => Loc.Get("vip_perk_chest", VipChest.Gems, VipChest.Orders),
            _ => Loc.Get("vip_perk_talents", VipPerks.OfferedTalentCap, VipPerks.BaseTalentCap),
        };

    private static string DateOf(long unix) => $"{DateTime.UnixEpoch.AddSeconds(unix).ToLocalTime():d}";
}
