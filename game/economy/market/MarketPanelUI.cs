namespace Quarnby;

[Pending]
public sealed class MarketPanelUI : Component
{
    public static MarketPanelUI? Instance => null;

    public void Open() { }
}
