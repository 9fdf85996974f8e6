/*
 * Fetches the live document and hands it to LiveOps, with retries, a timeout and reports to log
 * and analytics. Frame decides twice a second whether to start a read; the answer comes back
 * through Take or TakeRefusal, and failed tries go through Fail, which sets the next time.
 * _wantFetch, _inFlight, _denied and _attempts together hold the state that Frame tests and
 * Describe shows. BeginSession resets part of it after a long pause or a change of server.
 */
using Quarnby.Wire;
using static System.FormattableString;

namespace Quarnby;

/// <summary>
/// Reads the live values from the server: once after the start, and again after half an hour in the background or on another server.
/// Until it has, the cached or the built-in values hold.
/// </summary>
public sealed class LiveOpsRunner : Manager<LiveOpsRunner>, ISparedByHardReset
{
    private const float TickSeconds = 0.5f;
    private const float RequestTimeoutSeconds = 20;
    private const float ResumeRefetchSeconds = 1800;
    private const float ManualRequestCooldownSeconds = 60;
    private const int MaxAttemptsPerSession = 6;
    /// <summary>
    /// The wait after the first failed attempt, the second and so on. Five suffice for six
    /// attempts, as none follows the sixth.
    /// </summary>
    private static readonly float[] RetryDelaysSeconds = [15, 30, 60, 120, 300];

    private string _server = ServerLink.Choice;
    private float _tick;
    private bool _wantFetch = true;
    private bool _inFlight;
    /// <summary>
    /// Lifted by a change of server; a long pause or a manual request leaves it.
    /// </summary>
    private bool _denied;
    /// <summary>
    /// Not reset by a new session, so timeouts and errors reach analytics once in the runner's
    /// life.
    /// </summary>
    private bool _failReported;
    private bool _unavailableReported;
    private int _attempts;
    private double _requestStartedAt;
    private double _nextAttemptAt;
    /// <summary>
    /// Far enough back that a first request passes the cooldown even when the clock stands at 0.
    /// </summary>
    private double _lastManualRequestAt = -1000;
    private DateTime? _pausedAt;
    private string _lastOutcome = "";

    // Reads are numbered, for an answer may come after its read was given up.
    private int _gen;
    /// <summary>
    /// The newest read whose answer was taken; answers to older ones are dropped.
    /// </summary>
    private int _appliedGen;

    /// <summary>
    /// The order matters: a finished read is named before a denial or spent attempts, which no
    /// longer count then.
    /// </summary>
    private string ReadState =>
        _inFlight ? "запрос идёт"
        : !_wantFetch ? "в этой сессии прочитан"
        : _denied ? "нет доступа (правила)"
        : _attempts >= MaxAttemptsPerSession ? "попытки исчерпаны"
        : "ждёт попытки";

    /// <summary>
    /// The cache is loaded before the runner exists, so readers have values without waiting for the
    /// server.
    /// </summary>
    [AtStart(StartStage.BeforeFirstScene)]
    private static void Bootstrap()
    {
        LiveOps.EnsureLoaded();
        Scenes.Kept.Add("[LiveOps]").Add<LiveOpsRunner>();
    }

    /// <summary>Heeded once a minute. It brings no further attempts.</summary>
    public static void RequestFetch()
    {
        // Sets the wish alone. A denial, the retry delay and a running read still hold it back in
        // Frame.
        if (Instance is { } runner && Time.RealNow - runner._lastManualRequestAt >= ManualRequestCooldownSeconds)
            (runner._lastManualRequestAt, runner._wantFetch) = (Time.RealNow, true);
    }

    public static string DescribeFetchState() => Instance?.Describe() ?? "не запущена";

    /// <summary>
    /// Reports the cached or built-in version; Report does so again once the server has answered.
    /// </summary>
    protected override void Started() => LiveOps.ReportVersionProperty();

    protected override void Frame()
    {
        _tick += Time.RealDelta;
        if (_tick < TickSeconds)
            return;
        _tick = 0;
        // Comes before the timeout test, so a read left behind by a change of server is not
        // counted as failed.
        FollowServer();
        WarnOnceIfUnavailable();
        // The read is given up but not cancelled; Take may still accept its late answer.
        if (_inFlight && Time.RealNow - _requestStartedAt > RequestTimeoutSeconds)
            Fail("timeout", $"нет ответа за {RequestTimeoutSeconds} с");
        if (_wantFetch && !_inFlight && !_denied && _attempts < MaxAttemptsPerSession && Time.RealNow >= _nextAttemptAt && ServerLink.IsUp)
            StartRead();
    }

    protected override void AppPaused(bool paused)
    {
        // Without an earlier pause the difference is null and the comparison false. The old time
        // must be read before the line below overwrites it.
        if (!paused && (Time.UtcNow - _pausedAt)?.TotalSeconds >= ResumeRefetchSeconds)
            BeginSession();
        _pausedAt = paused ? Time.UtcNow : null;
    }

    /// <summary>
    /// Access belongs to a server, so the denial goes with the old one.
    /// </summary>
    private void FollowServer()
    {
        if (_server == ServerLink.Choice)
            return;
        (_server, _denied) = (ServerLink.Choice, false);
        BeginSession();
    }

    /// <summary>
    /// Silent while the link is connecting, up or has no server chosen, and once nothing more is
    /// wanted.
    /// </summary>
    private void WarnOnceIfUnavailable()
    {
        if (_unavailableReported || !_wantFetch || ServerLink.Status is LinkStatus.NoServer or LinkStatus.Connecting or LinkStatus.Up)
            return;
        _unavailableReported = true;
        Log.Warning($"[LiveOps] База недоступна ({ServerLink.Status}) — работаю на кэше/фолбэках");
    }

