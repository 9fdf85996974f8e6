using Quarnby.Content;
using Quarnby.Staging;
using static Quarnby.ResourceType;

namespace Quarnby.Tests;

/// <summary>
/// From a new game to the rig's tank. Nothing is given: one load of crude is sold by hand, and the rig earns the rest while the
/// game is closed. Skipped are only the ways and the building hours.
/// </summary>
public sealed class ChainTests : IDisposable
{
    private const ResourceType Timber = ResourceType.Log;

    /// <summary>Three permits, three machines, two tiers of the rig and its tank.</summary>
    private const int CostOfItAll = 665_000;

    private const double LongFrame = 0.25;

    private readonly Stage _stage = Stage.NewGame();

    private static PlayerInteraction Player => PlayerInteraction.Local!;
    private static PlayerCarry Hands => Player.Carry!;
    private static PlayerWallet Wallet => PlayerWallet.Instance!;
    private static ResourceWarehouse Warehouse => ResourceWarehouse.Instance!;
    private static ConstructionManager Construction => ConstructionManager.Instance!;
    private static OilRigController Rig => OilRigController.All[0];
    private static Node Pickup => GarageManager.Instance!.GetAllVehicles()[0];
    private static VehicleCargo Bed => Pickup.GetInChildren<VehicleCargo>()!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_new_player_saws_crushes_and_smelts_his_way_to_the_rigs_tank()
    {
        var firstMoney = Wallet.Money;
        var earned = SellALoadOfCrude();
        while (Wallet.Money < CostOfItAll)
            earned += LetTheRigWorkAlone();

        Produce("slot_sawmill", Timber, packs: 1);
        Produce("slot_crusher", Boulder, packs: 1);
        _stage.Restart();
        Produce("slot_smelter", Ore, packs: 4);

        OpenRigPanel();
        foreach (var button in (string[])["TierUpgrade", "TierUpgrade", "TankAction"])
            Tap(button);
        EconomyAnalytics.Flush();
        _stage.Kill();

        Assert.Equal(
            ["building", "rig_upgrade", "unlock"],
            Tracked.Values("spend_virtual_currency", "item_category").Except(["rig_fuel", "rig_repair"]).Order()
        );
        Assert.DoesNotContain(EconomyAnalytics.Other, Tracked.Values("earn_virtual_currency", "source"));
        Assert.Equal((3, true), (Rig.RigTier, Rig.TankBuilt));
        Assert.Equal(firstMoney + earned - CostOfItAll, Wallet.Money);
        Assert.Equal([10, 10, 2], new[] { Wood, Stone, Metal }.Select(Warehouse.GetAmount));
        Assert.Equal(
            [1, 1, 4, 5, 5, 20],
            new[]
            {
                WorldStatKind.LogMined,
                WorldStatKind.BoulderMined,
                WorldStatKind.OreMined,
                WorldStatKind.WoodProduced,
                WorldStatKind.StoneProduced,
                WorldStatKind.MetalProduced,
            }.Select(PlayerLifetimeStats.Instance!.GetValue)
        );
    }

    [Fact]
    public void Who_has_spent_his_first_materials_can_still_build_every_machine()
    {
        List<ResourceType> made = [];
        foreach (var machine in (BuildingType[])[BuildingType.Sawmill, BuildingType.StoneCrusher, BuildingType.Smelter])
        {
            Assert.All(Construction.GetBuildingData(machine)!.resourceRequirements, need => Assert.Contains(need.resourceType, made));
            made.Add(Machines.RecipeOf(machine).outputResource);
        }
    }

    private int SellALoadOfCrude()
    {
        var money = Wallet.Money;
        OpenRigPanel();
        Tap("StartStop");
        _stage.Press(Key.Escape);
        WaitFor(static () => Rig.BarrelsAround == 2, within: 45);
        foreach (var barrel in Scenes.FindAll<OilBarrel>().ToList())
        {
            UseAt(barrel.Node.Position + (Rig.Node.Forward * 1.2f));
            LoadFromHands();
        }

        var terminal = Scenes.FindNamed("Places")!.Find("refinery_sale")!;
        Park(terminal.Position, terminal.Rotation);
        UseAt(terminal.ToWorld(new(2.5f, 0, 2)));
        Tap("Sell");
        _stage.Run(3);
        Assert.True(Wallet.Money > money, "The load brings nothing.");
        return Wallet.Money - money;
    }

