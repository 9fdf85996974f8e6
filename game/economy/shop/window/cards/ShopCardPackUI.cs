/*
 * Fills the card of a gem or money pack and sends a tap on to the store. Refresh works out amount,
 * bonus line and tags anew from the pack and the state of the first-purchase bonus, which
 * therefore vanishes from the card at the next Refresh after it is used up.
 */
namespace Quarnby;

/// <summary>A pack of gems or of money from the store.</summary>
public sealed class ShopCardPackUI : ShopCardBase
{
    public IShopPackData packAsset = null!;
    public Label nameText = null!,
        amountText = null!,
        bonusText = null!,
        badgeText = null!,
        bonusPercentText = null!,
        firstBonusText = null!;
    public Node bonusPercentRoot = null!,
        firstBonusRoot = null!;
    public Image badgeImage = null!;

    /// <summary>Off: the amount is shown without its bonus.</summary>
    public bool amountShowsTotal = true;
    public Color badgePopularColor = new(0.85f, 0.27f, 0.22f, 1),
        badgeBestColor = new(0.93f, 0.66f, 0.13f, 1),
        badgeOtherColor = new(0.27f, 0.46f, 0.66f, 1);

    public IShopPackData PackData => packAsset;
    public override string ProductKey => packAsset.IapProductId;
    /// <summary>
    /// Holds for hard currency only; a money pack gets false without the bonus being looked up.
    /// </summary>
    public bool HasFirstPurchaseBonus => packAsset.CurrencyKind == CurrencyType.Hard && ShopFirstPurchaseBonus.IsAvailable(ProductKey);

    /// <summary>What a purchase would bring now.</summary>
    public int EffectiveAmount => ShopDeficitOffer.EffectiveAmount(packAsset);

    private bool IsMoney => packAsset.CurrencyKind == CurrencyType.Soft;

    public override void Refresh()
    {
        nameText.Text = Loc.GetOr("shop_pack_" + ProductKey, packAsset.PackName);
        // While the first-purchase bonus is available, the effective amount is shown even if
        // amountShowsTotal is off.
        amountText.Text = ShopTexts.Amount(HasFirstPurchaseBonus || amountShowsTotal ? EffectiveAmount : packAsset.BaseAmount, IsMoney);
        bonusText.ShowOrHide(BonusLine());
        ShowTags();
        ApplyIapPrice(ProductKey, packAsset.FallbackPriceString);
    }

    protected override void OnBuyPressed() => TryBeginIapPurchase(ProductKey);

    protected override Sprite? DrawArt() => packAsset.Icon;

    /// <summary>
    /// The first-purchase bonus comes before the pack's own. With base 100 and bonus 10, a total of
    /// 110 and an effective amount of 220 give a breakdown of 110 and 110. Without the
    /// first-purchase bonus it is 100 and 10, or just the bonus of 10 when the amount is shown
    /// without it. A pack with neither gives null.
    /// </summary>
    private string? BonusLine() =>
        HasFirstPurchaseBonus ? ShopTexts.Breakdown(packAsset.TotalAmount, EffectiveAmount - packAsset.TotalAmount, IsMoney)
        : !packAsset.HasBonus ? null
        : amountShowsTotal ? ShopTexts.Breakdown(packAsset.BaseAmount, packAsset.BonusAmount, IsMoney)
        : ShopTexts.Bonus(packAsset.BonusAmount, IsMoney);

    private void ShowTags()
    {
        var first = Loc.GetOr("shop3_first_x2", "×{0} первая покупка", ShopFirstPurchaseBonus.Multiplier);
        ShowLine(firstBonusRoot, firstBonusText, HasFirstPurchaseBonus ? first : null);
        var percent = ShopValueMath.BonusPercent(packAsset);
        // A percentage below the minimum gives null rather than a tag with a tiny number.
        var more = percent >= ShopValueMath.MinShownBonusPercent ? Loc.GetOr("shop3_bonus_pct", "+{0}%", percent) : null;
        ShowLine(bonusPercentRoot, bonusPercentText, more);
        ShowLine(badgeImage.Node, badgeText, packAsset.HasBadge ? ShopValueMath.LocalizeBadge(packAsset.BadgeText) : null);
        // The colour is chosen by the pack's raw badge text, not the localized one, so it doesn't
        // depend on the language.
        badgeImage.Color = ShopValueMath.BadgeKind(packAsset.BadgeText) switch
        {
            ShopBadgeKind.Popular => badgePopularColor,
            ShopBadgeKind.Best => badgeBestColor,
            _ => badgeOtherColor,
        };
    }
}
