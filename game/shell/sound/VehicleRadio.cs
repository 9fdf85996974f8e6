namespace Quarnby;

[Pending]
public sealed class VehicleRadio : Component
{
    /// <summary>The settings' switch: whether vehicles have a radio at all. It is kept on this device.</summary>
    public static bool EnabledSetting
    {
        get => false;
        set { }
    }

    /// <summary>The player sits inside.</summary>
    public void TurnOn() { }

    /// <summary>It goes on playing, muffled, for whoever stands around.</summary>
    public void SetOutside() { }
}
