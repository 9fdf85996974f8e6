/*
 * Changes the slot's document directly and writes it to the disk, for rewards and purchases that
 * cannot wait for a save of the world. A grant gets its document from HasDocumentFor, which may
 * load the main slot, notes the old values, changes the document in memory and passes an undo to
 * TryWriteGrant. That either writes and publishes the slot or runs the undo, so the old values
 * must be noted before the first change. MarkIapBundlePurchased is the exception: it changes
 * memory only.
 */
namespace Quarnby;

// What reaches the document while no world is there. Each grant is on the disk when it says true, or has changed nothing.
public sealed partial class SaveManager
{
    /// <summary>The live document, or where none is loaded the one on the disk.</summary>
    public SaveData? LoadedOrStoredData() => HasLoadedSlotData ? _currentData : PeekSlotData(MainSlotId);

    /// <summary>
    /// Asks the live document only: with none loaded the answer is false, whatever the file on the
    /// disk lists.
    /// </summary>
    public bool IsIapBundlePurchased(string? productId) => Holds(_currentData?.purchasedIapBundles, productId);

    /// <summary>The next save writes it.</summary>
    public void MarkIapBundlePurchased(string? productId)
    {
        if (!string.IsNullOrEmpty(productId) && CurrentDocumentFor(nameof(MarkIapBundlePurchased)) is { } data)
            AddOnce(data.purchasedIapBundles, productId);
    }

    public bool GrantApartmentEntitlementFromMenu()
    {
        if (!HasDocumentFor(nameof(GrantApartmentEntitlementFromMenu), out var data))
            return false;
        var apartment = data.apartment;
        // Either mark counts as owned, and the call then succeeds without a write. Past this point
        // the entitlement is known to be false, which is why the undo can simply set it to false.
        if (apartment.iapEntitlement || apartment is { HasApartment: true, paidWithIap: true })
            return true;
        apartment.iapEntitlement = true;
        return TryWriteGrant(nameof(GrantApartmentEntitlementFromMenu), data, undo: () => apartment.iapEntitlement = false);
    }

    /// <param name="untrackedMoney">Paid on top, and not counted as earned.</param>
    public bool TryClaimDailyReward(int money, int gems, DailyRewardSaveData? rewardState, int untrackedMoney = 0)
    {
        if (money < 0 || gems < 0 || untrackedMoney < 0 || rewardState is null)
            return false;
        if (!HasDocumentFor(nameof(TryClaimDailyReward), out var data))
            return false;
        // The old reward record is kept by reference. That is enough for the undo, because the
        // record is replaced below and not altered.
        var (balances, reward) = (Balances.Of(data), data.dailyReward);
        // The cast keeps the two gains from overflowing before Sum caps the result: 2,147,483,000
        // plus 500 and 500 becomes 2,147,483,647.
        data.money = Sum(data.money, (long)money + untrackedMoney);
        data.gems = Sum(data.gems, gems);
        data.lifetimeEarnedMoney += money;
        data.dailyReward = rewardState;
        return TryWriteGrant(
            nameof(TryClaimDailyReward),
            data,
            undo: () =>
            {
                balances.PutBack(data);
                data.dailyReward = reward;
            }
        );
    }

    public bool GrantPurchaseFromMenu(int money, int gems, int orders, string? skinId, string? oneTimeBundleProductId) =>
        GrantPurchaseFromMenu(money, gems, orders, skinId, oneTimeBundleProductId, 0, out _, null);

