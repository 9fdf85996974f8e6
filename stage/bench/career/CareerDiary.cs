using System.Diagnostics;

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

    private const int SourcesShown = 4;
    private const string ClosedGame = "the closed game";

    private readonly HashSet<string> _opened = [];
    private readonly SortedDictionary<string, long> _totals = [];
    private readonly Dictionary<string, double> _secondsAt = [];
    private readonly Dictionary<string, long> _income = [],
        _incomeOfHour = [],
        _incomeOfJob = [];
    private double _lastRewardAt,
        _longestWait;
    private string _waitedFor = "";
    private int _hours,
        _levels,
        _rewards;
    private long _earned,
        _broughtByAbsence;

    private readonly Action<int>? _hourEnded;

    public CareerDiary(Action<int>? hourEnded = null)
    {
        _hourEnded = hourEnded;
        Console.WriteLine(
            $"{"", -24} {"day", 4} {"played", 7} {"away", 6} {"level", 5} {"money", 11} {"rigs", 4}  {"league", -15}  opened"
        );
    }

    /// <summary>What he works toward.</summary>
    public string Goal { get; set; } = "the start";

    /// <summary>What he spends his time with.</summary>
    public string Job { get; set; } = "missions and purchases";

    /// <summary>What he sells just now, by the truck, by the tanker or at the market.</summary>
    public string Trade { get; set; } = "";

    /// <summary>With the game closed.</summary>
    public TimeSpan Away { get; set; }

    /// <summary>The frames that ran, and an estimate of the ways and handgrips that were skipped.</summary>
    public double PlayedSeconds { get; private set; }

    /// <summary>Seconds since the first start.</summary>
    public double Now => PlayedSeconds + Away.TotalSeconds;

    public void Pass(double seconds)
    {
        PlayedSeconds += seconds;
        _secondsAt[Job] = _secondsAt.GetValueOrDefault(Job) + seconds;
        if (PlayedSeconds >= 3600 * (_hours + 1))
            EndHour();
    }

    /// <summary>After each start of the game. What came in before it is the closed game's.</summary>
    public void WatchWallet()
    {
        Earn(ClosedGame);
        PlayerWallet.Instance!.OnCurrencyFlow.Join((_, _) => Earn(PayerNow()));
        PlayerLevelSystem.Instance!.OnLevelUp.Join(_ => _levels++);
    }

    public void Count(string what, long amount = 1) => _totals[what] = _totals.GetValueOrDefault(what) + amount;

    /// <summary>Something that he has worked for, or that is new.</summary>
    public void Reward()
    {
        EndWait();
        _lastRewardAt = PlayedSeconds;
        _rewards++;
    }

    public void NoteClaim(string missionId)
    {
        Reward();
        Tell($"{missionId} is claimed at {PlayedSeconds / 3600:0.00} h, with {PlayerWallet.Instance!.Money:N0} in the wallet");
    }

    public static void Tell(string line) => Console.WriteLine($"    {line}");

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
        foreach (var (source, money) in _income.OrderByDescending(static income => income.Value))
            Console.WriteLine($"{money, 12:N0} $ from {source}");
        foreach (var (job, seconds) in _secondsAt.OrderByDescending(static spent => spent.Value))
            Console.WriteLine(
                $"{seconds / 3600, 12:0.0} h of {job}, which brought {_incomeOfJob.GetValueOrDefault(job) / (seconds / 3600):N0} $ an hour"
            );
        foreach (var (what, amount) in _totals)
            Console.WriteLine($"{amount, 12:N0} {what}");
    }

    private void EndHour()
    {
        EndWait();
        var earned = _incomeOfHour.Values.Sum();
        var sources = _incomeOfHour
            .OrderByDescending(static income => income.Value)
            .Take(SourcesShown)
            .Select(income => $"{income.Value / (double)earned:0%} from {income.Key}");
        Console.WriteLine(
            $"  hour {++_hours}: {_rewards} rewards beside {_levels} levels, at most {_longestWait / 60:0} min without one ({_waitedFor}); "
                + $"earned {earned:N0}: {string.Join(", ", sources)}; "
                + $"{_broughtByAbsence:N0} for being away; worth {LeaderboardManager.Instance!.PlayerNetWorth:N0}"
        );
        _incomeOfHour.Clear();
        (_longestWait, _rewards, _levels, _broughtByAbsence) = (0, 0, 0, 0);
        _hourEnded?.Invoke(_hours);
    }

    private void Earn(string source)
    {
        var money = PlayerWallet.Instance!.LifetimeEarned - _earned;
        _earned += money;
        if (money < 1)
            return;
        _income[source] = _income.GetValueOrDefault(source) + money;
        if (source is ClosedGame or nameof(OfflineIncomeManager))
            _broughtByAbsence += money;
        else
        {
            _incomeOfHour[source] = _incomeOfHour.GetValueOrDefault(source) + money;
            _incomeOfJob[Job] = _incomeOfJob.GetValueOrDefault(Job) + money;
        }
    }

    /// <summary>The system whose call has paid, so that none is forgotten.</summary>
    private string PayerNow()
    {
        var callers = new StackTrace().GetFrames().Select(static frame => frame.GetMethod()?.DeclaringType);
        var payer = callers.FirstOrDefault(static type => type?.Assembly == typeof(PlayerWallet).Assembly && type != typeof(PlayerWallet));
        return payer == typeof(OilRefineryTerminal) || payer == typeof(MarketDealManager) ? Trade : $"{payer?.Name}";
    }

    private void EndWait()
    {
        if (PlayedSeconds - _lastRewardAt > _longestWait)
            (_longestWait, _waitedFor) = (PlayedSeconds - _lastRewardAt, Goal);
    }
}
