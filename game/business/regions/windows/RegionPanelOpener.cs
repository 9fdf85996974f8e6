namespace Quarnby;

public static class RegionPanelOpener
{
    /// <summary>False when the scene has no such window.</summary>
    public static bool TryOpen()
    {
        RegionPanelUI.Instance?.Open();
        return RegionPanelUI.Instance is not null;
    }
}
