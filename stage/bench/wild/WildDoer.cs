using Quarnby.Staging;
using static Quarnby.MissionObjectiveType;

namespace Quarnby.Bench;

/// <summary>
/// Does what missions ask for, in any order and whichever he follows, loses it again, and quits or has the power fail in between. A
/// mission mustn't ask again for what was done, and there is nothing that can never be done.
/// </summary>
internal sealed class WildDoer : WildPlayer
{
    public const string NewGame = "new";

    private readonly string _save;
    private readonly WildHeir _heir;

    /// <summary>What he couldn't do since he last did something, which may have to come first.</summary>
    private readonly Dictionary<string, string> _obstacles = [];
    private string _deed = "";

    /// <param name="save">"new", or one of the career's.</param>
    public WildDoer(Stage stage, int seed, string save)
        : base(stage, seed)
    {
        (_save, _heir) = (save, new(stage));
        BeginAnew();
    }

    private static MissionManager Missions => MissionManager.Instance!;

    /// <summary>One mission for each kind of deed, but those that only take longer, and "one more vehicle", which none is that another counts.</summary>
    private static IEnumerable<MissionData> Deeds =>
        Missions
            .GetStoryMissions()
            .Select(static mission => mission.Data)
            .Where(static data => data.group == MissionGroup.Hub || data.category == MissionCategory.Company)
            .Where(static data =>
                data is not { objectiveType: ReachCityLevel or SellOilBarrels } and not { objectiveType: BuyVehicle, filterVehicle: null }
            )
            .DistinctBy(static data =>
                (
                    data.objectiveType,
                    data.filterBuildingType,
                    data.filterStaffType,
                    data.filterResourceType,
                    data.filterUnlockId,
                    data.filterVehicle
                )
            );

    private static List<string> OpenDeeds => [.. Deeds.Select(static data => data.missionId).Where(IsOpen)];

    private static bool IsOpen(string id) => !MissionSteps.IsFinished(Missions.GetMission(id));

    protected override string Begin()
    {
        var open = OpenDeeds;
        if (open.TrueForAll(_obstacles.ContainsKey))
        {
            foreach (var id in open)
                Tell($"{id} can never be done", _obstacles[id]);
            BeginAnew();
            open = OpenDeeds;
        }
        var untried = open.FindAll(id => !_obstacles.ContainsKey(id));
        _deed = untried[Dice.Next(untried.Count)];
        if (Dice.Next(3) == 0)
            Missions.TrackMission(Missions.GetMission(open[Dice.Next(open.Count)]));
        return $"{_deed}, following {Missions.TrackedMission?.Data.missionId}";
    }

    protected override void PlayRound()
    {
        var before = Missions.GetMission(_deed)!.CurrentProgress;
        try
        {
            _heir.Do(Missions.GetMission(_deed)!.Data);
        }
        catch (StageException obstacle)
        {
            _obstacles[_deed] = obstacle.Message;
            Console.WriteLine($"     not yet: {obstacle.Message}");
            return;
        }
        _obstacles.Clear();
        if (IsOpen(_deed) && Missions.GetMission(_deed)!.CurrentProgress <= before)
            Tell($"{_deed} asks again for what was done", $"{Missions.GetMission(_deed)!.ProgressText}");
        if (Dice.Next(2) == 0)
            _heir.ClaimRewards();
        _heir.Lose(Dice.Next(12));
        TakeABreak();
    }

    private void BeginAnew()
    {
        _obstacles.Clear();
        Directory.Delete(Stage.Folder, recursive: true);
        Directory.CreateDirectory(Stage.Folder);
        if (_save == NewGame)
            Stage.Kill();
        else
            CareerSaves.Continue(_save, Stage);
        TrafficPrefs.Density = 0;
        TrafficPrefs.Save();
        _heir.Wake();
    }

    private void TakeABreak()
    {
        var done = Deeds.Select(static data => data.missionId).Where(static id => !IsOpen(id)).ToList();
        var mishap = Dice.Next(12);
        if (mishap > 3)
            return;
        Console.WriteLine($"     {(mishap < 2 ? "quits" : mishap == 2 ? "the power fails" : "the power fails before it is saved")}");
        if (mishap == 2)
            SaveManager.Instance!.QuickSave();
        if (mishap < 2)
            Stage.Restart(TimeSpan.FromHours(Dice.Next(40)));
        else
            Stage.Kill();
        // Not saved, it is to be done once more, and can be.
        if (mishap == 3)
            done.Clear();
        _heir.Wake();
        foreach (var id in done.Where(IsOpen))
            Tell($"{id} has forgotten what was done", Missions.GetMission(id)!.ProgressText);
    }
}
