/*
 * Gives the shop a picture for a pack by the key of its card. A fixed table pairs the key with a
 * model and an icon, and Of passes both to Pictures with one shared camera setting, so the packs
 * are seen from the same angle. A new pack needs an entry here, or its card gets no picture.
 */
namespace Quarnby.Content;

/// <summary>The picture of each pack of the shop, by the key of its card: for a product of the store, its id.</summary>
public static class PackPictures
{
    private static readonly Photo View = new(384, 288) { Turn = 24, Above = 22 };

    /// <summary>
    /// Filling the table reads the model fields, so their Make calls have run by then. A key
    /// written twice would not fail: the later entry replaces the earlier.
    /// </summary>
    private static readonly Dictionary<string, (Model Model, string Icon)> Packs = new()
    {
        ["com.quarnby.gems_100"] = (GemPackModels.Pouch, "ingot"),
        ["com.quarnby.gems_300"] = (GemPackModels.Stack, "ingot"),
        ["com.quarnby.gems_500"] = (GemPackModels.Casket, "ingot"),
        ["com.quarnby.gems_1000"] = (GemPackModels.Crate, "ingot"),
        ["com.quarnby.gems_2000"] = (GemPackModels.Safe, "ingot"),
        ["com.quarnby.gems_5000"] = (GemPackModels.Pallet, "ingot"),
        ["com.quarnby.cash_10000"] = (MoneyPackModels.Wad, "money"),
        ["com.quarnby.cash_50000"] = (MoneyPackModels.Stack, "money"),
        ["com.quarnby.cash_150000"] = (MoneyPackModels.Case, "money"),
        ["com.quarnby.cash_400000"] = (MoneyPackModels.Bag, "money"),
        ["com.quarnby.cash_1000000"] = (MoneyPackModels.Safe, "money"),
        ["com.quarnby.cash_2500000"] = (MoneyPackModels.Pallet, "money"),
        ["starter_pack"] = (OfferModels.Starter, "gift"),
        ["bundle_foreman"] = (OfferModels.Foreman, "gift"),
        ["bundle_magnate"] = (OfferModels.Magnate, "gift"),
        ["orders_small"] = (OfferModels.FewOrders, "order"),
        ["orders_big"] = (OfferModels.ManyOrders, "order"),
        ["free_daily_gift"] = (OfferModels.Gift, "gift"),
        ["free_ad_gems"] = (OfferModels.Video, "video"),
    };

    public static IReadOnlyCollection<string> Keys => Packs.Keys;

    /// <summary>
    /// An unknown key gives null, which callers must expect; a null key throws. The with expression
    /// makes a copy carrying the icon, so View itself stays unchanged: "orders_big" yields the
    /// ManyOrders model with "order".
    /// </summary>
    public static Sprite? Of(string key) =>
        Packs.TryGetValue(key, out var pack) ? Pictures.Of(pack.Model, View with { Icon = pack.Icon }) : null;
}
