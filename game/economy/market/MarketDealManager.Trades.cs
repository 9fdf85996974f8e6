namespace Quarnby;

// What the player does: sell or buy at once, begin a negotiation, take what waits.
public sealed partial class MarketDealManager
{
    private const int ExpPerCrude = 3;

    /// <summary>Needs no orders, unlock or slot, and neither heeds nor starts a cooldown.</summary>
    public bool TryInstantSell(ResourceType type, int volume, out int money, out string error, bool requireMarket)
    {
        money = 0;
        if (!IsTradable(type) || (requireMarket && !IsMarketUnlocked))
            return Refuse(MarketRefusals.Locked, out error);
        if (volume < 1)
            return Refuse(Loc.GetOr("market_err_bad_volume", "Неверный объём"), out error);
        if (ResourceWarehouse.Instance?.TrySpendResource(type, volume) != true)
            return Refuse(MarketRefusals.NoStock, out error);

        money = (int)Math.Min((long)volume * GetInstantSellPricePerUnit(type), int.MaxValue);
        PlayerWallet.Instance?.AddMoney(money);
        ReportSale(type, volume, money, success: true);
        NotifyAndSave();
        error = "";
        return true;
    }

    /// <summary>Buys at once, or begins a negotiated sale, whose goods leave the warehouse now and for good.</summary>
    public bool TryStartDeal(ResourceType type, int volume, bool isGood, bool isBuy, out string error)
    {
        if (!CanStartDeal(type, volume, isBuy, out error))
            return false;
        var orders = GetDealOrdersCost(type, volume, isGood, isBuy);
        return isBuy ? TryBuy(type, volume, isGood, orders, ref error) : TryNegotiate(type, volume, isGood, orders, ref error);
    }

    public bool TryClaimWaiting(int slotIndex, out int claimed, out string error)
    {
        claimed = 0;
        if (GetDeal(slotIndex) is not { IsWaitingClaim: true } deal)
            return Refuse(Loc.GetOr("market_err_nothing_claim", "Нечего забирать"), out error);
        if (ResourceWarehouse.Instance is not { } warehouse)
            return Refuse(Loc.GetOr("rig_no_warehouse", "Склад ресурсов недоступен"), out error);
        claimed = warehouse.AddResource(deal.Product, deal.RemainingToClaim);
        if (claimed < 1)
            return Refuse(MarketRefusals.WarehouseFull, out error);

        deal.RemainingToClaim -= claimed;
        if (!deal.IsWaitingClaim)
            _deals[slotIndex] = null;
        NotifyAndSave();
        error = "";
        return true;
    }

    private bool TryBuy(ResourceType type, int volume, bool isGood, int orders, ref string error)
    {
        var total = GetBuyTotalCost(type, volume, isGood);
        if (PlayerWallet.Instance is not { } wallet || wallet.Money < total)
            return Refuse(MarketRefusals.NoMoney(total), out error);
        if (ContractManager.Instance is not { } contracts || !contracts.TrySpendOrders(orders))
            return Refuse(MarketRefusals.NoOrders(orders), out error);
        if (!wallet.TrySpendMoney(total))
        {
            contracts.AddOrders(orders);
            return Refuse(MarketRefusals.NoMoney(total), out error);
        }
        CompleteInstantPurchase(type, volume, total);
        return true;
    }

    private void CompleteInstantPurchase(ResourceType type, int volume, int paid)
    {
        var added = ResourceWarehouse.Instance?.AddResource(type, volume) ?? 0;
        if (added < volume)
        {
            var refund = Maths.Round((float)((long)paid * (volume - added)) / volume);
            PlayerWallet.Instance?.AddMoneyUntracked(refund);
            paid -= refund;
        }
        OnDealCompleted.Raise(type, added, paid, false, true);
        PostNews(NewsImportance.Low, PurchaseTitle, DeliveredBody(type, added, paid));
        NotifyAndSave();
    }

    private bool TryNegotiate(ResourceType type, int volume, bool isGood, int orders, ref string error)
    {
        var slot = FindFreeSlot();
        if (ContractManager.Instance is not { } contracts || !contracts.TrySpendOrders(orders))
            return Refuse(MarketRefusals.NoOrders(orders), out error);
        if (ResourceWarehouse.Instance?.TrySpendResource(type, volume) != true)
        {
            contracts.AddOrders(orders);
            return Refuse(MarketRefusals.NoStock, out error);
        }
        var now = GameClock.UtcNowUnix;
        _deals[slot] = new()
        {
            Product = type,
            IsGood = isGood,
            Volume = volume,
            PriceSnapshot = GetInstantSellPricePerUnit(type),
            OrdersPaid = orders,
            ChanceAtStart = GetDealChance(isGood),
            StartUnix = now,
            EndUnix = now + GetDealDurationSeconds(isGood),
        };
        NotifyAndSave();
        return true;
    }

    private void ReportSale(ResourceType type, int volume, int money, bool success)
    {
        if (type == ResourceType.Oil)
        {
            PlayerLevelSystem.Instance?.AddExp(volume * ExpPerCrude);
            OnOilDealt.Raise(volume, money);
        }
        OnDealCompleted.Raise(type, volume, money, true, success);
    }
}
