/*
 * Builds the developer's report on the live document: its state, groups, effective keys and the
 * daily video limits with their reasons. DescribeForDebug joins the lines that ReportLines yields
 * from the current document. The limits come from AdPointLimit, while DescribeAdReason walks the
 * same switches to explain them, so a change to one must be followed in the other. LiveOpsRunner
 * also uses HashHex and DescribeGroups for its log.
 */
using static System.FormattableString;

namespace Quarnby;

// What the developer's console says about the live values.
public static partial class LiveOps
{
    public static string StatusLine => $"v{ConfigVersion} · {SourceName} · ключей {Current.Values.Count} · {ActivePath}";

    private static string SourceName =>
        Source switch
        {
            LiveOpsSource.Server => "сервер",
            LiveOpsSource.Cache => "кэш",
            _ => "нет конфига",
        };

    public static string HashHex(uint hash) => $"{hash:x8}";

    public static string DescribeForDebug() => string.Join('\n', ReportLines(Current));

    private static IEnumerable<string> ReportLines(LiveOpsDocument document)
    {
        yield return $"[LiveOps] {StatusLine}";
        yield return $"Хэш {HashHex(document.Hash)}, получен {FormatUnix(document.FetchedUnix)}";
        yield return $"Загрузка: {LiveOpsRunner.DescribeFetchState()}";
        // The first own group is the empty one, for all devices, and has no name to show.
        yield return $"Свои группы: {string.Join(", ", LiveOpsDocument.OwnGroups.Skip(1))}";
        yield return $"Группы в конфиге: {DescribeGroups()}";
        if (document.ParseNote.Length > 0)
            yield return $"Пропущено при разборе: {document.ParseNote}";
        yield return $"Действующие ключи ({document.Values.Count}):";
        // GroupOf fails for a key without an entry, but these keys were filled from the same
        // entries.
        foreach (var key in document.Values.Keys.Order(StringComparer.Ordinal))
            yield return $"  {Assignment(key)}" + (document.GroupOf(key) is { Length: > 0 } group ? $" [{group}]" : "");
        yield return "Рекламные точки (баланс → действует):";
        foreach (var id in Enum.GetValues<RewardedPointId>())
        {
            var usual = RewardedPointsManager.GetBalanceLimit(id);
            var reason = DescribeAdReason(id, usual) is { Length: > 0 } text ? $" ({text})" : "";
            // Asking AdPointLimit itself shows the limit in force; it may also log its once-only
            // warnings.
            yield return $"  {id} {RewardedPointsManager.GetPlacement(id)}: {usual} → {AdPointLimit(id, usual)}{reason}";
        }
    }

    /// <summary>
    /// The key must be present: callers ask Has first, or IsOn with the opposite fallback. The
    /// number is shown before any range is applied, so a day limit of 80 reads 80 though 50 is
    /// used.
    /// </summary>
    private static string Assignment(string key) => Invariant($"{key} = {Current.Values[key]:0.####}");

    private static string FormatUnix(long unix)
    {
        // A document that never came from a server has time 0 and gets the dash. The upper bound
        // also keeps AddSeconds within the dates it can hold.
        if (unix is < 1 or > MaxUnix)
            return "—";
        // A stamp ahead of the clock gets no age. 119 stays in seconds, 120 becomes 2 minutes,
        // 7199 is 119 minutes and 7200 is 2 hours.
        var age = (GameClock.UtcNowUnix - unix) switch
        {
            < 0 => "",
            < 120 and var seconds => $" ({seconds} с назад)",
            < 7200 and var seconds => $" ({seconds / 60} мин назад)",
            var seconds => $" ({seconds / 3600} ч назад)",
        };
        return Invariant($"{DateTime.UnixEpoch.AddSeconds(unix):yyyy-MM-dd HH:mm 'UTC'}{age}");
    }

    /// <summary>
    /// Counts entries as received, duplicates and foreign groups included, so the sums can exceed
    /// the number of effective keys.
    /// </summary>
    internal static string DescribeGroups() =>
        string.Join(
            ", ",
            Current
                .Entries.Where(entry => entry.Group.Length > 0)
                .CountBy(entry => entry.Group)
                .Select(group =>
                    $"{group.Key} ×{group.Value}" + (LiveOpsDocument.OwnGroups.Contains(group.Key) ? " (применена)" : " (не наша)")
                )
                .DefaultIfEmpty("нет")
        );

    /// <summary>
    /// The first switch that turns the point off is reason enough. If none does, the numbers that
    /// shape the limit are listed together; an empty text means that the balance alone decides.
    /// </summary>
    private static string DescribeAdReason(RewardedPointId id, int balanceLimit)
    {
        var (on, day) = AdKeys[id];
        if (balanceLimit < 1)
            return "выкл в балансе";
        if (!IsOn(KeyAdsOn, true))
            return Assignment(KeyAdsOn);
        if (!IsOn(on, true))
            return Assignment(on);
        List<string> reasons = Has(day) ? [Assignment(day)] : [];
        if (IsOn(KeyAdsDayBonus, false))
            reasons.Add(Assignment(KeyAdsDayBonus));
        // Without a day limit or bonus there is nothing to hold down, so the note would mislead.
        if (reasons.Count > 0 && IsLowerOnlyAdPoint(id))
            reasons.Add("слитки — не выше баланса");
        return string.Join(", ", reasons);
    }
}
