/*
 * Answers which skin and class are current, what is owned and what it costs, and carries out
 * equipping and buying. Ownership is put together from three sources: free skins, the store's
 * ledger and the save. Equip writes the save first, then sets the class, and then raises
 * OnSkinChanged. TryPurchase picks the wallet or the stored slot to pay from, and reports a
 * refusal as a text key, where an empty key means success.
 */
using System.Globalization;

namespace Quarnby;

/// <summary>Which skins the player has and wears. It keeps nothing itself: the save does, and the store's ledger.</summary>
public static class SkinManager
{
    /// <summary>The save has taken a new skin.</summary>
    public static Signal<string> OnSkinChanged { get; } = new();

    /// <summary>
    /// The active character comes first, then the one named in the save; with neither, the class is
    /// empty.
    /// </summary>
    public static string CurrentClassId =>
        CharacterBonusManager.Instance?.ActiveCharacter is { characterId.Length: > 0 } active
            ? active.characterId
            : SaveManager.Instance?.CurrentData?.selectedCharacterId ?? "";

    /// <summary>
    /// A save that names no skin falls back to the default of the current class, so the result is
    /// empty only when the class is unknown too.
    /// </summary>
    public static string CurrentSkinId =>
        SaveManager.Instance?.CurrentData?.selectedSkinId is { Length: > 0 } selected ? selected : DefaultSkinFor(CurrentClassId);

    /// <summary>What the figure shows: nobody changes clothes at the wheel.</summary>
    public static string WornSkinId => CharacterSkinController.Local?.CurrentSkinId is { Length: > 0 } worn ? worn : CurrentSkinId;

    /// <summary>The player's own, as others see him.</summary>
    public static Sprite? Face => Get(WornSkinId)?.Face ?? CharacterBonusManager.Instance?.ActiveCharacter?.icon;

    /// <summary>Another game may be older and know no skins, or newer and know more.</summary>
    public static Sprite? FaceOf(RoomPlayer? player) =>
        player is null
            ? null
            : Get(player.Properties[MultiplayerProps.Skin] as string)?.Face
                ?? CharacterBonusManager.Instance?.GetCharacterById(player.Properties[MultiplayerProps.Character] as string)?.icon;

    public static SkinData? Get(string? skinId) => SkinCatalog.Instance?.GetById(skinId);

    /// <inheritdoc cref="SkinCatalog.ResolveClassId"/>
    public static string ResolveClassId(string? skinId) =>
        SkinCatalog.Instance?.ResolveClassId(skinId) ?? CharacterBonusManager.Instance?.GetCharacterById(skinId)?.characterId ?? "";

    /// <summary>
    /// Without a catalog, or with no skin for the class, the class id itself serves as the skin id,
    /// since the first skin of a class bears that id.
    /// </summary>
    public static string DefaultSkinFor(string? classId) => SkinCatalog.Instance?.GetDefaultForClass(classId)?.skinId ?? classId ?? "";

    public static bool IsEquipped(string? skinId) => !string.IsNullOrEmpty(skinId) && skinId == CurrentSkinId;

    /// <summary>
    /// A free skin needs no record anywhere; any other must be in the ledger or the save.
    /// </summary>
    public static bool IsOwned(SkinData? skin) => skin is not null && (skin.IsFree || IsHeld(skin.skinId));

    /// <summary>
    /// Unlike the overload above, this one can say yes to an id that the catalog doesn't know, if
    /// the ledger or the save holds it.
    /// </summary>
    public static bool IsOwned(string? skinId) => Get(skinId) is { IsFree: true } || IsHeld(skinId);

    /// <summary>For the menu, before a slot is loaded.</summary>
    public static bool IsOwnedByMeta(SkinData? skin, SlotMetaEntry? meta)
    {
        if (skin is null)
            return false;
        if (skin.IsFree || IapSkinLedger.IsOwned(skin.skinId))
            return true;
        // The skin being worn in the slot counts as owned even if the slot's list lacks it. A
        // missing or empty slot owns nothing beyond the free and store skins handled above.
        return meta is { exists: true } && (meta.selectedSkinId == skin.skinId || meta.ownedSkins.Contains(skin.skinId));
    }

    /// <summary>Any of its skins opens a class.</summary>
    public static bool IsClassUnlocked(string? classId)
    {
        // With no catalog to list the skins, the class id is asked about as if it were a skin id.
        if (SkinCatalog.Instance is not { } catalog)
            return IsOwned(classId);
        List<SkinData> skins = [];
        catalog.GetByClass(classId, skins);
        // A class without skins in the catalog gives an empty list and so stays locked.
        return skins.Exists(IsOwned);
    }

    /// <summary>The class changes only in the menu.</summary>
    public static bool CanEquipInGame(SkinData? skin) => IsOwned(skin) && skin!.classId == CurrentClassId;

    /// <summary>Saves the skin and takes its class. Whether it is owned, the caller has asked.</summary>
    public static bool Equip(string? skinId)
    {
        if (string.IsNullOrEmpty(skinId))
            return false;
        if (SaveManager.Instance is not { } save)
        {
            Log.Warning("[SkinManager] Equip: SaveManager отсутствует");
            return false;
        }
        // The class is resolved before anything is written, so an unknown skin leaves the save as
        // it was.
        if (ResolveClassId(skinId) is not { Length: > 0 } classId)
        {
            Log.Warning($"[SkinManager] Equip: неизвестный скин '{skinId}'");
            return false;
        }
        // A refusal by the save ends it here: the class stays and nobody is told of a change.
        if (!save.SetSkin(skinId))
            return false;
        CharacterBonusManager.Instance?.SetCharacterById(classId);
        // Raised last, so that listeners who ask for CurrentSkinId or CurrentClassId read them
        // after both steps above.
        OnSkinChanged.Raise(skinId);
        return true;
    }

