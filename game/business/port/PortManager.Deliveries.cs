using System.Diagnostics.CodeAnalysis;

namespace Quarnby;

public sealed partial class PortManager
{
    public const float LegacyRetrySeconds = 15;

    private float _legacyRetryTimer;

    public sealed class PortDelivery
    {
        public string? OfferId { get; init; }
        public ResourceType ResourceType { get; init; }
        public int TotalAmount { get; init; }
        public int RemainingToClaim { get; internal set; }
        public long EndUnix
        {
            get =>
                field = KeptMoment.EndOfWait(field, Instance?.offerCatalog.Find(offer => offer.offerId == OfferId)?.DeliverySeconds ?? 0);
            internal set;
        }
        public bool ArrivalNotified { get; internal set; }

        public bool HasArrived => GameClock.UtcNowUnix >= EndUnix;
        public long RemainingSeconds => Math.Max(0, EndUnix - GameClock.UtcNowUnix);
        public string ResourceName => ResourceWarehouse.NameOf(ResourceType);

        internal static PortDelivery From(PortDeliverySaveData saved) =>
            new()
            {
                OfferId = saved.offerId,
                ResourceType = (ResourceType)saved.resourceTypeInt,
                TotalAmount = saved.totalAmount,
                RemainingToClaim = saved.remainingToClaim,
                EndUnix = saved.endUnix,
                ArrivalNotified = saved.arrivalNotified,
            };

        internal PortDeliverySaveData ToRecord(int slot) =>
            new()
            {
                slotIndex = slot,
                offerId = OfferId,
                resourceTypeInt = (int)ResourceType,
                totalAmount = TotalAmount,
                remainingToClaim = RemainingToClaim,
                endUnix = EndUnix,
                arrivalNotified = ArrivalNotified,
            };
    }

    public bool HasFreeSlot => FindFreeSlot() >= 0;

    private static string ArrivedTitle => Loc.GetOr("port_news_arrived_title", "Корабль прибыл в порт!");

    public int FindFreeSlot() => Array.IndexOf(_deliveries, null, 0, SlotCount);

    public PortDelivery? GetDelivery(int slotIndex) => (uint)slotIndex < MaxSlots ? _deliveries[slotIndex] : null;

    public int CountDeliveries() => _deliveries.Count(static delivery => delivery is not null);

    public bool CanOrder(PortOfferData? offer) =>
        offer is not null && IsPortUnlocked && IsFeePaid && HasFreeSlot && ContractManager.Instance?.HasOrders(offer.orderCost) == true;

    public bool TryOrder(PortOfferData? offer, out string? error)
    {
        error =
            offer is null ? null
            : !IsPortUnlocked || !IsFeePaid ? LockedText
            : !HasFreeSlot ? Loc.GetOr("port_err_no_slot", "Нет свободного слота доставки")
            : ContractManager.Instance?.TrySpendOrders(offer.orderCost) != true
                ? Loc.GetOr("port_err_no_orders", "Не хватает ордеров ({0})", offer.orderCost)
            : null;
        if (offer is null || error is not null)
            return false;
        var delivery = _deliveries[FindFreeSlot()] = new()
        {
            OfferId = offer.offerId,
            ResourceType = offer.resourceType,
            TotalAmount = offer.amount,
            RemainingToClaim = offer.amount,
            EndUnix = GameClock.UtcNowUnix + (long)offer.DeliverySeconds,
        };
        PortTradeManager.PostNews(
            NewsImportance.Normal,
            Loc.GetOr("port_news_departed_title", "Корабль отправился"),
            Loc.GetOr(
                "port_news_departed_body",
                "{0} × {1} прибудет через {2} мин.",
                offer.amount,
                delivery.ResourceName,
                offer.WholeMinutes
            )
        );
        Changed();
        return true;
    }

