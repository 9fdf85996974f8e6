using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>How one rig becomes a business, with nothing but keys and taps, and a restart after each step.</summary>
public class OilBusinessTests
{
    private const int Means = 2_000_000;

    // Where one halts, on the street before the place.
    private static readonly Vector3 FuelStop = new(1173, 0, 366.5f),
        DealerStop = new(714.7f, 0, 443),
        GarageStop = new(1488, 0, 241.6f),
        BaseStop = new(1560, 0, 239.5f);

    private static PlayerWallet Wallet => PlayerWallet.Instance!;
    private static GarageManager Garage => GarageManager.Instance!;
    private static DrillingSiteController Site => DrillingSiteController.All.Single(static s => s.SiteId == "site_02");
    private static Node Truck => Garage.GetVehicleById("pickup#1")!;
    private static Node SecondTruck => Garage.GetVehicleById("bus_02#1")!;
    private static Veltra_FuelTank Tank => Truck.GetInChildren<Veltra_FuelTank>(evenInactive: true)!;

    [Fact]
    public void Bare_ground_becomes_a_rig_of_the_highest_tier()
    {
        using var stage = Stage.NewGame();
        Wallet.SetMoney(Means);
        foreach (var goods in (ReadOnlySpan<ResourceType>)[ResourceType.Wood, ResourceType.Stone, ResourceType.Metal])
            ResourceWarehouse.Instance!.AddResource(goods, 60);
        ResourceWarehouse.Instance!.AddResource(ResourceType.TurboPump, 1);

        Visit(stage, Site.Node.ToWorld(new(0.3f, 0, 1.5f)));
        stage.Tap("Scout");
        var pocket = Site.depositPockets[0]!.Position;
        stage.WalkTo(pocket.X, pocket.Z);
        stage.Press(Key.B);
        stage.Run(0.5);
        Continue(stage);
        Visit(stage, Site.Node.ToWorld(new(0.3f, 0, 1.5f)));
        stage.Tap("BuyLand");
        Continue(stage);
        Visit(stage, Site.Node.ToWorld(new(0.3f, 0, 1.5f)));
        stage.Tap("Build");
        stage.Press(Key.Escape);
        Assert.Equal(Means - 90_000, Wallet.Money);
        stage.Run(60);
        Continue(stage);
        stage.RunUntil(static () => Site.SpawnedRig is not null, within: 65);

        for (var tier = 2; tier <= 4; tier++)
        {
            VisitRig(stage);
            stage.Tap("TierUpgrade");
            Assert.Equal(tier, Site.SpawnedRig!.RigTier);
            Continue(stage);
        }
        VisitRig(stage);
        stage.Tap("TankAction");
        stage.Tap("TurboPump");
        stage.Tap("StartStop");
        Continue(stage);
        var rig = Site.SpawnedRig!;
        Assert.Equal((4, true, true, true), (rig.RigTier, rig.TankBuilt, rig.HasTurboPump, rig.IsRunning));
    }

