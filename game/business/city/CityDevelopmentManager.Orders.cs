using static Quarnby.AnalyticsParam;

namespace Quarnby;

// The accepted order, and what is handed in for it.
public sealed partial class CityDevelopmentManager
{
    /// <summary>One line of an order.</summary>
    public sealed class Position
    {
        public required string GoodId { get; init; }
        public int Required { get; init; }
        public int Delivered { get; set; }
        public int Remaining => Math.Max(0, Required - Delivered);

        /// <summary>None when the port doesn't know it.</summary>
        public TradeGoodData? Good => Port?.FindImport(GoodId);
    }

    public sealed class CityOrder
    {
        public int OrderId { get; init; }
        public List<Position> Positions { get; init; } = [];

        /// <summary>Once the order is completed, with the bonus for its crates.</summary>
        public int PointsReward { get; set; }

        /// <summary>Only kept: the city pays in points.</summary>
        public int MoneyReward { get; init; }

        /// <summary>The good is made in the mini factory, and crates earn a bonus.</summary>
        public bool IsLocal { get; init; }
        public int CratesRequired { get; init; }
        public int CratesDelivered { get; set; }

        /// <summary>The line that stands for the whole order.</summary>
        public Position? FirstLine => Positions.Count > 0 ? Positions[0] : null;
        public bool IsComplete => Positions.Count > 0 && Positions.TrueForAll(static line => line.Remaining == 0);
        public bool CratesComplete => CratesRequired >= 1 && CratesDelivered >= CratesRequired;
        public bool EarnsCrateBonus => IsLocal && CratesComplete;
    }

    public CityOrder? ActiveOrder { get; private set; }

    public string CrateBonusText => Loc.GetOr("city_order_local_crates", "Заказ в ящиках: +{0}% очков", CrateBonusPercent);

    public Signal<CityOrder> OnOrderAccepted { get; } = new();

    /// <summary>After its points were added.</summary>
    public Signal<CityOrder> OnOrderCompleted { get; } = new();

    /// <summary>The other offer is discarded.</summary>
    public bool TryAcceptOffer(int offerIndex, out string error)
    {
        error =
            !IsInitialized || ActiveOrder is not null ? Loc.GetOr("city_err_order_active", "Заказ уже в работе")
            : offerIndex < 0 || offerIndex >= _offers.Count ? Loc.GetOr("trade_err_generic", "Недоступно")
            : "";
        if (error.Length > 0)
            return false;
        var order = ActiveOrder = _offers[offerIndex];
        _offers.Clear();
        PortDeliveryTask.NotifyPortAction();
        Note($"Заказ №{order.OrderId} принят: {order.Positions.Count} поз., +{order.PointsReward} очков");
        OnOrderAccepted.Raise(order);
        Changed();
        return true;
    }

    public int GetRemainingNeed(string? goodId) => SumRemaining(goodId, static (line, id) => line.GoodId == id);

    public int GetRemainingNeedByType(ResourceType type) => SumRemaining(type, static (line, wanted) => line.Good?.resourceType == wanted);

    public int GetRemainingCrates() =>
        ActiveOrder is { IsLocal: true } order ? Math.Max(0, order.CratesRequired - order.CratesDelivered) : 0;

    public int WithCrateBonus(int points) => Maths.Round(((CrateBonusPercent / 100f) + 1) * points);

    /// <summary>What the order would bring if its last unit came now.</summary>
    public int PointsFor(CityOrder order) => order.EarnsCrateBonus ? WithCrateBonus(order.PointsReward) : order.PointsReward;

    /// <summary>Returns how many were taken, all for one line.</summary>
    public int DeliverUnits(ResourceType type, int maxUnits)
    {
        if (maxUnits <= 0 || ActiveOrder is not { } order)
            return 0;
        if (order.Positions.Find(line => line.Remaining > 0 && line.Good?.resourceType == type) is not { } open)
            return 0;
        var taken = Math.Min(maxUnits, open.Remaining);
        open.Delivered += taken;
        Note($"Сдано в мэрию: {open.GoodId} ×{taken} ({open.Delivered}/{open.Required}, заказ №{order.OrderId})");
        if (order.IsComplete)
            CompleteActiveOrder(order);
        Changed();
        return taken;
    }

    /// <summary>Returns how many were taken. They count only when they come before the last unit.</summary>
    public int DeliverCrates(int units)
    {
        var taken = Math.Min(units, GetRemainingCrates());
        if (taken <= 0 || ActiveOrder is not { } order)
            return 0;
        order.CratesDelivered += taken;
        Note($"Ящики к заказу №{order.OrderId}: {order.CratesDelivered}/{order.CratesRequired}");
        Changed();
        return taken;
    }

    /// <summary>For a pack of whatever kind: crates go to the crates.</summary>
    public int Deliver(ResourceType type, int units) => type == ResourceType.Crate ? DeliverCrates(units) : DeliverUnits(type, units);

    public int GetRemaining(ResourceType type) => type == ResourceType.Crate ? GetRemainingCrates() : GetRemainingNeedByType(type);

    // Signs and prompts ask in every frame, so this makes no garbage.
    private int SumRemaining<T>(T wanted, Func<Position, T, bool> matches)
    {
        var sum = 0;
        if (ActiveOrder is { } order)
            foreach (var line in order.Positions)
                sum += matches(line, wanted) ? line.Remaining : 0;
        return sum;
    }

    private void CompleteActiveOrder(CityOrder order)
    {
        ActiveOrder = null;
        CompletedOrders++;
        var (points, isCrated) = (order.PointsReward = PointsFor(order), order.EarnsCrateBonus);
        if (order.IsLocal)
            AnalyticsManager.Track("city_order_local", Of("good", order.FirstLine?.GoodId), Of("points", points), Of("crates", isCrated));
        if (isCrated)
            HudHintToastUI.Instance?.Show(CrateBonusText);
        Note($"Заказ №{order.OrderId} выполнен: +{points} очков{(isCrated ? " (в ящиках)" : "")} (всего закрыто {CompletedOrders})");
        AddPoints(points);
        OnOrderCompleted.Raise(order);
        EnsureOffers();
    }
}
