using Result = Quarnby.ShopDirectPurchaseFlow.Result;

namespace Quarnby;

// The two ways out for who is short: the shop, and one tap for the smallest pack that is enough. The window opened last
// lies in front, so the dialog covers a shop that was open, and a shop opened from it covers the dialog.
public sealed partial class HardCurrencyConfirmUI
{
    public const string ShopEntrySource = "confirm_popup";
    public const string DirectBuyButtonObjectName = "DirectBuyButton";
    private const float ShopMessageSeconds = 3;

    public Button buyGemsButton = null!;
    public Label buyGemsButtonText = null!;
    public Button directBuyButton = null!;
    public Label directBuyButtonText = null!;
    public bool directBuyEnabled = true;
    public bool directBuyReplacesConfirm = true;

    private ShopDirectPurchaseFlow _directFlow = null!;
    private bool _shownOverShop;

    private static bool IsShopOpen => GemShopPanelUI.Instance is { IsOpen: true };

    /// <summary>None for loot: real money is never pressed on a player for a game of chance.</summary>
    private int OfferedShortfall =>
        PlayerWallet.Instance is { } wallet && !_source.StartsWith("loot", StringComparison.OrdinalIgnoreCase)
            ? Math.Max(0, _currentCost - wallet.Gems)
            : 0;

    private void PrepareWaysToBuy()
    {
        _directFlow = new(Refresh, OnDirectPurchaseResult);
        Listen(buyGemsButton.Clicked, OnBuyGemsClicked);
        Listen(directBuyButton.Clicked, OnDirectBuyClicked);
    }

    private void ShowWaysToBuy(bool canAfford)
    {
        var offer = _directFlow.UpdateOffer(CurrencyType.Hard, directBuyEnabled ? OfferedShortfall : 0);
        directBuyButton.Node.IsActive = offer is not null;
        directBuyButton.IsInteractable = _directFlow.CanBuyNow;
        directBuyButtonText.Text = _directFlow.IsPending ? Loc.Get("econ_purchase_processing") : ShopDeficitOffer.FormatLabel(offer);
        confirmButton.Node.IsActive = offer is null || !directBuyReplacesConfirm;
        buyGemsButton.Node.IsActive = !canAfford && GemShopPanelUI.Instance is not null;
        buyGemsButtonText.Text = Loc.Get(offer is null ? "econ_buy_gems" : "econ_shop_title");
        if (_shownOverShop || !IsShopOpen)
            _directFlow.NotifyOfferShown();
    }

    private void OnBuyGemsClicked()
    {
        if (GemShopPanelUI.Instance is not { } shop)
        {
            Log.Warning("[HardCurrencyConfirmUI] GemShopPanelUI.Instance == null!");
            return;
        }
        var shortfall = OfferedShortfall;
        if (shop.IsOpen)
            OnCancelClicked();
        else
        {
            _shownOverShop = false;
            MonetizationAnalytics.SetShopSource(ShopEntrySource);
        }
        shop.OpenForGems(shortfall);
    }

    private void OnDirectBuyClicked()
    {
        if (_isProcessing)
            return;
        _directFlow.NotifyOfferShown();
        _directFlow.Buy();
    }

    private void OnDirectPurchaseResult(Result result)
    {
        if (MessageFor(result) is not { } message)
            return;
        if (GemShopPanelUI.Instance is { IsOpen: true } shop)
            shop.ShowMessage(message, ShopMessageSeconds);
        else
            HudHintToastUI.Instance?.Show(message);
    }

    private string? MessageFor(Result result) =>
        result switch
        {
            Result.Success when _directFlow.LastGrantedAmount is > 0 and var gems => ShopDeficitOffer.FormatPurchaseSuccess(
                CurrencyType.Hard,
                gems
            ),
            Result.Failed => Loc.Get("econ_purchase_failed"),
            Result.Deferred => ShopTexts.PaidForLater,
            Result.NoResponse => Loc.GetOr(
                "econ_purchase_no_response",
                "Магазин долго не отвечает. Если оплата пройдёт, товар будет выдан автоматически."
            ),
            Result.NotReady => Loc.GetOr("menu_iap_not_ready", "Магазин ещё загружается — попробуйте через пару секунд"),
            Result.Busy => Loc.Get("econ_purchase_processing"),
            _ => null,
        };
}
