using static Quarnby.AnalyticsParam;

namespace Quarnby;

/// <summary>
/// Says what each movement of a currency was for. The wallet knows the amount and the feature knows the reason; they report
/// in any order, and are matched so that each unit counts once. The sums are sent every five minutes, on pause and on quit.
/// </summary>
public static partial class EconomyAnalytics
{
    public const int Money = 0;
    public const int Gems = 1;
    public const int Chips = 2;
    public const int Orders = 3;
    public const int CurrencyCount = 4;
    public const string Other = "other";
    public const string Casino = "casino";
    public const float AttributionWindowSeconds = 2;
    public const float ReclaimSeconds = 10;
    public const float FlushIntervalSeconds = 300;
    private const int AllCurrencies = -1;

    /// <summary>What one explanation took, of each currency.</summary>
    public record struct Paid
    {
        public int money,
            gems,
            chips,
            orders;

        public readonly bool Any => PrimaryCurrency >= 0;

        public readonly int PrimaryCurrency =>
            money > 0 ? Money
            : gems > 0 ? Gems
            : chips > 0 ? Chips
            : orders > 0 ? Orders
            : -1;

        public readonly int PrimaryAmount =>
            money > 0 ? money
            : gems > 0 ? gems
            : chips > 0 ? chips
            : orders;

        public void Set(int currency, int amount) =>
            this = currency switch
            {
                Money => this with { money = amount },
                Gems => this with { gems = amount },
                Chips => this with { chips = amount },
                Orders => this with { orders = amount },
                _ => this,
            };
    }

    private readonly record struct BucketKey(bool IsEarn, int Currency, string Category, string Item);

    private static readonly string[] CurrencyNames = ["money", "gems", "chips", "orders"];
    private static readonly OrderedDictionary<BucketKey, (long Value, int Count)> Buckets = [];
    private static Flow[] s_earned = NewFlows(isEarn: true),
        s_spent = NewFlows(isEarn: false);
    private static double s_lastFlushAt;

    public static double Now => Time.SinceStart;

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics()
    {
        (s_earned, s_spent, s_lastFlushAt) = (NewFlows(isEarn: true), NewFlows(isEarn: false), 0);
        Buckets.Clear();
    }

    public static string CurrencyName(int currency) => IsTracked(currency) ? CurrencyNames[currency] : "";

    /// <summary>−1 for real money.</summary>
    public static int FromCurrencyType(CurrencyType type) =>
        type switch
        {
            CurrencyType.Soft => Money,
            CurrencyType.Hard => Gems,
            CurrencyType.Chips => Chips,
            _ => -1,
        };

    /// <summary>The wallet's word: earned above 0, spent below.</summary>
    public static void RecordFlow(int currency, int delta)
    {
        if (IsTracked(currency) && delta != 0)
            (delta > 0 ? s_earned : s_spent)[currency].Record(Math.Abs((long)delta));
    }

    /// <summary>Explains what the wallet has just gained; called before the wallet moves, it explains nothing.</summary>
    public static Paid EarnPending(string? source, string? item, int currency = AllCurrencies, bool thisFrameOnly = false) =>
        TakePending(s_earned, source, item, currency, thisFrameOnly);

    public static Paid SpendPending(string? category, string? item, int currency = AllCurrencies, bool thisFrameOnly = false) =>
        TakePending(s_spent, category, item, currency, thisFrameOnly);

    /// <summary>Explains a known amount, before or after the wallet moves.</summary>
    public static void Earn(string? source, string? item, int currency, int amount)
    {
        if (IsTracked(currency) && amount > 0)
            s_earned[currency].Book(source, item, amount);
    }

    public static void Spend(string? category, string? item, int currency, int amount)
    {
        if (IsTracked(currency) && amount > 0)
            s_spent[currency].Book(category, item, amount);
    }

    public static void Tick()
    {
        for (var currency = 0; currency < CurrencyCount; currency++)
        {
            s_earned[currency].Tick();
            s_spent[currency].Tick();
        }
        if (Now - s_lastFlushAt >= FlushIntervalSeconds)
            Flush();
    }

    public static void Flush()
    {
        s_lastFlushAt = Now;
        for (var currency = 0; currency < CurrencyCount; currency++)
        {
            s_earned[currency].Settle();
            s_spent[currency].Settle();
        }
        foreach (var (key, (value, count)) in Buckets)
            if (value > 0)
                AnalyticsManager.Track(
                    key.IsEarn ? "earn_virtual_currency" : "spend_virtual_currency",
                    Of("virtual_currency_name", CurrencyName(key.Currency)),
                    Of("value", value),
                    Of(key.IsEarn ? "source" : "item_category", key.Category),
                    Of("item_name", key.Item),
                    Of("count", count)
                );
        Buckets.Clear();
    }

    private static bool IsTracked(int currency) => currency is >= 0 and < CurrencyCount;

    private static Flow[] NewFlows(bool isEarn) => [.. Enumerable.Range(0, CurrencyCount).Select(currency => new Flow(isEarn, currency))];

    private static Paid TakePending(Flow[] flows, string? category, string? item, int only, bool thisFrameOnly)
    {
        var paid = new Paid();
        for (var currency = 0; currency < CurrencyCount; currency++)
            if (only == AllCurrencies || only == currency)
                paid.Set(currency, (int)Math.Min(int.MaxValue, flows[currency].TakePending(category, item, thisFrameOnly)));
        return paid;
    }
}
