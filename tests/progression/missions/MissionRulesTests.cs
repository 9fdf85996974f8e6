using static Quarnby.MissionObjectiveType;
using static Quarnby.MissionStatus;

namespace Quarnby.Tests;

public sealed class MissionRulesTests : IDisposable
{
    private readonly Run _run = new(withGame: true);
    private readonly PlayerWallet _wallet;
    private MissionManager _missions = null!;

    public MissionRulesTests()
    {
        _wallet = _run.Scene.Add("Wallet").Add<PlayerWallet>();
        Run.Frames(1);
        _wallet.SetMoney(0);
    }

    public void Dispose() => _run.Dispose();

    [Fact]
    public void A_claim_from_inside_the_payment_pays_nothing_more()
    {
        Begin(Mission("a", BuyVehicle));
        _missions.DebugCompleteMission("a");
        _wallet.OnMoneyChanged.Join(_ => _missions.TryClaimReward(this["a"]));
        Assert.True(_missions.TryClaimReward(this["a"]));
        Assert.Equal(100, _wallet.Money);
    }

    [Fact]
    public void A_claim_leads_round_the_list_to_the_next_of_its_kind_and_after_the_last_to_none()
    {
        var (passive, other, daily) = (Mission("passive", BuyVehicle), Mission("other", BuyVehicle), Mission("daily", BuyVehicle));
        passive.isPassive = true;
        other.category = MissionCategory.Garage;
        daily.isStoryMission = false;
        Begin(Mission("first", BuyVehicle), Mission("second", BuyVehicle), passive, other, daily);
        _missions.TrackMission(this["second"]);
        _missions.TrackMission(this["passive"]);
        Assert.Equal(["second", "first", null], new[] { "daily", "second", "first" }.Select(TrackedAfterClaiming));

        string? TrackedAfterClaiming(string id)
        {
            _missions.DebugCompleteMission(id);
            _missions.ClaimWithoutReward(this[id]);
            return _missions.TrackedMission?.Data.missionId;
        }
    }

    [Fact]
    public void A_vehicle_counts_for_the_tracked_story_mission_and_all_daily_ones()
    {
        var daily = Mission("daily", BuyVehicle);
        daily.isStoryMission = false;
        Begin(Mission("first", BuyVehicle), Mission("second", BuyVehicle), daily);
        _missions.TrackMission(this["second"]);
        CarDealershipTerminal.OnVehiclePurchased.Raise(new VehicleData(), null);
        Assert.Equal([Active, Completed, Completed], _missions.AllMissions.Select(static mission => mission.Status));
    }

    [Fact]
    public void A_vehicle_of_another_kind_serves_another_mission_and_what_wasnt_needed_isnt_ticked()
    {
        var tanker = Mission("tanker", BuyVehicle);
        tanker.filterVehicle = static model => model.IsTanker;
        tanker.steps = [new() { check = MissionStepCheck.PlayerLevel, target = 99 }];
        Begin(tanker, Mission("any", BuyVehicle));
        _missions.TrackMission(this["tanker"]);
        CarDealershipTerminal.OnVehiclePurchased.Raise(new VehicleData { isTractor = true }, null);
        Assert.Equal([Active, Completed], _missions.AllMissions.Select(static mission => mission.Status));

        CarDealershipTerminal.OnVehiclePurchased.Raise(new VehicleData { oilTankCapacity = 15 }, null);
        var states = new List<MissionSteps.State>();
        MissionSteps.Evaluate(this["tanker"], states);
        Assert.Equal((Completed, true), (this["tanker"].Status, Assert.Single(states).isMain));
    }

    [Fact]
    public void Amounts_go_to_the_missions_whose_filter_they_pass()
    {
        var wood = Mission("wood", CraftResource, 10);
        (wood.useResourceFilter, wood.filterResourceType) = (true, ResourceType.Wood);
        Begin(
            wood,
            Mission("any", CraftResource, 10),
            Mission("sales", SellAtRefinery, 5),
            Mission("barrels", SellOilBarrels, 50),
            Mission("earned", EarnMoneyTotal, 500)
        );
        WorkstationController.NotifyProduced(ResourceType.Wood, 5);
        WorkstationController.NotifyProduced(ResourceType.Stone, 7);
        OilRefineryTerminal.OnSold.Raise(4, 300);
        OilRefineryTerminal.OnSold.Raise(4, int.MaxValue);
        Assert.Equal([5, 10, 2, 8, 500], _missions.AllMissions.Select(static mission => mission.CurrentProgress));
    }

    [Fact]
    public void Savings_follow_the_balance_down_until_they_are_reached_once()
    {
        Begin(Mission("save", AccumulateMoney, 10_000));
        int[] balances = [9000, 4000, 12_000, 0];
        Assert.Equal([(9000, Active), (4000, Active), (10_000, Completed), (10_000, Completed)], balances.Select(After));

        (int, MissionStatus) After(int balance)
        {
            _wallet.SetMoney(balance);
            return (this["save"].CurrentProgress, this["save"].Status);
        }
    }

