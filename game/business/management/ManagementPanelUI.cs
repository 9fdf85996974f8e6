namespace Quarnby;

[Pending]
public sealed class ManagementPanelUI : Component
{
    public static ManagementPanelUI? Instance => null;

    public void Toggle() { }

    public void Open() { }

    public void OpenToStaffTab() { }
}
