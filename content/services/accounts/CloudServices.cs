namespace Quarnby.Content;

/// <summary>The one object of all that talks to the database and the boards. The first menu makes it, and it stays to the end.</summary>
internal static class CloudServices
{
    public static void AddTo(Scene scene)
    {
        if (CloudAuthManager.Instance is not null)
            return;
        var services = scene.Add("CloudServices");
        services.Add<CloudAuthManager>();
        services.Add<PlatformGamesManager>();
        services.Add<OtherPlatformAuthManager>();
        services.Add<CloudSaveManager>();
        services.Add<GuestAccountLinker>();
        services.Add<GameServicesManager>();
        services.Add<DeviceBackup>();
        services.Add<ChatManager>();
        services.Add<BugReportManager>();
    }
}