    [Theory]
    [InlineData(1, Completed, 20, Active, 0)]
    [InlineData(2, Completed, 20, Completed, 20)]
    [InlineData(2, Active, 7, Active, 7)]
    [InlineData(2, (MissionStatus)9, 7, Active, 7)]
    [InlineData(2, Active, 25, Completed, 25)]
    [InlineData(2, Completed, 12, Completed, 20)]
    public void Saved_progress_comes_back_unless_the_objective_has_changed(
        int layout,
        MissionStatus saved,
        int progress,
        MissionStatus status,
        int restored
    )
    {
        const string id = "story_build_refinery";
        var record = NewRecord();
        (record.layoutVersion, record.trackedMissionId) = (layout, id);
        record.missionProgress.Add(
            new()
            {
                missionId = id,
                statusInt = (int)saved,
                progress = progress,
            }
        );
        Begin(Mission(id, CraftResource, 20));
        Assert.Equal((status, restored, true), (this[id].Status, this[id].CurrentProgress, this[id].IsTracked));
    }

    [Theory]
    [InlineData(0, "story_gas_station", "earlier")]
    [InlineData(0, "last", "last")]
    [InlineData(1, "story_gas_station", "story_gas_station")]
    public void Who_was_led_to_the_dear_station_in_an_older_game_goes_on_with_the_earlier_missions_whatever_he_has(
        int order,
        string tracked,
        string now
    )
    {
        _run.Scene.Add("Motel").Add<MotelManager>();
        var record = NewRecord();
        (record.orderVersion, record.trackedMissionId) = (order, tracked);
        record.completedStoryIds.Add("done");
        Begin(
            Mission("done", BuyVehicle),
            Mission("earlier", RentMotelRoom),
            Mission("story_gas_station", BuyGasStation),
            Mission("last", BuyVehicle)
        );
        Assert.Equal(now, _missions.TrackedMission!.Data.missionId);
        Assert.Equal(1, _missions.GetSaveData().orderVersion);
    }

    [Fact]
    public void What_was_claimed_stays_in_the_save_while_its_mission_is_left_out()
    {
        NewRecord().completedStoryIds.Add("waiting");
        Begin(Mission("a", BuyVehicle), Mission("a", ReachLevel), Mission("", BuyVehicle), null);
        Assert.Equal(BuyVehicle, Assert.Single(_missions.AllMissions).Data.objectiveType);
        Assert.Equal(["waiting"], _missions.GetSaveData().completedStoryIds);
    }

    [Fact]
    public void A_daily_mission_opens_with_the_first_claim_after_its_level_is_reached()
    {
        var levels = _run.Scene.Add("Levels").Add<PlayerLevelSystem>();
        var daily = Mission("daily", BuyVehicle);
        (daily.isStoryMission, daily.requiredPlayerLevel) = (false, 5);
        Begin(Mission("story", BuyVehicle), daily);
        levels.LoadState(5, 0, 0);
        _missions.TrackMission(this["daily"]);
        Assert.Equal((Locked, false), (this["daily"].Status, this["daily"].IsTracked));
        _missions.DebugCompleteMission("story");
        _missions.ClaimWithoutReward(this["story"]);
        Assert.Equal((Active, 0), (this["daily"].Status, _wallet.Money));
    }

    [Fact]
    public void A_step_that_is_done_makes_those_before_it_done()
    {
        var data = Mission("a", BuyVehicle);
        data.steps =
        [
            new() { check = MissionStepCheck.CompanyRegistered },
            new() { check = MissionStepCheck.PlayerLevel },
            new() { check = MissionStepCheck.Building, param = "nonsense" },
        ];
        Begin(data);
        var states = new List<MissionSteps.State>();
        MissionSteps.Evaluate(this["a"], states);
        Assert.Equal([true, true, false, false], states.Select(static state => state.done));
        Assert.True(MissionSteps.TryGetCurrent(this["a"], out var current));
        Assert.Equal((2, 4), (current.index, current.count));
        Assert.EndsWith("nonsense", MissionSteps.GetText(this["a"], current));
        _missions.DebugCompleteMission("a");
        Assert.False(MissionSteps.TryGetCurrent(this["a"], out _));
    }

    [Theory]
    [InlineData(EarnMoneyTotal, 12_500, 50_000, "$12,500 / $50,000")]
    [InlineData(SellOilBarrels, 12, 40, "12 / 40")]
    [InlineData(SellOilBarrels, 2500, 2000, "2,000 / 2,000")]
    [InlineData(BuyVehicle, 0, 1, "0 / 1")]
    [InlineData(BuyVehicle, 1, 1, "✓")]
    public void Progress_is_written_by_its_kind(MissionObjectiveType type, int progress, int target, string text) =>
        Assert.Equal(text, new MissionRuntime(Mission("a", type, target)) { CurrentProgress = progress }.ProgressText);

    private MissionRuntime this[string id] => _missions.GetMission(id)!;

    private static MissionData Mission(string id, MissionObjectiveType type, int target = 1) =>
        new()
        {
            missionId = id,
            objectiveType = type,
            targetAmount = target,
            reward = new() { money = 100 },
        };

    private MissionSaveData NewRecord()
    {
        var saves = _run.Scene.Add("Saves").Add<SaveManager>();
        saves.Load();
        return saves.CurrentData!.missions;
    }

    private void Begin(params MissionData?[] catalog)
    {
        _missions = _run.Scene.Add("Missions").Add<MissionManager>(missions => missions.allMissionDatas = catalog);
        _missions.OnFtueCompleted();
    }
}
