/*
 * Covers the export half of the trade: filling a batch, sending the tanker, being paid, and
 * reading old or damaged records. Most tests load a small save to set the number of trips, which
 * decides the goods that are open, and then drive the trade manager directly. Payment is checked
 * through the wallet, the trip count and the news together, so that a voyage settled twice or not
 * at all shows up.
 */
using Quarnby.Staging;
using static Quarnby.PortTradeManager;
using static Quarnby.ResourceType;
using static Quarnby.Tests.PortScenes;

namespace Quarnby.Tests;

public sealed class PortExportTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_voyage_that_ends_while_the_game_is_closed_is_paid_once_at_the_price_of_its_departure()
    {
        // The wallet is read before the tanker leaves, as C# evaluates the left operand first; the
        // sum is the balance expected after exactly one payment.
        var due = Wallet.Money + SendCrude();
        _stage.Restart(away: TimeSpan.FromMinutes(2));
        _stage.Run(1.5);
        Assert.True(Trade.IsTankerBusy);
        Assert.Equal(0, NewsTitled("trade_news_offline_title"));

        // The first kill comes before the payment is saved, the second after.
        _stage.Restart(away: TimeSpan.FromMinutes(4));
        // Each kill drops what was not saved, so the voyage may be settled anew from the last
        // save. The balance, one trip and one news item must come out the same each time.
        foreach (var seconds in (double[])[0.1, 5, 2])
        {
            _stage.Run(seconds);
            Assert.Equal((due, 1, false), (Wallet.Money, Trade.ExportTrips, Trade.IsTankerBusy));
            Assert.Equal(1, NewsTitled("trade_news_offline_title"));
            _stage.Kill();
        }
    }

    [Fact]
    public void The_first_unit_chooses_the_good_and_only_a_full_batch_sails()
    {
        // On a new game wood is an export that is not open yet, while beer is no export at all;
        // the two refusals are kept apart.
        Assert.Equal(ExportIntakeState.Locked, Trade.EvaluateExportIntake(Wood, out _));
        Assert.Equal(ExportIntakeState.NotExportable, Trade.EvaluateExportIntake(Beer, out _));
        Trade.LoadFromSave(new() { exportTrips = 5 });
        Assert.Equal(21, Trade.AddExportUnits(Wood, 21));
        Assert.Equal(ExportIntakeState.WrongGood, Trade.EvaluateExportIntake(Oil, out _));
        Assert.False(Trade.TrySendTanker(out var error));
        Assert.Contains("21/24", error);
        // The batch holds 24, so of 10 more units only 3 are taken, and then none. The tuple's
        // calls run from left to right, which the expected pair relies on.
        Assert.Equal((3, 0), (Trade.AddExportUnits(Wood, 10), Trade.AddExportUnits(Wood, 1)));
        Assert.True(Trade.TrySendTanker(out _));
        // 24 units at 276 each. The payout is fixed at departure.
        Assert.Equal(6_624, Trade.TankerPayout);

        // A new batch can be filled while the tanker is away, even of another good; sending it is
        // refused and the load stays.
        Assert.Equal(15, Trade.AddExportUnits(Oil, 15));
        Assert.False(Trade.TrySendTanker(out error));
        Assert.Equal((Loc.Get("trade_err_tanker_busy"), 15), (error, Trade.ExportLoaded));
    }

    [Theory]
    [InlineData(5, 1, 2, Wood, ExportIntakeState.Ready)]
    [InlineData(5, 2, 2, Oil, ExportIntakeState.Ready)]
    [InlineData(0, 1, 2, Oil, ExportIntakeState.Ready)]
    [InlineData(0, 0, 2, Wood, ExportIntakeState.Locked)]
    [InlineData(0, 0, 0, Oil, ExportIntakeState.NotExportable)]
    public void A_vehicle_offers_the_open_good_that_it_has_most_of(int trips, int oil, int wood, ResourceType good, ExportIntakeState why)
    {
        // With 5 trips wood is open and the larger load wins; at 2 against 2 oil does. With no
        // trips the wood is passed over for a single unit of oil, and is named as Locked only if
        // there is no oil. An empty vehicle gives NotExportable.
        Trade.LoadFromSave(new() { exportTrips = trips });
        // The tank stands on an object of its own, so oil and packs reach the choice as two
        // separate sources.
        var tank = Scenes.Active.Add("Tank").Add<VehicleOilTank>();
        tank.AddOil(oil);
        Load(Truck, Wood, wood);
        Assert.Equal(why == ExportIntakeState.Ready, Trade.TryPickVehicleExport(Truck, tank, out var picked, out var reason));
        Assert.Equal((good, why), (picked, reason));
    }

    [Theory]
    [InlineData(720, 828)]
    [InlineData(30, 34)]
    [InlineData(10, 12)]
    [InlineData(0, 1)]
    public void Prices_round_to_the_even_neighbour(int basePrice, int price)
    {
        // The rows fit a factor of 1.15: 30 gives 34.5 and goes down to 34, 10 gives 11.5 and goes
        // up to 12. A base price of 0 still sells for 1.
        ResourceWarehouse.Instance!.resourceCatalog = [new() { resourceType = Wood, basePrice = basePrice }];
        Assert.Equal(price, Trade.GetExportUnitPrice(Wood));
    }

    [Theory]
    [InlineData(false, 95)]
    [InlineData(true, 100)]
    public void Gems_bring_the_ship_home_or_come_back_if_it_was_quicker(bool arrivesMeanwhile, int gemsLeft)
    {
        Wallet.SetGems(100);
        var due = Wallet.Money + SendCrude();
        Trade.RequestTankerSpeedUp();
        // The ship comes in while the confirmation is still open. Confirming then must leave all
        // 100 gems and must not pay the voyage again; otherwise 5 are spent.
        if (arrivesMeanwhile)
            Assert.True(Trade.ApplyTankerAdSkip());
        _stage.PayGems();
        Assert.Equal((gemsLeft, due, 1), (Wallet.Gems, Wallet.Money, Trade.ExportTrips));
        // The first finished trip also opens beer as an import, and the title carries the good's
        // name, so it is compared as formatted text.
        Assert.Contains(
            NewsFeedManager.Instance!.Items,
            static item => item.title == Loc.Get("trade_news_import_unlock_title", Trade.FindImport("beer")!.LocalizedName)
        );
    }

    [Fact]
    public void The_task_counts_the_truck_that_was_left_at_the_pier_and_then_calls_to_the_gangway()
    {
        if (PortExportBerth.Instance is null)
            Scenes.Active.Add("Pier").Add<PortExportBerth>();
        Load(Truck, Oil, 2);
        // 13 on the pier and 2 in the truck make up the batch of 15.
        Trade.AddExportUnits(Oil, 13);
        _stage.GetIn(Truck.Node.Root);
        Assert.Equal(PortDeliveryTask.Stage.ExportDeliver, Task().stage);
        _stage.GetOut();
        // Out of the vehicle the 2 units still count as cargo, but the progress shows only what
        // has been loaded at the pier.
        Assert.Equal((2, "13 / 15"), (Task().unitsInCargo, PortDeliveryTask.BuildProgressText(Task())));
        Trade.AddExportUnits(Oil, 2);
        Assert.Equal(Trade.GetBatchPayout(Trade.ActiveExport), Task().payout);
        Trade.TrySendTanker(out _);
        // A full batch with the tanker still at sea leaves the player nothing to do, so there is
        // no task.
        Trade.AddExportUnits(Oil, 15);
        Assert.Equal(PortDeliveryTask.Stage.None, Task().stage);

        static PortDeliveryTask.State Task()
        {
            // The HUD state is read only after the missions have settled, or it could lag behind
            // the step just taken.
            MissionManager.Instance!.SettleNext();
            return PortDeliveryTask.GetHudState();
        }
    }

    [Fact]
    public void A_damaged_record_loads_as_far_as_it_makes_sense()
    {
        // Every field is off in its own way: more units than a batch holds, an unknown good type,
        // a slot beyond the second, an unknown import and a negative stock.
        Trade.LoadFromSave(
            new()
            {
                exportTrips = 4,
                exportLoaded = 17,
                activeExportTypeInt = 99,
                importSlots = [new() { slotIndex = 2, goodId = "beer" }, new() { slotIndex = 1, goodId = "tea" }],
                importStock = [new() { goodId = "beer", units = -3 }],
            }
        );
        _stage.ExpectError("tea");
        _stage.RunFrames(2);
        Assert.Equal((0, false, 1), (Trade.GetImportStockTotal(), Trade.AnyImportSlotBusy(), NewsTitled("trade_news_import_lost_title")));
        // With 4 trips made, the next goods open at 5 and the last ones opened at 3.
        Assert.Equal((5, 3), (Trade.GetNextUnlockTrips(out var previous), previous));
        Assert.True(Trade.TrySendTanker(out _));
        // The unknown type is read as oil, and the surplus is kept: of 17 units 15 sail and 2
        // begin the next batch.
        Assert.Equal((Oil, 2), (Trade.ActiveExport!.resourceType, Trade.ExportLoaded));
    }

    /// <summary>
    /// Sends a full batch of 15 crude and returns what that voyage should pay at the current price.
    /// </summary>
    private static int SendCrude()
    {
        Trade.AddExportUnits(Oil, 15);
        Assert.True(Trade.TrySendTanker(out _));
        return 15 * Trade.GetExportUnitPrice(Oil);
    }
}
