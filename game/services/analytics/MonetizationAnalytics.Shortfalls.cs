using static Quarnby.AnalyticsParam;

namespace Quarnby;

// The moments when something wasn't bought only because the currency didn't suffice.
public static partial class MonetizationAnalytics
{
    public const int MaxDedupEntries = 256;
    public const float RepeatWindowSeconds = 3;

    private readonly record struct Shortfall(string Currency, string Source, string Item);

    private static readonly object GlobalScope = new();
    private static readonly List<(object Scope, Shortfall Key)> Reported = [];
    private static Shortfall? s_lastShortfall;
    private static double s_lastShortfallAt;

    /// <summary>For a tap; the same again within seconds counts once.</summary>
    public static void TrackShortfall(string? currency, string? source, long need, long have, string? item = null) =>
        SendShortfall(KeyOf(currency, source, item), need, have);

    /// <summary>For a panel's refresh: counts once until <see cref="ResetShortfallScope"/>.</summary>
    public static void TrackShortfallOnce(string? currency, string? source, long need, long have, object? scope, string? item = null)
    {
        (object Scope, Shortfall Key) entry = (scope ?? GlobalScope, KeyOf(currency, source, item));
        if (Reported.Contains(entry) || !SendShortfall(entry.Key, need, have))
            return;
        if (Reported.Count >= MaxDedupEntries)
            Reported.RemoveAt(0);
        Reported.Add(entry);
    }

    public static void ResetShortfallScope(object? scope) =>
        Reported.RemoveAll(entry => entry.Scope == (scope ?? GlobalScope) || entry.Scope is IAlive { IsDestroyed: true });

    private static Shortfall KeyOf(string? currency, string? source, string? item) => new(currency ?? "", OrUnknown(source), item ?? "");

    private static bool SendShortfall(Shortfall key, long need, long have)
    {
        var isRepeat = key == s_lastShortfall && Time.SinceStart - s_lastShortfallAt < RepeatWindowSeconds;
        if (need <= have || isRepeat || AnalyticsManager.Instance is null)
            return false;
        (s_lastShortfall, s_lastShortfallAt) = (key, Time.SinceStart);
        AnalyticsParam[] args =
        [
            Of(ParamCurrency, key.Currency),
            Of(ParamSource, key.Source),
            Of("need", need),
            Of("have", have),
            Of("deficit", need - have),
        ];
        AnalyticsManager.Track("currency_shortfall", key.Item.Length > 0 ? [.. args, Of("item_name", key.Item)] : args);
        return true;
    }
}
