namespace Quarnby.Engine;

/// <summary>
/// Stands in for a store, and takes no real money: customers pay from a purse that it fills for them. Like a real one it asks before it
/// sells, writes an order down before it delivers, and delivers again at each start until the order is answered as complete.
/// </summary>
public sealed class PracticeStore : Component, IBillingClient
{
    /// <summary>The code that is kept for trials: no report takes its sums for earnings.</summary>
    private const string CurrencyCode = "XTS";

    public Func<string, decimal> PriceOf { get; set; } = static _ => 0;
    public PracticeAllowance Allowance { get; set; } = new(0, 0, 0);

    /// <summary>The date when it can be trusted, else none: then no Monday brings money.</summary>
    public Func<DateTime?> ConfirmedTime { get; set; } = static () => null;

    /// <summary>Asks the player whether he takes the product, and passes his answer on. False when it can't be asked here.</summary>
    public Func<string, Action<bool>, bool>? AskPlayer { get; set; }

    // A test makes it slow, unreachable or unwilling with these.
    public float DelaySeconds { get; set; }
    public bool IsNetworkReachable { get; set; } = true;
    public bool FailsToConnect { get; set; }
    public bool FailsToFetch { get; set; }
    public PurchaseFailure? Refusal { get; set; }
    public HashSet<string> Withdrawn { get; } = [];

    /// <summary>Orders stay open whatever the game answers, as when the answer is lost on its way.</summary>
    public bool MissesAnswers { get; set; }

    public Signal<IReadOnlyList<StoreOrder>> PurchasesFetched { get; } = new();
    public Signal<string, string> PurchasesFetchFailed { get; } = new();

    private IBillingListener? _listener;
    private Dictionary<string, ProductKind> _kinds = [];

    public IReadOnlyList<StoreOrder> Purchases => [.. Running.Select(static order => order.ToOrder())];

    /// <summary>When the purse is filled next, if that can be told.</summary>
    public DateTime? NextMoneyOn
    {
        get
        {
            CountPurse();
            return ConfirmedTime() is null ? null : Books.lastMonday.AddDays(7);
        }
    }

    private PracticeBooks Books => field ??= PracticeBooks.Read(Allowance);
    private List<PracticeOrder> Orders => Books.orders;
    private IEnumerable<PracticeOrder> Running => Orders.Where(static order => !order.HasRunOut);

    public static string TextOf(decimal amount) => amount == decimal.Truncate(amount) ? $"${amount:N0}" : $"${amount:N2}";

    /// <summary>What the customer has left, with all that has become due.</summary>
    public decimal CountPurse()
    {
        if (ConfirmedTime() is { } now && Books.FillPurse(Allowance, now))
            Books.TryWrite();
        return Books.purse;
    }

    public bool CanPay(string productId) => CountPurse() >= PriceOf(productId);

    public void Initialize(IBillingListener listener, IReadOnlyList<ProductDefinition> products)
    {
        _listener = listener;
        _kinds = products.ToDictionary(static product => product.Id, static product => product.Kind);
        Later(() =>
        {
            if (FailsToConnect || !IsNetworkReachable)
            {
                listener.OnInitializeFailed(nameof(PurchaseFailure.PurchasingUnavailable), "no connection");
                return;
            }
            RenewSubscriptions();
            listener.OnInitialized();
            RepeatDeliveries();
        });
    }

    public StoreProduct? ProductOf(string productId) =>
        _kinds.ContainsKey(productId) && PriceOf(productId) is var price
            ? new(!Withdrawn.Contains(productId), TextOf(price), price, CurrencyCode, OrderOf(productId) is not null)
            : null;

