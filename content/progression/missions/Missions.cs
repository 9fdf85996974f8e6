namespace Quarnby.Content;

internal static class Missions
{
    [JoinsGame]
    private static void AddTo(Scene scene) =>
        scene.Add("MissionManager").Add<MissionManager>(static missions => missions.allMissionDatas = MissionCatalog.Make());
}
