using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>From bare ground to a rig, as it is played.</summary>
public class NewRigTests
{
    private static DrillingSiteController Site(int number) => DrillingSiteController.All.Single(s => s.SiteId == $"site_{number:00}");

    private static void Stand(Stage stage, Vector3 at)
    {
        PlayerInteraction.Local!.Node.Position = at + new Vector3(0, 0.3f, 0);
        stage.Run(0.5);
    }

    private static void OpenPanel(Stage stage, DrillingSiteController site)
    {
        Stand(stage, site.Node.ToWorld(new(0.3f, 0, 1.5f)));
        stage.Press(Key.E);
        stage.Run(0.4);
    }

    [Fact]
    public void Ground_is_scouted_bought_and_built_on_across_restarts()
    {
        using var stage = Stage.NewGame();
        var money = PlayerWallet.Instance!.Money;
        OpenPanel(stage, Site(1));
        Assert.True(stage.Sees(Loc.Get("rig_purchase_total", Dollars.Of(Site(1).CostToRig))));
        stage.Tap("Scout");
        stage.Run(0.5);
        Assert.Throws<StageException>(() => stage.Tap("ScanCommit"));
        Stand(stage, Site(1).depositPockets[0]!.Position);
        stage.Press(Key.B);
        stage.Run(0.3);
        Assert.Equal(DrillingSiteState.Scouted, Site(1).State);
        stage.Restart();

        OpenPanel(stage, Site(1));
        stage.Tap("BuyLand");
        stage.Restart();
        OpenPanel(stage, Site(1));
        stage.Tap("Build");
        stage.Run(60);
        stage.Press(Key.Escape);
        stage.Restart();
        Assert.Equal((DrillingSiteState.Building, money - 90_000), (Site(1).State, PlayerWallet.Instance!.Money));
        Assert.InRange(Site(1).CurrentProgress, 0.5f, 0.52f);
        stage.RunUntil(static () => Site(1).SpawnedRig is not null, within: 61);
        Assert.Single(NewsFeedManager.Instance!.Items, static item => item.title == "A new rig!");
        stage.Restart();
        Assert.Contains(
            Scenes.Find<ConstructionHudWidget>()!.Entries.OfType<OilProductionHudEntry>(),
            static entry => entry.TrackedRig == Site(1).SpawnedRig
        );

        var speed = Site(1).SpawnedRig!.DepositMultiplier;
        Assert.True(Site(1).SpawnedRig!.TryUpgradeSpeed());
        Assert.True(Site(1).SpawnedRig!.TryStartProduction());
        LeaderboardManager.Instance!.RecalculatePlayerNetWorth();
        var worth = LeaderboardManager.Instance.PlayerNetWorth;
        stage.Restart();
        Assert.Equal(worth, LeaderboardManager.Instance!.PlayerNetWorth);
        var rig = Site(1).SpawnedRig!;
        Assert.Equal(("Rig_Built_1", 1, true, speed), (rig.Node.Name, rig.SpeedLevelIndex, rig.IsRunning, rig.DepositMultiplier));
        Assert.Equal((2, 2), (OilRigController.All.Count, OilRigLimitManager.Instance!.CurrentRigCount));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_scan_that_the_end_of_the_game_cuts_off_is_paid_back_once(bool isKilled)
    {
        using var stage = Stage.NewGame();
        var money = PlayerWallet.Instance!.Money;
        OpenPanel(stage, Site(1));
        stage.Tap("Scout");
        stage.Run(0.5);
        Assert.Equal(money - 1500, PlayerWallet.Instance.Money);
        if (isKilled)
        {
            SaveManager.Instance!.QuickSave();
            stage.Kill();
        }
        else
            stage.Restart();
        stage.Run(0.1);
        Assert.Equal((money, DrillingSiteState.Empty), (PlayerWallet.Instance!.Money, Site(1).State));
        stage.Restart();
        stage.Run(0.1);
        Assert.Equal(money, PlayerWallet.Instance!.Money);
    }

    [Fact]
    public void Rigs_are_listed_in_the_order_in_which_they_were_built()
    {
        using var stage = Stage.NewGame();
        foreach (var (site, rig) in (ReadOnlySpan<(int, int)>)[(1, 10), (2, 2), (3, 1)])
            Site(site).LoadFromSave(new() { state = (int)DrillingSiteState.Built, spawnedRigId = $"Rig_Built_{rig}" });
        Assert.Equal(
            ["rig_first", "Rig_Built_1", "Rig_Built_2", "Rig_Built_10"],
            OilRigController.All.Select(static rig => rig.Get<OilRigIdentity>()!.RigId)
        );
    }

    [Fact]
    public void A_truck_on_the_building_ground_is_put_aside()
    {
        using var stage = Stage.NewGame();
        var truck = Scenes.FindAll<VehicleIdentity>().First(static v => v.InstanceId is { Length: > 0 }).Get<Veltra_CarController>()!;
        var spot = Site(1).rigSpawnPoint!;
        Veltra.Transport(truck, spot.ToWorld(new(0, 0.5f, 0)), spot.Rotation);
        stage.Run(1);
        Site(1).LoadFromSave(new() { state = (int)DrillingSiteState.LandOwned });
        Assert.True(Site(1).TryStartBuild());
        stage.Run(2);
        Assert.InRange(Vector3.Distance(truck.Node.Position, spot.Position), 12, 35);
        Assert.True(truck.Node.Up.Y > 0.99f);
    }

    [Fact]
    public void The_panel_stays_closed_after_it_was_opened_twice()
    {
        using var stage = Stage.NewGame();
        OpenPanel(stage, Site(2));
        var panel = Scenes.Find<DrillingSitePanelUI>()!;
        panel.Open(Site(3));
        panel.Open(Site(2));
        stage.Press(Key.Escape);
        stage.Run(0.5);
        Assert.False(Input.IsHeldBack);
        Site(2).LoadFromSave(new() { state = (int)DrillingSiteState.Scouted });
        Assert.True(Site(2).TryBuyLand());
        Assert.Equal((false, null), (panel.IsOpen, panel.CurrentSite));
    }
}
