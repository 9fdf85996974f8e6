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
    private readonly List<string> _hours = [];
    private double _lastRewardAt,
        _longestWait;
    private string _waitedFor = "";
    private int _rewards;
    private long _earnedBefore;

    public CareerDiary() =>
        Console.WriteLine(
            $"{"", -24} {"day", 4} {"played", 7} {"away", 6} {"level", 5} {"money", 11} {"rigs", 4}  {"league", -15}  opened"
        );

    /// <summary>What he works toward.</summary>
    public string Goal { get; set; } = "the start";

    /// <summary>With the game closed.</summary>
    public TimeSpan Away { get; set; }

    /// <summary>The frames that ran, and an estimate of the ways and handgrips that were skipped.</summary>
    public double PlayedSeconds { get; private set; }

    public void Pass(double seconds)
    {
        PlayedSeconds += seconds;
        if (PlayedSeconds >= 3600 * (_hours.Count + 1))
            EndHour();
    }

    public void Count(string what, long amount = 1) => _totals[what] = _totals.GetValueOrDefault(what) + amount;

    /// <summary>Something that he has worked for, or that is new.</summary>
    public void Reward()
    {
        EndWait();
        _lastRewardAt = PlayedSeconds;
        _rewards++;
    }

    public void Note(string what)
    {
        Reward();
        var opened = Gates.Where(gate => SystemUnlockManager.IsGateOpen(gate) && _opened.Add(gate));
        Console.WriteLine(
            $"{what, -24} {GameTimeManager.Instance!.CurrentDay, 4} {PlayedSeconds / 3600, 5:0.0} h {Away.TotalHours, 4:0} h "
                + $"{PlayerLevelSystem.Instance!.Level, 5} {PlayerWallet.Instance!.Money, 11:N0} {OilRigController.All.Count, 4}  "
                + $"{LeaderboardManager.Instance!.PlayerLeague, -15}  {string.Join(", ", opened)}"
        );
    }

    public void PrintTotals()
    {
        Console.WriteLine($"{"played", 7} {"level", 5} {"money", 11} {"worth", 11} {"earned", 11} {"rewards", 7}  longest wait for one");
        _hours.ForEach(Console.WriteLine);
        foreach (var (what, amount) in _totals)
            Console.WriteLine($"{amount, 12:N0} {what}");
    }

    private void EndHour()
    {
        EndWait();
        var wallet = PlayerWallet.Instance!;
        _hours.Add(
            $"{_hours.Count + 1, 5} h {PlayerLevelSystem.Instance!.Level, 5} {wallet.Money, 11:N0} "
                + $"{LeaderboardManager.Instance!.PlayerNetWorth, 11:N0} {wallet.LifetimeEarned - _earnedBefore, 11:N0} {_rewards, 7}  "
                + $"{_longestWait / 60:0} min, {_waitedFor}"
        );
        _longestWait = 0;
        _rewards = 0;
        _earnedBefore = wallet.LifetimeEarned;
    }

    private void EndWait()
    {
        if (PlayedSeconds - _lastRewardAt > _longestWait)
            (_longestWait, _waitedFor) = (PlayedSeconds - _lastRewardAt, Goal);
    }
}