    /// <summary>What doesn't fit into the warehouse stays in the slot.</summary>
    public bool TryClaim(int slotIndex, out int claimed, [NotNullWhen(false)] out string? error)
    {
        (claimed, error) = (0, null);
        if (GetDelivery(slotIndex) is not { HasArrived: true, RemainingToClaim: > 0 })
            error = Loc.GetOr("port_err_nothing_claim", "Груз ещё в пути");
        else if (ResourceWarehouse.Instance is not { } warehouse)
            error = Loc.GetOr("rig_no_warehouse", "Склад ресурсов недоступен");
        else if ((claimed = Unload(slotIndex, warehouse)) < 1)
            error = Loc.GetOr("port_err_warehouse_full", "Склад полон — освободите место");
        else
            Changed();
        return error is null;
    }

    public void RequestSpeedUp(int slotIndex)
    {
        if (GetDelivery(slotIndex) is not { HasArrived: false } delivery)
            return;
        PortSpeedUp.Request(
            Loc.GetOr("port_speedup_title", "Ускорить доставку"),
            Loc.GetOr("port_speedup_desc", "Корабль прибудет мгновенно."),
            delivery.RemainingSeconds,
            "port_delivery",
            () => GetDelivery(slotIndex) == delivery && TryShorten(delivery, delivery.RemainingSeconds)
        );
    }

    public void ApplyAdSkip(int slotIndex) =>
        TryShorten(GetDelivery(slotIndex), (long)(GameBalanceConfig.Instance.adTimerSkipMinutes * 60));

    private bool TryShorten(PortDelivery? delivery, long seconds)
    {
        if (delivery is not { HasArrived: false })
            return false;
        delivery.EndUnix = Math.Max(GameClock.UtcNowUnix, delivery.EndUnix - seconds);
        Changed();
        return true;
    }

    private int Unload(int slot, ResourceWarehouse warehouse)
    {
        var delivery = _deliveries[slot]!;
        var stored = warehouse.AddResource(delivery.ResourceType, delivery.RemainingToClaim);
        delivery.RemainingToClaim -= stored;
        if (delivery.RemainingToClaim < 1)
            _deliveries[slot] = null;
        return stored;
    }

    private static bool TryNoteArrival([NotNullWhen(true)] PortDelivery? delivery) =>
        delivery is { ArrivalNotified: false, HasArrived: true } && (delivery.ArrivalNotified = true);

    private void AnnounceTimeAway()
    {
        _owesTimeAway = false;
        if (_deliveries.Count(TryNoteArrival) is > 0 and var arrived && !IsLegacyUiReplaced)
            PortTradeManager.PostNews(
                NewsImportance.High,
                ArrivedTitle,
                Loc.GetOr("port_news_arrived_offline_body", "Пока вас не было, в порт пришло грузов: {0}. Заберите на склад.", arrived)
            );
    }

    private bool TryAnnounceArrivals()
    {
        var hasAnnounced = false;
        foreach (var delivery in _deliveries)
        {
            if (!TryNoteArrival(delivery))
                continue;
            hasAnnounced = true;
            PortTradeManager.PostNews(
                NewsImportance.High,
                ArrivedTitle,
                Loc.GetOr(
                    "port_news_arrived_body",
                    "Доставлено: {0} × {1}. Заберите груз на склад.",
                    delivery.TotalAmount,
                    delivery.ResourceName
                )
            );
        }
        return hasAnnounced;
    }

    /// <summary>No window shows them any more, so also those at sea go to the warehouse, as it has room.</summary>
    private bool TryUnloadLeftovers()
    {
        if (_deliveries is [null, null] || _legacyRetryTimer-- > 0)
            return false;
        _legacyRetryTimer = LegacyRetrySeconds;
        var hasChanged = false;
        for (var slot = 0; slot < MaxSlots && ResourceWarehouse.Instance is { IsFull: false } warehouse; slot++)
        {
            if (_deliveries[slot] is not { } delivery)
                continue;
            var stored = Unload(slot, warehouse);
            if (stored <= 0)
                continue;
            (delivery.ArrivalNotified, hasChanged) = (true, true);
            PortTradeManager.PostNews(
                NewsImportance.Normal,
                Loc.GetOr("port_legacy_claimed_title", "Груз старого порта на складе"),
                Loc.GetOr("port_legacy_claimed_body", "Заказ старого порта выгружен на склад: {0} × {1}.", stored, delivery.ResourceName)
            );
        }
        return hasChanged;
    }
}
