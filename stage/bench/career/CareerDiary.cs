namespace Quarnby.Bench;

/// <summary>Prints what the player has whenever something is done or opens, and keeps the time that it would have taken him.</summary>
internal sealed class CareerDiary
{
    private static readonly string[] Gates =
    [
        SystemUnlockManager.Management,
        SystemUnlockManager.Contracts,
        SystemUnlockManager.BarrelWarehouseApp,
        SystemUnlockManager.RefineryAccess,
        SystemUnlockManager.LoggingPermit,
        SystemUnlockManager.QuarryPermit,
        SystemUnlockManager.MinePermit,
        SystemUnlockManager.Market,
        SystemUnlockManager.RigTank,
        SystemUnlockManager.ResearchPermit,
        SystemUnlockManager.Joinery,
        SystemUnlockManager.Forge,
        SystemUnlockManager.Petrochem,
        SystemUnlockManager.AsphaltPlant,
        SystemUnlockManager.CityStaff,
        SystemUnlockManager.CityTruck,
        SystemUnlockManager.CityFactory,
    ];

    private readonly HashSet<string> _opened = [];
    private readonly SortedDictionary<string, long> _totals = [];

    public CareerDiary() =>
        Console.WriteLine(
            $"{"", -24} {"day", 4} {"played", 7} {"away", 6} {"level", 5} {"money", 11} {"rigs", 4}  {"league", -15}  opened"
        );

    /// <summary>The frames that ran, and an estimate of the ways and handgrips that were skipped.</summary>
    public double PlayedSeconds { get; set; }

    /// <summary>With the game closed.</summary>
    public TimeSpan Away { get; set; }

    public void Count(string what, long amount = 1) => _totals[what] = _totals.GetValueOrDefault(what) + amount;

    public void Note(string what)
    {
        var opened = Gates.Where(gate => SystemUnlockManager.IsGateOpen(gate) && _opened.Add(gate));
        Console.WriteLine(
            $"{what, -24} {GameTimeManager.Instance!.CurrentDay, 4} {PlayedSeconds / 3600, 5:0.0} h {Away.TotalHours, 4:0} h "
                + $"{PlayerLevelSystem.Instance!.Level, 5} {PlayerWallet.Instance!.Money, 11:N0} {OilRigController.All.Count, 4}  "
                + $"{LeaderboardManager.Instance!.PlayerLeague, -15}  {string.Join(", ", opened)}"
        );
    }

    public void PrintTotals()
    {
        foreach (var (what, amount) in _totals)
            Console.WriteLine($"{amount, 12:N0} {what}");
    }
}