    /// <summary>Buys for money or gems: from the wallet in the world, from the stored slot in the menu. Both are saved at once.</summary>
    /// <param name="failKey">The text that says why not; then nothing was paid.</param>
    public static bool TryPurchase(SkinData? skin, out string failKey)
    {
        // A skin already owned, free ones included, gives the empty key: the caller sees success,
        // but nothing is paid or recorded.
        failKey =
            skin is null ? "wardrobe_error"
            : IsOwned(skin) ? ""
            : Purchase(skin);
        return failKey.Length == 0;
    }

    /// <summary>
    /// Free skins and null give an empty text. For a store skin the store's own localized price
    /// wins, and the fallback stands in while the store is missing or names none.
    /// </summary>
    public static string FormatPrice(SkinData? skin) =>
        skin?.priceType switch
        {
            SkinPriceType.Money => Dollars.Of(skin.moneyPrice),
            SkinPriceType.Gems => Loc.GetOr("wardrobe_gems_fmt", "{0} слитков", skin.gemPrice.ToString("N0", CultureInfo.CurrentCulture)),
            SkinPriceType.Iap => IAPManager.Instance?.GetLocalizedPriceByProductId(skin.iapProductId) is { Length: > 0 } price
                ? price
                : skin.iapFallbackPriceString,
            _ => "",
        };

    private static bool IsHeld(string? skinId) => IapSkinLedger.IsOwned(skinId) || SaveManager.Instance?.IsSkinOwned(skinId) == true;

    /// <summary>Gives the key of the refusal, or an empty text.</summary>
    private static string Purchase(SkinData skin)
    {
        if (SaveManager.Instance is not { } save)
            return "skin_need_save";
        if (skin.priceType == SkinPriceType.Iap)
            return "wardrobe_iap_only";
        // The wallet is used only when the gameplay scene is active and a wallet exists; in every
        // other case the stored slot pays.
        var failKey =
            save.IsGameplaySceneActive && PlayerWallet.Instance is { } wallet ? PayFromWallet(skin, save, wallet) : PayFromSlot(skin, save);
        // Recorded only after the payment went through, so refused attempts don't count as
        // spending.
        if (failKey.Length == 0)
            RecordPurchase(skin);
        return failKey;
    }

    private static string PayFromWallet(SkinData skin, SaveManager save, PlayerWallet wallet)
    {
        // Payment comes before the grant, so a purse that is too small stops here with no skin
        // given.
        if (!(CostsGems(skin) ? wallet.TrySpendGems(skin.gemPrice) : wallet.TrySpendMoney(skin.moneyPrice)))
            return ShortfallKey(skin);
        if (save.GrantSkin(skin.skinId, saveNow: true))
        {
            GameSfx.Play2D("money_spend");
            return "";
        }
        // The skin could not be granted, so the same amount goes back in the same currency; the
        // caller may then rely on nothing having been paid.
        if (CostsGems(skin))
            wallet.AddGems(skin.gemPrice);
        else
            wallet.AddMoneyUntracked(skin.moneyPrice);
        return "wardrobe_error";
    }

    private static string PayFromSlot(SkinData skin, SaveManager save)
    {
        // The save answers only yes or no, so after a no the lines below work out which reason to
        // give.
        if (
            CostsGems(skin) ? save.TryPurchaseSkin(skin.skinId, skin.gemPrice) : save.TryPurchaseSkinWithMoney(skin.skinId, skin.moneyPrice)
        )
            return "";
        if (!save.HasSlotSave(SaveManager.MainSlotId))
            return "skin_need_save";
        // Being short can be told only from loaded slot data. With 30 gems and a price of 50 the
        // key names the gems; with 50 or more, or with no data loaded, it is the general error.
        var isShort =
            save is { HasLoadedSlotData: true, CurrentData: { } data } && (CostsGems(skin) ? data.gems : data.money) < PriceOf(skin);
        return isShort ? ShortfallKey(skin) : "wardrobe_error";
    }

    private static void RecordPurchase(SkinData skin)
    {
        var currency = CostsGems(skin) ? EconomyAnalytics.Gems : EconomyAnalytics.Money;
        // Both reports take currency and amount from the same helpers, so their figures agree.
        EconomyAnalytics.Spend("skin", skin.skinId, currency, PriceOf(skin));
        AnalyticsManager.Track(
            "skin_buy",
            AnalyticsParam.Of("skin_id", skin.skinId),
            AnalyticsParam.Of("virtual_currency_name", EconomyAnalytics.CurrencyName(currency)),
            AnalyticsParam.Of("price", PriceOf(skin))
        );
    }

    private static bool CostsGems(SkinData skin) => skin.priceType == SkinPriceType.Gems;

    /// <summary>
    /// Anything but gems is taken as money, so it has a meaning only for those two. TryPurchase and
    /// Purchase turn away free and store skins before they get here.
    /// </summary>
    private static int PriceOf(SkinData skin) => CostsGems(skin) ? skin.gemPrice : skin.moneyPrice;

    private static string ShortfallKey(SkinData skin) => CostsGems(skin) ? "wardrobe_not_enough_gems" : "wardrobe_not_enough_money";
}
