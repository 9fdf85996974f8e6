/*
 * Turns the video service's events into the fate of the current request. InitializeMediation
 * subscribes and starts the service; Later carries each event to the main thread. StartShow gives
 * every show a number, by which ShowOf matches later events to the request still held. Ended loads
 * go on to GoOnWaiting, closings to Reward or Fail, and revenue to analytics, apart from the
 * request.
 */
using static Quarnby.AnalyticsParam;

namespace Quarnby;

// What the service reports. All of it is brought to the main thread first, in the order in which it came.
public sealed partial class AdsManager
{
    private const int UndisclosedPrecision = 2;
    /// <summary>
    /// Indexed by the service's precision number, so the order matters and UndisclosedPrecision
    /// must point at its name.
    /// </summary>
    private static readonly string[] PrecisionNames = ["floor", "bid", "undisclosed"];

    public bool logStandardAdImpression;

    /// <summary>
    /// Once set it stays set, and new waits get the shorter limit.
    /// </summary>
    private bool _initCompleted;
    private int _shows;

    /// <summary>Kept after the show, for its revenue may be reported later.</summary>
    private string _shownPlacement = "";

    private void InitializeMediation()
    {
        Listen(service.Initialized, error => Later(() => HandleInitialized(error)));
        Listen(service.LoadEnded, hasVideo => Later(() => HandleLoadEnded(hasVideo)));
        Listen(service.RewardEarned, number => Later(() => ShowOf(number)?.RewardEarned = true));
        Listen(service.Closed, number => Later(() => HandleClosed(number)));
        Listen(service.ShowFailed, (number, error) => Later(() => HandleShowFailed(number, error)));
        Listen(service.ImpressionPaid, (revenue, precision, network) => Later(() => TrackAdRevenue(revenue, precision, network)));
        // Comes after the subscriptions, so that an event raised during the start isn't missed.
        service.Initialize();
    }

    private void Later(Action report) =>
        MainThread.Post(() =>
        {
            // The manager may be destroyed between the posting and the run.
            if (!IsDestroyed)
                report();
        });

    private void StartShow(Request request)
    {
        (_request, _shownPlacement) = (request, request.Placement);
        (request.ShowNumber, request.Since) = (++_shows, Time.SinceStart);
        // The number and start time are set before this call. Numbers begin at 1, because 0 marks
        // a waiting request, and the new time makes Age count the show without the wait before it.
        service.Show(request.Placement, request.ShowNumber);
        OnRewardedAvailabilityChanged.Raise();
    }

    /// <summary>None for a show that was given up: its late end must not decide the next one.</summary>
    private Request? ShowOf(int number) => _request?.ShowNumber == number ? _request : null;

    private void HandleInitialized(string error)
    {
        Note(error.Length == 0 ? $"Сервис {service.Name} запущен" : $"Сервис {service.Name} не запустился: {error}");
        // A failed start is handled like a failed load: the waiting request isn't ended by it, but
        // by its own patience.
        HandleLoadEnded(error.Length == 0);
    }

    private void HandleLoadEnded(bool hasWorked)
    {
        _initCompleted |= hasWorked;
        GoOnWaiting();
        OnRewardedAvailabilityChanged.Raise();
    }

    private void HandleClosed(int number)
    {
        if (ShowOf(number) is not { } show)
            return;
        // The reward is decided at the closing, not when it is earned, so the earning must be
        // reported first; the order kept by Later matters here.
        if (show.RewardEarned)
            Reward(show);
        else
            Fail(show, FailClosedEarly);
    }

    private void HandleShowFailed(int number, string error)
    {
        Warn($"Rewarded failed to show: {error}");
        if (ShowOf(number) is { } show)
            Fail(show, FailShowError);
    }

    private void TrackAdRevenue(double revenue, int precision, string network)
    {
        // Such an amount is still tracked, but as 0, so that it can't distort the sums.
        if (precision == UndisclosedPrecision || !double.IsFinite(revenue) || revenue < 0)
            revenue = 0;
        // A number outside the table, such as -1 or 5, gives null here and becomes "unknown".
        var precisionName = PrecisionNames.ElementAtOrDefault(precision) ?? "unknown";
        var (value, currency) = (Of("value", revenue), Of("currency", "USD"));
        var (source, format) = (Of("ad_source", network), Of("ad_format", "rewarded"));
        AnalyticsManager.Track(
            "ad_revenue",
            Of("placement", _shownPlacement),
            value,
            currency,
            source,
            format,
            Of("precision", precisionName)
        );
        if (logStandardAdImpression)
            AnalyticsManager.Track(
                "ad_impression",
                Of("ad_platform", service.Name),
                source,
                format,
                Of("ad_unit_name", _shownPlacement),
                currency,
                value
            );
        Note($"Ad revenue: ${revenue:0.######} ({precisionName}) от {network}, placement={_shownPlacement}");
    }
}
