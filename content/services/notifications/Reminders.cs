namespace Quarnby.Content;

internal static class Reminders
{
    [JoinsGame]
    public static void AddTo(Scene scene)
    {
        if (NotificationManager.Instance is not null)
            return;
        var service = scene.Add("NotificationManager").Add<WindowNotifications>();
        service.Add<NotificationManager>(manager => manager.service = service);
    }
}
