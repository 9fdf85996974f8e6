using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>What the player is told to do next, and where.</summary>
internal static class TaskCard
{
    public static string Line => Scenes.Find<MissionHudWidget>()!.objectiveText.Text;
    public static Node? Marked => MinimapUI.Instance!.GetDynamicMarkerTarget();

    /// <summary>As who has chosen the mission in the journal.</summary>
    public static void Follow(this Stage stage, string missionId)
    {
        var missions = MissionManager.Instance!;
        missions.TrackMission(missions.GetMission(missionId));
        HudTaskFocus.PinMission();
        stage.Run(0.6);
    }

    /// <summary>The same for a contract that runs.</summary>
    public static void FollowContract(this Stage stage, string contractId)
    {
        ContractManager.Instance!.SetTracked(contractId);
        HudTaskFocus.PinContract();
        stage.Run(0.6);
    }
}
