/*
 * Keeps the log's tail from the start and decides whether reports are taken. Created begins
 * collecting lines; Started subscribes to the switch in the database once the player is signed in.
 * The switch sets _configEnabled, which IsAvailable joins with the sign-in and which is checked
 * again before sending.
 */
namespace Quarnby;

/// <summary>Sends what a player has to report to the server, with the end of the log, where he stood and what he saw.</summary>
public sealed partial class BugReportManager : Manager<BugReportManager>
{
    public enum Category
    {
        Crash = 0,
        Bug = 1,
        Stuck = 2,
        Balance = 3,
        Idea = 4,
    }

    /// <summary>
    /// Must match the enum, whose values run from 0 without gaps, because the form and the stored
    /// record clamp to it.
    /// </summary>
    public const int CategoryCount = 5;

    private const string SwitchPath = "bugreport/config/enabled";

    public int logRingSize = 200;
    public bool enableDebugLogs = true;

    private RecentLog _recentLog = null!;
    private IDisposable? _configRef;
    /// <summary>
    /// On until the switch says otherwise, so reports don't depend on its answer having arrived.
    /// </summary>
    private bool _configEnabled = true;

    public static bool IsCompiledIn => true;

    /// <summary>The player is signed in, and the server's operator hasn't switched reports off.</summary>
    public bool IsAvailable => _configEnabled && CloudAuthManager.Instance is { IsSignedIn: true };

    public static string MyUid => CloudAuthManager.Instance?.CloudUserId ?? "";

    protected override void Created()
    {
        Node.KeepAcrossScenes();
        _recentLog = new(logRingSize);
        Listen(Log.Written, _recentLog.HandleLogMessage);
    }

    protected override void Started()
    {
        if (CloudAuthManager.Instance is not { } auth)
        {
            Log.Warning("[BugReport] CloudAuthManager не найден в сцене — репорты не активируются.", this);
            return;
        }
        // The sign-in may come before or after this point, so both the event and the present state
        // are looked at.
        Listen(auth.OnCloudSignedIn, AttachConfigListener);
        if (auth.IsSignedIn)
            AttachConfigListener(auth.CloudUserId);
        else
            Note("Жду входа на сервер");
    }

    protected override void Destroyed()
    {
        _configRef?.Dispose();
        ReleaseScreenshot();
    }

    /// <summary>
    /// A repeated sign-in finds _configRef set and adds no second listener.
    /// </summary>
    private void AttachConfigListener(string uid) =>
        _configRef ??= Database.Listen(
            SwitchPath,
            OnConfigChanged,
            static refusal => Log.Warning("[BugReport] Не удалось подписаться на конфиг: " + refusal.Reason)
        );

    private void OnConfigChanged(StoredValue stored)
    {
        // A missing value means on. A stored one must parse as true: "false" turns reports off,
        // and so does "1", which bool.TryParse rejects.
        var isOn = !stored.Exists || (bool.TryParse(stored.Value?.ToString(), out var said) && said);
        if (isOn == _configEnabled)
            return;
        _configEnabled = isOn;
        Note("Рубильник: " + (isOn ? "ВКЛ" : "ВЫКЛ"));
    }

    private void Note(string line)
    {
        if (enableDebugLogs)
            Log.Info("[BugReport] " + line, this);
    }
}
