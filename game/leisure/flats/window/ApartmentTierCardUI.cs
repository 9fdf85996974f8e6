/*
 * Fills a card with the picture, area, furniture limit and price of one tier, taking the price
 * from the store for a tier sold there and from the flats' manager for the others.
 */
namespace Quarnby;

/// <summary>What the flats of a tier look like, hold and cost.</summary>
public sealed class ApartmentTierCardUI : Widget
{
    public Image picture = null!;
    public Label nameText = null!;
    public Label areaText = null!;
    public Label limitText = null!;
    public Label priceText = null!;

    public void Show(ApartmentManager flats, int tierIndex, FlatPreview? preview)
    {
        // An index without a tier leaves the card as it was.
        if (flats.Building.GetTier(tierIndex) is not { } tier)
            return;
        picture.ShowOrHide(preview?.Draw());
        nameText.Text = tier.DisplayName;
        areaText.Text = Loc.Get("apt_tier_area_fmt", preview?.SquareMetres ?? 0);
        // An index past the end of the configured limits gives the default value instead of
        // throwing.
        limitText.Text = Loc.Get("apt_tier_limit_fmt", GameBalanceConfig.Instance.apartmentFurnitureCap.ElementAtOrDefault(tierIndex));
        priceText.Text = tier.IsIap
            ? Loc.Line($"{ApartmentPanelUI.StoreText} · {ApartmentIapPurchaser.GetPriceLabel(tier)}")
            : "$" + ApartmentPanelUI.FormatMoney(flats.GetTierPrice(tierIndex));
    }
}
