namespace Quarnby;

[Pending]
public sealed class NotificationManager : Manager<NotificationManager>
{
    private const string RemindersKey = "settings.reminders";

    public static bool RemindersEnabled
    {
        get => Prefs.GetInt(RemindersKey, 1) != 0;
        set => Prefs.SetInt(RemindersKey, value ? 1 : 0);
    }
}
