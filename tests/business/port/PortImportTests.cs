/*
 * Covers the import half: ordering a ship, its voyage, the goods on the pier, and the way to the
 * city by truck or by hand. The task shown to the player is derived from this state, so many tests
 * go through the local Task helper, which settles the missions and asserts the expected step.
 * SaveAndKill stands between steps to show that units are neither lost nor doubled by a reload.
 * Beer is the usual good: a ship costs 7 orders and brings 8 units.
 */
using Quarnby.Staging;
using static Quarnby.PortTradeManager;
using static Quarnby.ResourceType;
using static Quarnby.Tests.PortScenes;
using Step = Quarnby.PortDeliveryTask.Stage;

namespace Quarnby.Tests;

public sealed class PortImportTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static TradeGoodData BeerGood => Trade.FindImport("beer")!;
    private static PlayerCarry Hands => PlayerInteraction.FindLocalCarry()!;

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData("perfume", true, null, 99, ImportOrderState.Locked, "trade_err_export_locked")]
    [InlineData("stool", true, null, 99, ImportOrderState.Unavailable, "trade_err_generic")]
    [InlineData("grain", false, null, 99, ImportOrderState.NotNeeded, "trade_err_not_for_city")]
    [InlineData("beer", false, "0beer", 99, ImportOrderState.NotNeeded, "trade_err_city_covered")]
    [InlineData("beer", false, "0grain", 99, ImportOrderState.NoSlot, "trade_err_no_slots")]
    [InlineData("grain", true, "1beer", 99, ImportOrderState.NoSlot, "trade_err_stock_slot_busy")]
    [InlineData("beer", false, null, 6, ImportOrderState.NoOrders, "trade_err_no_orders_hint")]
    public void A_refused_order_says_why_and_costs_nothing(
        string id,
        bool twoSlots,
        string? atSea,
        int orders,
        ImportOrderState state,
        string key
    )
    {
        // Three trips and a city order of 8 beer are common to all rows; perfume opens only at 20.
        // One ship of beer covers the 8, so a second is not needed. Grain is not asked for by the
        // city and could only go to the reserve: with beer in slot 1 it is refused although slot 0
        // is free.
        Trade.LoadFromSave(
            new()
            {
                exportTrips = 3,
                secondImportSlotUnlocked = twoSlots,
                importSlots = atSea is null
                    ? []
                    :
                    [
                        new()
                        {
                            // The digit in front is the slot and the rest the good: "1beer" is
                            // beer in slot 1. With the greatest possible end time the ship stays
                            // at sea throughout.
                            slotIndex = atSea[0] - '0',
                            goodId = atSea[1..],
                            endUnix = long.MaxValue,
                        },
                    ],
            }
        );
        CityOrders("beer", 8);
        SetOrders(orders);
        var good = Trade.FindImport(id)!;
        Assert.Equal(state, Trade.EvaluateImportOrder(good, out _, out _));
        Assert.False(Trade.TryOrderImport(good, out var error));
        // What the message names besides its key: trips needed when locked, the price of 7 when
        // orders are short, else the good.
        object named =
            state == ImportOrderState.Locked ? 20
            : state == ImportOrderState.NoOrders ? 7
            : good.LocalizedName;
        // A refusal must leave the orders and the busy slots as they were.
        Assert.Equal((Loc.Get(key, named), orders, atSea is null ? 0 : 1), (error, Contracts.Orders, Trade.CountBusyImportSlots()));
    }

    [Fact]
    public void The_city_takes_a_twentieth_off_and_at_least_one_order()
    {
        City.LoadFromSave(new() { points = CityRewardTexts.Threshold(2) });
        int[] costs = [5, 10, 30, 50, 1];
        // A twentieth of 30 is 1.5 and of 50 is 2.5; both come to 2, halves going to the even
        // neighbour. For 5 and 10 it would round to nothing, so one order is taken off instead. A
        // cost of 1 stays, so no ship is free.
        Assert.Equal([4, 9, 28, 48, 1], costs.Select(static cost => Trade.GetImportOrderCost(new() { orderCostOrders = cost })));
    }

    [Fact]
    public void The_task_follows_an_order_from_the_ship_to_the_truck_and_no_kill_changes_the_count()
    {
        Trade.LoadFromSave(new() { exportTrips = 1 });
        CityOrders("beer", 3);
        // The need is shown even when the player cannot pay for the ship, but there is no place to
        // lead to until the orders are there.
        Assert.Null(PortDeliveryTask.GetTarget(Task(Step.OrderNeeded)));
        SetOrders(10);
        Assert.Same(Scenes.Find<PortTerminal>()!.Node, PortDeliveryTask.GetTarget(Task(Step.OrderNeeded)));
        Assert.True(Trade.TryOrderImport(BeerGood, out _));
        SaveAndKill(TimeSpan.FromSeconds(90));
        // 90 seconds away is half the voyage; the tolerance covers the frames run since.
        Assert.Equal(0.5f, PortDeliveryTask.BuildProgress01(Task(Step.WaitingDelivery)), 0.03f);
        // Together with the 90 seconds this passes the end of the voyage, so all 8 units lie on
        // the pier, while the 3 orders left from 10 show it was paid for once.
        SaveAndKill(TimeSpan.FromMinutes(2));
        Assert.Equal((8, 3), (Task(Step.PickupAtPort).unitsInStock, Contracts.Orders));

        // Loading stops by itself at the 3 units the city asks for, and 5 stay on the pier.
        while (Trade.LoadOneImportToVehicle("beer", Truck, out _)) { }
        Assert.Equal(3, Task(Step.DeliverToCity).unitsInCargo);
        SaveAndKill();
        Assert.Equal((5, 3), (Trade.GetImportStock("beer"), Task(Step.DeliverToCity).unitsInCargo));

        // The city now wants something else, which leaves the beer in the truck without a buyer;
        // the task asks for its return, with nothing required.
        CityOrders("grain", 12);
        _stage.Run(5.5);
        Assert.Equal((BeerGood, 0), (Task(Step.ReturnToPort).good, Task(Step.ReturnToPort).required));
        // Runs until the vehicle has none left to give back; the pier then holds the full 8 again.
        while (Trade.ReturnOneImportFromVehicle(Truck, BeerGood) > 0) { }
        Assert.Equal(8, Trade.GetImportStock("beer"));
    }

    [Fact]
    public void Who_comes_for_the_citys_goods_with_a_full_truck_is_led_to_the_warehouse_first_or_to_who_waits_for_the_load()
    {
        Trade.LoadFromSave(new() { exportTrips = 5, importStock = [new() { goodId = "beer", units = 8 }] });
        CityOrders("beer", 8);
        _stage.GetIn(Truck.Node.Root);
        // Fills every slot with wood, so there is no room for the beer that waits at the pier.
        while (Truck.HasFreeSlot)
            Assert.True(Truck.TrySpawnPack(Wood));
        var task = Task(Step.PickupAtPort);
        Assert.Equal($"To make room, bring to the warehouse: Wood ×{Truck.Capacity}", PortDeliveryTask.BuildObjective(task));
        var pier = PortImportBerth.Instance!.MarkerTarget!.Position;
        // The storage zone is the one nearest to the pier, not to the player.
        Assert.Same(WarehouseTransferZone.FindNearestStorageZone(pier)!.Node, PortDeliveryTask.GetTarget(task));
        _stage.GetOut();
        // Leaving the truck must not change the task, or the display would flicker between two
        // goals.
        Assert.True(task.SameAs(Task(Step.PickupAtPort)));

        // One unit starts a wood batch, and from then on the export pier has a use for the load
        // and takes the place of the warehouse.
        Trade.AddExportUnits(Wood, 1);
        task = Task(Step.PickupAtPort);
        Assert.Equal($"To make room, bring to the export pier: Wood ×{Truck.Capacity}", PortDeliveryTask.BuildObjective(task));
        Truck.RemoveUnits(Wood, Truck.Capacity);
        Assert.StartsWith("Collect at the port", PortDeliveryTask.BuildObjective(Task(Step.PickupAtPort)));
    }

    [Fact]
    public void A_pack_in_the_hands_goes_back_to_the_pier_and_one_on_the_ground_stays_there()
    {
        Trade.LoadFromSave(new() { importStock = [new() { goodId = "beer", units = 2 }] });
        TakeBeer();
        Assert.True(Hands.DropCargoNearby());
        TakeBeer();
        // The second round reloads a save made after the first reload; a pack returned or restored
        // twice would show in the counts.
        for (var times = 0; times < 2; times++)
        {
            SaveAndKill();
            // Only packs without a parent lie on the ground; those held or loaded hang on another
            // node.
            var onGround = Scenes.FindAll<CargoPack>().Count(static pack => pack.CargoType == Beer && pack.Node.Parent is null);
            Assert.Equal((1, 1, false), (Trade.GetImportStock("beer"), onGround, Hands.HasPack));
        }
    }

    [Fact]
    public void Goods_in_a_parked_truck_count_against_a_second_ship()
    {
        Trade.LoadFromSave(new() { exportTrips = 1, importStock = [new() { goodId = "beer", units = 1 }] });
        CityOrders("beer", 4);
        Load(Truck, Beer, 3);
        TakeBeer();
        // 3 in the parked truck and 1 in the hands cover the order of 4, so no ship is needed
        // though the stock is empty.
        Assert.Equal(4, PortDeliveryTask.CountCityUnitsHeld(Beer));
        Assert.Equal(ImportOrderState.NotNeeded, Trade.EvaluateImportOrder(BeerGood, out _, out _));
    }

    [Fact]
    public void A_local_good_and_the_warehouse_do_not_ask_each_other_for_its_name_for_ever()
    {
        // Neither side has a proper entry for beer, so each could turn to the other for its name.
        // Such a loop would end in a stack overflow and take the whole test run down; the good's
        // own displayName must end the search.
        Trade.importCatalog = [];
        Trade.localGoods =
        [
            new()
            {
                goodId = "ale",
                resourceType = Beer,
                isLocal = true,
                displayName = "Ale",
            },
        ];
        ResourceWarehouse.Instance!.resourceCatalog = [];
        Assert.Equal("Ale", ResourceWarehouse.Instance.GetDisplayName(Beer));
    }

    /// <summary>
    /// Settles the missions, asserts the step and returns the state for further checks. It is
    /// static and reads the managers afresh, so it works after a kill as well.
    /// </summary>
    private static PortDeliveryTask.State Task(Step expected)
    {
        MissionManager.Instance!.SettleNext();
        var state = PortDeliveryTask.GetHudState();
        Assert.Equal(expected, state.stage);
        return state;
    }

    /// <summary>
    /// Moves one unit from the stock into the hands: the stock is lowered first, then a pack made
    /// from the prefab takes the unit's place. Skipping either half would create or lose a unit.
    /// </summary>
    private static void TakeBeer()
    {
        Assert.Equal(1, Trade.TakeImportUnits("beer", 1));
        Assert.True(Hands.TryPickUpPack(CargoPackCatalog.Instance.GetPrefab(Beer)!.Copy(position: Hands.Node.Position).Get<CargoPack>()));
    }

    /// <summary>
    /// Reloads from a save made this moment, with the given time passed meanwhile, none by default.
    /// Nodes held from before belong to the old scene and must be looked up again.
    /// </summary>
    private void SaveAndKill(TimeSpan away = default)
    {
        Assert.True(SaveManager.Instance!.QuickSave());
        _stage.Kill(away);
        _stage.RunFrames(2);
    }
}
