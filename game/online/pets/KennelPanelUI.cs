/*
 * Runs the kennel window: opens it, refreshes its cards and follows purchases to their end. Open
 * remembers where the visit came from, which AnalyticsSource hands to the cards until Close clears
 * it. Pet, store and money events refresh the cards while the window is open. Purchase results are
 * heard from the start on, because one may arrive after the window has closed.
 */
namespace Quarnby;

/// <summary>The breeds that are for sale, a card each.</summary>
public sealed class KennelPanelUI : WindowPanel<KennelPanelUI>
{
    public const string DefaultAnalyticsSource = "kennel";

    private const float Volume = 0.9f;

    private string? _openSource;

    /// <summary>
    /// A visit without a named source, and the time when the window is closed, count as the
    /// default.
    /// </summary>
    public static string AnalyticsSource => Instance?._openSource is { Length: > 0 } source ? source : DefaultAnalyticsSource;

    public Label titleText => window.title;

    /// <summary>
    /// The search is kept once it has found cards; an empty result is not, so the next use searches
    /// again.
    /// </summary>
    private List<ShopCardBase> Cards =>
        field is { Count: > 0 } ? field : field = panelRoot.GetAllInChildren<ShopCardBase>(evenInactive: true);

    protected override float OpeningVolume => Volume;

    protected override void Started()
    {
        var store = IAPManager.Instance;
        Listen(store?.OnIAPPurchaseSuccess, HandleSuccess);
        Listen(store?.OnIAPPurchaseFailed, HandleFailure);
        Listen(store?.OnIAPPurchaseDeferred, HandlePurchaseEnded);
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(PetManager.OnPetStateChanged, RefreshCards);
        events.Listen(IAPManager.Instance?.OnIAPReady, RefreshCards);
        events.Listen(PlayerWallet.Instance?.OnMoneyChanged, MoneyChanged);
    }

    public void Open() => Open(null, null);

    public void Open(string? analyticsSource, string? highlightProductId)
    {
        _openSource = analyticsSource;
        ShowWindow();
        RefreshCards();
        // A product that no card offers is passed over, and the window simply stays open without a
        // highlight.
        if (!string.IsNullOrEmpty(highlightProductId) && Cards.Find(card => card.ProductKey == highlightProductId) is { } offered)
        {
            // A failed animation is only logged, so the key focus below is still set.
            Attempt(() => ShopCardHighlight.Play(offered), "Подсветка карточки породы не запущена");
            StartKeysAt(offered.buyButton);
        }
    }

    public override void Close()
    {
        _openSource = null;
        base.Close();
    }

    public void RefreshCards() => Cards.ForEach(static card => card.Refresh());

    private void MoneyChanged(int money) => RefreshCards();

    private void HandleSuccess(string productId, int amount) => HandlePurchaseEnded(productId);

    private void HandleFailure(string productId, string reason) => HandlePurchaseEnded(productId);

    private void HandlePurchaseEnded(string productId)
    {
        var source = MonetizationAnalytics.ShopSource;
        // Clears the source if it belongs to the kennel or the pet offer, by default or by the
        // current visit. One set by another shop is left for that shop.
        if (source is DefaultAnalyticsSource or PetManager.OfferSource || source == AnalyticsSource)
            MonetizationAnalytics.ClearShopSource();
        if (IsOpen)
            Attempt(RefreshCards, "Обновление карточек после покупки не выполнено");
    }

    /// <summary>
    /// Logs an exception instead of passing it on, so that a broken card can't interrupt the
    /// opening or the handling of a purchase result.
    /// </summary>
    private static void Attempt(Action step, string complaint)
    {
        try
        {
            step();
        }
        catch (Exception failure)
        {
            Log.Error($"[KennelPanelUI] {complaint}: {failure.Message}");
        }
    }
}
