using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>The whole first loop with nothing but keys and taps: the rig, the barrels, the truck, the city, the terminal.</summary>
public class FirstBarrelTests
{
    private static readonly Vector2 RigStop = new(993, 380),
        RefineryStop = new(764.4f, 487.3f);

    private static Node Truck => CarEnterExit.All[0].Node;
    private static OilRigController Rig => OilRigController.All[0];

    [Theory]
    [InlineData("ru", 1, 8)]
    [InlineData("ar", 4, 21)]
    public void A_barrel_goes_from_the_rig_to_the_terminal(string language, int barrels, int hour)
    {
        using var stage = Stage.NewGame(seed: 2, traffic: true);
        LocalizationManager.Instance!.SetLanguage(language);
        GameTimeManager.Instance!.SkipHours(hour - GameTimeManager.Instance!.CurrentHour, notifyDays: true);

        var startMoney = PlayerWallet.Instance!.Money;
        BringBarrels(stage, barrels);
        var (before, price) = (PlayerWallet.Instance!.Money, OilPriceManager.Instance!.GetCurrentPricePerUnit());
        Sell(stage, barrels);
        Assert.Equal(before + (barrels * price), PlayerWallet.Instance.Money);

        var left = (PlayerWallet.Instance.Money, Rig.CurrentFuel, Rig.currentCondition, Rig.BarrelsAround, Place: Truck.Position);
        stage.Restart();
        Assert.Equal(
            (left.Money, left.CurrentFuel, left.currentCondition, left.BarrelsAround),
            (PlayerWallet.Instance!.Money, Rig.CurrentFuel, Rig.currentCondition, Rig.BarrelsAround)
        );
        Assert.True(Vector3.Distance(left.Place, Truck.Position) < 0.3f, $"The truck moved from {left.Place} to {Truck.Position}.");
        Assert.Equal(0, Truck.GetInChildren<VehicleCargo>()!.TotalOilAmount);
        Assert.Equal(left.Money - startMoney, Tracked.EarnedMinusSpent("money"));
    }

    [Fact]
    public void Selling_brings_a_level_whose_point_outlives_a_kill_and_speeds_the_rig()
    {
        using var stage = Stage.NewGame();
        var before = Rig.CurrentProductionInterval;
        for (var trip = 0; trip < 2; trip++)
        {
            Assert.Equal(1, PlayerLevelSystem.Instance!.Level);
            BringBarrels(stage, 4);
            Sell(stage, 4);
            stage.GetOut();
        }
        stage.Tap("TalentsButton");
        stage.Run(1);
        foreach (var button in (string[])["Node_oil_speed", "MorePoints", "ConfirmTalents"])
            stage.Tap(button);
        stage.Kill();
        Assert.Equal(before / 1.01f, Rig.CurrentProductionInterval, 0.001f);
        Assert.Equal(8, PlayerLifetimeStats.Instance!.GetValue(WorldStatKind.OilSold));
    }

    private static void BringBarrels(Stage stage, int barrels)
    {
        LoadBarrels(stage, barrels);
        stage.DriveTo(RefineryStop.X, RefineryStop.Y);
    }

    /// <summary>Ends at the wheel, beside the first rig.</summary>
    internal static void LoadBarrels(Stage stage, int barrels)
    {
        stage.GetIn(Truck);
        stage.DriveTo(RigStop.X, RigStop.Y);
        stage.GetOut();
        if (!Rig.IsRunning)
            StartRig(stage);
        for (var i = 0; i < barrels; i++)
            LoadBarrel(stage);
        Assert.Equal(barrels, Truck.GetInChildren<VehicleCargo>()!.TotalOilAmount);

        stage.GetIn(Truck);
    }

    private static void Sell(Stage stage, int barrels)
    {
        stage.Press(Key.E);
        stage.Run(0.5);
        stage.Tap("Sell");
        stage.Run(barrels + 2);
    }

    private static void StartRig(Stage stage)
    {
        WalkNear(stage, Scenes.FindNamed("ControlPost")!, 1.3f);
        stage.Press(Key.E);
        stage.Run(0.5);
        if (Rig.CurrentFuel < GameBalanceConfig.Instance.rigFuelPerCycle)
            stage.Tap("BuyFuel");
        stage.Tap("StartStop");
        stage.Press(Key.Escape);
        stage.Run(0.5);
    }

    private static void LoadBarrel(Stage stage)
    {
        stage.RunUntil(static () => Rig.BarrelsAround > 0 || !Rig.IsRunning, within: 60);
        if (Rig.BarrelsAround == 0)
            StartRig(stage);
        stage.RunUntil(static () => Rig.BarrelsAround > 0, within: 60);
        var barrels = Scenes.FindAll<OilBarrel>().Where(static b => b.SourceRig is not null);
        WalkNear(stage, barrels.MinBy(static b => Vector3.Distance(b.Node.Position, Truck.Position))!.Node, 1);
        stage.Run(0.2);
        stage.Press(PlayerInteraction.Local!.CurrentBuilding is null ? Key.E : Key.G);
        stage.RunUntil(static () => PlayerInteraction.Local!.Carry!.HasBarrel, within: 2);
        var tailgate = Truck.ToWorld(new(0, 0, -3.4f));
        stage.WalkTo(tailgate.X, tailgate.Z);
        stage.Press(Key.E);
        stage.RunUntil(static () => !PlayerInteraction.Local!.Carry!.HasBarrel, within: 2);
    }

    internal static void WalkNear(Stage stage, Node thing, float metres)
    {
        var away = (PlayerInteraction.Local!.Node.Position - thing.Position) with { Y = 0 };
        var place = thing.Position + (Vector3.Normalize(away) * metres);
        stage.WalkTo(place.X, place.Z);
    }
}
