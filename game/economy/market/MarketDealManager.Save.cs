namespace Quarnby;

public sealed partial class MarketDealManager
{
    private bool _hasTimeAwayToSettle;

    public void LoadFromSave(MarketDealsSaveData? record)
    {
        record ??= new();
        _secondSlotBought = record.secondSlotBought;
        _unlockedProducts.Clear();
        _unlockedProducts.UnionWith(record.unlockedProducts.Select(static number => (ResourceType)number).Where(IsTradable));
        _productCooldownUntil.Clear();
        foreach (var cooldown in record.productCooldowns)
            _productCooldownUntil[(ResourceType)cooldown.resourceTypeInt] = cooldown.untilUnix;
        Array.Clear(_deals);
        foreach (var saved in record.deals)
            if (saved is { slotIndex: >= 0 and < MaxSlots, volume: > 0 })
                _deals[saved.slotIndex] = DealOf(saved);
        _hasTimeAwayToSettle = true;
        NotifyChanged();
    }

    public MarketDealsSaveData GetSaveData()
    {
        var record = new MarketDealsSaveData
        {
            secondSlotBought = _secondSlotBought,
            unlockedProducts = [.. _unlockedProducts.Select(static type => (int)type)],
        };
        foreach (var type in TradableProducts)
            if (CooldownEnd(type) is var until && until > GameClock.UtcNowUnix)
                record.productCooldowns.Add(new() { resourceTypeInt = (int)type, untilUnix = until });
        for (var slot = 0; slot < MaxSlots; slot++)
            if (_deals[slot] is { } deal)
                record.deals.Add(RecordOf(slot, deal));
        return record;
    }

    /// <summary>In the first frame after a load, when professions, missions and the news have loaded and listen.</summary>
    private void SettleTimeAway()
    {
        _hasTimeAwayToSettle = false;
        var (count, earned) = ResolveFinishedDeals(offline: true);
        if (count == 0)
            return;
        PostNews(
            NewsImportance.High,
            Loc.GetOr("market_news_offline_title", "Переговоры завершены"),
            Loc.GetOr("market_news_offline_body", "Пока вас не было, менеджер закрыл сделок: {0}. Выручка: ${1:N0}.", count, earned)
        );
        AnnounceResults();
    }

    private static MarketDeal DealOf(MarketDealSaveData saved) =>
        new()
        {
            Product = (ResourceType)saved.resourceTypeInt,
            IsBuy = saved.isBuy,
            IsGood = saved.isGood,
            Volume = saved.volume,
            PriceSnapshot = saved.priceSnapshot,
            ReservedMoney = saved.reservedMoney,
            OrdersPaid = saved.ordersPaid,
            ChanceAtStart = saved.chanceAtStart,
            AdBoostUsed = saved.adBoostUsed,
            StartUnix = saved.startUnix,
            EndUnix = saved.endUnix,
            RemainingToClaim = saved.remainingToClaim,
        };

    private static MarketDealSaveData RecordOf(int slot, MarketDeal deal) =>
        new()
        {
            slotIndex = slot,
            resourceTypeInt = (int)deal.Product,
            isBuy = deal.IsBuy,
            isGood = deal.IsGood,
            volume = deal.Volume,
            priceSnapshot = deal.PriceSnapshot,
            reservedMoney = deal.ReservedMoney,
            ordersPaid = deal.OrdersPaid,
            chanceAtStart = deal.ChanceAtStart,
            adBoostUsed = deal.AdBoostUsed,
            startUnix = deal.StartUnix,
            endUnix = deal.EndUnix,
            remainingToClaim = deal.RemainingToClaim,
        };
}