    private int LetTheRigWorkAlone()
    {
        _stage.Restart(away: TimeSpan.FromHours(GameBalanceConfig.Instance.oilOfflineCapHours));
        _stage.Run(0.4);
        var income = OfflineIncomeManager.Instance!.PendingMoney;
        Assert.True(income > 0, "The rig has stopped.");
        Tap("CollectIncome");
        return income;
    }

    private void Produce(string slotId, ResourceType raw, int packs)
    {
        var slot = Construction.GetSlotById(slotId)!;
        UseAt(slot.Node.ToWorld(new(0, 0, 1.5f)));
        Tap("Build");
        Assert.True(slot.IsBuilding, slotId);
        BuyPermit(raw);
        GameTimeManager.Instance!.SkipHours(4, notifyDays: false);
        _stage.Run(0.2);
        Assert.True(slot.IsBuilt, slotId);

        var machine = slot.builtVisual!.GetInChildren<WorkstationController>()!;
        foreach (var node in HarvestZoneController.All.Single(zone => zone.packResourceType == raw).nodes[..packs])
        {
            Harvest(node);
            UseAtBelt(machine, machine.StartPos);
            Assert.False(Hands.HasCargo, $"The belt refuses {raw}.");
            WaitFor(() => !machine.IsAwake, within: 40);
            BringToWarehouse(machine);
        }
    }

    private void BuyPermit(ResourceType raw)
    {
        UseAt(Scenes.FindAll<LumberjackNpc>().Single(seller => seller.packType == raw).Node.ToWorld(new(-0.7f, 0, 2)));
        Tap("BuyPermit");
        _stage.Press(Key.Escape);
    }

    private void Harvest(HarvestableNode node)
    {
        UseAt(node.Node.ToWorld(new(-0.7f, 0, 1.4f)));
        WaitFor(() => node.IsStump, within: 15);
        UseAt(node.Node.ToWorld(new(0.9f, 0, 3.6f)));
        Assert.True(Hands.HasPack, $"Nothing is picked up at {node.Node.Name}.");
    }

    private void BringToWarehouse(WorkstationController machine)
    {
        var bay = WarehouseTransferZone.FindNearestStorageZone(machine.Node.Position)!.Node;
        while (machine.OutputCount > 0)
        {
            Park(machine.Node.ToWorld(new(4, 0, 5)), machine.Node.Rotation * Maths.Yaw(90));
            while (Bed.HasFreeSlot && machine.OutputCount > 0)
            {
                UseAtBelt(machine, machine.EndPos);
                LoadFromHands();
            }
            Park(bay.Position, bay.Rotation);
            Player.Node.Position = Pickup.ToWorld(new(-2.5f, 0.2f, 0));
            _stage.GetIn(Pickup);
            _stage.Press(Key.E);
            _stage.Run(0.4);
            Tap("UnloadAll");
            _stage.Press(Key.Escape);
            _stage.Run(0.4);
            _stage.GetOut();
        }
    }

    private void LoadFromHands()
    {
        var before = Bed.CurrentCount;
        Assert.True(Hands.HasCargo);
        UseAt(Pickup.ToWorld(new(0, 0, -3.6f)));
        Assert.Equal(before + 1, Bed.CurrentCount);
    }

    private void UseAtBelt(WorkstationController machine, Vector3 end) =>
        UseAt(end with { Y = machine.Node.Position.Y } + (machine.Node.Forward * 1.4f));

    private void OpenRigPanel() => UseAt(Rig.Node.Find("ControlPost")!.ToWorld(new(0.2f, 0, 1)));

    private void Park(Vector3 at, Quaternion heading)
    {
        Veltra.Transport(Pickup.Get<Veltra_CarController>(), at + new Vector3(0, 0.3f, 0), heading);
        _stage.Run(1);
    }

    private void UseAt(Vector3 place)
    {
        Player.Node.Position = place + new Vector3(0, 0.2f, 0);
        _stage.Run(0.4);
        _stage.Press(Key.E);
        _stage.Run(0.4);
    }

    /// <summary>In long frames, which are cheaper for the same time.</summary>
    private static void WaitFor(Func<bool> isDone, int within)
    {
        for (var left = within / LongFrame; left > 0 && !isDone(); left--)
            GameLoop.RunFrame(LongFrame);
        Assert.True(isDone(), $"Waited {within} s in vain.");
    }

    private void Tap(string button)
    {
        _stage.Tap(button);
        _stage.Run(0.4);
    }
}
