namespace Quarnby;

[Pending]
public static class MonetizationAnalytics
{
    public static string ShopSource => "unknown";

    public static void TrackOfferShow(string offerId, string source) { }

    public static void TrackOfferClick(string offerId, string source) { }

    public static void SetShopSource(string source) { }

    public static void ClearShopSource() { }

    public static void ResetShortfallScope(object scope) { }

    public static void TrackShortfallOnce(string currency, string source, int need, int have, object scope) { }

    public static void TrackShortfallOnce(string currency, string source, int need, int have, object scope, string item) { }

    /// <summary>Something wasn't bought only because the currency didn't suffice.</summary>
    public static void TrackShortfall(string currency, string source, long need, long have, string? item = null) { }
}
