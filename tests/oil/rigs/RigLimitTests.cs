namespace Quarnby.Tests;

public sealed class RigLimitTests : IDisposable
{
    private readonly Run _run = new();

    public void Dispose() => _run.Dispose();

    [Fact]
    public void A_league_once_reached_keeps_its_rigs()
    {
        for (var i = 0; i < 3; i++)
            _run.Scene.Add($"Rig_{i}").Add<OilRigController>();
        var limit = _run.Scene.Add("limit").Add<OilRigLimitManager>();
        var heard = new List<string>();
        limit.OnMaxRigsChanged.Join(max => heard.Add($"max {max}"));
        limit.OnRigCountChanged.Join((count, max) => heard.Add($"{count}/{max}"));
        Run.Frames(1);
        Assert.Equal(["max 3", "0/3", "3/3"], heard);
        Assert.False(limit.CanBuildNewRig());
        limit.LoadFromSave(1);
        Run.Frames(3);
        Assert.Equal((6, 3, 1), (limit.MaxRigCount, limit.FreeSlots, limit.GetPeakLeagueForSave()));
        limit.LoadFromSave(99);
        Assert.Equal(LeagueType.Quarnbyes, limit.PeakLeague);
        Assert.Equal(["max 3", "0/3", "3/3", "max 6", "3/6", "max 16", "3/16"], heard);
    }

    [Fact]
    public void The_HUD_warns_before_the_last_place()
    {
        _run.Scene.Add("limit").Add<OilRigLimitManager>();
        var text = _run.Scene.Add("text").Add<Label>();
        var chip = _run.Scene.Add("chip").Add<OilRigHudWidget>(chip => chip.countText = text);
        foreach (
            var (shown, color) in (ReadOnlySpan<(string, Color)>)
                [("1/3", chip.normalColor), ("2/3", chip.warningColor), ("3/3", chip.fullColor)]
        )
        {
            _run.Scene.Add("Rig").Add<OilRigController>();
            OilRigLimitManager.Instance!.RefreshRigCount();
            Run.Frames(2);
            Assert.Equal((shown, color), (text.Text, text.Color));
        }
    }

    [Fact]
    public void An_hour_away_is_paid_and_fills_the_tank_once()
    {
        var rig = _run.Scene.Add("Rig_1").Add<OilRigController>();
        rig.LoadFromSave(
            new()
            {
                currentFuel = 5,
                currentCondition = 100,
                isRunning = true,
                tankLevel = 1,
                tankAmount = 15,
            }
        );
        var snapshot = rig.CaptureOfflineSnapshot();
        var report = rig.CalculateOfflineIncome(3600, 50, snapshot, fillsTank: false);
        var income = Maths.Round(126 * 50 * GameBalanceConfig.Instance.oilOfflineMoneyMultiplier);
        Assert.Equal((126, income, 5, true), (report.barrels, report.income, report.tankAdded, report.wasCapped));
        Assert.Equal(15, rig.TankAmount);
        rig.CalculateOfflineIncome(3600, 50, snapshot);
        Assert.Equal(20, rig.TankAmount);
        Assert.False(rig.CalculateOfflineIncome(3600, 50, snapshot).wasCapped);
        rig.ForceBreakdown();
        Assert.Equal(
            (RigOfflineStatus.Inactive, 0),
            (rig.CalculateOfflineIncome(3600, 50).status, rig.CalculateOfflineIncome(3600, 50).income)
        );
    }
}
