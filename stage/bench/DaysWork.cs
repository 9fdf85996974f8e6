/*
 * Plays one round of business for a grown company by calling the game's managers directly. Do runs
 * the steps in a fixed order and then lets the stage run one frame. The steps share the warehouse,
 * the local player's hands and the bed of the first vehicle, and those that use the hands or the
 * bed empty them again for the next. A running game is needed with a local player, at least one
 * vehicle and one refinery, since these are taken without a check.
 */
using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>What keeps the <see cref="WholeCompany"/> running: takes what is done and begins anew. Goods are not carried, they appear.</summary>
internal static class DaysWork
{
    private const int OrdersInHand = 200,
        DealVolume = 20;

    private static ResourceWarehouse Warehouse => ResourceWarehouse.Instance!;
    private static PlayerCarry Hands => PlayerInteraction.Local!.Carry!;
    private static Node Truck => GarageManager.Instance!.GetAllVehicles()[0];
    private static VehicleCargo Bed => Truck.GetInChildren<VehicleCargo>()!;

    public static void Do(Stage stage)
    {
        Collect();
        Trade();
        TendRigs();
        Refine();
        Manufacture();
        FeedMachines();
        Ship();
        SupplyCity();
        TakeContracts();
        stage.RunFrames(1);
    }

    /// <summary>
    /// Claims whatever is due; a claim that is refused is passed over. The missions are copied to a
    /// list first, so that claiming may change the manager's own collection during the loop.
    /// </summary>
    private static void Collect()
    {
        OfflineIncomeManager.Instance!.Collect();
        Scenes.Find<OfflineIncomePanelUI>()?.Close();
        DailyRewardManager.Instance!.TryClaim();
        RegionProgressManager.Instance!.ClaimAllRewards();
        foreach (var mission in MissionManager.Instance!.AllMissions.ToList())
            MissionManager.Instance.TryClaimReward(mission);
        var loot = LootManager.Instance!;
        for (var slot = 0; slot < loot.CrateSlotCount; slot++)
            loot.TryOpenCrate(slot);
        // Tops the orders up to 200 and never takes any away: 150 in hand adds 50, while 230 adds
        // 0.
        ContractManager.Instance!.AddOrders(Math.Max(0, OrdersInHand - ContractManager.Instance.Orders));
    }

    private static void Trade()
    {
        var market = MarketDealManager.Instance!;
        // Stock that the market will not buy is spent instead, so that it doesn't pile up from one
        // round to the next.
        foreach (var (type, amount) in Warehouse.GetAllResources())
            if (!market.TryInstantSell(type, amount, out _, out _, requireMarket: true))
                Warehouse.TrySpendResource(type, amount);
        // TakeWhile asks for a free slot anew before each product, so the loop ends as soon as the
        // deals begun here have filled the slots. The goods are added first because the deal is a
        // sale from stock.
        foreach (var product in MarketDealManager.TradableProducts.TakeWhile(_ => market.HasFreeSlot))
        {
            market.TryUnlockProduct(product, out _);
            Warehouse.AddResource(product, DealVolume);
            market.TryStartDeal(product, DealVolume, isGood: false, isBuy: false, out _);
        }
    }

    private static void TendRigs()
    {
        foreach (var rig in OilRigController.All)
        {
            rig.ServiceFree(repair: true, rig.MaxFuel, out _, out _);
            if (!rig.IsRunning)
                rig.TryStartProduction();
        }
        // Deliveries wait until all rigs are serviced. The rigs with the most barrels around them
        // come first and so have first call on the staff.
        foreach (var rig in OilRigController.All.OrderByDescending(static rig => rig.BarrelsAround).ToList())
            StaffManager.Instance!.TryStartDelivery(rig, out _, deferSave: true);
    }

    private static void Refine()
    {
        var plant = RefineryController.All[0];
        plant.AddCrude(plant.CrudeFreeSpace);
        foreach (var line in plant.Lines)
        {
            // The bed is emptied after each load, or a full bed would end the loop with product
            // still in the line. With 50 units and a bed for 20, the loads would be 20, 20 and 10,
            // and the next one of 0 ends it.
            while (plant.LoadVehicle(line, Bed, Bed.Capacity) > 0)
                EmptyBed();
            plant.TrySetValve(line, open: true);
        }
    }

    private static void EmptyBed()
    {
        foreach (var type in Enum.GetValues<ResourceType>())
            Bed.RemoveUnits(type, int.MaxValue);
    }

