/*
 * Turns the city's progress into a save record and back. LoadFromSave clamps the numbers, restores
 * the announced rewards, the active order and the offers, and only then marks the manager as
 * initialized. It pays out nothing itself: it leaves a flag, and the next Frame runs CatchUp,
 * which grants rewards still owed, sees to the offers and tells the listeners. FromRecord and
 * ToRecord are each other's counterparts, so a new field of an order has to be added to both.
 */
namespace Quarnby;

public sealed partial class CityDevelopmentManager
{
    /// <summary>
    /// Set by each load and cleared by CatchUp, so the catching up runs once per load.
    /// </summary>
    private bool _isJustLoaded;

    bool ISaved<CitySaveData>.IsLoaded => IsInitialized;

    public void LoadFromSave(CitySaveData? data)
    {
        // A missing save takes the same path as a stored one, with a new record in its place.
        data ??= new();
        Points = Math.Max(0, data.points);
        CompletedOrders = Math.Max(0, data.completedOrders);
        // Granting starts at level 2, so 1 means that nothing was granted yet. It is saved apart
        // from the points, or each load would pay the old rewards again.
        _grantedRewardLevel = Math.Max(1, data.grantedRewardLevel);
        _nextOrderId = Math.Max(1, data.nextOrderId);
        _lastFreeRerollDay = data.lastFreeRerollDay ?? "";
        _announcedRewards.Clear();
        // Keeps the rule of MarkRewardAnnounced: no empty ids and none twice.
        _announcedRewards.AddRange((data.announcedRewards ?? []).Where(static id => !string.IsNullOrEmpty(id)).Distinct());
        LoadActiveOrder(data.activeOrder);
        LoadOffers(data.offeredOrders ?? []);
        (IsInitialized, _isJustLoaded) = (true, true);
    }

    /// <summary>
    /// Both lists are built anew, so later changes to the manager's own lists don't reach a record
    /// already handed out.
    /// </summary>
    public CitySaveData GetSaveData() =>
        new()
        {
            points = Points,
            grantedRewardLevel = _grantedRewardLevel,
            nextOrderId = _nextOrderId,
            completedOrders = CompletedOrders,
            activeOrder = ActiveOrder is { } order ? ToRecord(order) : null,
            offeredOrders = _offers.ConvertAll(ToRecord),
            lastFreeRerollDay = _lastFreeRerollDay,
            announcedRewards = [.. _announcedRewards],
        };

    /// <summary>In the first frame after a load, when wallet, port and recipes have theirs too.</summary>
    private void CatchUp()
    {
        _isJustLoaded = false;
        // Pays for the levels between the last one granted and the present one: with 2 granted and
        // level 4 reached, it goes through 3 and 4. OnCityLevelUp isn't raised here.
        GrantRewardsUpTo(Level);
        EnsureOffers();
        NotifyChanged();
        Note($"Загружено: {Points} очков, уровень {Level}");
    }

    private void LoadActiveOrder(CityOrderSaveData? record)
    {
        ActiveOrder = FromRecord(record);
        if (ActiveOrder is not { } order || IsKnownToPort(order))
            return;
        Log.Warning($"[City] Заказ №{order.OrderId} снят при загрузке: товара «{order.FirstLine?.GoodId}» нет в каталоге порта");
        ActiveOrder = null;
    }

    private void LoadOffers(List<CityOrderSaveData> records)
    {
        // Only a query so far; it runs inside AddRange below. OfType drops the nulls that
        // FromRecord returns for unusable records.
        var offers = records.Select(FromRecord).OfType<CityOrder>().Where(IsKnownToPort);
        _offers.Clear();
        // Of several offers whose first line has the same good, the earliest stays.
        _offers.AddRange(offers.DistinctBy(static offer => offer.FirstLine?.GoodId).Take(OfferCount));
    }

    /// <summary>A port without catalogs can't tell, and nothing is dropped for that.</summary>
    private static bool IsKnownToPort(CityOrder order) =>
        Port is null or { ImportCatalog.Count: 0, LocalCatalog.Count: 0 }
        || order.Positions.TrueForAll(static line => line.Good is not null);

    /// <summary>
    /// Null for a missing record and for one without a single line that names a good.
    /// </summary>
    private static CityOrder? FromRecord(CityOrderSaveData? record)
    {
        var lines = record?.positions?.FindAll(static line => !string.IsNullOrEmpty(line?.goodId));
        if (record is null || lines is not { Count: > 0 })
            return null;
        // Delivered is clamped to the corrected requirement: a line saved as 5 of 0 becomes 1 of
        // 1.
        return new()
        {
            OrderId = Math.Max(1, record.orderId),
            Positions = lines.ConvertAll(static line => new Position
            {
                GoodId = line.goodId!,
                Required = Math.Max(1, line.required),
                Delivered = Math.Clamp(line.delivered, 0, Math.Max(1, line.required)),
            }),
            PointsReward = Math.Max(0, record.pointsReward),
            MoneyReward = Math.Max(0, record.moneyReward),
            IsLocal = record.isLocal,
            CratesRequired = Math.Max(0, record.cratesRequired),
            CratesDelivered = Math.Max(0, record.cratesDelivered),
        };
    }

    private static CityOrderSaveData ToRecord(CityOrder order) =>
        new()
        {
            orderId = order.OrderId,
            pointsReward = order.PointsReward,
            moneyReward = order.MoneyReward,
            positions = order.Positions.ConvertAll(static line => new CityOrderPositionSaveData
            {
                goodId = line.GoodId,
                required = line.Required,
                delivered = line.Delivered,
            }),
            isLocal = order.IsLocal,
            cratesRequired = order.CratesRequired,
            cratesDelivered = order.CratesDelivered,
        };
}
