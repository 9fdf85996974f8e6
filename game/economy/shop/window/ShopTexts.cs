/*
 * Builds the shop's texts from localization keys, mostly with a Russian fallback, and keeps no
 * state of its own. Cards and dialogs ask for single phrases; Purchase turns a product id and the
 * delivered amount into the lines of the reward. Most methods just read, but Purchase on a bundle
 * also consumes what the store and the starter pack manager hold about the delivery. Call it once
 * for a delivery and keep the list.
 */
namespace Quarnby;

/// <summary>What the shop says about a purchase, and the lines that its cards share with it.</summary>
public static class ShopTexts
{
    public const string StoreRetryingLocKey = "econ_shop_retrying";
    public const string StoreRetryingFallback = "Магазин недоступен. Повторяем подключение…";

    public static string OnlyInGame => Loc.GetOr("shop_vehicle_gems_ingame_only", "Доступно только в игре");

    /// <summary>Why the menu gives nothing away now.</summary>
    public static string NoSaveForGifts =>
        SaveManager.AwaitsChoice ? Loc.Get("cloud_state_conflict")
        : SaveManager.Instance is { AwaitsCloud: true } ? Loc.Get("mp_friends_cloud_wait")
        : Loc.GetOr("shop3_free_need_save", "Доступно после начала игры");

    /// <summary>When that comes which is paid, but couldn't be delivered yet.</summary>
    public static string PaidForLater =>
        SaveManager.Instance is { IsGameplaySceneActive: false } ? Loc.Get("menu_offer_deferred")
        : SaveManager.AwaitsChoice ? Loc.Get("econ_purchase_awaits_choice")
        : Loc.GetOr("econ_purchase_deferred", "Покупка оплачена. Товар будет выдан при следующем запуске игры.");

    public static string RewardFailed => Loc.GetOr("shop3_free_failed", "Не удалось начислить награду. Попробуйте позже");

    public static string StoreNotReady(bool isUnavailable) =>
        isUnavailable ? Loc.GetOr(StoreRetryingLocKey, StoreRetryingFallback) : Loc.Get("econ_shop_loading");

    /// <summary>What the practice store's customer has in his purse.</summary>
    public static string Purse(PracticeStore store) => Loc.Get("store_purse", PracticeStore.TextOf(store.CountPurse()));

    public static string PurseRule(PracticeStore store) =>
        Loc.Get("store_purse_monday", PracticeStore.TextOf(store.Allowance.EachMonday), PracticeStore.TextOf(store.Allowance.Most));

    /// <summary>Why the purse doesn't reach, and until when.</summary>
    public static string TooDear(PracticeStore store, string productId)
    {
        var (more, most) = (PracticeStore.TextOf(store.Allowance.EachMonday), store.Allowance.Most);
        // The order matters. A price above the purse's limit is out of reach however long one
        // waits: 25 against a limit of 20. Below it the next date is named if known, or else just
        // the weekly sum.
        return store.PriceOf(productId) > most ? Loc.Get("store_too_dear_ever", PracticeStore.TextOf(most))
            : store.NextMoneyOn is { } monday ? Loc.Get("store_too_dear", more, $"{monday:d}")
            : Loc.Get("store_too_dear_offline", more);
    }

    /// <summary>
    /// Soft currency is written as dollars, gems as a plain number grouped by the current culture.
    /// </summary>
    public static string Amount(int amount, bool isMoney) => isMoney ? Dollars.Of(amount) : $"{amount:N0}";

    public static string Bonus(int bonus, bool isMoney) => Loc.GetOr("econ_bonus", "+{0} бонус", Amount(bonus, isMoney));

    public static string Breakdown(int amount, int bonus, bool isMoney)
    {
        return Loc.GetOr("shop3_pack_breakdown", "{0} + {1} бонус", Compact(amount), Compact(bonus));

        // Money is shortened by ShopValueMath to fit the card, while gems stay whole: 1200 and 300
        // give "1,200 + 300" where commas group.
        string Compact(int value) => isMoney ? "$" + ShopValueMath.Compact(value) : $"{value:N0}";
    }

    public static string Gems(int gems) => Loc.GetOr("shop3_reward_gems", "+{0} сл.", $"{gems:N0}");

    /// <summary>None for a bundle without a skin.</summary>
    public static string? BundleSkin(BundlePackData bundle, int compensation) =>
        bundle.SkinRewardDisplayName is not { Length: > 0 } skin ? null
        : compensation < 1 ? Loc.GetOr("shop3_bundle_skin", "Скин «{0}»", bundle.skinRewardSkin?.NameWithClass ?? skin)
        : Loc.GetOr("shop_bundle_skin_owned", "«{0}» уже есть: +{1} сл. вместо класса", skin, $"{compensation:N0}");

