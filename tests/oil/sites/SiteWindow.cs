using Quarnby.Staging;

namespace Quarnby.Tests;

public abstract class SiteWindow(DrillingSiteState state) : WindowSample<DrillingSitePanelUI>
{
    public override void Open(Stage stage)
    {
        var site = DrillingSiteController.All.Single(static s => s.SiteId == "site_02");
        site.LoadFromSave(
            new()
            {
                siteId = site.SiteId,
                state = (int)state,
                scoutedOilPotential = 1.5f,
                isProcessing = state == DrillingSiteState.Building,
            }
        );
        Panel.Open(site);
    }

    public sealed class EmptySite() : SiteWindow(DrillingSiteState.Empty);

    public sealed class ScoutedSite() : SiteWindow(DrillingSiteState.Scouted);

    public sealed class OwnedSite() : SiteWindow(DrillingSiteState.LandOwned);

    public sealed class BuildingSite() : SiteWindow(DrillingSiteState.Building);
}
