/*
 * Carries one store purchase from offer to outcome on behalf of a dialog. The host calls Attach,
 * then UpdateOffer whenever the deficit changes, and Buy on a click. Buy marks the pack as
 * pending, and the store's signals end in Answered, which compares the product with that pack. A
 * match goes through Finish, which frees the flow and tells the host; Detach drops the
 * subscriptions, the offer and the pending pack.
 */
namespace Quarnby;

/// <summary>
/// One purchase in the store from a dialog, without the shop: holds the offer, and picks the store's answers to its own
/// purchase from all that come. What arrives after <see cref="Detach"/> is still delivered, only not reported here.
/// </summary>
public sealed class ShopDirectPurchaseFlow(Action? onChanged, Action<ShopDirectPurchaseFlow.Result>? onResult)
{
    public const string UserCancelledReason = "UserCancelled";

    public enum Result
    {
        Success = 0,
        Failed = 1,
        Cancelled = 2,
        Deferred = 3,
        NoResponse = 4,
        NotReady = 5,
        Busy = 6,
    }

    public IShopPackData? Offer { get; private set; }

    /// <summary>Where the offer is shown.</summary>
    public string Point { get; private set; } = "";
    public IShopPackData? LastPurchasedPack { get; private set; }
    public int LastGrantedAmount { get; private set; }

    private readonly Subscriptions _answers = new();
    /// <summary>
    /// The manager whose signals _answers holds; ListenToStore compares it with the current one.
    /// </summary>
    private IAPManager? _iap;
    /// <summary>
    /// Set from the moment Buy asks the store until an answer, a refusal or Detach.
    /// </summary>
    private IShopPackData? _pendingPack;
    private bool _offerShowTracked;

    public string Source => ShopDeficitOffer.DirectSource(Point);
    public bool IsPending => _pendingPack is not null;
    public bool CanBuyNow => Offer is not null && !IsPending && IAPManager.Instance is { IsProcessing: false };

    /// <summary>
    /// Matching is by product id alone, and nothing matches while no purchase is pending.
    /// </summary>
    public bool IsMine(string productId) => IsPending && _pendingPack!.IapProductId == productId;

    public void Attach(string? point)
    {
        // Comes before Point changes, because ClearPending clears the analytics source built from
        // the old Point.
        Detach();
        Point = string.IsNullOrEmpty(point) ? "unknown" : point;
        (_offerShowTracked, LastPurchasedPack, LastGrantedAmount) = (false, null, 0);
        ListenToStore();
    }

    public void Detach()
    {
        _answers.LeaveAll();
        _iap = null;
        ClearOffer();
        ClearPending();
    }

    public IShopPackData? UpdateOffer(CurrencyType currency, int deficit)
    {
        // The store manager may have appeared or been replaced since Attach.
        ListenToStore();
        return Offer = ShopDeficitOffer.FindDirectPack(currency, deficit);
    }

    public void ClearOffer() => Offer = null;

    /// <summary>Counts once for each attachment.</summary>
    public void NotifyOfferShown()
    {
        // With no offer the flag stays down, so an offer that turns up later is still counted.
        if (_offerShowTracked || Offer is null)
            return;
        _offerShowTracked = true;
        MonetizationAnalytics.TrackOfferShow(Offer.IapProductId, Source);
    }

    /// <summary>Whether the store was asked.</summary>
    public bool Buy()
    {
        if (IsPending || Offer is not { } pack)
            return false;
        // Tracked before the checks, so a click counts even when the store turns out to be unready
        // or busy.
        MonetizationAnalytics.TrackOfferClick(pack.IapProductId, Source);
        if (IAPManager.Instance is not { IsInitialized: true } store || !store.IsProductAvailable(pack.IapProductId))
        {
            // Dropped so that the host no longer finds an offer that can't be bought. A busy
            // store, below, leaves the offer in place for another try.
            ClearOffer();
            Report(Result.NotReady);
            NotifyChanged();
            return false;
        }
        if (store.IsProcessing)
        {
            Report(Result.Busy);
            return false;
        }
        ListenToStore();
        // Must precede the request: an answer raised during the call would otherwise not be
        // recognised as ours.
        _pendingPack = pack;
        NotifyChanged();
        if (ShopDeficitOffer.TryStartPurchase(pack, Source))
            return true;
        // Lifts the pending mark, without which Buy would refuse every later click.
        Finish(Result.NotReady);
        return false;
    }

    private void ListenToStore()
    {
        // Subscribing again to the same manager would deliver each answer twice.
        if (_iap == IAPManager.Instance)
            return;
        _answers.LeaveAll();
        _iap = IAPManager.Instance;
        _answers.Listen(_iap?.OnIAPReady, NotifyChanged);
        _answers.Listen(_iap?.OnIAPPurchaseSuccess, Succeeded);
        _answers.Listen(_iap?.OnIAPPurchaseFailed, Failed);
        _answers.Listen(_iap?.OnIAPPurchaseDeferred, Deferred);
    }

    private void Succeeded(string productId, int amount)
    {
        // Recorded before Answered, since Finish clears _pendingPack.
        if (IsMine(productId))
            (LastPurchasedPack, LastGrantedAmount) = (_pendingPack, amount);
        Answered(productId, Result.Success);
    }

    /// <summary>
    /// A cancellation is recognised by text within the reason and is tested first, then a timeout;
    /// what remains is a plain failure.
    /// </summary>
    private void Failed(string productId, string reason) =>
        Answered(
            productId,
            reason.Contains(UserCancelledReason, StringComparison.Ordinal) ? Result.Cancelled
                : IAPManager.IsStoreTimeout(reason) ? Result.NoResponse
                : Result.Failed
        );

    private void Deferred(string productId) => Answered(productId, Result.Deferred);

    /// <summary>
    /// An answer to someone else's purchase still notifies the host, as it can change whether
    /// CanBuyNow holds.
    /// </summary>
    private void Answered(string productId, Result result)
    {
        if (IsMine(productId))
            Finish(result);
        else
            NotifyChanged();
    }

    private void Finish(Result result)
    {
        // Cleared before the host is called, so its callbacks see IsPending as false and may start
        // another purchase.
        ClearPending();
        NotifyChanged();
        Report(result);
    }

    private void ClearPending()
    {
        _pendingPack = null;
        MonetizationAnalytics.ClearShopSource(Source);
    }

    private void NotifyChanged() => CallHost(onChanged, "onChanged хоста (");

    private void Report(Result result) => CallHost(() => onResult?.Invoke(result), $"onResult хоста ({result}, ");

    /// <summary>
    /// Keeps a host's exception out of the store's signal. The text in where ends inside an open
    /// bracket, which the message closes.
    /// </summary>
    private static void CallHost(Action? call, string where)
    {
        try
        {
            call?.Invoke();
        }
        catch (Exception failure)
        {
            Log.Error($"[ShopDirectPurchaseFlow] Ошибка в {where}покупка не затронута): {failure.Message}");
        }
    }
}
