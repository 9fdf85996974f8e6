/*
 * Opens the rewards window if it has an instance, and otherwise looks for an inactive one to
 * explain the failure.
 */
namespace Quarnby;

public static class RegionInboxOpener
{
    private static bool s_inactiveWarned;

    /// <summary>
    /// Clears the flag at each start, in case static state outlives a run.
    /// </summary>
    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_inactiveWarned = false;

    /// <summary>False when the scene has no such window.</summary>
    public static bool TryOpen()
    {
        if (RegionRewardsInboxPanelUI.Instance is { } inbox)
        {
            inbox.Open();
            return true;
        }
        // The flag is tested first, so the search stops once the error has been logged.
        if (!s_inactiveWarned && Scenes.Find<RegionRewardsInboxPanelUI>(evenInactive: true) is { Node.IsActiveInTree: false } asleep)
        {
            s_inactiveWarned = true;
            Log.Error($"[RegionInbox] '{asleep.Node.Name}' was never created. Its own node must stay active; hide only panelRoot.", asleep);
        }
        return false;
    }
}
