using System.Globalization;

namespace Quarnby;

/// <summary>Sells the starter bundle from the main menu, with its bonus and the time that is left for it.</summary>
public sealed class StarterPackMenuBannerUI : MenuOfferUI
{
    private const string OfferId = "starter_pack";
    private const string OfferSource = "menu_banner";

    public BundlePackData? bundle;
    public Button buyButton = null!;
    public Image picture = null!;
    public Label nameText = null!;
    public Label priceText = null!;
    public Node timerRoot = null!;
    public Label timerText = null!;
    public Label moneyText = null!;
    public Label gemsText = null!;
    public Label ordersText = null!;

    /// <summary>A hint is longer than a price, and takes the place of all that the banner says.</summary>
    public Label hintText = null!;
    public Node offerRoot = null!;

    private StarterOfferSnapshot _snapshot;
    private bool _isShowTracked;
    private bool _wasPurchasable,
        _awaitsGame;

    protected override string AnalyticsSource => OfferSource;
    protected override string LogPrefix => "[StarterPackMenuBanner]";
    protected override string CatalogName => nameof(IAPManager.bundlePacks);

    protected override void Prepare() => Listen(buyButton.Clicked, OnBuyClicked);

    protected override void Activated()
    {
        _isShowTracked = false;
        WhileActive.Listen(GameClock.OnTimeVerified, Refresh);
        base.Activated();
    }

    protected override void ShowOffer()
    {
        var slot = StoredSlot;
        _snapshot = StarterPackManager.GetSnapshot(bundle, slot);
        _awaitsGame = slot is null && IAPManager.Instance is { } store && store.AwaitsGame(bundle?.iapProductId);
        var isBought = bundle is { oneTimePurchase: true } && slot?.purchasedIapBundles.Contains(bundle.iapProductId) == true;
        // The device's clock may be wrong, and is no reason to take the offer away.
        visualRoot.IsActive = bundle is not null && !isBought && !(_snapshot.hidden && GameClock.IsVerified);
        if (bundle is null || !visualRoot.IsActive)
            return;
        if (!_isShowTracked)
            MonetizationAnalytics.TrackOfferShow(OfferId, OfferSource, StarterPackManager.HoursLeft(_snapshot));
        _isShowTracked = true;
        picture.ShowOrHide(bundle.icon);
        nameText.Text = bundle.LocalizedName;
        priceText.Text = IAPManager.Instance?.GetLocalizedPriceByProductId(bundle.iapProductId) ?? bundle.fallbackPriceString;
        EnableButton();
        ShowHint(null);
        RefreshOfferTexts(bundle);
    }

    protected override void Tick()
    {
        EnableButton();
        if (bundle is not { IsStarterOffer: true } || !visualRoot.IsActive)
            return;
        if (StarterPackManager.IsPurchasable(bundle) != _wasPurchasable)
            RefreshOfferTexts(bundle);
        else if (_snapshot is { phase: StarterOfferPhase.Open, RemainingSeconds: < 1 })
            Refresh();
        else
            UpdateTimerText();
    }

    protected override void ShowHint(string? hint)
    {
        hint ??= _awaitsGame ? DeferralText : null;
        hintText.Text = hint ?? "";
        hintText.Node.IsActive = hint is not null;
        offerRoot.IsActive = hint is null;
    }

    private void EnableButton() => buyButton.IsInteractable = !IsStoreBusy && !_awaitsGame;

    private void RefreshOfferTexts(BundlePackData sold)
    {
        _wasPurchasable = StarterPackManager.IsPurchasable(sold);
        timerRoot.IsActive = _snapshot.phase == StarterOfferPhase.Open && _wasPurchasable;
        UpdateTimerText();
        var hasBonus = _snapshot.bonusActive && _wasPurchasable;
        moneyText.Text = Amount(sold.money, sold.windowBonusMoney);
        gemsText.Text = Amount(sold.gems, sold.windowBonusGems);
        ordersText.Text = Amount(sold.orders, sold.windowBonusOrders);

        string Amount(int own, int bonus) => (hasBonus ? own + bonus : own).ToString("#,0", CultureInfo.InvariantCulture).Replace(',', ' ');
    }

    private void UpdateTimerText()
    {
        if (timerRoot.IsActive)
            timerText.Text = StarterPackManager.FormatRemaining(_snapshot.RemainingSeconds);
    }

    private void OnBuyClicked()
    {
        if (bundle is null)
            return;
        MonetizationAnalytics.TrackOfferClick(OfferId, OfferSource, StarterPackManager.HoursLeft(_snapshot));
        Buy(bundle.iapProductId, buyButton);
    }
}
