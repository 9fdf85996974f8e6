/*
 * Remembers from where the player was sent to the shop and puts that source on the shop's
 * analytics events. The source, the time and frame it was set, and whether the shop is open are
 * shared static state. A visit runs in order: SetShopSource before the shop opens, TrackShopOpen,
 * which marks it open, and ClearShopSource, which closes it and forgets the source. The offer and
 * starter offer methods leave this state alone and work from their arguments.
 */
using static Quarnby.AnalyticsParam;

namespace Quarnby;

/// <summary>Reports the way through the shop: from where it was opened, and what was shown and tapped.</summary>
public static partial class MonetizationAnalytics
{
    public const string UnknownSource = "unknown";
    public const string MenuSource = "menu";
    public const string Money = "money";
    public const string Gems = "gems";
    public const string Orders = "orders";
    /// <summary>
    /// Counts while the shop is closed; at exactly 180 seconds the source still holds, for the
    /// check asks for more than that.
    /// </summary>
    public const float DirectSourceTtlSeconds = 180;
    private const string ParamSource = "source";
    private const string ParamCurrency = "virtual_currency_name";
    private const string ParamOfferId = "offer_id";

    private static string s_shopSource = UnknownSource;
    private static bool s_shopOpen;
    private static long s_sourceFrame = -1;
    private static double s_sourceSetAt;

    /// <summary>From where the player was sent to the shop; forgotten when he doesn't get there.</summary>
    public static string ShopSource
    {
        // Reading can change the state: with the shop closed, a source set at second 100 is still
        // returned at 280, but at 281 it is overwritten with "unknown". While the shop is open it
        // doesn't age.
        get
        {
            if (!s_shopOpen && Time.SinceStart - s_sourceSetAt > DirectSourceTtlSeconds)
                s_shopSource = UnknownSource;
            return s_shopSource;
        }
    }

    /// <summary>
    /// True just in the frame in which SetShopSource took a source, and false again once the shop
    /// opens or the source is cleared.
    /// </summary>
    public static bool HasFreshShopSource => !s_shopOpen && s_sourceFrame == Time.FrameNumber;

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics()
    {
        // Leaves the time of the last source as it is, since an expired source would turn to
        // "unknown" anyway.
        ClearShopSource();
        Reported.Clear();
        s_lastShortfall = null;
    }

    /// <summary>
    /// Gives null for a currency other than soft and hard, so callers must be ready for it.
    /// </summary>
    public static string? VirtualCurrencyName(CurrencyType currency) =>
        currency switch
        {
            CurrencyType.Soft => Money,
            CurrencyType.Hard => Gems,
            _ => null,
        };

    public static void SetShopSource(string? source)
    {
        // While the shop is open a new source is dropped, so the whole visit keeps the one it
        // began with.
        if (!s_shopOpen)
            (s_shopSource, s_sourceFrame, s_sourceSetAt) = (OrUnknown(source), Time.FrameNumber, Time.SinceStart);
    }

    /// <summary>Also says that the shop is closed.</summary>
    public static void ClearShopSource() => (s_shopSource, s_shopOpen, s_sourceFrame) = (UnknownSource, false, -1);

    /// <summary>Unless the player has meanwhile come from elsewhere.</summary>
    public static void ClearShopSource(string source)
    {
        // Compares by the property, so a source that has run out counts as "unknown" here. If
        // "menu" was set and then replaced by another, clearing "menu" does nothing and the shop's
        // open state stays too.
        if (ShopSource == source)
            ClearShopSource();
    }

    public static void TrackShopOpen(string? tab, string? currency = null, long deficit = 0, string? highlightedProductId = null)
    {
        // Opening freezes the source: SetShopSource is ignored and the getter stops ageing it
        // until ClearShopSource.
        s_shopOpen = true;
        List<AnalyticsParam> args = [Of(ParamSource, s_shopSource), Of("tab", tab)];
        // A currency means the player came up short. The shortfall is then sent, with a negative
        // one raised to 0, and the offer goes along even when it is null; without a currency the
        // offer is added just when there is one.
        if (!string.IsNullOrEmpty(currency))
            args.AddRange(Of(ParamCurrency, currency), Of("deficit", Math.Max(0, deficit)), Of(ParamOfferId, highlightedProductId));
        else if (!string.IsNullOrEmpty(highlightedProductId))
            args.Add(Of(ParamOfferId, highlightedProductId));
        AnalyticsManager.Track("shop_open", [.. args]);
    }

    public static void TrackShopTab(string? tab) => AnalyticsManager.Track("shop_tab", Of("tab", tab), Of(ParamSource, ShopSource));

    public static void TrackOfferShow(string? offerId, string? source, int? hoursLeft = null) =>
        TrackOffer("offer_show", offerId, source, hoursLeft);

    public static void TrackOfferClick(string? offerId, string? source, int? hoursLeft = null) =>
        TrackOffer("offer_click", offerId, source, hoursLeft);

    public static void TrackStarterOfferStart(string? trigger, string? mode, int windowHours, bool available) =>
        AnalyticsManager.Track(
            "starter_offer_start",
            Of("trigger", trigger),
            Of("mode", mode),
            Of("hours", windowHours),
            Of("available", available)
        );

    public static void TrackStarterOfferPurchase(
        string? phase,
        bool bonus,
        long hoursSinceStart,
        string? mode,
        bool veteran,
        bool live,
        string? source
    ) =>
        AnalyticsManager.Track(
            "starter_offer_purchase",
            Of("phase", phase),
            Of("bonus", bonus),
            Of("hours_since_start", hoursSinceStart),
            Of("mode", mode),
            Of("veteran", veteran),
            Of("live", live),
            Of(ParamSource, OrUnknown(source))
        );

    public static void TrackStarterOfferExpired(string? mode, bool veteran) =>
        AnalyticsManager.Track("starter_offer_expired", Of("mode", mode), Of("veteran", veteran));

    internal static string OrUnknown(string? source) => string.IsNullOrEmpty(source) ? UnknownSource : source;

    private static void TrackOffer(string eventName, string? offerId, string? source, int? hoursLeft)
    {
        AnalyticsParam[] args = [Of(ParamOfferId, offerId), Of(ParamSource, OrUnknown(source))];
        // Without a time limit hours_left is left out, so a sent 0 does mean that no full hour
        // remains.
        AnalyticsManager.Track(eventName, hoursLeft is { } hours ? [.. args, Of("hours_left", hours)] : args);
    }
}
