using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class SiteWindow : WindowSample<DrillingSitePanelUI>
{
    public override void Open(Stage stage) => Panel.Open(DrillingSiteController.All.Single(static s => s.SiteId == "site_02"));
}
