namespace Quarnby.Tests;

public sealed class OilRigTests : IDisposable
{
    private readonly Run _run = new();
    private readonly List<string> _heard = [];
    private readonly OilRigController _rig;

    public OilRigTests()
    {
        _run.Scene.Add("wallet").Add<PlayerWallet>();
        _rig = MakeRig(places: 2);
        OilRigController.OnProductionStarted.Join(_ => _heard.Add("started"));
        OilRigController.OnProductionStopped.Join(_ => _heard.Add("stopped"));
        OilRigController.OnBarrelExtracted.Join((_, units) => _heard.Add($"+{units}"));
    }

    public void Dispose() => _run.Dispose();

    private OilRigController MakeRig(int places)
    {
        var barrel = new Node("Barrel");
        barrel.Add<OilBarrel>();
        barrel.Add<SphereCollider>(static s => s.Radius = 0.3f);
        return _run
            .Scene.Add("Rig")
            .Add<OilRigController>(rig =>
            {
                rig.barrelPrefab = barrel;
                for (var i = 0; i < places; i++)
                    rig.barrelSpawnPoints.Add(new Node("place", _run.Scene) { Position = new(i * 2, 0, 0) });
            });
    }

    private static List<OilBarrel> Barrels => Scenes.FindAll<OilBarrel>();

    private void RunCycles(int count) => Run.Frames(count * 200, 0.1);

    [Fact]
    public void A_start_earns_experience_only_when_a_barrel_was_made_since_the_last()
    {
        var gained = 0;
        _run.Scene.Add("levels").Add<PlayerLevelSystem>().OnExpGained.Join(amount => gained += amount);
        _run.Scene.Add("professions").Add<ProfessionManager>().LoadFromSave(null);
        Assert.Equal([5, 0], [Restart(), Restart()]);
        RunCycles(1);
        Run.Frames(5, 0.1);
        Assert.Equal([5, 0], [Restart(), Restart()]);
        var loaded = MakeRig(places: 2);
        loaded.LoadFromSave(_rig.GetSaveData());
        Assert.Equal(0, Restart(loaded));

        int Restart(OilRigController? rig = null)
        {
            gained = 0;
            (rig ?? _rig).StopProduction();
            Assert.True((rig ?? _rig).TryStartProduction());
            return gained;
        }
    }

    [Fact]
    public void A_barrel_costs_fuel_and_wear_and_full_places_hold_the_timer()
    {
        Assert.True(_rig.TryStartProduction());
        Assert.True(_rig.TryStartProduction());
        RunCycles(6);
        Assert.Equal(["started", "+10", "+10", "+10", "+10"], _heard);
        Assert.Equal((4, 12f, 92f, true), (_rig.BarrelsAround, _rig.CurrentFuel, _rig.currentCondition, _rig.IsStorageFull));
        // In turn, and the third on top of the first instead of inside it.
        Assert.Equal([0, 2, 0, 2], Barrels.Select(static b => (int)b.Node.Position.X));
        Assert.True(Barrels[2].Node.Position.Y > Barrels[0].Node.Position.Y + 0.5f);
        _rig.NotifyBarrelRemoved();
        RunCycles(1);
        Run.Frames(2, 0.1);
        Assert.Equal(4, _rig.BarrelsAround);
    }

    [Fact]
    public void A_barrel_that_was_shoved_away_leaves_its_place_to_another()
    {
        Assert.True(_rig.TryStartProduction());
        RunCycles(4);
        var stray = Barrels[1];
        stray.Node.Position = new(40, 0, 0);
        RunCycles(2);
        Assert.Equal((4, 5, null), (_rig.BarrelsAround, Barrels.Count, stray.SourceRig));
        _rig.DestroyAllPhysicalBarrels();
        Assert.Equal([stray], Barrels);
    }

    [Fact]
    public void Without_fuel_it_stops_once_nothing_lies_around()
    {
        _rig.LoadFromSave(
            new()
            {
                currentFuel = 3,
                currentCondition = 100,
                isRunning = true,
            }
        );
        RunCycles(1);
        Run.Frames(50, 0.1);
        Assert.Equal((1, 1f, true), (_rig.BarrelsAround, _rig.CurrentFuel, _rig.IsRunning));
        Assert.Equal(RigOfflineStatus.NoFuel, _rig.CaptureOfflineSnapshot().status);
        _rig.NotifyBarrelRemoved();
        Run.Frames(1, 0.1);
        Assert.Equal((false, 0f), (_rig.IsRunning, _rig.ProductionProgress01));
        _rig.StopProduction();
        Assert.Equal(["+10", "stopped"], _heard);
    }

