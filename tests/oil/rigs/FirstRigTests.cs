using Quarnby.Staging;

namespace Quarnby.Tests;

public class FirstRigTests
{
    private static OilRigController Rig => OilRigController.All[0];

    private static void StandBeside(Stage stage, Node thing, Vector3 at)
    {
        PlayerInteraction.Local!.Node.Position = thing.ToWorld(at);
        stage.Run(0.5);
    }

    private static void OpenPanel(Stage stage)
    {
        StandBeside(stage, Rig.Node.Find("ControlPost")!, new(0.2f, 0.2f, 1));
        stage.Press(Key.E);
        stage.Run(0.3);
    }

    [Theory]
    [InlineData(640, 480)]
    [InlineData(480, 900)]
    public void The_panel_fits_a_window_that_was_made_small(int width, int height)
    {
        using var stage = Stage.NewGame();
        OpenPanel(stage);
        Screen.Resize(width, height);
        stage.RunFrames(2);
        stage.Tap("StartStop");
        Assert.True(Rig.IsRunning);
        stage.Tap("Close");
        stage.Run(0.3);
        Assert.False(stage.Sees("StartStop"));
        Screen.Resize(1280, 720);
    }

    [Fact]
    public void The_panel_says_that_the_pad_is_full_also_while_oil_flows_into_the_tank()
    {
        using var stage = Stage.NewGame();
        Rig.LoadFromSave(
            new()
            {
                currentFuel = 20,
                currentCondition = 50,
                isRunning = true,
                spawnedBarrelsCount = Rig.MaxBarrelSlots,
                tankLevel = 1,
            }
        );
        OpenPanel(stage);
        Assert.Equal((RigStatus.Running, true), (Rig.Status, stage.Sees(Loc.Get("rig_status_storage_full"))));
    }

    [Fact]
    public void A_barrel_is_made_taken_away_and_never_counted_twice()
    {
        using var stage = Stage.NewGame();
        OpenPanel(stage);
        stage.Tap("StartStop");
        Assert.True(Rig.IsRunning);
        stage.Press(Key.Escape);
        stage.RunFrames(2);
        stage.RunUntil(static () => Rig.BarrelsAround == 2, within: 45);
        var hands = PlayerInteraction.Local!.Carry!;
        StandBeside(stage, Rig.barrelSpawnPoints[0], new(0, 0.2f, 1.2f));
        stage.Tap("InteractItem");
        Assert.True(hands.HasBarrel);
        Assert.Equal(1, Rig.BarrelsAround);
        StandBeside(stage, Rig.barrelSpawnPoints[0], new(0, 0.2f, 6));
        stage.Press(Key.Q);
        stage.Run(1);
        stage.Tap("InteractItem");
        Assert.True(hands.HasBarrel);
        Assert.Equal(1, Rig.BarrelsAround);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.2f)]
    public void A_dry_rig_says_so_and_is_refuelled_at_its_panel(float rest)
    {
        using var stage = Stage.NewGame();
        Rig.LoadFromSave(new() { currentFuel = rest, currentCondition = 40 });
        var money = PlayerWallet.Instance!.Money;
        OpenPanel(stage);
        stage.Tap("StartStop");
        Assert.False(Rig.IsRunning);
        Assert.True(stage.Sees(Loc.Get("staff_rig_no_fuel")));
        stage.Tap("BuyFuel");
        stage.Tap("Repair");
        Assert.Equal(
            (Rig.MaxFuel, 100f, money - (int)MathF.Ceiling((Rig.MaxFuel - rest) * GameBalanceConfig.Instance.rigFuelPricePerLiter) - 3_600),
            (Rig.CurrentFuel, Rig.currentCondition, PlayerWallet.Instance.Money)
        );
        stage.Tap("StartStop");
        Assert.True(Rig.IsRunning);
    }

    [Fact]
    public void It_runs_on_after_a_restart_with_its_barrels()
    {
        using var stage = Stage.NewGame();
        Rig.TryStartProduction();
        stage.RunUntil(static () => Rig.BarrelsAround == 1);
        stage.Restart();
        // A worker's rigs burn a tenth less than 2 l a barrel.
        Assert.Equal((true, 1, Rig.MaxFuel - 1.8f, 98f), (Rig.IsRunning, Rig.BarrelsAround, Rig.CurrentFuel, Rig.currentCondition));
        Assert.Single(Scenes.FindAll<OilBarrel>());
    }
}
