/*
 * Chooses from the command line which benches run. The table pairs each name with its action. Two
 * forms with parameters of their own are tried first, then unknown names are refused, and only
 * then are benches run. Without arguments the whole table runs.
 */
using Quarnby.Bench;

// dotnet run -c Release --project stage/bench [NAME ...]
(string Name, Action Run)[] benches =
[
    ("frame", DrawingBench.Frame),
    ("pictures", DrawingBench.Pictures),
    ("instances", DrawingBench.Instances),
    ("copies", CopiesBench.Run),
    ("start", WorldBench.Start),
    ("games", WorldBench.Games),
    ("menu", MenuBench.Run),
    ("tree", TreeBench.Run),
    ("market", MarketBench.Run),
    ("loot", LootBench.Run),
    ("pool", PoolBench.Run),
    ("blackjack", CasinoBench.Blackjack),
    ("casino", CasinoBench.Hall),
    ("interior", InteriorBench.Run),
    ("furniture", FurnitureBench.Run),
    ("shop", ShopBench.Run),
    ("map", MapBench.Run),
    ("management", ManagementBench.Run),
    ("streaming", StreamingBench.Drive),
    ("motion", MotionBench.Run),
    ("hitches", HitchBench.Run),
    ("views", static () => ViewsBench.Table(occlusion: true)),
    ("views-unoccluded", static () => ViewsBench.Table(occlusion: false)),
    ("view-passes", ViewsBench.Passes),
    ("view-meshes", ViewsBench.Meshes),
    ("view-pictures", ViewsBench.Pictures),
    ("place-sheets", PlaceSheets.Run),
    ("rules", RulesBench.Table),
    ("sounds", SoundBench.Table),
    ("mixing", SoundBench.Mixing),
    ("mix", MixBench.Run),
    ("physics", PhysicsBench.Step),
    ("trailer", TrailerBench.Tow),
    ("traffic", TrafficBench.Drive),
    ("people", PeopleBench.Walk),
    ("ghosts", GhostBench.Crowd),
    ("save", SaveBench.MainThread),
    ("life", LifeBench.Run),
    ("refinery", RefineryBench.Replay),
    ("port", PortBench.Busy),
    ("exchanges", ExchangeBench.Run),
    ("duels", DuelBench.Run),
    ("deliveries", PartyBench.Run),
    ("rooms", RoomsBench.Crowd),
    ("finishing", BaseBench.Finishing),
    ("idle", BaseBench.Idle),
    ("career", static () => CareerBench.Play(worksOn: false)),
    ("career-at-work", static () => CareerBench.Play(worksOn: true)),
    ("follow", FollowBench.Run),
    ("wild", WildBench.Run),
];

// Matches exactly five arguments, so "follow" alone goes on to the table and its own Run. The last
// two must be whole numbers, or int.Parse throws.
if (args is ["follow", var save, var vehicle, var seed, var steps])
{
    FollowBench.Play(save, vehicle, int.Parse(seed), int.Parse(steps));
    return;
}

// Like the form above, this has to come before the check of names, which would refuse the
// parameters as unknown benches.
if (args is ["wild", var player, var with, var chance, var rounds])
{
    WildBench.Play(player, with, int.Parse(chance), int.Parse(rounds));
    return;
}

// What is left after taking away the known names is unknown. The pattern matches when at least one
// is left, so "pool pol" stops here with "pol" and not even pool is run.
if (args.Except(benches.Select(static bench => bench.Name)).ToList() is [_, ..] unknown)
{
    Console.Error.WriteLine(
        $"There is no {string.Join(", ", unknown)}, but {string.Join(", ", benches.Select(static bench => bench.Name))}."
    );
    Environment.ExitCode = 2;
    return;
}
// Goes through the table and not the arguments, so benches run in the table's order and a name
// given twice runs once.
foreach (var (name, run) in benches)
{
    if (args.Length > 0 && !args.Contains(name))
        continue;
    Console.WriteLine($"== {name}");
    run();
}
