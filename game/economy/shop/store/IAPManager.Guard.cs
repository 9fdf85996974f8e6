namespace Quarnby;

// The store may repeat any order. The keys of the delivered ones are kept twice: in the save, written together with
// their goods, and on the device, for when that save has been replaced.
public sealed partial class IAPManager
{
    public const string DeliveredTxPrefsKey = "IapDeliveredTx";
    public const int DeliveredTxRingSize = 200;
    private const int ShortTxLength = 12;

    private static readonly DeviceLedger DeviceRing = new(DeliveredTxPrefsKey);

    /// <summary>FNV-1a of 64 bits, over UTF-16 units.</summary>
    public static string TransactionKey(string transactionId) =>
        transactionId.Aggregate(0xcbf29ce484222325, static (hash, unit) => unchecked((hash ^ unit) * 0x100000001b3)).ToString("x16");

    public static string? DeliveredTransactionKey(string? transactionId) =>
        string.IsNullOrEmpty(transactionId) ? null : TransactionKey(transactionId);

    /// <summary>The oldest keys are dropped. False when the key is there already.</summary>
    public static bool TryAddDeliveredTransactionKey(List<string>? ring, string? key)
    {
        if (ring is null || string.IsNullOrEmpty(key) || ring.Contains(key))
            return false;
        ring.Add(key);
        ring.RemoveRange(0, Math.Max(0, ring.Count - DeliveredTxRingSize));
        return true;
    }

    public static List<string> DeliveredTxPrefs() => [.. DeviceRing.Read().TakeLast(DeliveredTxRingSize)];

    public static void AppendDeviceDeliveredTransactionKeys(List<string>? target)
    {
        foreach (var key in DeliveredTxPrefs())
            TryAddDeliveredTransactionKey(target, key);
    }

    public static bool IsTransactionDelivered(string? transactionId)
    {
        if (DeliveredTransactionKey(transactionId) is not { } key)
            return false;
        var data = IsInGame ? SaveManager.Instance!.CurrentData : SaveManager.Instance?.LoadedOrStoredData();
        return DeliveredTxPrefs().Contains(key) || (data?.processedIapTransactions.Contains(key) ?? false);
    }

    private PurchaseAnswer CloseRepeatedOrder(Paid paid)
    {
        Log.Warning(
            $"[IAPManager] Повторная доставка уже выданной покупки '{paid.ProductId}' (tx {ShortTx(paid.Tx)}) — закрываем транзакцию без выдачи."
        );
        if (paid.WasLive)
            OnIAPPurchaseFailed.Raise(paid.ProductId, DuplicateDeliveryReason);
        var key = TransactionKey(paid.Tx);
        if (DeliveredTxPrefs().Contains(key))
            return PurchaseAnswer.Complete;
        // Only the document knows it, which may be one that could never be written.
        if (IsInGame)
            return SaveAndCommit(paid);
        if (SaveManager.Instance?.PeekSlotData(SaveManager.MainSlotId)?.processedIapTransactions.Contains(key) != true)
            return PurchaseAnswer.Pending;
        CommitDeliveredTransaction(paid.Tx);
        return PurchaseAnswer.Complete;
    }

    private static void StageDeliveredTransaction(string? transactionId)
    {
        if (SaveManager.Instance is { CurrentData: { } data } saves && (saves.IsGameplaySceneActive || saves.HasLoadedSlotData))
            TryAddDeliveredTransactionKey(data.processedIapTransactions, DeliveredTransactionKey(transactionId));
    }

    private static void CommitDeliveredTransaction(string? transactionId)
    {
        StageDeliveredTransaction(transactionId);
        if (TryAddToDeviceRing(transactionId))
            Prefs.Flush();
    }

    private static bool TryAddToDeviceRing(string? transactionId)
    {
        var ring = DeliveredTxPrefs();
        if (!TryAddDeliveredTransactionKey(ring, DeliveredTransactionKey(transactionId)))
            return false;
        DeviceRing.Set(ring);
        return true;
    }

    private static string ShortTx(string transactionId) =>
        transactionId.Length switch
        {
            0 => "—",
            > ShortTxLength => "…" + transactionId[^ShortTxLength..],
            _ => transactionId,
        };
}
