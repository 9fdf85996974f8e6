using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class MissionCatalogTests
{
    [Fact]
    public void Every_mission_has_its_texts_an_icon_a_reward_and_steps_that_can_be_read()
    {
        using var stage = Stage.NewGame();
        var all = MissionManager.Instance!.allMissionDatas.OfType<MissionData>().ToList();
        Assert.Equal(all.Count, MissionManager.Instance.AllMissions.Count);
        Assert.All(
            all,
            static data =>
                Assert.True(
                    data.reward!.HasAnyReward && Icons.Find(data.icon) is not null && data.steps.Length <= 3,
                    $"{data.missionId} lacks a reward or its icon, or has more than three steps."
                )
        );
        var card = Scenes.Find<MissionHudWidget>()!;
        var cutOff = new List<string>();
        foreach (var (language, _) in LocalizationManager.SupportedLanguages)
        {
            LocalizationManager.Instance!.SetLanguage(language);
            foreach (var key in all.SelectMany(static data => (string[])[data.title, data.objectiveText]))
                Assert.True(Loc.Has(key), $"There is no text {key}.");
            foreach (var data in all)
            {
                (card.titleText.Text, card.objectiveText.Text) = (Loc.Get(data.title), Loc.Get(data.objectiveText));
                cutOff.AddRange(
                    new[] { card.titleText, card.objectiveText }.Where(static label => label.IsCut).Select(static label => label.Text)
                );
            }
        }
        Assert.Equal("", string.Join('\n', cutOff));
    }

    [Fact]
    public void The_map_has_a_place_for_each_mission_of_the_spine_and_none_is_done_at_the_start()
    {
        using var stage = Stage.NewGame();
        var missions = MissionManager.Instance!;
        Assert.Equal(0, missions.GetClaimableCount());
        SystemUnlockManager.Instance!.DebugUnlock(SystemUnlockManager.Contracts);
        stage.Run(3);
        var spine = missions
            .GetStoryMissions()
            .FindAll(static one => one.Data is { group: MissionGroup.Hub, category: MissionCategory.Company });
        Assert.Empty(spine.Where(LeadsNowhere).Select(static mission => mission.Data.missionId));

        bool LeadsNowhere(MissionRuntime mission)
        {
            missions.TrackMission(mission);
            return MinimapUI.Instance!.GetDynamicMarkerTarget() is null;
        }
    }

    [Fact]
    public void The_spine_asks_for_no_building_before_its_materials_can_be_had()
    {
        using var stage = Stage.NewGame();
        var stock = ResourceWarehouse.Instance!.GetAllResources();
        HashSet<ResourceType> made = [];
        foreach (var data in MissionManager.Instance!.GetStoryMissions().Select(static mission => mission.Data))
        {
            if (data.objectiveType == MissionObjectiveType.CraftResource)
                made.Add(data.filterResourceType);
            if (data.objectiveType == MissionObjectiveType.BuildBuilding)
                foreach (
                    var (material, units) in ConstructionManager
                        .Instance!.GetBuildingData(data.filterBuildingType)!
                        .GetResourceRequirements()
                )
                    Assert.True(made.Contains(material) || (stock[material] -= units) >= 0, $"{data.missionId} lacks {material}.");
            stock[data.reward!.resourceType] += data.reward.resourceAmount;
        }
    }
}