    [Theory]
    [InlineData(0, 50, false, RigStatus.NoFuel)]
    [InlineData(20, 0, false, RigStatus.Broken)]
    [InlineData(20, 50, false, RigStatus.Stopped)]
    [InlineData(20, 50, true, RigStatus.Running)]
    public void It_says_why_it_does_nothing_also_after_an_absence(float fuel, float condition, bool isRunning, RigStatus status)
    {
        _rig.LoadFromSave(
            new()
            {
                currentFuel = fuel,
                currentCondition = condition,
                isRunning = isRunning,
            }
        );
        Assert.Equal((status, status), (_rig.Status, _rig.CalculateOfflineIncome(3600, 50).leftAs));
    }

    [Fact]
    public void A_worn_out_rig_stops_until_it_is_repaired()
    {
        _rig.LoadFromSave(
            new()
            {
                currentFuel = 20,
                currentCondition = 2,
                isRunning = true,
            }
        );
        RunCycles(1);
        Run.Frames(2, 0.1);
        Assert.Equal(["+10", "stopped"], _heard);
        Assert.False(_rig.TryStartProduction());
        Assert.True(_rig.TryRepair());
        Assert.Equal(GameBalanceConfig.Instance.startMoney - 3_600, PlayerWallet.Instance!.Money);
        Assert.True(_rig.TryStartProduction());
        Assert.False(_rig.TryRepair());
    }

    [Fact]
    public void Barrels_that_are_shipped_are_gone_also_where_they_rolled_away()
    {
        _run.Scene.Add("warehouse").Add<ResourceWarehouse>();
        _rig.LoadFromSave(new() { spawnedBarrelsCount = 2 });
        Barrels[0].Node.Position = new(30, 0, 0);
        Assert.True(_rig.TrySendToWarehouse(0));
        Assert.Equal((2, 0, 0), (ResourceWarehouse.Instance!.GetAmount(ResourceType.Oil), _rig.BarrelsAround, Barrels.Count));
    }

    [Fact]
    public void The_tank_takes_over_when_the_places_are_full()
    {
        _rig.LoadFromSave(
            new()
            {
                currentFuel = 20,
                currentCondition = 100,
                isRunning = true,
                spawnedBarrelsCount = 4,
                tankLevel = 1,
                tankAmount = 35,
                rigTier = 7,
                fuelIsDiesel = true,
            }
        );
        Assert.Equal((2, 4, 20, 4), (Barrels.Count, _rig.BarrelsAround, _rig.TankAmount, _rig.RigTier));
        _rig.LoadFromSave(
            new()
            {
                currentFuel = 20,
                currentCondition = 100,
                isRunning = true,
                spawnedBarrelsCount = 4,
                tankLevel = 1,
                tankAmount = 19,
                fuelIsDiesel = true,
            }
        );
        RunCycles(3);
        Assert.Equal(["+10"], _heard);
        Assert.Equal((20, 18.4f, 2), (_rig.TankAmount, _rig.CurrentFuel, Barrels.Count));
    }

    [Theory]
    [InlineData(float.NaN, 100, 0, 100, false)]
    [InlineData(500, -3, 20, 0, false)]
    [InlineData(7, 100, 7, 100, true)]
    public void A_damaged_record_does_no_harm(float fuel, float condition, float expectedFuel, float expectedCondition, bool runs)
    {
        _rig.LoadFromSave(
            new()
            {
                currentFuel = fuel,
                currentCondition = condition,
                isRunning = true,
                speedLevel = 99,
                storageLevel = -4,
                tankLevel = 9,
                spawnedBarrelsCount = -1,
            }
        );
        Assert.Equal(
            (expectedFuel, expectedCondition, runs, 0),
            (_rig.CurrentFuel, _rig.currentCondition, _rig.IsRunning, _rig.BarrelsAround)
        );
        Assert.Equal((8f, 4, 2), (_rig.CurrentProductionInterval, _rig.MaxBarrelSlots, _rig.TankLevel));
        Assert.Empty(_heard);
    }

    [Fact]
    public void A_fountain_and_rich_ground_speed_it_up_to_a_limit()
    {
        _rig.ApplyDepositMultiplier(50);
        Assert.Equal(4, _rig.CurrentProductionInterval);
        _rig.StartFountain(5, 1000);
        Assert.Equal(0.1f, _rig.CurrentProductionInterval);
        Run.Frames(51, 0.1);
        Assert.Equal(4, _rig.CurrentProductionInterval);
    }
}
