/*
 * Samples the lab window in mid-work: with the permit bought, a loaded save leaves 25 minutes on
 * the active unlock and one recipe queued, before the panel opens at another node.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class BusyResearchWindow : WindowSample<ResearchLabPanelUI>
{
    public override void Open(Stage stage)
    {
        SystemUnlockManager.Instance!.NotifyPermitBought(SystemUnlockManager.ResearchPermit);
        Lab.Manager.LoadFromSave(
            new()
            {
                activeUnlockId = ResearchTree.AsphaltPlant,
                endUnix = GameClock.UtcNowUnix + 1500,
                queueIds = ["rcp_concrete_block"],
            }
        );
        Panel.OpenAt(ResearchTree.Petrochem);
        Panel.treeView.Fit();
    }
}
