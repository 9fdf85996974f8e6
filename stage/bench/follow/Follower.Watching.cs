namespace Quarnby.Bench;

// What he reads and compares, and what he tells.
internal sealed partial class Follower
{
    /// <summary>Metres between two pins that mean the same place.</summary>
    private const float SamePlace = 40;

    /// <summary>Longer than the game's: physics would take most of the time.</summary>
    private const float PhysicsStep = 0.05f;

    private const int OftenForgotten = 3,
        FewPlaces = 4;

    private readonly List<string> _said = [];
    private int _loadsWithForgotten;
    private double _heardFrom = double.MaxValue;
    private string _loadHeardWith = "";

    private static MissionHudWidget Card => Scenes.Find<MissionHudWidget>(evenInactive: true)!;

    /// <summary>Where the minimap leads.</summary>
    private static Node? Pin => MinimapUI.Instance!.GetDynamicMarkerTarget();
    private static string CardText => $"{Card.titleText.Text}: {Card.objectiveText.Text} ({Card.progressText.Text}) at {NameOf(Pin)}";

    /// <summary>What it says, without the numbers.</summary>
    private static string Said
    {
        get
        {
            var task = HudTaskFocus.Now;
            var stage = task.Kind == HudTaskKind.Port ? task.Port.stage : Missions.NextAtPort.stage;
            return FtueGates.IsCoreAhead ? $"guide {Guide.CurrentStep}"
                : task.Kind == HudTaskKind.Contract ? $"contract {NameOf(task.Haul)}"
                : stage != PortDeliveryTask.Stage.None ? $"port {stage} {NameOf(task.Haul)}"
                : task.Haul.What != HaulStep.Kind.None ? $"mission {NameOf(task.Haul)}"
                : $"mission {task.Mission?.Data.missionId} {(MissionSteps.TryGetCurrent(task.Mission, out var now) ? now.index : 0)}";
        }
    }

    private static string Aboard
    {
        get
        {
            var (bed, tank) = (LocalPlayerRig.GetLastCarCargo(), LocalPlayerRig.GetLastCarTank());
            var packs = Enum.GetValues<ResourceType>()
                .Where(type => bed?.CountPacks(type) > 0)
                .Select(type => $"{bed!.CountPacks(type)} {type}");
            var fluid = tank is null ? "" : $", tank {tank.CurrentUnits}/{tank.Capacity}";
            var hands = Hands.HasCargo ? ", full hands" : "";
            return $"{VehicleIdentity.IdOf(Truck)} {bed?.CurrentCount}/{bed?.Capacity} {string.Join(" ", packs)}{fluid}{hands}";
        }
    }

    private static string Stocks =>
        string.Join(' ', Enum.GetValues<ResourceType>().Select(Warehouse.GetAmount))
        + $"/{Factory.Jobs.Count}/{Port.ExportLoaded}/{Lab.ActiveEntryIndex}/{Refinery.CrudeUnits}";

    protected override void Wait(double seconds = LongFrame)
    {
        Time.Step = PhysicsStep;
        for (; seconds > 0; seconds -= LongFrame)
        {
            base.Wait(LongFrame);
            Listen();
        }
    }

    /// <summary>Handgrips and windows take no longer than a look at the card.</summary>
    protected override void Skip(double seconds) => Wait(Math.Min(seconds, Glance));

    private static string NameOf(HaulStep step) =>
        $"{step.What} {step.From}>{step.To} {string.Join('+', (step.Goods ?? []).Select(static good => good.resourceType))}";

    private static string NameOf(Node? node) => node is null ? "nowhere" : $"{node.Name} < {node.Parent?.Name}";

    private static bool IsSamePlace(Node? one, Node? other) =>
        one is null || other is null ? one == other : Maths.FlatDistance(one.Position, other.Position) < SamePlace;

    /// <summary>Goods that nobody awaits mustn't take places from one load after the other.</summary>
    private void LookForForgotten()
    {
        if (
            HudTaskFocus.Now.Haul is not { What: HaulStep.Kind.Fetch, From: not HaulPlace.None, Goods: { } asked }
            || LocalPlayerRig.GetLastCarCargo() is not { } bed
        )
            return;
        var forgotten = ResourceCategoryUtil
            .AllTypes.Where(type => bed.CountPacks(type) > 0 && !asked.Any(good => good.resourceType == type) && !Intake.IsAwaited(type))
            .ToList();
        var takesRoom = asked.Sum(static good => good.amount) > bed.FreeSlots && FewPlaces * forgotten.Sum(bed.CountPacks) >= bed.Capacity;
        _loadsWithForgotten = takesRoom && Warehouse.FreeSpace > 0 ? _loadsWithForgotten + 1 : 0;
        if (_loadsWithForgotten == OftenForgotten)
            Suspect("forgotten aboard", string.Join(" ", forgotten));
    }

    /// <summary>One line, by which the bench counts and groups what was in vain.</summary>
    private void Suspect(string sort, string what) =>
        Console.WriteLine($"!! {_step} {sort}: {_order ?? Said}: {what.ReplaceLineEndings(" ")}");

    /// <summary>It may change its mind once before he has loaded or unloaded anything, but not back again.</summary>
    private void Listen()
    {
        if (Time.Now < _heardFrom)
            return;
        if (Aboard is var aboard && aboard != _loadHeardWith)
            _said.Clear();
        _loadHeardWith = aboard;
        var said = Said;
        if (_said.Count > 0 && _said[^1] == said)
            return;
        if (_said.Count > 0)
            Console.WriteLine($"     and then: {HudTaskFocus.Now.Text} [{aboard}]");
        if (_said.Contains(said))
            Suspect("to and fro", $"{_said[^1]}, then again {said}");
        _said.Add(said);
    }

    /// <summary>After that the card may well say what it has said before, once it has taken notice.</summary>
    private void HaveActed()
    {
        (_order, _heardFrom) = (null, Time.Now + Glance);
        _said.Clear();
    }
}
