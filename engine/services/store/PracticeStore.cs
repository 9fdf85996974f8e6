using System.Text.Json;

namespace Quarnby.Engine;

/// <summary>
/// Stands in for a store, and takes no money. Like a real one it asks before it sells, writes an order down before it
/// delivers, and delivers again at each start until the order is answered as complete.
/// </summary>
public sealed class PracticeStore : Component, IBillingClient
{
    private const string FileName = "store.json";

    /// <summary>What every price reads.</summary>
    public Func<string> PriceText { get; set; } = static () => "0";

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

    private List<PracticeOrder> Orders => field ??= ReadOrders();
    private IEnumerable<PracticeOrder> Running => Orders.Where(static order => !order.HasRunOut);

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
            listener.OnInitialized();
            RepeatDeliveries();
        });
    }

    public StoreProduct? ProductOf(string productId) =>
        _kinds.ContainsKey(productId) ? new(!Withdrawn.Contains(productId), PriceText(), 0, "", OrderOf(productId) is not null) : null;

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
                PurchasesFetchFailed.Raise(nameof(PurchaseFailure.StoreNotConnected), "no connection");
            else
                PurchasesFetched.Raise(Purchases);
        });

    public void CancelRenewal(string productId)
    {
        if (OrderOf(productId) is not { kind: ProductKind.Subscription, endsAtTicks: 0 } order)
            return;
        order.EndWithThisTerm();
        TryWriteOrders();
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
        if ((isTaken ? Refusal : PurchaseFailure.UserCancelled) is { } reason)
        {
            Fail(productId, reason);
            return;
        }
        PracticeOrder order = new()
        {
            productId = productId,
            transactionId = "practice-" + Convert.ToHexStringLower(SecureRandom.Bytes(12)),
            kind = _kinds[productId],
            paidAtTicks = Time.UtcNow.Ticks,
        };
        Orders.Add(order);
        if (TryWriteOrders())
        {
            Later(() => Deliver(order));
            return;
        }
        // What isn't in the books could never be delivered again, so it isn't sold.
        Orders.Remove(order);
        Fail(productId, PurchaseFailure.PurchasingUnavailable);
    }

    private void Deliver(PracticeOrder order)
    {
        if (_listener!.ProcessPurchase(order.ToOrder()) == PurchaseAnswer.Pending || order.isComplete || MissesAnswers)
            return;
        order.isComplete = true;
        Orders.RemoveAll(static done => done.HasRunOut || done is { isComplete: true, kind: ProductKind.Consumable });
        TryWriteOrders();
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

    private static List<PracticeOrder> ReadOrders()
    {
        var path = DataFolder.PathOf(FileName);
        try
        {
            return File.Exists(path) ? RecordJson.Read<List<PracticeOrder>>(DataFolder.Read(path)) ?? [] : [];
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or JsonException)
        {
            Log.Warning($"[PracticeStore] The orders can't be read and start anew: {failure.Message}");
            return [];
        }
    }

    private bool TryWriteOrders()
    {
        try
        {
            DataFolder.Replace(DataFolder.PathOf(FileName), RecordJson.Write(Orders, pretty: true));
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[PracticeStore] The orders could not be written: {failure.Message}");
            return false;
        }
    }
}
