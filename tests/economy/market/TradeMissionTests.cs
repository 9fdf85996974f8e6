using Quarnby.Content;
using Quarnby.Staging;
using static Quarnby.ResourceType;

namespace Quarnby.Tests;

/// <summary>From a new game, and nothing is given. Skipped are only some ways and the building hours.</summary>
public sealed class TradeMissionTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static MissionManager Missions => MissionManager.Instance!;
    private static PlayerWallet Wallet => PlayerWallet.Instance!;
    private static BuildingSlot Lot => ConstructionManager.Instance!.GetSlotById("slot_market")!;
    private static Node Marked => MinimapUI.Instance!.GetDynamicMarkerTarget()!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_rig_pays_for_the_market_whose_reward_pays_for_the_first_negotiation()
    {
        _stage.Earn(180_000);
        Track("story_build_market");
        Assert.Equal(Lot.Node, Marked);
        UseAt(Lot.Node.ToWorld(new(0, 0.2f, 1.5f)));
        _stage.Tap("Build");
        GameTimeManager.Instance!.SkipHours(5, notifyDays: false);
        Claim("story_build_market");

        Track("story_market_first");
        UseAt(Lot.Node.ToWorld(new(0, 0.2f, 1.5f)));
        _stage.Tap("SellTab");
        _stage.Tap("Row_Wood");
        _stage.Tap("Offer_Average");
        _stage.Tap("Confirm");
        Assert.True(MarketDealManager.Instance!.HasActiveDealFor(Wood));
        _stage.Restart(away: TimeSpan.FromMinutes(6));
        _stage.Run(0.4);
        Claim("story_market_first");
    }

    [Fact]
    public void Wood_from_the_warehouse_is_driven_to_the_minimarket_and_bartered()
    {
        Scenes.Find<CarDealershipTerminal>()!.OnVehicleSelected(GarageManager.Instance!.GetVehicleData("bus_02"));
        _stage.Restart();
        var truck = GarageManager.Instance!.GetAllVehicles()[^1];
        Track("story_shop_barter");
        LoadWood(truck, packs: 5);
        var keeper = ItemShopNPC.All[0].Node;
        Assert.Equal(keeper, Marked);

        var stop = WorldMap.Plan.PlaceOf("minimarket").Stop.Position;
        _stage.DriveTo(stop.X, stop.Z, heedsLimits: false);
        _stage.GetOut();
        _stage.WalkAroundVehicleTo(keeper.ToWorld(new(0, 0, 2)));
        _stage.PressAll(Key.E);
        _stage.Wheel(-30, over: "Kvass");
        _stage.Run(1);
        _stage.Tap(Loc.Get("item_shop_barter_name_fmt", ItemCatalog.Get("beer").DisplayName, 3));
        _stage.Tap("Buy");
        _stage.Press(Key.Escape);
        var gems = Wallet.Gems;
        Claim("story_shop_barter");
        Assert.Equal((gems + 10, 3), (Wallet.Gems, PlayerInventory.Instance!.GetCount(ItemCatalog.Get("beer"))));
    }

    private void LoadWood(Node truck, int packs)
    {
        var bay = WarehouseTransferZone.FindNearestStorageZone(truck.Position)!.Node;
        Veltra.Transport(truck.Get<Veltra_CarController>(), bay.Position + new Vector3(0, 0.3f, 0), bay.Rotation);
        _stage.Run(1);
        PlayerInteraction.Local!.Node.Position = truck.ToWorld(new(-2.5f, 0.2f, 0));
        _stage.GetIn(truck);
        _stage.PressAll(Key.E);
        var load = Scenes.FindAll<WarehouseTransferRowUI>().Single(static row => row.Type == Wood).loadButton;
        for (var i = 0; i < packs; i++)
        {
            _stage.Click(load.Node.Rect.ScreenArea.Centre);
            _stage.Run(0.4);
        }
        _stage.Press(Key.Escape);
        _stage.Run(1.2);
    }

    private void Track(string missionId)
    {
        Missions.TrackMission(Missions.GetMission(missionId));
        _stage.Run(1.2);
    }

    private void Claim(string missionId)
    {
        _stage.Run(1.5);
        _stage.PressAll(Key.J, Key.Enter, Key.J);
        Assert.Equal((missionId, MissionStatus.Claimed), (missionId, Missions.GetMission(missionId)!.Status));
    }

    private void UseAt(Vector3 place)
    {
        PlayerInteraction.Local!.Node.Position = place;
        _stage.Run(0.4);
        _stage.Press(Key.E);
        _stage.Run(0.4);
    }
}
