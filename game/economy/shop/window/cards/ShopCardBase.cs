namespace Quarnby;

/// <summary>
/// What all cards of the shop have. Their owner calls <see cref="Refresh"/>, also on those of pages that were never shown;
/// the picture is taken only once the card is in sight.
/// </summary>
public abstract class ShopCardBase : Widget
{
    protected const float NoticeSeconds = 2;
    private const float MarkerPulse = 1.035f,
        MarkerPulseSeconds = 0.55f,
        SecondTapSeconds = 10;

    public Button buyButton = null!;
    public Label priceText = null!;
    public Image artImage = null!;
    public Node? unavailableOverlay,
        purchasedOverlay,
        recommendRoot;
    public bool hideWhenPurchased;
    public float purchasedAlpha = 0.45f;

    private readonly SecondTap _warning = new();
    private double _nextTick;

    /// <summary>For the ledger of what was seen, for analytics, and to match the store's answers.</summary>
    public abstract string ProductKey { get; }

    /// <summary>Sold once, and the player has it: it is neither new nor an offer.</summary>
    public virtual bool IsOwnedOneTime => false;
    public virtual bool WantsAttention => false;
    public virtual bool CountsAsOffer => true;
    public bool IsRecommended { get; private set; }
    public Sprite? ArtSprite => artImage.Sprite ?? DrawArt();

    protected static GemShopPanelUI? OpenShop => GemShopPanelUI.Instance is { IsOpen: true } shop ? shop : null;
    protected static bool IsStoreBusy => IAPManager.Instance is { IsProcessing: true };

    /// <summary>The menu has loaded no game, and asks the stored one.</summary>
    protected static SaveData? Document =>
        SaveManager.Instance is { IsGameplaySceneActive: true } saves ? saves.CurrentData : SaveManager.Instance?.LoadedOrStoredData();

    protected override void Prepare() => Listen(buyButton.Clicked, OnBuyPressed);

    protected override void Activated()
    {
        _nextTick = 0;
        SetRecommended(IsRecommended);
        if (artImage.Sprite is null)
            artImage.ShowOrHide(DrawArt());
    }

    public abstract void Refresh();

    public void SetInteractable(bool value) => buyButton.IsInteractable = value;

    public void SetRecommended(bool on)
    {
        IsRecommended = on;
        recommendRoot?.IsActive = on;
        recommendRoot?.Rect.Pulse(MarkerPulse, MarkerPulseSeconds);
    }

    protected abstract void OnBuyPressed();

    protected virtual Sprite? DrawArt() => null;

    protected void ApplyIapPrice(string productId, string fallbackPrice)
    {
        var store = IAPManager.Instance;
        priceText.Text = store?.GetLocalizedPriceByProductId(productId) is { Length: > 0 } price ? price : fallbackPrice;
        unavailableOverlay?.IsActive = store is { IsInitialized: true } && !store.IsProductAvailable(productId);
        SetInteractable(!IsStoreBusy);
    }

    protected void ApplyAvailability(bool available)
    {
        SetInteractable(available);
        unavailableOverlay?.IsActive = !available;
    }

    protected void ApplyPurchasedState(bool purchased)
    {
        // Its button goes, and a second press must not buy what is beside it.
        if (purchased && Interface.Selected == buyButton)
            Interface.Selected = Node.GetInParents<WindowFrame>()?.closeButton;
        if (hideWhenPurchased)
        {
            Node.IsActive = !purchased;
            return;
        }
        SetDimmed(purchased);
        purchasedOverlay?.IsActive = purchased;
        buyButton.Node.IsActive = !purchased;
        if (!purchased)
            return;
        unavailableOverlay?.IsActive = false;
        SetInteractable(false);
        SetRecommended(false);
    }

    /// <summary>Whether the store was asked; if not, the player was told why.</summary>
    protected bool TryBeginIapPurchase(string productId)
    {
        if (IAPManager.Instance is not { } store)
            Notify(Loc.Get("econ_shop_unavailable"), NoticeSeconds);
        else if (!store.IsInitialized)
        {
            var reason = ShopTexts.StoreNotReady(store.IsStoreUnavailable);
            store.RequestStoreRetry("card_tap");
            Notify(reason, 2.5f);
        }
        else if (store.IsProcessing)
            Notify(Loc.Get("econ_purchase_processing"), 1.5f);
        else if (!store.IsProductAvailable(productId))
        {
            Notify(Loc.GetOr("shop3_msg_product_unavailable", "Товар сейчас недоступен. Попробуйте позже"), NoticeSeconds);
            Log.Warning($"[ShopCard] Продукт '{productId}' недоступен в сторе ({Node.Name})", this);
        }
        else
        {
            GemShopPanelUI.Instance?.NotifyPurchaseStarted(this);
            store.PurchaseProduct(productId);
            return true;
        }
        return false;
    }

    /// <summary>The gems are paid when <paramref name="onPaid"/> runs.</summary>
    protected void AskForGems(string title, string description, int cost, Action onPaid, string source)
    {
        if (GemShopPanelUI.Instance?.TryConfirmGems(ArtSprite, title, description, cost, onPaid, source) != true)
            HardCurrencyConfirmUI.Instance?.Show(title, description, cost, onPaid, source: source);
    }

    /// <summary>The first tap only warns; a second one soon after goes on.</summary>
    protected bool IsTappedDespite(string? warning)
    {
        var isSecond = _warning.Tap(within: SecondTapSeconds);
        if (!isSecond)
            Notify(warning, 4);
        return isSecond;
    }

    /// <summary>For countdowns: true in the first frame that the card is shown, and then once a second.</summary>
    protected bool IsTickDue()
    {
        if (Time.RealNow < _nextTick)
            return false;
        _nextTick = Time.RealNow + 1;
        return true;
    }

    protected void Celebrate(string? line, string? title = null)
    {
        if (OpenShop is { } shop)
            shop.ShowReward(ArtSprite, line, title);
        else
            Notify(line, NoticeSeconds);
    }

    protected static void Notify(string? message, float seconds)
    {
        if (OpenShop is { } shop)
            shop.ShowMessage(message, seconds);
        else
            HudHintToastUI.Instance?.Show(message);
    }

    /// <summary>A label with its ground or icon, which goes when there is nothing to say.</summary>
    protected static void ShowLine(Node root, Label label, string? text)
    {
        root.IsActive = text is not null;
        label.Text = text ?? "";
    }

    private void SetDimmed(bool dimmed)
    {
        if ((dimmed ? Node.GetOrAdd<AlphaGroup>() : Get<AlphaGroup>()) is { } group)
            (group.Alpha, group.IsInteractable) = (dimmed ? purchasedAlpha : 1, !dimmed);
    }
}
