using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class JournalWindow : WindowSample<MissionJournalWindowUI>
{
    /// <summary>Not all tabs have more cards than there is room for.</summary>
    public override bool ListsFit => true;

    public override void Open(Stage stage)
    {
        var missions = MissionManager.Instance!;
        missions.DebugCompleteMission("story_second_rig");
        missions.DebugCompleteMission("daily_barrels_40");
        missions.TrackMission(missions.GetMission("story_build_crusher"));
        MissionJournalWindowUI.Show();
    }
}
