namespace Quarnby;

/// <summary>Several goods for one price in the store.</summary>
public sealed class BundlePackData
{
    public string iapProductId = "starter_pack";
    public string packName = "Стартовый капитал";
    public int money;
    public int gems;
    public int orders;
    public SkinData? skinRewardSkin;

    /// <summary>The older way to name the skin: by its class.</summary>
    public CharacterData? skinReward;
    public int gemsIfSkinOwned;

    /// <summary>Once in each save.</summary>
    public bool oneTimePurchase = true;

    /// <summary>The older way to say <see cref="StarterOfferMode.OnlyInWindow"/>.</summary>
    public bool onlyDuringStarterOffer;
    public StarterOfferMode starterOfferMode;
    public int windowBonusMoney;
    public int windowBonusGems;
    public int windowBonusOrders;
    public string fallbackPriceString = "$2.99";

    /// <summary>Takes the picture, or gives the one taken before.</summary>
    public Func<Sprite?>? drawPicture;

    public Sprite? icon => drawPicture?.Invoke();
    public string LocalizedName => Loc.GetOr($"bundle_{iapProductId}_name", packName);
    public string SkinRewardDisplayName => skinRewardSkin?.LocalizedName ?? skinReward?.LocalizedName ?? "";
    public bool HasWindowBonus => windowBonusMoney > 0 || windowBonusGems > 0 || windowBonusOrders > 0;
    public bool IsStarterOffer => OfferMode != StarterOfferMode.None;
    public bool IsHardStarterOffer => OfferMode == StarterOfferMode.OnlyInWindow;

    public StarterOfferMode OfferMode =>
        onlyDuringStarterOffer ? StarterOfferMode.OnlyInWindow
        : starterOfferMode == StarterOfferMode.BonusInWindow && !HasWindowBonus ? StarterOfferMode.None
        : starterOfferMode;

    public string? ResolveSkinRewardId() =>
        skinRewardSkin is { skinId.Length: > 0 } skin ? skin.skinId
        : skinReward is { characterId.Length: > 0 } character ? character.characterId
        : null;

    public static bool IsSkinOwnedIn(SaveData? data, string? skinId) =>
        data is not null && !string.IsNullOrEmpty(skinId) && SaveManager.GetEffectiveOwnedSkins(data).Contains(skinId);

    public bool IsSkinRewardAlreadyOwned(SaveData? data) =>
        ResolveSkinRewardId() is { } skinId && (IapSkinLedger.IsOwned(skinId) || IsSkinOwnedIn(data, skinId));

    public bool IsSkinRewardAlreadyOwned() => IsSkinRewardAlreadyOwned(SaveManager.Instance?.LoadedOrStoredData());

    public int SkinCompensationFor(SaveData? data) => gemsIfSkinOwned > 0 && IsSkinRewardAlreadyOwned(data) ? gemsIfSkinOwned : 0;

    public void Validate()
    {
        gemsIfSkinOwned = Math.Max(0, gemsIfSkinOwned);
        windowBonusMoney = Math.Max(0, windowBonusMoney);
        windowBonusGems = Math.Max(0, windowBonusGems);
        windowBonusOrders = Math.Max(0, windowBonusOrders);
        if (starterOfferMode == StarterOfferMode.BonusInWindow && !HasWindowBonus)
            Log.Warning(
                $"[BundlePackData] '{iapProductId}': Starter Offer Mode = Bonus In Window, но бонус не задан (Window Bonus Money / Gems / Orders = 0) — пак ведёт себя как обычный."
            );
    }
}
