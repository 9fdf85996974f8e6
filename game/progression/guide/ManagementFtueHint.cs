namespace Quarnby;

/// <summary>Points at the control of the management window that the guide wants pressed.</summary>
[Pending]
public sealed class ManagementFtueHint : Component
{
    public static bool TryGetGuideTab(out ManagementPanelUI.Tab tab)
    {
        tab = default;
        return false;
    }
}