    /// <summary>
    /// Takes out finished packs even while the factory runs, but sets up new jobs only once it has
    /// stopped.
    /// </summary>
    private static void Manufacture()
    {
        var factory = MiniFactoryController.Instance!;
        foreach (var product in factory.Products)
            while (factory.TakeOutputPack(product)) { }
        if (factory.IsRunning)
            return;
        // What is left over would fill its store.
        factory.LoadFromSave(new());
        // Inputs must come after the reset above, which would otherwise replace them.
        factory.DebugAddAllInputs(20);
        var day = GameTimeManager.Instance!.CurrentDay;
        // The day shifts the first recipe tried, so that the choice varies: with 5 recipes, day 7
        // tries 2, 3, 4, 0, 1. It stops at three jobs or after each recipe has had one try.
        for (var i = 0; i < factory.RecipeCount && factory.Jobs.Count < 3; i++)
        {
            var recipe = factory.GetRecipeAt((day + i) % factory.RecipeCount)!;
            if (factory.EvaluateStart(recipe) == MiniFactoryController.JobState.Running)
                factory.TryEnqueue(recipe, 3, out _, out _);
        }
    }

    private static void FeedMachines()
    {
        foreach (var machine in WorkstationController.All)
        {
            // The hands are cleared after each pack so that they can take the next one.
            while (machine.TryTakeOutputToHands(Hands))
                EmptyHands();
            var input = CargoPackCatalog.Instance.GetPrefab(machine.HintInputResource)!;
            Hands.TryPickUpPack(input.Copy(position: Hands.Node.Position).Get<CargoPack>());
            machine.TryPutFromHands(Hands);
            // Destroys the input pack if the machine did not take it, so that the next machine
            // finds the hands free.
            EmptyHands();
        }
    }

    private static void EmptyHands() => Hands.TakeCarriedPack()?.Node.Destroy();

    private static void Ship()
    {
        var port = PortTradeManager.Instance!;
        if (port.FirstUnlockedExport() is { } export)
            port.AddExportUnits(export.resourceType, 1000);
        port.TrySendTanker(out _);
        foreach (var good in port.ImportCatalog)
        {
            // Imported stock is cleared before the same good is ordered again.
            port.TakeImportUnits(good.goodId, port.GetImportStock(good.goodId));
            port.TryOrderImport(good, out _);
        }
    }

    private static void SupplyCity()
    {
        var city = CityDevelopmentManager.Instance!;
        foreach (var type in Enum.GetValues<ResourceType>())
            if (city.GetRemaining(type) is > 0 and var units)
                city.Deliver(type, units);
        city.TryAcceptOffer(0, out _);
    }

    /// <summary>
    /// Deliveries come first because a contract they complete may free a slot for the offers
    /// accepted at the end.
    /// </summary>
    private static void TakeContracts()
    {
        var contracts = ContractManager.Instance!;
        foreach (var customer in contracts.Npcs)
            if (customer.Active is { } contract)
                Deliver(customer.Data.npcId, contract);
        // If the slots are still full on a day divisible by 7, the first contract is given up, so
        // that contracts which cannot be met don't block new ones for good.
        if (!contracts.HasFreeSlot && GameTimeManager.Instance!.CurrentDay % 7 == 0)
            contracts.AbandonContract(contracts.ActiveContracts[0]);
        foreach (var customer in contracts.Npcs.Where(static customer => customer.HasOffer))
            contracts.TryAcceptOffer(customer.Data.npcId, out _);
    }

    /// <summary>One load; the truck is there and back within the frame.</summary>
    private static void Deliver(string customerId, ContractRuntime contract)
    {
        if (ContractNPC.FindByNpcId(customerId) is not { } customer)
            return;
        var home = Truck.Position;
        Truck.Position = customer.Node.Position;
        // Each open line loads packs until the bed refuses one. A line that fills the bed leaves
        // no room for those after it, which then wait for a later round.
        foreach (var line in Enumerable.Range(0, contract.RequirementCount).Where(line => contract.GetRemaining(line) > 0))
            while (Bed.TrySpawnPack(contract.GetRequirementType(line))) { }
        ContractManager.Instance!.TryDeliver(customerId, out _, out _);
        // Whatever the customer did not take is thrown away, because Refine and the next delivery
        // count on an empty bed.
        EmptyBed();
        Truck.Position = home;
    }
}
