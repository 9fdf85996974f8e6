namespace Quarnby;

[Pending]
public sealed class BugReportPanelUI : Component
{
    public void Open() { }
}
