using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class VipOfferWindow : WindowSample<VipPanelUI>
{
    public override void Open(Stage stage) => Panel.Open();
}
