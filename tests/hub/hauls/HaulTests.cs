/*
 * Checks what the task card says and where its marker points while goods are hauled between rigs,
 * warehouse, machines, port and customers. A test sets up a stock, a load or a building, follows a
 * mission or contract through the stage, and compares `Line` and `Marked` with the expected text
 * and node. Where the world changes after that, the stage has to run for a short while before the
 * card is read again. One test asks a `Haul` directly instead of reading the card. The tests work
 * on shared singletons, which the stage has to set up first.
 */
using Quarnby.Staging;
using static Quarnby.ResourceType;
using static Quarnby.Tests.TaskCard;

namespace Quarnby.Tests;

/// <summary>The card and the marker lead to goods that are missing before they lead to where these are wanted.</summary>
public sealed class HaulTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so each starts with its own
    /// new game and ends it in `Dispose`.
    /// </summary>
    private readonly Stage _stage = Stage.NewGame();

    /// <summary>
    /// These properties look their object up anew at each use, so none of them can hold on to an
    /// object of an earlier test's game.
    /// </summary>
    private static MissionManager Missions => MissionManager.Instance!;
    private static ResourceWarehouse Warehouse => ResourceWarehouse.Instance!;
    private static VehicleCargo Truck => LocalPlayerRig.GetLastCarCargo()!;
    private static OilRigController Rig => OilRigController.All[0];

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// One mission after another is followed in the same game, and the stock added on the way
    /// decides the answer: a haul while the goods are missing at their place, the mission's own
    /// goal once they are there.
    /// </summary>
    [Fact]
    public void Each_kind_of_work_leads_to_its_missing_goods_and_then_on()
    {
        SystemUnlockManager.Instance!.DebugUnlockAll();
        Lab.KnowEverything();
        _stage.Follow("story_barrels_50");
        Assert.Equal(("Take from the rig to “We Buy Crude”: Oil ×4", Rig.Node), (Line, Marked));

        Warehouse.AddResource(Oil, 40);
        _stage.Follow("story_first_export");
        Assert.Equal("Take from the warehouse to the export pier: Oil ×15", Line);
        Assert.Contains(Marked, WarehouseTransferZone.StorageZones.Select(static bay => bay.Node));
        _stage.Follow("story_make_diesel");
        Assert.StartsWith("Take from the warehouse to the refinery: Oil ×", Line);
        // With 40 crude in the refinery nothing is left to haul, so the card falls back to the
        // mission's goal text and the marker moves from the warehouse to the refinery.
        RefineryController.All[0].AddCrude(40);
        _stage.Run(0.6);
        Assert.Equal((Loc.Get("mission_story_make_diesel_goal"), RefineryController.All[0].Node), (Line, Marked));

        Warehouse.TrySpendResource(Wood, Warehouse.GetAmount(Wood));
    }

    /// <summary>
    /// Follows the chain backwards: the market lacks wood, wood needs a sawmill, the sawmill needs
    /// logs, and logs need a permit. Each link is settled in turn, and the card has to name the
    /// next one.
    /// </summary>
    [Fact]
    public void Who_lacks_wood_is_led_to_the_lot_of_the_sawmill_then_to_the_permit_and_then_to_the_forest()
    {
        // `Single` throws unless exactly one harvest zone yields logs, so a second such zone would
        // break this test before its first assertion.
        var (construction, forest) = (
            ConstructionManager.Instance!,
            HarvestZoneController.All.Single(static zone => zone.PackResourceType == ResourceType.Log)
        );
        var sawmill = construction.GetSlotById("slot_sawmill")!;
        Warehouse.TrySpendResource(Wood, Warehouse.GetAmount(Wood));
        _stage.Follow("story_build_market");
        Assert.Equal(("Build: Sawmill", sawmill.Node), (Line, Marked));

        PlayerWallet.Instance!.SetMoney(1_000_000);
        Assert.True(construction.StartConstruction(sawmill, construction.GetBuildingData(BuildingType.Sawmill)));
        // The permit is asked for twice, once while the sawmill is still under construction and
        // once when it is complete: the player can buy it during the building time, and completion
        // alone must not send him to the forest.
        ExpectPermit();
        sawmill.ForceComplete();
        ExpectPermit();

        SystemUnlockManager.Instance!.NotifyPermitBought(SystemUnlockManager.LoggingPermit);
        _stage.Run(0.6);
        Assert.Equal(forest.Node, Marked);
        Assert.StartsWith("Take from the forest to the sawmill: Log ×", Line);

        void ExpectPermit()
        {
            _stage.Run(0.6);
            Assert.Equal("Buy a permit from the forester", Line);
            Assert.Equal(SystemUnlockManager.LoggingPermit, Marked!.Get<LumberjackNpc>()!.permitUnlockId);
        }
    }

    /// <summary>
    /// The contract wants stone, yet the expected step is about logs. The card names the crusher as
    /// the reason and then the haul that comes first: with the wood stock emptied and 40 logs
    /// stored, boards have to be sawn before anything else.
    /// </summary>
    [Fact]
    public void Who_fetches_what_a_machine_is_built_of_is_told_which()
    {
        SystemUnlockManager.Instance!.DebugUnlockAll();
        PlayerWallet.Instance!.SetMoney(1_000_000);
        var construction = ConstructionManager.Instance!;
        construction.GetSlotById("slot_sawmill")!.SetBuilt(construction.GetBuildingData(BuildingType.Sawmill));
        foreach (var type in new[] { Wood, Stone })
            Warehouse.TrySpendResource(type, Warehouse.GetAmount(type));
        Warehouse.AddResource(ResourceType.Log, 40);
        var builder = ContractManager.Instance!.GetNpc("builder")!.Data;
        // The list pattern matches only offers with exactly one requirement, and that one stone,
        // so no second kind of goods can claim the card.
        var offer = builder.contracts.First(static offer => offer.requirements is [{ resourceType: Stone }]);
        ContractPlay.LoadRunning((builder.npcId, offer.contractId, 0));
        _stage.FollowContract(offer.contractId);
        Assert.StartsWith("Build: Crusher · Take from the warehouse to the sawmill: Log ×", Line);
    }

    /// <summary>
    /// The sawmill has boards ready from the second pass on, while logs are still on the truck. The
    /// card must finish the unloading first, and only an empty truck may turn it to the wood.
    /// </summary>
    [Fact]
    public void All_logs_of_a_load_are_led_onto_the_belt_before_their_wood_is_taken_away()
    {
        SystemUnlockManager.Instance!.DebugUnlockAll();
        var (construction, slot) = (ConstructionManager.Instance!, ConstructionManager.Instance!.GetSlotById("slot_sawmill")!);
        slot.SetBuilt(construction.GetBuildingData(BuildingType.Sawmill));
        _stage.Run(0.2);
        var sawmill = WorkstationController.All.Single(static machine => machine.FrontOutputResource == Wood);
        // Spending everything before adding fixes the stock at exactly 5, 16 and 100, whatever a
        // new game starts with.
        foreach (var (type, kept) in new[] { (Wood, 5), (Stone, 16), (Metal, 100) })
        {
            Warehouse.TrySpendResource(type, Warehouse.GetAmount(type));
            Warehouse.AddResource(type, kept);
        }
        Veltra.Transport(
            Truck.Node.Root.Get<Veltra_CarController>(),
            sawmill.Node.Position + new Vector3(0, 0.5f, 12),
            Quaternion.Identity
        );
        PlayerInteraction.Local!.Node.Position = sawmill.Node.Position + new Vector3(0, 0.5f, 8);
        // The assertion inside the loop makes a refused pack fail the test; without it the count
        // would stay below 3 and the loop would not end.
        while (Truck.CurrentCount < 3)
            Assert.True(Truck.TrySpawnPack(ResourceType.Log));
        _stage.Follow("story_build_market");

        // Each pass checks the card, then takes one log off the truck and adds 5 boards to the
        // output. The fourth pass therefore sees no logs and 3 × 5 = 15 boards, which is the
        // amount in the last text.
        foreach (
            var next in new[]
            {
                "Bring to the sawmill: Log ×3",
                "Bring to the sawmill: Log ×2",
                "Bring to the sawmill: Log ×1",
                "Take from the sawmill to the warehouse: Wood ×15",
            }
        )
        {
            Assert.Equal(next, Line);
            Truck.RemoveUnits(ResourceType.Log, 1);
            // The machine's state is changed through its save record: read, alter one field, load
            // back. The other fields keep the values just read.
            var record = sawmill.GetSaveData();
            record.outputReady += 5;
            sawmill.LoadFromSave(record);
            _stage.Run(0.6);
        }
    }

    /// <summary>
    /// Two rigs hold oil at once, so the marker could jump between them. It has to stay at the rig
    /// where loading began until the truck is full, and then at the terminal until the load is
    /// gone.
    /// </summary>
    [Fact]
    public void The_way_stays_while_barrels_are_loaded_one_by_one_and_leads_on_when_a_driver_has_fetched_them()
    {
        DrillingSiteController
            .All[0]
            .LoadFromSave(new() { siteId = DrillingSiteController.All[0].SiteId, state = (int)DrillingSiteState.Built });
        _stage.Run(0.2);
        // The second rig is read from the list only after the drilling site has been loaded as
        // built and the stage has run.
        var other = OilRigController.All[1];
        Fill(Rig, 8);
        Fill(other, 8);
        _stage.Follow("story_barrels_50");
        // Which of the two equally filled rigs is marked first is left open; the test takes the
        // answer as it comes and names the rigs by it.
        var first = Marked == Rig.Node ? Rig : other;
        var second = first == Rig ? other : Rig;
        first.TakeBarrelsForDelivery(8);
        _stage.Run(0.6);
        Assert.Equal(second.Node, Marked);
        // The emptied rig is filled again before loading starts, so that it is a real rival to the
        // marked one throughout the loop.
        Fill(first, 8);
        _stage.GetIn(Truck.Node.Root);
        Veltra.Transport(Truck.Node.Root.Get<Veltra_CarController>(), second.Node.Position + new Vector3(0, 0.5f, 20), Quaternion.Identity);
        _stage.Run(0.6);
        // Stops one barrel short of a full truck, because the last one moves the marker on. With a
        // capacity of 4 the card would count 3, 2, 1 here.
        for (var barrels = 1; barrels < Truck.Capacity; barrels++)
        {
            Assert.True(second.TryAutoCollectBarrel() && Truck.TrySpawnPack(Oil));
            _stage.Run(0.6);
            Assert.Equal((second.Node, $"Take from the rig to “We Buy Crude”: Oil ×{Truck.Capacity - barrels}"), (Marked, Line));
        }
        Truck.TrySpawnPack(Oil);
        _stage.Run(0.6);
        Assert.Equal(Scenes.Find<OilRefineryTerminal>()!.Node, Marked);
        Veltra.Transport(Truck.Node.Root.Get<Veltra_CarController>(), Marked!.Position + new Vector3(0, 0.5f, 5), Quaternion.Identity);
        _stage.Run(0.6);
        // One barrel less makes room on the truck again, but at the terminal this is a delivery
        // under way and must not send the driver back to the rig.
        Truck.RemoveUnits(Oil, 1);
        _stage.Run(0.6);
        Assert.Equal(Scenes.Find<OilRefineryTerminal>()!.Node, Marked);
    }

    /// <summary>
    /// The same oil can go to the sale or to the ship. Where it was loaded decides: barrels from
    /// the rig belong to the tracked mission, a barrel taken at the warehouse goes to the pier.
    /// </summary>
    [Fact]
    public void Barrels_fetched_for_a_sale_go_there_past_a_ship_that_lacks_some_and_others_to_the_ship()
    {
        PortTradeManager.Instance!.AddExportUnits(Oil, 5);
        // Getting in and out comes before the walk to the rig, where the card then names this
        // truck as the one to fetch.
        _stage.GetIn(Truck.Node.Root);
        _stage.Run(0.6);
        _stage.GetOut();
        Fill(Rig, 8);
        Missions.TrackMission(Missions.GetMission("story_barrels_50"));
        _stage.WalkTo(Rig.Node.Position.X, Rig.Node.Position.Z + 12);
        Assert.Equal(("Get your vehicle for this load: Lynx Pick-Up", Truck.Node.Root), (Line, Marked));
        Veltra.Transport(Truck.Node.Root.Get<Veltra_CarController>(), Rig.Node.Position + new Vector3(0, 0.5f, 20), Quaternion.Identity);
        _stage.Run(0.6);
        // The card is read before each barrel is loaded, so it counts down from the full capacity
        // to 1.
        for (var lacking = Truck.Capacity; lacking > 0; lacking--)
        {
            Assert.Equal($"Take from the rig to “We Buy Crude”: Oil ×{lacking}", Line);
            Assert.True(Rig.TryAutoCollectBarrel() && Truck.TrySpawnPack(Oil));
            _stage.Run(0.6);
        }
        Assert.Equal(Scenes.Find<OilRefineryTerminal>()!.Node, Marked);

        Truck.RemoveUnits(Oil, Truck.CurrentCount);
        _stage.Run(0.6);
        var warehouse = ContractBoardUtil.FindWarehouseZone()!.Position;
        // The player is put at the warehouse before the pack appears on the truck, since the place
        // of loading is what this half of the test turns on.
        PlayerInteraction.Local!.Node.Position = warehouse + new Vector3(0, 0.5f, 0);
        Assert.True(Truck.TrySpawnPack(Oil));
        _stage.Run(0.6);
        Assert.Contains("to the export pier", Line);
    }

    /// <summary>
    /// The counterpart to unloading at the destination: here three packs come off while the truck
    /// still stands at the bay where it was filled, so the haul starts over with taking goods
    /// instead of leading on to the berth.
    /// </summary>
    [Fact]
    public void Whoever_unloads_where_he_has_loaded_begins_anew()
    {
        Warehouse.AddResource(Oil, 40);
        _stage.GetIn(Truck.Node.Root);
        _stage.Follow("story_first_export");
        Veltra.Transport(Truck.Node.Root.Get<Veltra_CarController>(), Marked!.Position + new Vector3(0, 0.5f, 0), Quaternion.Identity);
        _stage.Run(0.6);
        while (Truck.HasFreeSlot)
            Assert.True(Truck.TrySpawnPack(Oil));
        _stage.Run(0.6);
        Assert.Equal(PortExportBerth.Instance!.MarkerTarget, Marked);
        Truck.RemoveUnits(Oil, 3);
        _stage.Run(0.6);
        Assert.StartsWith("Take from the warehouse to the export pier: Oil ×", Line);
    }

    /// <summary>
    /// Runs once for each mission id. The truck is used, left and then 130 units away when the
    /// mission is followed, so the vehicle comes before the digging.
    /// </summary>
    [Theory]
    [InlineData("story_ore_100")]
    [InlineData("daily_harvest_15")]
    public void Whoever_goes_to_dig_on_foot_is_led_back_to_his_truck(string missionId)
    {
        Missions.GetMission(missionId)!.Status = MissionStatus.Active;
        SystemUnlockManager.Instance!.DebugUnlockAll();
        _stage.GetIn(Truck.Node.Root);
        _stage.Run(0.6);
        _stage.GetOut();
        _stage.WalkTo(Truck.Node.Position.X + 130, Truck.Node.Position.Z);
        _stage.Follow(missionId);
        Assert.Equal(("Get your vehicle for this load: Lynx Pick-Up", Truck.Node.Root), (Line, Marked));
    }

    /// <summary>
    /// The source is chosen by where the truck stands: the first load comes from the distant bay
    /// beside it, the rest from the bay nearest the factory, where the truck is by then.
    /// </summary>
    [Fact]
    public void The_rest_of_a_load_is_fetched_from_where_it_is_nearest_once_the_first_is_brought()
    {
        SystemUnlockManager.Instance!.DebugUnlockAll();
        Lab.KnowEverything();
        Warehouse.AddResource(Wood, 40);
        var factory = MiniFactoryController.Instance!;
        Node NearestBay(Node place) => WarehouseTransferZone.FindNearestStorageZone(place.Position)!.Node;
        // `Single` holds only while exactly one bay is not the nearest to the factory, so a third
        // storage bay would make this line throw.
        var distant = WarehouseTransferZone.StorageZones.Select(static bay => bay.Node).Single(bay => bay != NearestBay(factory.Node));
        _stage.GetIn(Truck.Node.Root);
        Park(distant);
        _stage.Follow("story_make_stool");
        Assert.Equal(distant, Marked);
        while (Truck.HasFreeSlot)
            Truck.TrySpawnPack(Wood);
        _stage.Run(0.6);
        Assert.Equal(factory.IntakeBay, Marked);
        Park(factory.IntakeBay);
        // Takes one pack per turn until the intake returns 0, and lets the stage run between turns
        // as it would during real unloading.
        while (factory.IntakeOnePackFromVehicle(Truck) > 0)
            _stage.Run(0.6);
        Assert.Equal((Loc.Get("mission_story_make_stool_goal"), factory.Terminal), (Line, Marked));
        // The largest possible order uses up the wood just delivered, so the mission lacks wood
        // again and a second haul begins.
        Assert.True(factory.TryEnqueue(factory.ProducerOf(Stool), factory.MaxOrderUnits(Stool), out _, out _));
        _stage.Run(0.6);
        Assert.StartsWith("Take from the warehouse to the mini factory: Wood ×", Line);
        Assert.Equal(NearestBay(factory.Node), Marked);

        void Park(Node place)
        {
            Veltra.Transport(Truck.Node.Root.Get<Veltra_CarController>(), place.Position + new Vector3(0, 0.5f, 0), Quaternion.Identity);
            _stage.Run(0.6);
        }
    }

    /// <summary>
    /// The same `Haul` has to serve both calls, as the point is what it keeps from the first: a
    /// finished delivery of wood must not make it answer `Deliver` for boulders when the truck is
    /// empty.
    /// </summary>
    [Fact]
    public void Who_has_dug_after_a_delivery_is_not_sent_on_with_nothing()
    {
        SystemUnlockManager.Instance!.DebugUnlockAll();
        var haul = new Haul();
        Assert.True(Truck.TrySpawnPack(Wood));
        Assert.Equal(HaulStep.Kind.Deliver, haul.Next(HaulPlace.Warehouse, null, [new(Wood, 1)]).What);
        Truck.RemoveUnits(Wood, 1);
        haul.ToHarvest(Boulder, 3);
        Assert.NotEqual(HaulStep.Kind.Deliver, haul.Next(HaulPlace.StoneCrusher, null, [new(Boulder, 3)]).What);
    }

    /// <summary>
    /// One board in stock does not start a haul to the factory; the two logs go to the sawmill
    /// first, and the card stays with them once they are on the truck.
    /// </summary>
    [Fact]
    public void A_few_boards_of_many_wait_until_the_sawmill_has_made_the_rest()
    {
        var (construction, sawmill) = (ConstructionManager.Instance!, ConstructionManager.Instance!.GetSlotById("slot_sawmill")!);
        sawmill.SetBuilt(construction.GetBuildingData(BuildingType.Sawmill));
        SystemUnlockManager.Instance!.DebugUnlockAll();
        Lab.KnowEverything();
        Warehouse.TrySpendResource(Wood, Warehouse.GetAmount(Wood));
        Warehouse.AddResource(Wood, 1);
        Warehouse.AddResource(ResourceType.Log, 2);
        _stage.Follow("story_make_stool");
        Assert.Equal("Take from the warehouse to the sawmill: Log ×2", Line);
        Assert.True(Truck.TrySpawnPack(ResourceType.Log) && Truck.TrySpawnPack(ResourceType.Log));
        // The logs put on the truck are also taken out of the stock, so the same two do not count
        // in both places.
        Warehouse.TrySpendResource(ResourceType.Log, 2);
        _stage.Run(0.6);
        Assert.Equal("Bring to the sawmill: Log ×2", Line);
    }

    /// <summary>
    /// The marker has to pick the right spot of a building: the intake bay for a loaded truck, the
    /// terminal for someone on foot who still needs an order, and the drop zone when he drives or
    /// has parked in the bay.
    /// </summary>
    [Fact]
    public void A_load_is_led_to_the_bay_that_takes_it_and_who_wants_an_order_to_the_door_of_city_hall()
    {
        SystemUnlockManager.Instance!.DebugUnlockAll();
        Lab.KnowEverything();
        Load(Oil);
        _stage.Follow("story_build_refinery");
        Assert.Equal(Scenes.Find<RefineryIntakeZone>()!.Node, Marked);
        Load(Wood);
        _stage.Follow("story_make_stool");
        Assert.Equal(Scenes.Find<MiniFactoryIntakeZone>()!.Node, Marked);
        _stage.Follow("story_city_2");
        Assert.Equal(Scenes.Find<CityHallTerminal>()!.Node, Marked);
        foreach (var mission in new[] { "story_city_orders_5", "daily_city_order", "daily_city_orders_3" })
        {
            Missions.GetMission(mission)!.Status = MissionStatus.Active;
            _stage.Follow(mission);
            Assert.Equal(("Step 1/2 · Take an order at city hall", Scenes.Find<CityHallTerminal>()!.Node), (Line, Marked));
        }
        _stage.GetIn(Truck.Node.Root);
        _stage.Run(0.6);
        Assert.Equal(CityHallDropZone.Instance!.Node, Marked);
        _stage.GetOut();
        _stage.ParkInBay();
        _stage.GetOut();
        _stage.Run(0.6);
        Assert.Equal(CityHallDropZone.Instance.Node, Marked);

        // Asks to remove oil only, whatever is loaded next. That suits the order used here, oil
        // first and wood second; another load after the wood would find no free slot.
        static void Load(ResourceType type)
        {
            Truck.RemoveUnits(Oil, Truck.CurrentCount);
            while (Truck.HasFreeSlot)
                Assert.True(Truck.TrySpawnPack(type));
        }
    }

    /// <summary>
    /// Nothing is unlocked beforehand, unlike in many tests here, because the missing permits and
    /// the missing room are what the marker has to answer.
    /// </summary>
    [Fact]
    public void Who_needs_a_permit_is_led_to_its_seller_and_who_needs_a_room_to_the_reception()
    {
        _stage.Follow("story_first_logs");
        Assert.Equal(SystemUnlockManager.LoggingPermit, Marked!.Get<LumberjackNpc>()!.permitUnlockId);
        _stage.Follow("story_ore_100");
        Assert.NotNull(Marked!.Get<LumberjackNpc>());
        _stage.Follow("story_motel");
        Assert.NotNull(Marked!.Get<MotelReceptionInteractable>());
    }

    /// <summary>
    /// Oil and wood are both in stock, so the panel has a real choice. Enter is pressed with no
    /// other key before it, and the one pack that moves must be the wood named on the card.
    /// </summary>
    [Fact]
    public void The_warehouse_opens_at_the_button_for_the_goods_that_the_card_sends_for()
    {
        SystemUnlockManager.Instance!.DebugUnlockAll();
        Lab.KnowEverything();
        Warehouse.AddResource(Oil, 5);
        Warehouse.AddResource(Wood, 5);
        _stage.Follow("story_make_stool");
        Assert.StartsWith("Take from the warehouse to the mini factory: Wood ×", Line);
        WarehouseTransferPanelUI.Instance!.Open(Truck);
        _stage.Run(0.5);
        _stage.Press(Key.Enter);
        Assert.Equal((0, 1), (Truck.CountPacks(Oil), Truck.CountPacks(Wood)));
    }

    [Fact]
    public void Who_has_nothing_to_sell_is_sent_for_crude_before_the_market()
    {
        var (construction, market) = (ConstructionManager.Instance!, ConstructionManager.Instance!.GetSlotById("slot_market")!);
        market.SetBuilt(construction.GetBuildingData(BuildingType.Market));
        SystemUnlockManager.Instance!.DebugUnlockAll();
        // Emptying every tradable product leaves nothing to sell, which makes the card put a haul
        // of crude before the market; 40 oil in the warehouse then bring back the mission's own
        // goal.
        foreach (var type in MarketDealManager.TradableProducts)
            Warehouse.TrySpendResource(type, Warehouse.GetAmount(type));
        _stage.Follow("story_market_first");
        Assert.StartsWith("Take from the rig to the warehouse: Oil ×", Line);
        Warehouse.AddResource(Oil, 40);
        _stage.Run(0.6);
        Assert.Equal((Loc.Get("mission_story_market_first_goal"), market.Node), (Line, Marked));
    }

    /// <summary>
    /// The wording of the first step depends on past work: the phone is mentioned only after
    /// completed contracts have been loaded.
    /// </summary>
    [Fact]
    public void Whom_a_customer_knows_is_told_that_he_can_call()
    {
        _stage.OpenContracts();
        _stage.Follow("story_contracts_5");
        Assert.Equal("Step 1/2 · Take a job from a customer with a “!”", Line);
        ContractManager.Instance!.LoadFromSave(new() { completedContractIds = ["npz_buyer_01", "npz_buyer_01"] });
        _stage.Follow("story_contracts_15");
        Assert.Equal("Step 1/2 · Take a job by phone or from a customer with a “!”", Line);
    }

    /// <summary>
    /// Only the mission is followed, yet the card shows the accepted contract's haul. It asks for
    /// the 4 oil of the contract, not for the 20 in stock.
    /// </summary>
    [Fact]
    public void A_mission_that_counts_contracts_leads_on_with_one_that_runs_untracked()
    {
        _stage.OpenContracts();
        Warehouse.AddResource(Oil, 20);
        Assert.True(ContractManager.Instance!.TryAcceptOffer(ContractPlay.Buyer, out _));
        ContractManager.Instance.SetTracked("");
        _stage.Follow("story_contracts_5");
        Assert.Equal("Take from the warehouse to the customer: Oil ×4", Line);
        Assert.Contains(Marked, WarehouseTransferZone.StorageZones.Select(static bay => bay.Node));
    }

    /// <summary>
    /// Sets the number of barrels at the rig rather than adding to it, so filling a partly emptied
    /// rig with 8 gives 8.
    /// </summary>
    private static void Fill(OilRigController rig, int barrels)
    {
        var record = rig.GetSaveData();
        record.spawnedBarrelsCount = barrels;
        rig.LoadFromSave(record);
    }
}