    /// <summary>Delivers a pack of the store.</summary>
    /// <param name="compensationGems">What was added in the place of a skin that the player had already.</param>
    public bool GrantPurchaseFromMenu(
        int money,
        int gems,
        int orders,
        string? skinId,
        string? oneTimeBundleProductId,
        int gemsIfSkinOwned,
        out int compensationGems,
        string? deliveredTxKey
    )
    {
        // Stays 0 on each path that returns false; the real amount is handed out only after the
        // write.
        compensationGems = 0;
        if (money < 0 || gems < 0 || orders < 0 || !HasDocumentFor(nameof(GrantPurchaseFromMenu), out var data))
            return false;
        var balances = Balances.Of(data);
        // A copy, because the list itself is altered below and Undo puts the whole list back.
        List<string> keys = [.. data.processedIapTransactions];
        // The ledger counts as well as the document. A skin known only to the ledger brings the
        // compensation and is still added to the document's list below. With 100 gems in the pack
        // and 50 for an owned skin, the balance rises by 150.
        var hasSkin = !string.IsNullOrEmpty(skinId) && (IsSkinOwned(skinId) || IapSkinLedger.IsOwned(skinId));
        var compensation = hasSkin ? Math.Max(0, gemsIfSkinOwned) : 0;
        data.money = Sum(data.money, money);
        data.gems = Sum(data.gems, (long)gems + compensation);
        data.contracts.orders = Sum(data.contracts.orders, orders);
        var isNewSkin = !IsSkinOwned(skinId) && AddOnce(data.ownedSkins, skinId);
        var isNewBundle = AddOnce(data.purchasedIapBundles, oneTimeBundleProductId);
        IAPManager.TryAddDeliveredTransactionKey(data.processedIapTransactions, deliveredTxKey ?? "");
        if (!TryWriteGrant(nameof(GrantPurchaseFromMenu), data, Undo))
            return false;
        compensationGems = compensation;
        return true;

        // Skin and bundle are removed only if this call added them, so what the player owned
        // before survives a failed write.
        void Undo()
        {
            balances.PutBack(data);
            data.processedIapTransactions = keys;
            if (isNewSkin)
                data.ownedSkins.Remove(skinId!);
            if (isNewBundle)
                data.purchasedIapBundles.Remove(oneTimeBundleProductId!);
        }
    }

    /// <summary>
    /// A copy of the four numbers by value. PutBack sets them all, so a grant may change any of
    /// them without an undo of its own.
    /// </summary>
    private readonly record struct Balances(int Money, int Gems, int Orders, long Earned)
    {
        public static Balances Of(SaveData data) => new(data.money, data.gems, data.contracts.orders, data.lifetimeEarnedMoney);

        public void PutBack(SaveData data)
        {
            (data.money, data.lifetimeEarnedMoney) = (Money, Earned);
            (data.gems, data.contracts.orders) = (Gems, Orders);
        }
    }

    /// <summary>A gift must not turn a fortune into a debt.</summary>
    private static int Sum(int balance, long gain) => (int)Math.Min(balance + gain, int.MaxValue);

    private static bool Holds(List<string>? ids, string? id) => !string.IsNullOrEmpty(id) && ids is not null && ids.Contains(id);

    /// <summary>
    /// True only when the id was really added, which tells GrantPurchaseFromMenu what to take back.
    /// </summary>
    private static bool AddOnce(List<string> ids, string? id)
    {
        if (string.IsNullOrEmpty(id) || ids.Contains(id))
            return false;
        ids.Add(id);
        return true;
    }

    /// <summary>
    /// Never loads a slot, and also returns the empty document that a failed load leaves;
    /// HasDocumentFor is the stricter way.
    /// </summary>
    private SaveData? CurrentDocumentFor(string grant)
    {
        if (_currentData is null)
            Log.Warning($"[SaveManager] {grant}: нет активного сейва");
        return _currentData;
    }

    private bool HasDocumentFor(string grant, out SaveData data)
    {
        // The order matters: while saves are blocked or the cloud is awaited, nothing is loaded.
        // LoadSlot runs only when no slot data is loaded, makes the main slot active and replaces
        // _currentData, so data is read afterwards. Callers may use it only when the result is
        // true.
        var isThere = !AccountSessionGuard.BlocksSaves && !AwaitsCloud && (HasLoadedSlotData || LoadSlot(MainSlotId));
        data = _currentData!;
        if (!isThere)
            Log.Warning($"[SaveManager] {grant}: нет сейва");
        return isThere;
    }

    /// <summary>Writes the changed document, or takes the change back.</summary>
    private bool TryWriteGrant(string grant, SaveData data, Action undo)
    {
        // TryWriteDocument sets a new timestamp before it writes, so the old one is noted here and
        // put back on failure.
        var earlier = data.timestamp;
        if (!TryWriteDocument(grant, SaveFilePath, data, out var json))
        {
            undo();
            data.timestamp = earlier;
            return false;
        }
        PublishSlot(_activeSlotId!, json);
        return true;
    }

    private bool TryWriteDocument(string grant, string path, SaveData data, out string json)
    {
        try
        {
            // Set before serializing, so that the file carries it. The json handed out is the bare
            // text, without the envelope.
            data.timestamp = DeviceUnix;
            json = RecordJson.Write(data);
            FileAt(path).Write(SaveEnvelope.Wrap(json));
            return true;
        }
        catch (Exception failure)
        {
            Log.Error($"[SaveManager] {grant} failed: {failure.Message}");
            json = "";
            return false;
        }
    }
}