    /// <summary>
    /// Gives six fresh attempts without delay. Clearing _inFlight keeps a read that hung in the
    /// background from blocking the next one.
    /// </summary>
    private void BeginSession()
    {
        (_wantFetch, _inFlight) = (true, false);
        (_attempts, _nextAttemptAt) = (0, 0);
    }

    private void StartRead()
    {
        // Number and path are captured with the read, so the answer is matched to what was asked
        // and not to the state at its arrival.
        var (gen, path) = (++_gen, LiveOps.ActivePath);
        (_inFlight, _requestStartedAt) = (true, Time.RealNow);
        // Counted at the start, so a read without any answer uses up an attempt as well.
        _attempts++;
        Database.Read(path).Then(document => Take(gen, path, document), refusal => TakeRefusal(gen, path, refusal));
    }

    private void Take(int gen, string path, StoredValue document)
    {
        // A late answer to read 1 must not mark read 2 as finished.
        if (gen == _gen)
            _inFlight = false;
        // If read 2 was applied, a late answer to read 1 is dropped. If read 2 still runs, read 1
        // is applied and read 2 may replace it.
        if (gen < _appliedGen)
            return;
        _appliedGen = gen;
        var parsed = new LiveOpsParser(document);
        var result = LiveOps.ApplyFromServer(path, parsed.Version, parsed.Entries, parsed.Note);
        // An answer for another path changes nothing and leaves the wish standing.
        if (result.Ignored)
            return;
        (_wantFetch, _lastOutcome) = (false, Invariant($"сервер, {Time.UtcNow:HH:mm:ss} UTC"));
        Report(path, result, parsed.Note);
    }

    private void TakeRefusal(int gen, string path, Refusal refusal)
    {
        // A read that timed out has already been counted by Fail; its late refusal must not push
        // the next attempt back again.
        if (gen != _gen || !_inFlight)
            return;
        // Other refusals are retried. A denial ends the reads until the server changes, so it
        // skips Fail and its delays.
        if (refusal.Code != Refusal.Denied)
        {
            Fail("error", refusal.Reason);
            return;
        }
        (_inFlight, _denied, _lastOutcome) = (false, true, "нет доступа (правила)");
        Log.Warning($"[LiveOps] Нет доступа к {path}: правила базы для него не опубликованы — до следующего запуска кэш/фолбэки");
        TrackFailure("denied");
    }

    private void Fail(string reason, string detail)
    {
        _inFlight = false;
        // A late answer may have fulfilled the wish while a newer read was running; the failure of
        // that read is then of no interest.
        if (!_wantFetch)
            return;
        // Attempt 1 waits 15 seconds and attempt 3 waits 60. Attempt 6 would point past the end
        // and is held at the last entry.
        _nextAttemptAt = Time.RealNow + RetryDelaysSeconds[Math.Clamp(_attempts - 1, 0, RetryDelaysSeconds.Length - 1)];
        _lastOutcome = $"{reason}: {detail}";
        if (_attempts >= MaxAttemptsPerSession)
            Log.Warning(
                $"[LiveOps] Конфиг {LiveOps.ActivePath} не получен за {MaxAttemptsPerSession} попыток ({_lastOutcome}) — до следующей сессии кэш/фолбэки"
            );
        if (!_failReported)
            TrackFailure(reason);
        _failReported = true;
    }

    private void TrackFailure(string reason) =>
        AnalyticsManager.Track("liveops_fetch_fail", AnalyticsParam.Of("reason", reason), AnalyticsParam.Of("attempt", _attempts));

    /// <summary>
    /// Must run after ApplyFromServer, since the groups and the version property are read from the
    /// current document.
    /// </summary>
    private static void Report(string path, LiveOps.ApplyResult result, string note)
    {
        var hash = LiveOps.HashHex(result.Hash);
        Log.Info(
            $"[LiveOps] Конфиг {path}: v{result.Version}{(result.ContentChanged ? $" (было v{result.PrevVersion})" : " (без изменений)")}"
                + $", записей {result.Entries}, действует ключей {result.Keys}, хэш {hash}, группы: {LiveOps.DescribeGroups()}"
                + (result.ValuesChanged ? " — значения обновлены" : "")
        );
        if (note.Length > 0)
            Log.Warning($"[LiveOps] Пропущены записи конфига {path}: {note}");
        LiveOps.ReportVersionProperty();
        // Compared with the document before it, cached ones included, so rereading the same one
        // after a restart sends no event. A change in a foreign group counts here though no value
        // changed.
        if (result.ContentChanged)
            AnalyticsManager.Track(
                "liveops_applied",
                AnalyticsParam.Of("config_v", result.Version),
                AnalyticsParam.Of("prev_config_v", result.PrevVersion),
                AnalyticsParam.Of("config_hash", hash)
            );
    }

    /// <summary>
    /// The link, the state of the read and the last outcome are told apart, since a link that is up
    /// may still go with a denied or exhausted read.
    /// </summary>
    private string Describe()
    {
        var link = ServerLink.Status switch
        {
            LinkStatus.Up => "база готова",
            LinkStatus.Connecting => "база проверяется",
            var status => $"база недоступна ({status})",
        };
        var last = _lastOutcome.Length > 0 ? $" · последнее: {_lastOutcome}" : "";
        return $"{link} · {ReadState} · попыток {_attempts}/{MaxAttemptsPerSession}{last}";
    }
}
