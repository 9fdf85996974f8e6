namespace Quarnby;

// The state of the store, and its answers while the window is open.
public sealed partial class GemShopPanelUI
{
    private const string CardSource = "shop_card";
    private const float SpinnerTurnSeconds = 1.2f,
        FailureSeconds = 2.5f,
        LongNoticeSeconds = 4;

    public Node loadingIndicator = null!;
    public Rectangle loadingSpinner = null!;
    public Label loadingText = null!;

    /// <summary>Says that no real money is taken.</summary>
    public Node practiceNote = null!;
    public Label purseText = null!,
        purseRuleText = null!;

    /// <summary>Hidden: the store repeats by itself what is owned.</summary>
    public Button restoreButton = null!;

    private ShopCardBase? _purchaseCard;

    /// <summary>A card is about to ask the store. No other can until the answer has refreshed them.</summary>
    public void NotifyPurchaseStarted(ShopCardBase card)
    {
        if (!IsOpen)
            MonetizationAnalytics.SetShopSource(KennelPanelUI.Instance is { IsOpen: true } ? KennelPanelUI.AnalyticsSource : CardSource);
        _purchaseCard = card;
        foreach (var other in _cards)
            other.SetInteractable(false);
    }

    private void ListenToStore(Subscriptions events)
    {
        var store = IAPManager.Instance;
        events.Listen(store?.OnIAPReady, OnStoreReady);
        events.Listen(store?.OnStoreStateChanged, UpdateLoadingState);
        events.Listen(store?.OnIAPPurchaseSuccess, OnPurchased);
        events.Listen(store?.OnIAPPurchaseFailed, OnFailed);
        events.Listen(store?.OnIAPPurchaseDeferred, OnDeferred);
        events.Listen(store?.OnIAPOwnershipRestored, OnRestored);
        events.Listen(GameClock.OnTimeVerified, ShowPurse);
    }

    private static void AskStoreToRetry()
    {
        if (IAPManager.Instance is { IsInitialized: false } store)
            store.RequestStoreRetry("shop_open");
    }

    private void UpdateLoadingState()
    {
        var store = IAPManager.Instance;
        practiceNote.IsActive = store is { Practice: not null };
        loadingIndicator.IsActive = store is not { IsInitialized: true };
        loadingText.Text = ShopTexts.StoreNotReady(store is { IsStoreUnavailable: true });
        loadingSpinner.Spin(SpinnerTurnSeconds);
    }

    private void ShowPurse()
    {
        if (IAPManager.Instance?.Practice is { } practice)
            (purseText.Text, purseRuleText.Text) = (ShopTexts.Purse(practice), ShopTexts.PurseRule(practice));
    }

    private void OnStoreReady()
    {
        UpdateLoadingState();
        Refresh();
    }

    private void OnRestored(string productId) => Refresh();

    private void OnPurchased(string productId, int amount)
    {
        var asker = _purchaseCard?.ProductKey == productId ? _purchaseCard : null;
        _purchaseCard = null;
        ShowBalances();
        Refresh();
        ClearRecommendation();
        // The window of VIP and the card of a vehicle tell of their own.
        if (IAPManager.Instance is not { } store || store.IsVipProduct(productId) || store.GetVehicleByProductId(productId) is not null)
            return;
        var lines = ShopTexts.Purchase(store, productId, amount);
        if (asker is not null)
            ShowReward(asker.ArtSprite, Loc.Join("\n", lines));
        else
            ShowMessage(Loc.Join(" · ", lines), ResultSeconds);
    }

    private void OnFailed(string productId, string reason)
    {
        EndPurchase();
        if (IsVip(productId) || reason.Contains("cancel", StringComparison.OrdinalIgnoreCase))
            return;
        if (IAPManager.IsStoreTimeout(reason))
        {
            const string silent = "Магазин долго не отвечает. Если оплата пройдёт, товар будет выдан автоматически.";
            ShowMessage(Loc.GetOr("econ_purchase_no_response", silent), LongNoticeSeconds);
            Log.Warning($"[GemShopPanelUI] Стор не ответил по '{productId}' — ждём доставку.");
            return;
        }
        ShowMessage(Loc.Get("econ_purchase_failed"), FailureSeconds);
        Log.Warning($"[GemShopPanelUI] Покупка не удалась: {productId} — {reason}");
    }

    private void OnDeferred(string productId)
    {
        EndPurchase();
        ShowPurse();
        if (!IsVip(productId))
            ShowMessage(ShopTexts.PaidForLater, LongNoticeSeconds);
    }

    private void EndPurchase()
    {
        _purchaseCard = null;
        RefreshCards();
    }

    private static bool IsVip(string productId) => IAPManager.Instance?.IsVipProduct(productId) ?? false;

    private void RestorePurchases()
    {
        if (IAPManager.Instance is not { } store)
            return;
        ShowMessage(Loc.Get("econ_restoring_purchases"), ResultSeconds);
        store.RestorePurchases(result =>
        {
            if (!IsOpen)
                return;
            ShowMessage(ShopTexts.Restored(result), ResultSeconds);
            Refresh();
        });
    }
}
