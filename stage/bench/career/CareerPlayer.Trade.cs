namespace Quarnby.Bench;

// The trader, the market, the minimarket and the gas station.
internal partial class CareerPlayer
{
    private void BuyMetalFromTrader()
    {
        var trader = ResourceTraderManager.Instance!;
        string refusal;
        while (trader.GetLotPrice(ResourceType.Metal) - trader.DepositedBarrels is > 0 and var missing)
        {
            LoadCrude(missing);
            DriveUpTo(ResourceTraderNpc.Current!.Node);
            Must(trader.TryDepositBarrels(out _, out refusal), "hand barrels to the trader", refusal);
        }
        Must(trader.TryBuyLot(ResourceType.Metal, out refusal), "buy a parcel of metal", refusal);
    }

    private void SellStockAtMarket()
    {
        var good = MarketDealManager.TradableProducts.MaxBy(Warehouse.GetAmount);
        SellGood(good, Warehouse.GetAmount(good));
    }

    protected void SellGood(ResourceType good, int units)
    {
        diary.Trade = $"{good}";
        Must(
            MarketDealManager.Instance!.TryInstantSell(good, units, out _, out var refusal, requireMarket: true),
            $"sell {units} {good}",
            refusal
        );
        Skip(WindowSeconds);
    }

    private void BarterWood()
    {
        var wanted = WoodOffer.giveUnits;
        Stock(ResourceType.Wood, wanted);
        LoadFromStock(ResourceType.Wood, wanted);
        BarterLoad();
    }

    private static ItemShopCatalog.BarterOffer WoodOffer =>
        ItemShopNPC.All[0].Catalog!.barterOffers.First(static one => one.giveResource == ResourceType.Wood);

    protected void BarterLoad()
    {
        var (keeper, offer) = (ItemShopNPC.All[0], WoodOffer);
        DriveTo("minimarket");
        WalkTo(keeper.Node.ToWorld(new(0, 0, 2)));
        Use(keeper);
        stage.Run(1);
        stage.Wheel(-30, over: "Kvass");
        stage.Run(1);
        Tap(Loc.Get("item_shop_barter_name_fmt", offer.item!.DisplayName, offer.count));
        Tap("Buy");
        CloseWindows();
    }

    private static bool CanHireOperator() =>
        GasStationBusinessManager.Instance is { IsOwned: true, OperatorHired: false } station && CanSpare(2 * station.OperatorHireCost);

    private void HireOperator()
    {
        Must(GasStationBusinessManager.Instance!.TryHireOperator(out var refusal), "hire an operator", refusal);
        Skip(WindowSeconds);
    }

    protected void BuyStation()
    {
        Afford(Balance.gasStationPurchaseCost);
        DriveInto(Scenes.Find<GasStationFuelDropZone>()!);
        Must(GasStationBusinessManager.Instance!.TryPurchase(out var refusal), "buy the gas station", refusal);
    }
}
