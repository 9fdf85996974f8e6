namespace Quarnby.Tests;

public sealed class DrillingSiteTests : IDisposable
{
    private readonly Run _run = new();
    private readonly PlayerWallet _wallet;
    private readonly Node _player;
    private readonly DrillingSiteData _data = new() { oilRigPrefab = new("Rig"), buildDuration = 5 };

    public DrillingSiteTests()
    {
        _wallet = _run.Scene.Add("wallet").Add<PlayerWallet>();
        _wallet.SetMoney(100_000);
        DrillingSiteController.SetRigCounter(0);
        _player = _run.Scene.Add("player");
        _player.Add<PlayerInteraction>();
        _data.oilRigPrefab!.Add<OilRigController>();
        _data.oilRigPrefab.Add<OilRigIdentity>();
    }

    public void Dispose() => _run.Dispose();

    /// <summary>With pockets 10 m apart along x.</summary>
    private DrillingSiteController MakeSite(string id = "site_01", int pockets = 3)
    {
        var node = _run.Scene.Add("Site");
        return node.Add<DrillingSiteController>(site =>
        {
            (site.siteId, site.siteData) = (id, _data);
            for (var i = 0; i < pockets; i++)
                site.depositPockets.Add(new("pocket", node) { Position = new(i * 10, 4, 0) });
        });
    }

    private float SignalAt(DrillingSiteController site, float x)
    {
        _player.Position = new(x, 0, 0);
        Run.Frames(1);
        return site.CurrentScanProximity;
    }

    [Fact]
    public void The_scanner_finds_the_richest_pocket_and_a_cancelled_search_is_paid_back()
    {
        var site = MakeSite();
        Assert.True(site.TryStartScout());
        Assert.False(site.TryStartScout());
        Assert.Equal((99_750, true), (_wallet.Money, site.IsAvailable));
        var richest = Enumerable.Range(0, 3).MaxBy(i => SignalAt(site, i * 10));
        Assert.Equal((1f, 0f), (SignalAt(site, richest * 10), SignalAt(site, (richest * 10) + 3)));
        Assert.Equal(0.5f, SignalAt(site, (richest * 10) + 1.5f), 3);

        Assert.True(site.CancelScan());
        Assert.False(site.CommitScan());
        Assert.Equal((100_000, DrillingSiteState.Empty, 0L), (_wallet.Money, site.State, _wallet.LifetimeEarned));
        site.TryStartScout();
        Assert.Equal(1, SignalAt(site, richest * 10));
        Assert.True(site.CommitScan());
        Assert.InRange(site.ScoutedOilPotential, 59, 60);
        Assert.Equal((DrillingSiteState.Scouted, richest, 99_750), (site.State, site.GetSaveData().chosenPocketIndex, _wallet.Money));
    }

    [Fact]
    public void Away_from_all_oil_the_ground_is_poor_and_a_second_search_ends_the_first()
    {
        var (first, second) = (MakeSite(), MakeSite("site_02"));
        first.TryStartScout();
        second.TryStartScout();
        Assert.Equal((false, true, 99_750), (first.IsScanning, second.IsScanning, _wallet.Money));
        SignalAt(second, -20);
        second.CommitScan();
        Assert.InRange(second.ScoutedOilPotential, 40, 41);
        Assert.Equal((-1, DepositGrade.Poor), (second.GetSaveData().chosenPocketIndex, _data.GetGrade(second.ScoutedOilPotential)));
    }

    [Theory]
    [InlineData(40, 60, 30, DepositGrade.Poor, 0.8f)]
    [InlineData(40, 60, 50, DepositGrade.Average, 1.1f)]
    [InlineData(40, 60, 54, DepositGrade.Rich, 1.22f)]
    [InlineData(50, 50, 50, DepositGrade.Average, 1.1f)]
    public void Rich_ground_makes_a_fast_rig(float min, float max, float potential, DepositGrade grade, float speed)
    {
        var data = new DrillingSiteData { oilPerMinuteMin = min, oilPerMinuteMax = max };
        Assert.Equal(grade, data.GetGrade(potential));
        Assert.Equal(speed, data.GetDepositMultiplier(potential), 3);
    }

    [Fact]
    public void Builds_count_as_rigs_at_once_and_end_with_one()
    {
        var limit = _run.Scene.Add("limit").Add<OilRigLimitManager>();
        _data.landCost = _data.buildCost = 1;
        var sites = Enumerable.Range(1, 4).Select(i => MakeSite($"site_{i}")).ToArray();
        foreach (var site in sites)
            site.LoadFromSave(new() { state = (int)DrillingSiteState.Scouted, scoutedOilPotential = 60 });
        Run.Frames(3);
        Assert.All(sites, static site => Assert.True(site.TryBuyLand()));
        Assert.Equal([true, true, true, false], sites.Select(static site => site.TryStartBuild()));
        Assert.Equal((0, 99_993), (limit.FreeSlots, _wallet.Money));

        var built = new List<string>();
        DrillingSiteController.OnRigBuilt.Join((site, rig) => built.Add($"{site.SiteId} {rig.Node.Name} {rig.DepositMultiplier}"));
        Run.Frames(60, 0.1);
        Assert.Equal(["site_1 Rig_Built_1 1.4", "site_2 Rig_Built_2 1.4", "site_3 Rig_Built_3 1.4"], built);
        Assert.Equal((3, 3, false), (limit.CurrentRigCount, OilRigController.All.Count, sites[0].IsAvailable));
    }

    [Fact]
    public void Without_a_rig_to_build_no_money_is_taken()
    {
        _data.oilRigPrefab = null;
        var site = MakeSite();
        site.LoadFromSave(new() { state = (int)DrillingSiteState.LandOwned });
        using var log = new CaughtLog();
        Assert.False(site.TryStartBuild());
        Assert.Contains("site_01", Assert.Single(log.Errors));
        Assert.Equal((100_000, DrillingSiteState.LandOwned), (_wallet.Money, site.State));
    }

    [Theory]
    [InlineData(9, 0, false, DrillingSiteState.Built, false)]
    [InlineData(-3, 0, false, DrillingSiteState.Empty, false)]
    [InlineData(3, float.NaN, false, DrillingSiteState.Building, true)]
    [InlineData(2, 4, true, DrillingSiteState.LandOwned, false)]
    public void A_damaged_record_leaves_a_site_that_works(
        int state,
        float timer,
        bool isProcessing,
        DrillingSiteState expected,
        bool goesOn
    )
    {
        var site = MakeSite();
        site.LoadFromSave(
            new()
            {
                state = state,
                progressTimer = timer,
                isProcessing = isProcessing,
                scoutedOilPotential = float.PositiveInfinity,
            }
        );
        Assert.Equal((expected, goesOn, 0f), (site.State, site.IsProcessing, site.CurrentProgress));
        Assert.Equal(expected == DrillingSiteState.Built ? "Rig_Built_1" : null, site.GetSaveData().spawnedRigId);
    }

    [Fact]
    public void A_site_without_an_id_is_found_again_by_its_place()
    {
        var (first, second) = (MakeSite(""), MakeSite(""));
        Assert.NotEqual(first.SiteId, second.SiteId);
        Assert.Equal($"site/Site_{first.Node.SiblingIndex}", first.SiteId);
    }
}