    /// <summary>
    /// Covered means that the pack which shows the line makes up for the lack; the confirm dialog
    /// sells no pack and passes false. Currencies other than Soft are worded as gems.
    /// </summary>
    public static string Shortfall(CurrencyType currency, int deficit, bool isCovered)
    {
        var lacking = Amount(deficit, isMoney: currency == CurrencyType.Soft);
        return (currency, isCovered) switch
        {
            (CurrencyType.Soft, true) => Loc.GetOr("shop3_msg_money_short", "Не хватает {0} — этот пак закроет нехватку", lacking),
            (CurrencyType.Soft, false) => Loc.GetOr("shop3_money_short", "Не хватает {0}", lacking),
            (_, true) => Loc.GetOr("shop3_msg_gems_short", "Не хватает {0} сл. — этот пак закроет нехватку", lacking),
            _ => Loc.GetOr("shop3_confirm_short", "Не хватает {0} сл.", lacking),
        };
    }

    /// <summary>
    /// A store that can't restore is reported like one with nothing to restore; results not named
    /// here count as failed.
    /// </summary>
    public static string Restored(IAPManager.RestoreResult result) =>
        result switch
        {
            IAPManager.RestoreResult.Restored => Loc.Get("econ_purchases_restored"),
            IAPManager.RestoreResult.NothingToRestore or IAPManager.RestoreResult.NotSupported => Loc.Get("econ_restore_nothing"),
            _ => Loc.Get("econ_restore_failed"),
        };

    /// <summary>What a purchase brought. The extras of a bundle are told only once.</summary>
    public static List<string> Purchase(IAPManager store, string productId, int amount)
    {
        // The pattern fits any pack that is found and takes its usual gems along. The check for
        // more than 0 guards the division, which is in whole numbers: 1000 delivered where 500 are
        // usual gives "×2". An equal amount gets the gems line alone.
        if (store.GetPackByProductId(productId) is { TotalGems: var usual })
            return usual > 0 && amount > usual
                ? [Gems(amount), Loc.GetOr("shop3_reward_first_bonus", "Бонус первой покупки ×{0}", amount / usual)]
                : [Gems(amount)];
        if (store.GetMoneyPackByProductId(productId) is not null)
            return [Money(amount)];
        if (store.GetBundleByProductId(productId) is { } bundle)
            return BundleLines(store, bundle, amount);
        if (store.GetSkinByProductId(productId) is { } skin)
            return [Loc.GetOr("shop3_reward_skin", "Скин «{0}» теперь ваш. Надеть — в гардеробе", skin.NameWithClass)];
        if (store.GetPetByProductId(productId) is { } pet)
            return [Loc.GetOr("shop3_reward_pet", "{0} теперь с вами!", pet.LocalizedName)];
        // For an id that none of the lookups know, so that the player still gets an answer.
        return [Loc.GetOr("shop3_reward_generic", "Покупка зачислена")];
    }

    /// <summary>
    /// The string isn't interpolated: "$" is the dollar sign and {0} the placeholder, so 5000 gives
    /// "+$5,000" where commas group.
    /// </summary>
    private static string Money(int money) => Loc.GetOr("shop3_reward_money", "+${0}", $"{money:N0}");

    private static List<string> BundleLines(IAPManager store, BundlePackData bundle, int amount)
    {
        // The delivery is consumed even if it has no bonus. Its extras then stay at default, which
        // adds 0 below.
        var extra = StarterPackManager.TryConsumeLastDelivery(bundle.iapProductId, out var delivery) && delivery.bonus ? delivery : default;
        // Kept in a variable because asking consumes it, and both the gem total and the skin line
        // need it.
        var compensation = store.ConsumeBundleCompensation(bundle.iapProductId);
        // The delivered money wins over the bundle's own figure, which serves when the amount is
        // 0. Gems are one sum: 300 in the bundle, 100 extra and 50 for an owned skin make 450, so
        // the 50 in the skin line are already counted.
        var (money, gems, orders) = (
            amount > 0 ? amount : bundle.money,
            bundle.gems + extra.gems + compensation,
            bundle.orders + extra.orders
        );
        List<string> lines = [];
        if (money > 0)
            lines.Add(Money(money));
        if (gems > 0)
            lines.Add(Gems(gems));
        if (orders > 0)
            lines.Add(Loc.GetOr("shop3_reward_orders", "+{0} орд.", $"{orders:N0}"));
        if (BundleSkin(bundle, compensation) is { } skin)
            lines.Add(skin);
        // Parts of 0 get no line. A bundle that leaves none gets a general one, so the list isn't
        // empty.
        return lines.Count > 0 ? lines : [Loc.GetOr("shop_bundle_done", "Пак получен!")];
    }
}
