using System.Globalization;

namespace Quarnby;

/// <summary>
/// The real time by which the game's rules go: daily limits, timers, offline income. It comes from servers and runs on
/// with the time since start-up, so that setting the device's clock gains the player nothing. Until a server has answered,
/// the device's clock counts within bounds that are remembered from run to run.
/// </summary>
public sealed partial class GameClock : Manager<GameClock>, ISparedByHardReset
{
    /// <summary>How far an unconfirmed time may run ahead of the last confirmed one.</summary>
    public const double OfflineGraceSeconds = 26 * 3600;

    private const double MinValidUnix = 1735689600; // 2025-01-01
    private const double MaxValidUnix = 4102444800; // 2100-01-01
    private const string PrefLastKnown = "gameclock.lastKnownUnix";
    private const string PrefAnchor = "gameclock.anchorUnix";
    private const float PersistIntervalSeconds = 30;

    public static bool EnableDebugLogs { get; set; } = true;

    /// <summary>A server has confirmed the time, at first or once more: look at everything that hangs on the day.</summary>
    public static Signal OnTimeVerified { get; } = new();

    /// <summary>
    /// For an unconfirmed clock that was held up, absences were no time at all, or too short. So many seconds of them count only now; those
    /// that were played were counted all along.
    /// </summary>
    public static Signal<double> OnAbsenceFound { get; } = new();

    // The last time that a server confirmed, and the latest that was handed out, each with the time since start-up then.
    private double _anchorUnix = -1,
        _anchorRealtime;
    private double _lastKnownUnix,
        _lastKnownRealtime;
    private long _lastSeenAtLaunch = -1;
    private bool _verifiedThisSession;
    private float _persistTimer;
    private bool _prefsDirty;
    private long _cachedDayIndex = long.MinValue;
    private string _cachedDayString = "";

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics()
    {
        AskForDate = GameLoop.IsSteppedByHand ? NoNetwork : AskWebServer;
    }

    [AtStart(StartStage.BeforeFirstScene)]
    private static void Bootstrap()
    {
        if (Instance is null)
            Scenes.Kept.Add("GameClock").Add<GameClock>();
    }

    /// <summary>Unix seconds, UTC. Other threads get the device's clock.</summary>
    public static long UtcNowUnix => (long)(MainThread.IsCurrent && Instance is { } clock ? clock.ComputeNow() : DeviceUnix);
    public static DateTime UtcNow => DateTime.UnixEpoch.AddSeconds(UtcNowUnix);

    /// <summary>"2026-12-26", by the trusted time.</summary>
    public static string TodayUtc => Instance?.DayOf(UtcNowUnix) ?? UnixToDateString(UtcNowUnix);

    /// <summary>A server has confirmed the time since the game was started.</summary>
    public static bool IsVerified => Instance?._verifiedThisSession ?? false;

    /// <summary>
    /// When the game last ran, if only its menu, or when a scene was last left; −1 when that isn't known. How long the world was left
    /// is for <see cref="SaveManager.SecondsAway"/> to say.
    /// </summary>
    public static long LastSeenUnixAtLaunch => Instance?._lastSeenAtLaunch ?? -1;

    /// <summary>How far the device's clock is ahead.</summary>
    public static long DeviceDriftSeconds => Instance is { } clock ? (long)(DeviceUnix - clock.ComputeNow()) : 0;

    private static double DeviceUnix => (Time.UtcNow - DateTime.UnixEpoch).TotalSeconds;

    protected override void Created()
    {
        Node.KeepAcrossScenes();
        var device = DeviceUnix;
        _anchorRealtime = _lastKnownRealtime = Time.SinceStart;
        _anchorUnix = Stored(PrefAnchor) ?? -1;
        _lastSeenAtLaunch = (long)(Stored(PrefLastKnown) ?? -1);
        _lastKnownUnix = _lastSeenAtLaunch > 0 ? _lastSeenAtLaunch : device;
        Info(
            $"Старт: anchor={(_anchorUnix > 0 ? UnixToDateString((long)_anchorUnix) : "нет")}, lastKnown={UnixToDateString((long)_lastKnownUnix)}, device={UnixToDateString((long)device)}"
        );
        Listen(ServerLink.Opened, HandleLinkOpened);
        Run(SyncSteps());
    }

    protected override void Frame()
    {
        _persistTimer += Time.RealDelta;
        if (_persistTimer < PersistIntervalSeconds)
            return;
        _persistTimer = 0;
        Remember(flush: false);
    }

    protected override void AppPaused(bool paused)
    {
        if (paused)
        {
            _pauseEpoch++;
            Remember(flush: true);
            return;
        }
        _forceSync = true;
    }

    protected override void AppQuitting() => Remember(flush: true);

    protected override void Destroyed() => Persist(flush: true);

    /// <summary>The player leaves a scene: an absence counts from now.</summary>
    public static void NoteSessionBoundary()
    {
        if (Instance is not { } clock)
            return;
        clock._lastSeenAtLaunch = (long)clock.ComputeNow();
        clock.Persist(flush: false);
    }

    /// <summary>Compares days as "yyyy-MM-dd"; no day at all lies before every other.</summary>
    public static bool IsIsoDateAfter(string? a, string? b) =>
        !string.IsNullOrEmpty(a) && (string.IsNullOrEmpty(b) || string.CompareOrdinal(a, b) > 0);

    public static string UnixToDateString(long unix) =>
        DateTime.UnixEpoch.AddSeconds(unix).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    private double ComputeNow()
    {
        var realtime = Time.SinceStart;
        var now = _verifiedThisSession ? _anchorUnix + (realtime - _anchorRealtime) : BoundedDeviceTime(realtime);
        if (now > _lastKnownUnix)
        {
            (_lastKnownUnix, _lastKnownRealtime) = (now, realtime);
            _prefsDirty = true;
        }
        return now;
    }

    private double BoundedDeviceTime(double realtime)
    {
        var device = DeviceUnix;
        var floor = _lastKnownUnix + (realtime - _lastKnownRealtime);
        var ceiling = (_anchorUnix > MinValidUnix ? _anchorUnix : device) + OfflineGraceSeconds + (realtime - _anchorRealtime);
        return Math.Clamp(device, floor, Math.Max(floor, ceiling));
    }

    private string DayOf(long unix)
    {
        if (unix / 86400 == _cachedDayIndex)
            return _cachedDayString;
        _cachedDayIndex = unix / 86400;
        return _cachedDayString = UnixToDateString(unix);
    }

    private void Remember(bool flush)
    {
        ComputeNow();
        Persist(flush);
    }

    private void Persist(bool flush)
    {
        if (!_prefsDirty && !flush)
            return;
        _prefsDirty = false;
        Store(PrefLastKnown, _lastKnownUnix);
        if (_anchorUnix > MinValidUnix)
            Store(PrefAnchor, _anchorUnix);
        if (flush)
            Prefs.Flush();
    }

    private static void Store(string key, double unix) => Prefs.SetText(key, ((long)unix).ToString(CultureInfo.InvariantCulture));

    private static double? Stored(string key) =>
        long.TryParse(Prefs.GetText(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var unix) && IsValid(unix) ? unix : null;

    private static bool IsValid(double unix) => unix is >= MinValidUnix and <= MaxValidUnix;

    private static void Info(string text)
    {
        if (EnableDebugLogs)
            Log.Info($"[GameClock] {text}");
    }
}
