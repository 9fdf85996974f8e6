namespace Quarnby.Content;

/// <summary>Drives by the controls on the screen as long as the player touches it, and by keys as soon as one is pressed.</summary>
internal sealed class FollowsTouch : Component
{
    protected override void Activated()
    {
        WhileActive.Listen(Input.DeviceChanged, Follow);
        Follow(Input.Device);
    }

    private static void Follow(InputDevice device)
    {
        if (Veltra_RuntimeSettings.VeltraSettingsInstance is { } settings)
            settings.mobileControllerEnabled = device == InputDevice.Touch;
    }
}