    [Fact]
    public void A_dry_truck_gets_going_again_and_earns_a_second_one()
    {
        using var stage = Stage.NewGame();
        Wallet.SetMoney(Means);
        GetIn(stage);
        Tank.SetFuelLiters(0.01f);
        Input.FeedKey(Key.W, down: true);
        stage.RunUntil(static () => !Truck.Get<Veltra_CarController>()!.engineRunning, within: 20);
        Input.FeedKey(Key.W, down: false);
        stage.RunUntil(static () => Truck.Get<Veltra_CarController>()!.absoluteSpeed < 1, within: 60);
        GetOut(stage);

        Visit(stage, FuelStop);
        stage.Tap("Canister");
        stage.Press(Key.Escape);
        stage.Run(0.5);
        var flap = Truck.ToWorld(new(2, 0, -1));
        stage.WalkTo(flap.X, flap.Z);
        // On the way he could have loaded it.
        stage.Run(0.2);
        stage.Press(Key.E);
        Assert.Equal(20, Tank.CurrentFuelLiters, 0.1f);
        Continue(stage);

        GetIn(stage);
        stage.DriveTo(FuelStop.X, FuelStop.Z);
        stage.Press(Key.E);
        stage.Run(0.5);
        stage.Tap("FullTank");
        stage.Run(3.5);
        Assert.Equal(60, Tank.CurrentFuelLiters, 0.2f);
        Continue(stage);

        GetIn(stage);
        stage.DriveTo(DealerStop.X, DealerStop.Z);
        stage.Press(Key.E);
        stage.Run(0.5);
        stage.Tap("Swatch_5");
        stage.Tap("Repaint");
        stage.Tap("Vehicle_bus_02");
        var money = Wallet.Money;
        stage.Tap("Buy");
        stage.RunUntil(() => stage.Sees("Continue"));
        stage.Tap("Continue");
        Assert.Equal(money - 68_000, Wallet.Money);
        Continue(stage);
        Assert.Equal(["pickup#1", "bus_02#1"], Garage.GetOwnedVehicleIds());
        Assert.Equal(5, VehiclePaintManager.Instance!.GetPaintIndex("pickup#1"));

        GetIn(stage);
        stage.DriveTo(GarageStop.X, GarageStop.Z);
        GetOut(stage);
        VehicleConditionManager.Instance!.SetCondition("bus_02#1", 0.5f);
        VisitGarage(stage);
        money = Wallet.Money;
        stage.Tap("Repair");
        Assert.True(Wallet.Money < money);
        stage.Tap("Sell");
        Continue(stage);
        GetIn(stage, SecondTruck);
        // Straight out of the bay and onto the road: the short way leads over the neighbour's lot.
        stage.DriveTo(SecondTruck.Position.X, GarageStop.Z);
        stage.DriveTo(BaseStop.X, BaseStop.Z);
        GetOut(stage);
        Continue(stage);
        Assert.True(Vector3.Distance(SecondTruck.Position, Land.On(BaseStop.X, BaseStop.Z)) < 5, $"{SecondTruck.Position}");

        VisitGarage(stage);
        money = Wallet.Money + Garage.GetSellPrice(SecondTruck);
        stage.Tap("Sell");
        stage.Tap("Yes");
        Assert.Equal(money, Wallet.Money);
        Continue(stage);
        Assert.Equal(["pickup#1"], Garage.GetOwnedVehicleIds());
    }

    [Fact]
    public void A_window_is_used_with_a_gamepad_alone()
    {
        using var stage = Stage.NewGame();
        Visit(stage, Site.Node.ToWorld(new(0.3f, 0, 1.5f)), Key.GamepadWest);
        stage.Press(Key.GamepadDown);
        stage.Press(Key.GamepadDown);
        var scout = Scenes.FindNamed("Scout")!.Rect.ScreenArea;
        Assert.Equal(scout.Centre, Scenes.FindNamed("Selection")!.Child(0).Rect.ScreenArea.Centre);
        stage.Press(Key.GamepadSouth);
        stage.Run(0.5);
        Assert.True(Site.IsScanning);
        Assert.Null(Interface.Selected);
    }

    private static void VisitGarage(Stage stage)
    {
        Visit(stage, Garage.GetSpotTransform(1)!.ToWorld(new(0, 0, 7)));
        stage.Tap("Vehicle_P2");
    }

    private static void GetIn(Stage stage, Node? vehicle = null)
    {
        if (vehicle is not null || !stage.Sees("Get in"))
        {
            var door = (vehicle ?? Truck).ToWorld(new(-1.8f, 0, 0.4f));
            stage.WalkTo(door.X, door.Z);
        }
        stage.Press(Key.F);
        stage.RunUntil(static () => CarEnterExit.CurrentDrivenCar.Live is not null, within: 3);
        stage.Run(1.5);
    }

    private static void GetOut(Stage stage)
    {
        stage.Press(Key.F);
        stage.RunUntil(static () => CarEnterExit.CurrentDrivenCar.Live is null, within: 3);
        stage.Run(1);
    }

    /// <summary>Opens what the place offers, by the key that it shows.</summary>
    private static void Visit(Stage stage, Vector3 place, Key key = Key.E)
    {
        stage.WalkTo(place.X, place.Z);
        stage.Press(key);
        stage.Run(0.5);
    }

    private static void VisitRig(Stage stage)
    {
        var post = Site.SpawnedRig!.Node.FindDeep("ControlPost")!.Position;
        var away = Vector3.Normalize((PlayerInteraction.Local!.Node.Position - post) with { Y = 0 });
        Visit(stage, post + (away * 1.3f));
    }

    /// <summary>Quits wherever the player is, and finds the same means.</summary>
    private static void Continue(Stage stage)
    {
        var (money, gems) = (Wallet.Money, Wallet.Gems);
        stage.Restart();
        Assert.Equal((money, gems), (Wallet.Money, Wallet.Gems));
    }
}
