namespace Quarnby;

[Pending]
public sealed class GlobalLeaderboardPanelUI : Component
{
    public void Open() { }
}
