using System.Diagnostics;
using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>The company's base: the frames in which its buildings are finished, and what trees, rocks and machines cost at rest.</summary>
internal static class BaseBench
{
    private const double StallBudget = 50,
        IdleBudget = 0.05;
    private const int SiteFrames = 10,
        IdleFrames = 3000;

    /// <summary>Steps are called after the classes that take them.</summary>
    private static readonly string[] IdleWords =
    [
        "Harvest",
        "Workstation",
        "Machine",
        "Conveyor",
        "MiniFactory",
        "BuildingSlot",
        "LotOffer",
    ];

    /// <summary>Each building once, as in play: what is only done the first time is part of the stall.</summary>
    public static void Finishing()
    {
        using var stage = BenchGame.Begin(out var camera, draw: true);
        var construction = ConstructionManager.Instance!;
        ResourceWarehouse.Instance!.SetCapacity(1000);
        Console.WriteLine($"ms of the slowest frame, rules + drawing; the budget is {StallBudget}");
        Console.WriteLine($"{"", -14}{"site, own", 16}{"finished, own", 16}{"site, wall", 16}{"finished, wall", 16}");
        foreach (var slot in construction.GetEmptySlots())
        {
            var building = construction.GetBuildingData(slot.AllowedBuildingType)!;
            var eye = slot.Node.ToWorld(new(0, 2.2f, 8));
            camera.SetPlace(eye, Maths.Yaw(Maths.HeadingOf(slot.visualContainer!.Position - eye)));
            GiveThePriceOf(building);
            construction.StartConstruction(slot, building);
            ViewsBench.Draw(stage, 60, null);

            var site = Slowest(stage);
            GameTimeManager.Instance!.SkipHours((building.constructionTimeMinutes / 60) + 1, notifyDays: false);
            var finished = Slowest(stage);
            if (!slot.IsBuilt)
                throw new InvalidOperationException($"{slot.SlotId} was not finished.");
            Console.WriteLine($"{building.buildingType, -14}{site.Own, 16}{finished.Own, 16}{site.Wall, 16}{finished.Wall, 16}");
        }
    }

    /// <summary>Beside the machines, where their labels are awake.</summary>
    public static void Idle()
    {
        using var stage = BenchGame.Begin(out var camera);
        BenchGame.BuildEverything();
        camera.Position = WorkstationController.All[1].Node.ToWorld(new(0, 2.2f, 8));
        stage.Run(60);

        PassClock.Meter = static () => PassClock.WallTime;
        PassClock.Begin();
        stage.RunFrames(IdleFrames);
        PassClock.Meter = null;

        var steps = PassClock.Passes.Where(static step => IdleWords.Any(step.Key.Contains)).ToList();
        foreach (var (name, spent) in steps.OrderByDescending(static step => step.Value))
            Console.WriteLine($"{name, -28}{spent / IdleFrames, 8:0.0000} ms");
        Console.WriteLine(
            $"{HarvestZoneController.All.Sum(static zone => zone.nodes.Length)} nodes, {WorkstationController.All.Count} machines and the factory: "
                + $"{steps.Sum(static step => step.Value) / IdleFrames:0.000} ms a frame of {IdleBudget} ms"
        );
    }

    private static void GiveThePriceOf(BuildingData building)
    {
        PlayerWallet.Instance!.AddMoneyUntracked(building.moneyCost);
        foreach (var (type, amount) in building.resourceRequirements)
            ResourceWarehouse.Instance!.AddResource(type, amount);
    }

    /// <summary>By the processor time of the game's own thread, and by the time on the wall, which has the disk and the rasteriser too.</summary>
    private static (string Own, string Wall) Slowest(Stage stage)
    {
        List<(Cost Rules, Cost Drawing)> frames = [];
        for (var i = 0; i < SiteFrames; i++)
            frames.Add((Cost.Of(() => stage.RunFrames(1)), Cost.Of(stage.Draw)));
        var own = frames.MaxBy(static frame => frame.Rules.Own + frame.Drawing.Own);
        var wall = frames.MaxBy(static frame => frame.Rules.Wall + frame.Drawing.Wall);
        return ($"{own.Rules.Own:0.0} + {own.Drawing.Own:0.0}", $"{wall.Rules.Wall:0.0} + {wall.Drawing.Wall:0.0}");
    }

    private readonly record struct Cost(double Own, double Wall)
    {
        public static Cost Of(Action work)
        {
            var (own, wall) = (ThreadClock.Milliseconds, Stopwatch.GetTimestamp());
            work();
            return new(ThreadClock.Milliseconds - own, Stopwatch.GetElapsedTime(wall).TotalMilliseconds);
        }
    }
}
