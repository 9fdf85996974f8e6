/*
 * Plays a career from a new game to the last league. Play confirms the clock, lists the spine's
 * missions and hands them one by one to Finish, which tracks the mission, has Do carry it out,
 * waits until the game counts it and claims what is due. Do only chooses the operation that suits
 * the objective. After the spine, ReachLastLeague earns on until there is no higher league. The
 * diary holds the goal and the notes along the way, and a refusal leaves through Must as an
 * exception that ends the play.
 */
using Quarnby.Staging;
using static Quarnby.MissionObjectiveType;

namespace Quarnby.Bench;

/// <summary>
/// Does what each mission of the spine asks, by the operations that the windows call. He skips ways and waiting, and pays every
/// price. What he can't get past is a <see cref="StageException"/>. A restart makes the world anew, so he keeps nothing of it.
/// </summary>
internal partial class CareerPlayer(Stage stage, CareerDiary diary, bool worksOn)
{
    /// <summary>
    /// The highest league noted so far. NoteNewLeague only raises it, so falling back and climbing
    /// again to the same league gives no second note.
    /// </summary>
    private LeagueType _league;

    /// <summary>The mission or league that he works toward.</summary>
    public string Goal
    {
        get => diary.Goal;
        private set => diary.Goal = value;
    }

    /// <summary>
    /// These ask for the instance at each read. A kept one would belong to the old world after
    /// StayAway has restarted the stage.
    /// </summary>
    protected static MissionManager Missions => MissionManager.Instance!;
    protected static PlayerWallet Wallet => PlayerWallet.Instance!;
    protected static GameBalanceConfig Balance => GameBalanceConfig.Instance;

    public void Play()
    {
        ConfirmClock();
        diary.WatchWallet();
        diary.Note("a new game");
        LookAround();
        // Keeps the missions' data, not the missions: Finish and IsDone look each one up again by
        // its id, which still works after a restart. The list is complete before the first deed,
        // so progress can't change what is walked through.
        var spine = Missions
            .GetStoryMissions()
            .Select(static mission => mission.Data)
            .Where(static data => data is { group: MissionGroup.Hub, category: MissionCategory.Company })
            .ToList();
        foreach (var mission in spine)
            Finish(mission);
        ReachLastLeague();
    }

    private void Finish(MissionData mission)
    {
        Goal = mission.missionId;
        Missions.TrackMission(Missions.GetMission(Goal));
        // Work for earlier missions may have met this one already. Then nothing is done twice, and
        // only the claim is left.
        if (!IsDone(mission))
            Do(mission);
        // The count may lag behind the deed. WaitFor looks before it waits, so a mission that is
        // done costs no time, and one that isn't done after 5 s throws.
        WaitFor(() => IsDone(mission), 5, "the mission counts what was done");
        ClaimRewards();
        diary.Note(Goal);
        LookAround();
    }

    private static bool IsDone(MissionData mission) => MissionSteps.IsFinished(Missions.GetMission(mission.missionId));

    protected void Do(MissionData mission)
    {
        var (amount, good) = (mission.targetAmount, mission.filterResourceType);
        // The order of the arms decides. The small tanker, the refinery's goods and the rig tank
        // stand before the general arm of their objective; behind it they would never be reached.
        // A vehicle mission without a filter compares null with true, which is false, and so gets
        // the first truck. Crafting tries a refinery line, then Sources, then the factory.
        Action deed = mission.objectiveType switch
        {
            BuyVehicle when mission.filterVehicle?.Invoke(Garage.GetVehicleData(SmallTanker)!) == true => BuyFirstTanker,
            BuyVehicle => () => BuyModel(FirstTruck),
            BuyTrailer => BuyTractorAndTrailer,
            RegisterCompany => Register,
            BuildBuilding => () => Build(mission.filterBuildingType),
            HireStaff => () => Hire(mission.filterStaffType),
            AssignDriver or DriverDelivery => SendDriver,
            CompleteContract => ServeAnyCustomer,
            BuildOilRig => BuildRig,
            BuyTraderLot => BuyMetalFromTrader,
            SellAtMarket => SellStockAtMarket,
            BarterTrade => BarterWood,
            BuyGasStation => BuyStation,
            PortExportTripsTotal => ExportCrude,
            RentMotelRoom => RentRoom,
            SleepAtHome => SleepInMotel,
            OpenLootContainer => OpenContainer,
            HarvestResource => () => HarvestForStock(good, amount),
            CraftResource when Refinery.GetLine(good) is not null => () => Refine(good, amount),
            CraftResource when Sources.ContainsKey(good) => () => MakeMaterial(good, amount),
            CraftResource => () => Manufacture(good, amount),
            ResearchResource => () => Research(Lab.FindEntryByResource(ResourceType.Diesel)),
            UnlockSystem when mission.filterUnlockId == SystemUnlockManager.RigTank => BuildRigTank,
            UnlockSystem => () => Research(Lab.FindEntryByUnlock(mission.filterUnlockId)),
            CityOrdersTotal => ServeCity,
            ReachCityLevel => () => RaiseCityTo(amount),
            var other => throw new StageException($"The player doesn't know how to do {other}."),
        };
        deed();
    }

    /// <summary>Also those of the missions beside the spine, which count by themselves, and the region's.</summary>
    protected void ClaimRewards()
    {
        // Searches from the start after each claim, because a claim can change the other missions.
        // Must also guards the loop: a refused claim would leave the mission completed and be
        // found again forever.
        while (Missions.AllMissions.FirstOrDefault(static mission => mission.Status == MissionStatus.Completed) is { } done)
        {
            Must(Missions.TryClaimReward(done), $"claim {done.Data.missionId}");
            diary.NoteClaim(done.Data.missionId);
        }
        // The number of rewards claimed at once becomes as many entries in the diary: 3 claimed, 3
        // calls.
        for (var rewards = RegionProgressManager.Instance!.ClaimAllRewards(); rewards > 0; rewards--)
            diary.Reward();
    }

    private void ReachLastLeague()
    {
        Goal = "the last league";
        if (worksOn)
            FollowBranchesUntil(IsLastLeagueReached);
        EarnUntil(IsLastLeagueReached);
        // StayAway notes leagues too, but one reached since the last absence would be missing
        // without this.
        NoteNewLeague();
    }

    private static bool IsLastLeagueReached() => LeaderboardManager.Instance!.GetNextLeague() is null;

    private void NoteNewLeague()
    {
        if (LeaderboardManager.Instance!.PlayerLeague <= _league)
            return;
        _league = LeaderboardManager.Instance.PlayerLeague;
        diary.Note("a higher league");
    }

    /// <summary>
    /// Callers give a verb phrase, as it follows "Can't": "claim x" becomes "Can't claim x." A
    /// refusal of null adds nothing.
    /// </summary>
    protected static void Must(bool succeeded, string what, string? refusal = null)
    {
        if (!succeeded)
            throw new StageException($"Can't {what}. {refusal}");
    }
}
