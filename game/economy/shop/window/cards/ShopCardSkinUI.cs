/*
 * Shows a store skin with its price, or as owned with a hint where to put it on. Refresh stores
 * the ownership for the card's display, while a tap checks it again before asking the store.
 */
namespace Quarnby;

/// <summary>A skin from the store.</summary>
public sealed class ShopCardSkinUI : ShopCardBase
{
    private static readonly Photo WholeFigure = new(320, 460)
    {
        Turn = 20,
        Above = 4,
        Icon = "person",
    };

    public SkinData skin = null!;
    public Label nameText = null!,
        descriptionText = null!,
        ownedHintText = null!;

    private bool _owned;

    public override string ProductKey => skin.iapProductId;
    public override bool IsOwnedOneTime => _owned;

    /// <summary>
    /// Owned if either the ledger or the save says so.
    /// </summary>
    private bool IsOwned => IapSkinLedger.IsOwned(skin.skinId) || BundlePackData.IsSkinOwnedIn(Document, skin.skinId);

    public override void Refresh()
    {
        _owned = skin.IsIap && IsOwned;
        // A skin that isn't sold in the store is just made unavailable; its texts and price are
        // left untouched.
        if (!skin.IsIap)
        {
            ApplyAvailability(false);
            return;
        }
        (nameText.Text, descriptionText.Text) = (skin.NameWithClass, skin.LocalizedDescription);
        ApplyIapPrice(ProductKey, skin.iapFallbackPriceString);
        ApplyPurchasedState(_owned);
        ownedHintText.ShowOrHide(_owned ? Loc.GetOr("shop3_skin_owned_hint", "Надеть — в гардеробе") : null);
    }

    protected override void OnBuyPressed()
    {
        if (skin.IsIap && !IsOwned)
            TryBeginIapPurchase(ProductKey);
    }

    /// <summary>
    /// A skin without a drawing function has no art.
    /// </summary>
    protected override Sprite? DrawArt() => skin.drawPicture?.Invoke(WholeFigure);
}
