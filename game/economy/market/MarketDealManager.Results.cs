namespace Quarnby;

// How a negotiation ends.
public sealed partial class MarketDealManager
{
    private static string PurchaseTitle => Loc.GetOr("market_news_buy_ok_title", "Закупка совершена");

    /// <summary>For the sales manager's dismissal, while he still counts as hired. The caller saves.</summary>
    public void ResolveAllDealsAsFailure()
    {
        var any = false;
        for (var slot = 0; slot < MaxSlots; slot++)
        {
            if (_deals[slot] is not { IsWaitingClaim: false } deal)
                continue;
            ResolveDeal(slot, deal, offline: false, forceFail: true);
            any = true;
        }
        if (any)
            NotifyChanged();
    }

    private (int Count, int Earned) ResolveFinishedDeals(bool offline)
    {
        var (count, earned) = (0, 0);
        for (var slot = 0; slot < MaxSlots; slot++)
        {
            if (_deals[slot] is not { IsWaitingClaim: false, HasFinished: true } deal)
                continue;
            earned += ResolveDeal(slot, deal, offline, forceFail: false);
            count++;
        }
        return (count, earned);
    }

    /// <summary>A drawn result is on the disk before it is on the screen, or ending the game would draw it again.</summary>
    private void AnnounceResults()
    {
        NotifyChanged();
        if (SaveManager.Instance is { } saves && !saves.QuickSave())
            saves.RequestDeferredSave(SaveDelay);
    }

    /// <summary>Returns the money earned.</summary>
    private int ResolveDeal(int slotIndex, MarketDeal deal, bool offline, bool forceFail)
    {
        var success = !forceFail && Chance.Value * 100 < deal.ChanceAtStart;

        // First, for whoever hears of the payment may save.
        _deals[slotIndex] = null;
        ApplyProductCooldown(deal.Product);

        if (!deal.IsBuy)
            return PaySale(deal, success, offline);
        if (success)
            DeliverPurchase(slotIndex, deal, offline);
        else
            RefundPurchase(deal, offline);
        return 0;
    }

    private void ApplyProductCooldown(ResourceType type)
    {
        if (ProductCooldownFullSeconds > 0)
            _productCooldownUntil[type] = GameClock.UtcNowUnix + (long)ProductCooldownFullSeconds;
    }

    private int PaySale(MarketDeal deal, bool success, bool offline)
    {
        var value = deal.Volume * deal.PriceSnapshot;
        var payout = Maths.Round(
            value * (success ? GetSuccessMult(deal.Product, deal.IsGood, isBuy: false) : GetFailSellMult(deal.IsGood))
        );
        PlayerWallet.Instance?.AddMoney(payout);
        StaffManager.Instance?.RegisterSalesDealResult(success, success ? payout - value : 0);
        ReportSale(deal.Product, deal.Volume, payout, success);
        if (!offline)
            PostSaleNews(deal, success, payout, payout - value);
        return payout;
    }

    private static void PostSaleNews(MarketDeal deal, bool success, int payout, int overMarket)
    {
        var (volume, name) = (deal.Volume, GetProductName(deal.Product));
        if (success)
        {
            PostNews(
                NewsImportance.High,
                Loc.GetOr("market_news_sell_ok_title", "Сделка закрыта: +${0:N0}", payout),
                Loc.GetOr("market_news_sell_ok_body", "{0} × {1} продано по выгодной цене (+${2:N0} к рынку).", volume, name, overMarket)
            );
        }
        else if (overMarket < 0)
        {
            PostNews(
                NewsImportance.Normal,
                Loc.GetOr("market_news_sell_loss_title", "Сделка сорвалась — товар продан ниже рынка"),
                Loc.GetOr(
                    "market_news_sell_loss_body",
                    "{0} × {1} ушло за ${2:N0} — на ${3:N0} ниже рынка.",
                    volume,
                    name,
                    payout,
                    -overMarket
                )
            );
        }
        else
        {
            PostNews(
                NewsImportance.Normal,
                Loc.GetOr("market_news_sell_fail_title", "Сделка сорвалась — товар продан по рынку"),
                Loc.GetOr("market_news_sell_fail_body", "{0} × {1} ушло за ${2:N0}. Потерь нет — партия не пропала.", volume, name, payout)
            );
        }
    }

    private void DeliverPurchase(int slotIndex, MarketDeal deal, bool offline)
    {
        var (product, volume) = (deal.Product, deal.Volume);
        var waiting = deal.RemainingToClaim = volume - (ResourceWarehouse.Instance?.AddResource(product, volume) ?? 0);
        if (deal.IsWaitingClaim)
            _deals[slotIndex] = deal;
        StaffManager.Instance?.RegisterSalesDealResult(true, Math.Max(0, (volume * deal.PriceSnapshot) - deal.ReservedMoney));
        OnDealCompleted.Raise(product, volume, deal.ReservedMoney, false, true);
        if (offline)
            return;
        var name = GetProductName(product);
        var body = deal.IsWaitingClaim
            ? Loc.GetOr("market_news_buy_ok_wait_body", "{0} × {1} куплено. Склад полон — {2} ждёт забора на рынке.", volume, name, waiting)
            : DeliveredBody(product, volume, deal.ReservedMoney);
        PostNews(NewsImportance.High, PurchaseTitle, body);
    }

    private void RefundPurchase(MarketDeal deal, bool offline)
    {
        var money = deal.ReservedMoney;
        PlayerWallet.Instance?.AddMoneyUntracked(money);
        StaffManager.Instance?.RegisterSalesDealResult(false, 0);
        OnDealCompleted.Raise(deal.Product, deal.Volume, 0, false, false);
        if (offline)
            return;
        PostNews(
            NewsImportance.Normal,
            Loc.GetOr("market_news_buy_fail_title", "Закупка не состоялась"),
            Loc.GetOr("market_news_buy_fail_body", "Продавец не согласился. Деньги возвращены (${0:N0}), ордера потрачены.", money)
        );
    }

    private static string DeliveredBody(ResourceType type, int units, int money) =>
        Loc.GetOr("market_news_buy_ok_body", "{0} × {1} доставлено на склад за ${2:N0}.", units, GetProductName(type), money);
}
