namespace Quarnby;

[Pending]
public sealed class DailyRewardPanelUI : Component
{
    public void Open() { }
}
