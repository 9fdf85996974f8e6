/*
 * Ties the reminders to the life of the app: pausing or quitting plans them, starting or returning
 * cancels them. Resume also asks the service which reminder brought the player back and reports
 * each opening once, by a key kept in Prefs. Started registers the channel, resumes, and then
 * starts a coroutine that asks for permission after the tutorial and reports the answer. The
 * planners use the ids and the channel defined here.
 */
using static System.FormattableString;

namespace Quarnby;

/// <summary>Plans all reminders when the player leaves, and takes them back when he returns.</summary>
public sealed partial class NotificationManager : Manager<NotificationManager>
{
    /// <summary>
    /// PushKind takes everything from ID_DEAL_BASE up to just below ID_LOOT_CRATE for a deal, so
    /// other reminders need ids outside 7010 to 7019.
    /// </summary>
    public const int ID_IDLE = 7001,
        ID_D1 = 7002,
        ID_D3 = 7003,
        ID_D7 = 7004,
        ID_DEAL_BASE = 7010,
        ID_LOOT_CRATE = 7020,
        ID_RESEARCH = 7030,
        ID_DAILY_READY = 7040,
        ID_DAILY_STREAK = 7041;

    private const string AndroidChannelId = "quarnby_main";
    private const string PushLastOpenPrefsKey = "Push_LastOpenKey";
    private const string RemindersKey = "settings.reminders";
    private const int PermissionAnswerTimeoutSeconds = 120;

    public INotificationService service = null!;
    public bool enablePush = true;
    public bool enableDebugLogs = true;

    /// <summary>The player's switch in the settings.</summary>
    public static bool RemindersEnabled
    {
        // Reminders are on until the player has stored a choice.
        get => Prefs.GetInt(RemindersKey, 1) != 0;
        set => Prefs.SetInt(RemindersKey, value ? 1 : 0);
    }

    /// <summary>
    /// Either source is enough, and a manager that doesn't exist counts as "not completed".
    /// </summary>
    private static bool IsGuideCompleted =>
        SaveManager.Instance is { CurrentData.ftueCompleted: true } || FtueManager.Instance?.IsFtueCompleted() == true;

    protected override void Created() => Node.KeepAcrossScenes();

    protected override void Started()
    {
        service.RegisterChannel(AndroidChannelId, "Quarnby", Loc.GetOr("notif_channel_desc", "Напоминания Quarnby Revorurar"));
        Resume();
        Run(RequestPermission());
    }

    protected override void AppPaused(bool paused)
    {
        if (paused)
            ScheduleAll();
        else
            Resume();
    }

    protected override void AppQuitting() => ScheduleAll();

    public void CancelAll() => service.CancelAll();

    public static string PushKind(int id) =>
        id switch
        {
            ID_IDLE => "idle",
            ID_D1 => "d1",
            ID_D3 => "d3",
            ID_D7 => "d7",
            >= ID_DEAL_BASE and < ID_LOOT_CRATE => "deal",
            ID_LOOT_CRATE => "loot_crate",
            ID_RESEARCH => "research",
            ID_DAILY_READY => "daily_ready",
            ID_DAILY_STREAK => "daily_streak",
            _ => "other",
        };

    /// <summary>
    /// With the device clock at Unix second 1000 and a delay of 7200 seconds, id 7001 gives
    /// "7001:8200". Invariant formatting keeps the key the same in every language, so a stored one
    /// can be compared.
    /// </summary>
    public static string MakeOpenKey(int id, TimeSpan delay) =>
        Invariant($"{id}:{(long)(Time.DeviceClock() - DateTime.UnixEpoch).TotalSeconds + (long)delay.TotalSeconds}");

    private void Resume()
    {
        CancelAll();
        DailyRewardPushPlanner.NoteAppResumed();
        // Without the catch, a failure here would end Started before it gets to RequestPermission.
        try
        {
            if (service.GetLastOpened() is { } opened)
                ReportPushOpen(opened.Id, opened.OpenKey);
        }
        catch (Exception failure)
        {
            Log.Warning("[NotificationManager] GetLastNotificationIntent: " + failure.Message);
        }
    }

    private void ReportPushOpen(int id, string openKey)
    {
        // GetLastOpened keeps giving the same answer, so each return would be reported anew
        // without the stored key. If the open key is empty, the id alone has to serve.
        var key = openKey.Length > 0 ? openKey : Invariant($"{id}");
        if (key == Prefs.GetText(PushLastOpenPrefsKey))
            return;
        // The key is kept before the tracking call, so if that throws, the same opening isn't
        // reported again on the next return.
        Prefs.Keep(PushLastOpenPrefsKey, key);
        Tell($"Игра открыта по пушу #{id} ({PushKind(id)})");
        DailyLoopAnalytics.TrackPushOpen(PushKind(id));
    }

    /// <summary>Not before the player knows the game.</summary>
    private IEnumerator<Wait> RequestPermission()
    {
        // Permission that is already there is neither asked for nor reported.
        if (service.Permission == NotificationPermission.Allowed)
            yield break;
        // Looks every 5 seconds until the tutorial is done, then leaves the player 3 more before
        // the question.
        while (!IsGuideCompleted)
            yield return Wait.RealSeconds(5);
        yield return Wait.RealSeconds(3);
        service.RequestPermission();
        // If nothing is pending right after the request, there is no answer to wait for, and
        // nothing is reported.
        if (service.Permission != NotificationPermission.RequestPending)
            yield break;
        var deadline = Time.RealNow + PermissionAnswerTimeoutSeconds;
        while (service.Permission == NotificationPermission.RequestPending)
        {
            // After 120 seconds without an answer it gives up and reports nothing, so silence
            // isn't counted as a refusal.
            if (Time.RealNow >= deadline)
            {
                Tell($"Android notification permission: ответа нет за {PermissionAnswerTimeoutSeconds} с — аналитика не отправлена");
                yield break;
            }
            yield return Wait.RealSeconds(0.25f);
        }
        // Once the waiting is over, any state but Allowed is reported as not granted.
        var isGranted = service.Permission == NotificationPermission.Allowed;
        Tell($"Android notification permission granted: {isGranted} ({service.Permission})");
        DailyLoopAnalytics.TrackPushPermission("android", isGranted);
    }

    private void Tell(string line)
    {
        if (enableDebugLogs)
            Log.Info("[NotificationManager] " + line);
    }
}
