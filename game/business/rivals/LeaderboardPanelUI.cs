namespace Quarnby;

[Pending]
public sealed class LeaderboardPanelUI : Component
{
    public void Open() { }
}
