/*
 * Fills a shop card for a bundle and keeps a starter offer's countdown running. Refresh reads the
 * purchased state and the offer snapshot into fields, and the texts, the countdown and the
 * analytics work from these until the next Refresh. Frame does nothing for an ordinary bundle; for
 * a starter offer it reports the showing and moves the timer. A tap reads the purchased state
 * anew, since the save may have changed after the last Refresh.
 */
namespace Quarnby;

/// <summary>Money, gems, orders and perhaps a skin in one purchase; the starter offer with its extras and its countdown.</summary>
public sealed class ShopCardBundleUI : ShopCardBase
{
    private const string OfferSource = "shop";

    /// <summary>The line of one currency, and below it that of what the starter offer adds.</summary>
    [Authored]
    public sealed class CurrencyLine
    {
        public Node row = null!;
        public Label text = null!;
        public Label bonusText = null!;

        /// <summary>
        /// The bonus moves up to the main line when there is no amount. With 100 and 50 the lines
        /// show the amount and the bonus; with 0 and 50 the main line shows the bonus and the lower
        /// one gets null; with 0 and 0 both get null.
        /// </summary>
        public void Show(int amount, int bonus, bool isMoney = false)
        {
            var line =
                amount > 0 ? ShopTexts.Amount(amount, isMoney)
                : bonus > 0 ? ShopTexts.Bonus(bonus, isMoney)
                : null;
            ShowLine(row, text, line);
            ShowLine(bonusText.Node.Parent!, bonusText, amount > 0 && bonus > 0 ? ShopTexts.Bonus(bonus, isMoney) : null);
        }
    }

    public BundlePackData bundle = null!;
    public CurrencyLine money = null!,
        gems = null!,
        orders = null!;
    public Label nameText = null!,
        skinNameText = null!,
        timerText = null!,
        valueText = null!;
    public Node skinRow = null!,
        timerRoot = null!,
        valueRoot = null!,
        oneTimeRoot = null!;

    private bool _isPurchased,
        _offerShowTracked;
    private StarterOfferSnapshot _snap;

    public override string ProductKey => bundle.iapProductId;
    public override bool IsOwnedOneTime => _isPurchased;

    private bool IsCountingDown => !_isPurchased && _snap.phase == StarterOfferPhase.Open;

    protected override void Activated()
    {
        base.Activated();
        // Lets the card report its showing once more after it is activated again.
        _offerShowTracked = false;
    }

    protected override void Frame()
    {
        if (!bundle.IsStarterOffer)
            return;
        // Stands before the tick check, so it is tried on each frame until the shop is open and
        // the showing can be reported.
        TrackShown();
        if (!IsCountingDown || !IsTickDue())
            return;
        // In the last second a full Refresh takes a new snapshot, so that an ended offer changes
        // the whole card; before that, rewriting the timer text is enough.
        if (_snap.RemainingSeconds < 1)
            Refresh();
        else
            ShowTimeLeft();
    }

    public override void Refresh()
    {
        var data = Document;
        _isPurchased = IsPurchasedIn(data);
        _snap = bundle.IsStarterOffer ? StarterPackManager.GetSnapshot(bundle, data) : default;
        // A purchased bundle stays in view even when its offer is hidden. An ordinary bundle has
        // the default snapshot, whose hidden flag is false.
        Node.IsActive = _isPurchased || !_snap.hidden;
        if (!Node.IsActive)
            return;
        var isOffered = !_isPurchased && bundle.IsStarterOffer && StarterPackManager.IsPurchasable(bundle);
        nameText.Text = bundle.LocalizedName;
        // Once purchased, the card shows the plain contents, without bonus or compensation.
        ShowGoods(withBonus: isOffered && _snap.bonusActive, _isPurchased ? 0 : bundle.SkinCompensationFor(data));
        ShowValue();
        oneTimeRoot.IsActive = bundle.oneTimePurchase && !_isPurchased;
        ApplyIapPrice(ProductKey, bundle.fallbackPriceString);
        ApplyPurchasedState(_isPurchased);
        timerRoot.IsActive = isOffered && IsCountingDown;
        ShowTimeLeft();
    }

    protected override void OnBuyPressed()
    {
        var data = Document;
        if (IsPurchasedIn(data))
            return;
        // The skin is replaced by gems here, so the purchase goes on only if IsTappedDespite
        // accepts the tap with that notice.
        if (bundle.SkinCompensationFor(data) is > 0 and var instead && !IsTappedDespite(ShopTexts.BundleSkin(bundle, instead)))
            return;
        // Reported before the store is asked, so the click counts even if no purchase begins.
        if (bundle.IsStarterOffer)
            MonetizationAnalytics.TrackOfferClick(ProductKey, OfferSource, StarterPackManager.HoursLeft(_snap));
        TryBeginIapPurchase(ProductKey);
    }

    protected override Sprite? DrawArt() => bundle.icon;

    /// <summary>
    /// With a save, its list of purchased bundles decides. Without one, the store is asked whether
    /// the product still awaits the game, and with no store either the answer is false. A bundle
    /// that can be bought repeatedly never counts as purchased.
    /// </summary>
    private bool IsPurchasedIn(SaveData? data) =>
        bundle.oneTimePurchase
        && (data?.purchasedIapBundles.Contains(ProductKey) ?? IAPManager.Instance is { } store && store.AwaitsGame(ProductKey));

    private void ShowGoods(bool withBonus, int compensation)
    {
        money.Show(bundle.money, withBonus ? bundle.windowBonusMoney : 0, isMoney: true);
        // Compensation for the skin is added to the bundle's own gems: 500 with a compensation of
        // 200 shows as 700.
        gems.Show(bundle.gems + compensation, withBonus ? bundle.windowBonusGems : 0);
        orders.Show(bundle.orders, withBonus ? bundle.windowBonusOrders : 0);
        ShowLine(skinRow, skinNameText, ShopTexts.BundleSkin(bundle, compensation));
    }

    private void ShowValue()
    {
        var worth = _isPurchased ? 0 : ShopValueMath.BundleValueMultiplier(bundle);
        var value = Loc.GetOr("shop3_bundle_value", "Выгода ×{0}", ShopValueMath.FormatMultiplier(worth));
        ShowLine(valueRoot, valueText, worth >= ShopValueMath.MinShownMultiplier ? value : null);
    }

    private void ShowTimeLeft() => timerText.Text = StarterPackManager.FormatRemaining(_snap.RemainingSeconds);

    private void TrackShown()
    {
        // The flag is set only past this check, so a frame without an open shop doesn't use up the
        // report.
        if (_offerShowTracked || _isPurchased || OpenShop is null)
            return;
        _offerShowTracked = true;
        MonetizationAnalytics.TrackOfferShow(ProductKey, OfferSource, StarterPackManager.HoursLeft(_snap));
    }
}