    public void Purchase(string productId)
    {
        if (ProductOf(productId) is not { IsAvailable: true })
            Fail(productId, PurchaseFailure.ProductUnavailable);
        else if (!IsNetworkReachable)
            Fail(productId, PurchaseFailure.StoreNotConnected);
        else if (OrderOf(productId) is { isComplete: false } open)
            Later(() => Deliver(open));
        else if (OrderOf(productId) is not null)
            Fail(productId, PurchaseFailure.DuplicateTransaction);
        else if (AskPlayer?.Invoke(productId, takesIt => Sell(productId, takesIt)) != true)
            Fail(productId, PurchaseFailure.PurchasingUnavailable);
    }

    public void FetchPurchases() =>
        Later(() =>
        {
            if (FailsToFetch || !IsNetworkReachable)
            {
                PurchasesFetchFailed.Raise(nameof(PurchaseFailure.StoreNotConnected), "no connection");
                return;
            }
            RenewSubscriptions();
            PurchasesFetched.Raise(Purchases);
        });

    public void CancelRenewal(string productId)
    {
        RenewSubscriptions();
        if (OrderOf(productId) is not { kind: ProductKind.Subscription, endsAtTicks: 0 } order)
            return;
        order.EndWithThisTerm();
        Books.TryWrite();
    }

    /// <summary>Reports once more what is owned for good, and what was never completed.</summary>
    public void RepeatDeliveries()
    {
        foreach (var order in Running.Where(order => order.IsDue && _kinds.ContainsKey(order.productId)).ToList())
            Guard.Call(() => Deliver(order), this);
    }

    private PracticeOrder? OrderOf(string productId)
    {
        foreach (var order in Orders)
            if (order.productId == productId && !order.HasRunOut)
                return order;
        return null;
    }

    private void Sell(string productId, bool isTaken)
    {
        if (!isTaken)
            Fail(productId, PurchaseFailure.UserCancelled);
        else if (Refusal is { } reason)
            Fail(productId, reason);
        else if (!CanPay(productId))
            Fail(productId, PurchaseFailure.PaymentDeclined);
        else if (TryWriteOrder(productId) is { } order)
            Later(() => Deliver(order));
        else
            Fail(productId, PurchaseFailure.PurchasingUnavailable);
    }

    /// <summary>What isn't in the books could never be delivered again, so it is neither sold nor paid.</summary>
    private PracticeOrder? TryWriteOrder(string productId)
    {
        PracticeOrder order = new()
        {
            productId = productId,
            transactionId = "practice-" + Convert.ToHexStringLower(SecureRandom.Bytes(12)),
            kind = _kinds[productId],
            paidAtTicks = Time.UtcNow.Ticks,
        };
        var price = PriceOf(productId);
        Orders.Add(order);
        Books.purse -= price;
        if (Books.TryWrite())
            return order;
        Orders.Remove(order);
        Books.purse += price;
        return null;
    }

    /// <summary>
    /// As with a real store, one that can't be paid any more has ended. Until the date can be trusted, the money for it may still be due.
    /// </summary>
    private void RenewSubscriptions()
    {
        foreach (var order in Orders.Where(static order => order.IsToBeRenewed).ToList())
        {
            if (CanPay(order.productId))
            {
                Books.purse -= PriceOf(order.productId);
                order.Renew();
            }
            else if (ConfirmedTime() is not null)
                order.EndWithThisTerm();
            Books.TryWrite();
        }
    }

    private void Deliver(PracticeOrder order)
    {
        if (_listener!.ProcessPurchase(order.ToOrder()) == PurchaseAnswer.Pending || order.isComplete || MissesAnswers)
            return;
        order.isComplete = true;
        Orders.RemoveAll(static done => done.HasRunOut || done is { isComplete: true, kind: ProductKind.Consumable });
        Books.TryWrite();
    }

    private void Fail(string productId, PurchaseFailure reason) => Later(() => _listener?.OnPurchaseFailed(productId, reason, null));

    private void Later(Action answer)
    {
        if (IsActiveAndEnabled)
            Run(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return DelaySeconds > 0 ? Wait.RealSeconds(DelaySeconds) : Wait.Frame;
            answer();
        }
    }
}
