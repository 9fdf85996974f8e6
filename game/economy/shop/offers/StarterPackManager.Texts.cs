/*
 * Writes the offer's texts: the time left, the bonus and the start toast. The chip asks for the
 * time at every poll, so FormatRemaining keeps its last text and calls WriteRemaining only when
 * the key or the language changes.
 */
using static System.FormattableString;

namespace Quarnby;

public sealed partial class StarterPackManager
{
    private const string NestedArgToken = "\uE000";

    private static (long Key, string? Language, string? Text) s_remaining;

    /// <summary>"47ч 59м", "5м 07с" or "9с". The same object comes back for as long as it reads the same.</summary>
    public static string FormatRemaining(long seconds)
    {
        seconds = Math.Max(0, seconds);
        // Under an hour each second reads differently; from an hour on only the minute counts, so
        // 7200 and 7259 share the key −120. The sign keeps the ranges apart: 60 seconds have the
        // key 60, and 3600 have −60.
        var key = seconds < Hour ? seconds : -(seconds / 60);
        var language = LocalizationManager.Instance?.CurrentLanguage;
        if (s_remaining.Text is null || s_remaining.Key != key || s_remaining.Language != language)
            s_remaining = (key, language, WriteRemaining(seconds));
        return s_remaining.Text!;
    }

    public static string FormatBonus(BundlePackData? bundle)
    {
        if (bundle is not { HasWindowBonus: true })
            return "";
        var (money, gems, orders) = (bundle.windowBonusMoney, bundle.windowBonusGems, bundle.windowBonusOrders);
        if (money <= 0 && gems > 0 && orders > 0)
            return Loc.GetOr("starter_pack_bonus", "+{0} сл. + {1} орд.", gems, orders);
        List<string> parts = [];
        if (money > 0)
            parts.Add(Invariant($"${money:N0}"));
        if (gems > 0)
            parts.Add(Loc.GetOr("shop_vehicle_gems_price", "{0} сл.", gems));
        if (orders > 0)
            parts.Add(Loc.GetOr("port_cost_orders", "{0} орд.", orders));
        // Needs at least one part, so HasWindowBonus may hold only if one of the three amounts is
        // above zero.
        parts[0] = "+" + parts[0];
        return Loc.Join(" + ", parts);
    }

    private static string WriteRemaining(long seconds)
    {
        var (h, m, s) = (Loc.GetOr("time_hour_short", "ч"), Loc.GetOr("time_minute_short", "м"), Loc.GetOr("time_second_short", "с"));
        return seconds switch
        {
            >= Hour => $"{Count(seconds / Hour, h)} {Count(seconds / 60 % 60, m, digits: 2)}",
            >= 60 => $"{Count(seconds / 60, m)} {Count(seconds % 60, s, digits: 2)}",
            _ => Count(seconds, s),
        };
    }

    // An Arabic word is turned as a whole when it is shown, with the digits in it.
    private static string Count(long amount, string unit, int digits = 1)
    {
        // Padding comes before the reversal: 7 becomes 07, is passed on as 70, and reads 07 again
        // once the word is turned.
        var number = Invariant($"{amount}").PadLeft(digits, '0');
        return (ArabicTextShaper.HasAnyArabic(unit) ? string.Concat(number.Reverse()) : number) + unit;
    }

    /// <summary>
    /// The bonus is put in after formatting, in place of the token, so the localised format never
    /// receives its text as an argument.
    /// </summary>
    private static string StartToastText(BundlePackData bundle, StarterOfferSnapshot snapshot) =>
        bundle.IsHardStarterOffer || !snapshot.bonusActive
            ? Loc.GetOr("starter_pack_teaser", "Стартовое предложение в магазине — только {0} ч!", HoursLeft(snapshot))
            : Loc.GetOr("starter_offer_bonus_toast", "Стартовый пак: бонус {0} — ещё {1} ч", NestedArgToken, HoursLeft(snapshot))
                .Replace(NestedArgToken, FormatBonus(bundle));
}
