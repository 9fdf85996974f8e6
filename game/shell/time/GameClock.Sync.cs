using System.Globalization;

namespace Quarnby;

// Asks web servers for the time: any answer of theirs carries it. Without the internet, another computer's game server tells it.
public sealed partial class GameClock
{
    private const float ResyncIntervalSeconds = 600;
    private const float RetryIntervalSeconds = 45;
    private const int RequestTimeoutSeconds = 6;
    private const double TellingDriftSeconds = 120;
    private const string GameServer = "game server";

    public static IReadOnlyList<string> TimeSourceUrls { get; set; } =
    ["https://www.gstatic.com/generate_204", "https://www.cloudflare.com/cdn-cgi/trace", "https://www.wikipedia.org/"];

    /// <summary>Gives the "Date" header that an address answers with, or none. A test may put its own server here.</summary>
    public static Func<string, Task<string?>> AskForDate { get; set; } = AskWebServer;

    private static readonly HttpClient Client = new() { Timeout = TimeSpan.FromSeconds(RequestTimeoutSeconds) };

    private bool _forceSync,
        _isOffline,
        _hasWebTime;
    private int _pauseEpoch;

    /// <summary>This computer's own server has the device's clock, and proves nothing.</summary>
    private static bool HasTrustedServer => ServerLink.IsUp && !ServerLink.IsOwnServer;

    /// <summary>A friend's computer may have a wrong clock, so it never overrules what the internet has said.</summary>
    private IEnumerable<string> Sources => HasTrustedServer && !_hasWebTime ? TimeSourceUrls.Append(GameServer) : TimeSourceUrls;

    /// <summary>Asks the servers at the next frame.</summary>
    public static void RequestSync()
    {
        if (Instance is { } clock)
            clock._forceSync = true;
    }

    private void HandleLinkOpened() => _forceSync |= HasTrustedServer && !_hasWebTime;

    private IEnumerator<Wait> SyncSteps()
    {
        while (true)
        {
            yield return Wait.For(SyncOnce());
            var due = Time.RealNow + (_verifiedThisSession ? ResyncIntervalSeconds : RetryIntervalSeconds);
            yield return Wait.Until(() => _forceSync || Time.RealNow >= due);
            _forceSync = false;
        }
    }

    private IEnumerator<Wait> SyncOnce()
    {
        foreach (var url in Sources)
        {
            var epoch = _pauseEpoch;
            var answer = url == GameServer ? AskGameServer() : AskForDate(url);
            yield return Wait.For(answer);
            if (epoch != _pauseEpoch)
            {
                // The machine may have slept meanwhile, and the date is as old.
                Info("Синк отброшен: ответ пережил уход в фон");
                _forceSync = true;
                yield break;
            }
            if (answer.IsCompletedSuccessfully && TryReadDate(answer.Result, out var unix))
            {
                Confirm(unix, url);
                yield break;
            }
        }
        if (!_isOffline)
            Info("Синк не удался: ни один источник времени не ответил");
        _isOffline = true;
    }

    private void Confirm(double server, string source)
    {
        var drift = server - ComputeNow();
        var isAbsence = !_verifiedThisSession && _anchorUnix > MinValidUnix && drift > 0;
        _anchorUnix = _lastKnownUnix = server;
        _anchorRealtime = _lastKnownRealtime = Time.SinceStart;
        (_verifiedThisSession, _isOffline) = (true, false);
        _hasWebTime |= source != GameServer;
        _cachedDayIndex = long.MinValue;
        Persist(flush: true);
        if (Math.Abs(drift) > TellingDriftSeconds)
            Log.Warning(
                $"[GameClock] Часы устройства расходятся с сервером на {(long)-drift} c — игровое время выровнено по серверу ({source})."
            );
        else
            Info($"Время подтверждено сервером ({source}): {UnixToDateString((long)server)}, дрейф {(long)drift} c");
        if (isAbsence)
            OnAbsenceFound.Raise(drift);
        OnTimeVerified.Raise();
    }

    private static bool TryReadDate(string? header, out double unix)
    {
        const DateTimeStyles utc = DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal;
        unix = 0;
        if (string.IsNullOrEmpty(header))
            return false;
        if (
            !DateTime.TryParseExact(header, "r", CultureInfo.InvariantCulture, utc, out var date)
            && !DateTime.TryParse(header, CultureInfo.InvariantCulture, utc, out date)
        )
            return false;
        unix = (date - DateTime.UnixEpoch).TotalSeconds;
        return IsValid(unix);
    }

    private static Task<string?> AskGameServer()
    {
        var date = new TaskCompletionSource<string?>();
        ServerLink.AskForTime(time => date.SetResult(time?.ToString("r", CultureInfo.InvariantCulture)));
        return date.Task;
    }

    private static async Task<string?> AskWebServer(string url)
    {
        using var request = new HttpRequestMessage(HttpMethod.Head, url);
        using var answer = await Client.SendAsync(request).ConfigureAwait(false);
        return answer.Headers.TryGetValues("Date", out var dates) ? dates.FirstOrDefault() : null;
    }

    private static Task<string?> NoNetwork(string url) => Task.FromResult<string?>(null);
}
