/*
 * Sells a store product from a banner in the main menu: a subclass draws the offer and its hint,
 * while this base places the order and handles the store's answers. Refresh redraws through
 * ShowOffer on activation, after a store answer, after a read of the save and on a change of
 * language. Buy remembers the product it ordered, and EndPurchase compares against it before it
 * shows any news. Frame takes a hint down when its time is over and passes a slower beat on to
 * Tick.
 */
namespace Quarnby;

/// <summary>A banner of the main menu that sells a product of the store, and follows the store's answers and the stored slot.</summary>
public abstract class MenuOfferUI : Widget
{
    protected const float HintSeconds = 3;
    private const float InteractableTickInterval = 1;

    public CharacterSelectUI screen = null!;

    /// <summary>Comes and goes, so it is a child.</summary>
    public Node visualRoot = null!;

    private float _tickTimer;
    /// <summary>
    /// Zero while no hint is timed; otherwise the moment on Time.RealNow at which Frame removes it.
    /// </summary>
    private double _hintUntil;
    /// <summary>
    /// Set by Buy and cleared by the answer for that product, so an order begun elsewhere brings no
    /// message here.
    /// </summary>
    private string? _orderedProductId;

    protected abstract string AnalyticsSource { get; }
    protected abstract string LogPrefix { get; }

    /// <summary>The field of the store in which the product must be listed.</summary>
    protected abstract string CatalogName { get; }

    protected static bool IsStoreBusy => IAPManager.Instance is { IsProcessing: true };
    protected static string DeferralText => Loc.Get("menu_offer_deferred");
    protected static SaveData? StoredSlot => SaveManager.Instance?.PeekSlotData(SaveManager.MainSlotId);

    protected override void Activated()
    {
        var store = IAPManager.Instance;
        WhileActive.Listen(store?.OnIAPReady, Refresh);
        WhileActive.Listen(store?.OnIAPPurchaseSuccess, HandleSuccess);
        WhileActive.Listen(store?.OnIAPPurchaseFailed, HandleFailure);
        WhileActive.Listen(store?.OnIAPPurchaseDeferred, HandleDeferral);
        // The screen reads the save when the slots are ready, after a download from the cloud, and when the game is deleted.
        WhileActive.Listen(screen.OnSaveRead, Refresh);
        WhileActive.Listen(LocalizationManager.OnLanguageChanged, Refresh);
        Refresh();
    }

    protected override void Frame()
    {
        if (_hintUntil > 0 && Time.RealNow >= _hintUntil)
            ClearHint();
        if ((_tickTimer += Time.RealDelta) < InteractableTickInterval)
            return;
        _tickTimer = 0;
        Tick();
    }

    public void Refresh()
    {
        // Without this, a deadline left from before the redraw would make Frame call
        // ShowHint(null) over the fresh offer.
        _hintUntil = 0;
        ShowOffer();
    }

    protected abstract void ShowOffer();

    /// <summary>Once a second.</summary>
    protected abstract void Tick();

    /// <summary>None brings back what stood in its place.</summary>
    protected abstract void ShowHint(string? hint);

    protected void Buy(string productId, Button button)
    {
        if (BlockReason(productId) is { } reason)
        {
            Log.Warning($"{LogPrefix} Покупка недоступна: {reason}");
            IAPManager.Instance?.RequestStoreRetry(AnalyticsSource);
            Hint(Loc.GetOr("menu_iap_not_ready", "Магазин ещё загружается — попробуйте через пару секунд"));
            return;
        }
        (button.IsInteractable, _orderedProductId) = (false, productId);
        // BlockReason returned null, which it does only with a store present, so Instance can't be
        // null here.
        IAPManager.Instance!.PurchaseFrom(AnalyticsSource, productId);
    }

    /// <summary>
    /// Gives the first obstacle that applies, or null if the order may go ahead. The order counts:
    /// an absent store is caught before its members are read, and one still loading is reported as
    /// that and not as a missing product. The text goes to the log only.
    /// </summary>
    private string? BlockReason(string productId) =>
        IAPManager.Instance switch
        {
            null => "IAPManager отсутствует",
            { IsInitialized: false } => "IAP не инициализирован (стор ещё грузится или инициализация упала — см. лог [IAPManager])",
            var store when !store.IsProductAvailable(productId) =>
                $"продукт '{productId}' недоступен: нет в {CatalogName} IAPManager-ПРЕФАБА или не создан/не одобрен в App Store Connect / Google Play",
            { IsProcessing: true } => "идёт другая покупка",
            _ => null,
        };

    private void HandleSuccess(string productId, int amount) => EndPurchase(productId, null);

    /// <summary>
    /// A cancel is recognised by "UserCancel" within the reason, and ends without a message.
    /// </summary>
    private void HandleFailure(string productId, string reason) =>
        EndPurchase(productId, reason.Contains("UserCancel", StringComparison.Ordinal) ? null : Loc.Get("menu_iap_purchase_failed"));

    private void HandleDeferral(string productId) => EndPurchase(productId, DeferralText);

    /// <summary>
    /// Refresh must come before Hint, since it zeroes _hintUntil and the new hint would then never
    /// be timed out. An answer for any product redraws the offer; only the news depends on the
    /// order made here.
    /// </summary>
    private void EndPurchase(string productId, string? news)
    {
        MonetizationAnalytics.ClearShopSource(AnalyticsSource);
        Refresh();
        if (productId != _orderedProductId)
            return;
        _orderedProductId = null;
        if (news is not null)
            Hint(news);
    }

    private void Hint(string text)
    {
        _hintUntil = Time.RealNow + HintSeconds;
        ShowHint(text);
    }

    private void ClearHint()
    {
        _hintUntil = 0;
        ShowHint(null);
    }
}
