using Quarnby.Staging;

namespace Quarnby.Tests;

public class MachineSleepTests
{
    private static readonly TimeSpan Night = TimeSpan.FromHours(8);

    [Fact]
    public void What_works_while_the_game_is_closed_works_while_the_machine_sleeps()
    {
        var slept = After(static stage => stage.Run(Night.TotalSeconds, frame: Night.TotalSeconds));
        Assert.Equal(After(static stage => stage.Restart(away: Night)), slept);
        Assert.True(slept is { Products: > 0, Planks: > 0, FactoryJobs: 0, Stumps: 0, CrowdDelivered: true });
    }

    private static Morning After(Action<Stage> passTheNight)
    {
        using var stage = Stage.NewGame();
        Lab.KnowEverything();
        var plant = RefineryController.All[0];
        plant.AddCrude(60);
        Assert.True(plant.TrySetValve(plant.Lines[0], open: true));
        var sawmill = ConstructionManager.Instance!.GetSlotById("slot_sawmill")!;
        sawmill.SetBuilt(ConstructionManager.Instance.GetBuildingData(sawmill.AllowedBuildingType));
        stage.Run(0.5);
        var hands = PlayerInteraction.Local!.Carry!;
        hands.TryPickUpPack(CargoPackCatalog.Instance.MakePack(ResourceType.Log, hands.Node.Position, "[Test]", hands));
        Assert.True(
            WorkstationController.All.First(static machine => machine.HintInputResource == ResourceType.Log).TryPutFromHands(hands)
        );
        var factory = MiniFactoryController.Instance!;
        factory.DebugAddAllInputs(10);
        Assert.True(factory.TryEnqueue(factory.GetRecipeById("nails")!, 2, out _, out _));
        var forest = Scenes.FindAll<HarvestZoneController>().Single(static zone => zone.packResourceType == ResourceType.Log);
        forest.nodes[0].CompleteByBlast();
        stage.Run(1);
        var crowd = RegionProgressManager.Instance!.CurrentBarrels;

        passTheNight(stage);
        stage.Run(2);
        return new(
            RefineryController.All[0].GetLineReadyUnits(RefineryController.All[0].Lines[0]),
            WorkstationController.All.Sum(static machine => machine.OutputCount + machine.PendingOutputCount),
            MiniFactoryController.Instance!.Jobs.Count,
            Scenes.FindAll<HarvestZoneController>().Sum(static zone => zone.nodes.Count(static node => node.IsStump)),
            RegionProgressManager.Instance!.CurrentBarrels > crowd + 1000
        );
    }

    private sealed record Morning(int Products, int Planks, int FactoryJobs, int Stumps, bool CrowdDelivered);
}
