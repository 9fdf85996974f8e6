namespace Quarnby;

/// <summary>Where the player buys and runs a fuel station of their own.</summary>
[Pending]
public sealed class GasStationBusinessPanelUI : Component
{
    public static GasStationBusinessPanelUI? Instance => null;

    public void Open() { }
}
