using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class RegionWindow : WindowSample<RegionPanelUI>
{
    public override bool ListsFit => true;

    public override void Fill(Stage stage) => RegionInboxWindow.CompleteCycle();

    public override void Open(Stage stage) => Panel.Open();
}
