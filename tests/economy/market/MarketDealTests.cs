using static Quarnby.ResourceType;

namespace Quarnby.Tests;

public sealed class MarketDealTests : MarketFixture
{
    [Theory]
    [InlineData(false, 100, 2300, "market_news_sell_ok_title")]
    [InlineData(true, 100, 2800, "market_news_sell_ok_title")]
    [InlineData(false, 0, 2000, "market_news_sell_fail_title")]
    [InlineData(true, 0, 1700, "market_news_sell_loss_title")]
    public void A_negotiation_pays_once_says_so_truly_and_rests_its_product(bool isGood, float chance, int payout, string title)
    {
        var before = Wallet.Money;
        Load(Deal(Wood, secondsLeft: 2, chance, isGood));
        Stage.RunUntil(static () => Market.ActiveDealCount == 0);
        Stage.Kill();
        Stage.Run(2);

        Assert.Equal((before + payout, 0), (Wallet.Money, Market.ActiveDealCount));
        Assert.Equal(Loc.Get(title, payout), Assert.Single(News).title);
        Assert.False(Market.CanStartDeal(Wood, 5, isBuy: false, out var reason));
        Assert.Equal(Loc.Get("market_err_cooldown", 30), reason);
        Assert.True(Market.CanStartDeal(Wood, 5, isBuy: true));
    }

    [Theory]
    [InlineData(Plastic, 5, false, "market_err_locked")]
    [InlineData(Fertilizer, 5, true, "market_err_sell_only")]
    [InlineData(Gasoline, 5, false, "market_err_product_locked", 8)]
    [InlineData(Wood, 4, false, "market_err_volume_range", 5, 20)]
    [InlineData(Wood, 21, true, "market_err_volume_range", 5, 20)]
    [InlineData(Steel, 5, false, "market_err_no_stock")]
    [InlineData(Wood, 5, false, "market_err_no_orders", 1)]
    [InlineData(Metal, 20, true, "gas_err_money", 8_840)]
    public void A_refused_trade_says_why_and_takes_nothing(ResourceType product, int volume, bool isBuy, string key, params int[] numbers)
    {
        Wallet.SetMoney(5_000);
        SetOrders(0);
        var stock = Warehouse.TotalAmount;
        Assert.False(Market.TryStartDeal(product, volume, isGood: true, isBuy, out var error));
        Assert.Equal((Loc.Get(key, [.. numbers]), 5_000, stock), (error, Wallet.Money, Warehouse.TotalAmount));
    }

    [Fact]
    public void Whatever_is_bought_and_sold_back_at_once_gains_nothing_and_costs_orders()
    {
        Wallet.SetMoney(1_000_000);
        foreach (var product in MarketDealManager.TradableProducts.Where(static type => type != Oil && MarketDealManager.CanBuy(type)))
        {
            SetOrders(200);
            Market.TryUnlockProduct(product, out _);
            var (orders, total) = (Contracts.Orders, Market.GetBuyTotalCost(product, 20, true));
            Assert.True(Market.TryStartDeal(product, 20, isGood: true, isBuy: true, out _));
            Assert.True(Market.TryInstantSell(product, 20, out _, out _, requireMarket: true));
            Assert.Equal((1_000_000, Math.Max(10, (total + 349) / 350)), (Wallet.Money, orders - Contracts.Orders));
        }
    }

    [Fact]
    public void A_bot_without_orders_stock_or_rig_trades_for_an_hour_and_gains_nothing()
    {
        foreach (var (type, amount) in Warehouse.GetAllResources())
            Warehouse.TrySpendResource(type, amount);
        SetOrders(0);
        Wallet.SetMoney(500_000);
        var (dice, panel, end) = (new Random(7), MarketPanelUI.Instance!, GameClock.UtcNowUnix + 3600);
        panel.Open();
        Assert.True(Market.IsMarketUnlocked);
        while (GameClock.UtcNowUnix < end)
        {
            panel.SetMode(dice.Next(2) == 0);
            panel.SelectProduct(MarketDealManager.TradableProducts[dice.Next(MarketDealManager.TradableProducts.Count)]);
            new[] { panel.dealSheet.instantOffer, panel.dealSheet.avgOffer, panel.dealSheet.goodOffer }[dice.Next(3)].button.Click();
            panel.dealSheet.SetVolume(dice.Next(-2, 30));
            panel.dealSheet.startDealButton.Click();
            Market.TryStartDeal(
                (ResourceType)dice.Next(ResourceCategoryUtil.AllTypes.Count),
                dice.Next(-5, 25),
                dice.Next(2) == 0,
                dice.Next(2) == 0,
                out _
            );
            Market.TryInstantSell(
                (ResourceType)dice.Next(ResourceCategoryUtil.AllTypes.Count),
                dice.Next(-5, 25),
                out _,
                out _,
                requireMarket: false
            );
            GameLoop.RunFrame(2);
        }
        Assert.Equal((500_000, 0), (Wallet.Money, Warehouse.TotalAmount));
    }

    [Fact]
    public void A_senior_opens_the_second_slot_and_his_dismissal_fails_both_deals()
    {
        var staff = StaffManager.Instance!;
        Build("slot_office");
        Wallet.SetMoney(10_000_000);
        Wallet.SetGems(10_000);
        Assert.Equal((1, 40, 28), (Market.SlotCount, Market.GetDealChance(false), Market.GetDealChance(true)));
        Assert.True(staff.TryHire(staff.SalesManagerCandidates.First(static one => one.isSenior)));
        Assert.Equal(2, Market.SlotCount);
        Assert.InRange(Market.GetDealChance(false), 41, 70);

        Load(Deal(Wood, 200, chance: 100, isGood: true), Deal(Stone, 200, chance: 100, slot: 1));
        var (before, manager) = (Wallet.Money, staff.SalesManager!);
        staff.FireStaff(manager, forNonPayment: true);
        Assert.Equal((before + 1700 + 2000, 0, 1), (Wallet.Money, Market.ActiveDealCount, Market.SlotCount));
        Assert.Equal((2, 0), (manager.salesDealsCompleted, manager.salesDealsSucceeded));
    }

    [Fact]
    public void An_old_purchase_waits_for_room_and_broken_records_are_dropped()
    {
        Warehouse.AddResource(Stone, Warehouse.FreeSpace - 5);
        var (purchase, empty) = (Deal(Metal, secondsLeft: -1, chance: 100), Deal(Wood, 100, slot: 1));
        (purchase.isBuy, empty.volume) = (true, 0);
        Load(purchase, empty, Deal(Wood, 100, slot: 2));
        Stage.Run(2);
        Assert.Equal((1, 15), (Market.ActiveDealCount, Market.GetDeal(0)!.RemainingToClaim));
        Assert.False(Market.TryClaimWaiting(0, out _, out _));

        Stage.Kill();
        Warehouse.TrySpendResource(Stone, 40);
        Assert.True(Market.TryClaimWaiting(0, out var claimed, out _));
        Assert.Equal((15, 0), (claimed, Market.ActiveDealCount));
    }

    [Theory]
    [InlineData(46, 50, true)]
    [InlineData(45, 28, false)]
    [InlineData(300, 51, false)]
    public void A_video_is_offered_only_while_it_can_help(int secondsLeft, float chance, bool isOffered)
    {
        Load(Deal(Wood, secondsLeft, chance, isGood: true));
        Assert.Equal(isOffered, Market.CanUseAdBoost(0));
    }
}
