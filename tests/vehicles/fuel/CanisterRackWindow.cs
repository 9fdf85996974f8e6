using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class CanisterRackWindow : WindowSample<GasStationPanelUI>
{
    public override void Open(Stage stage) => Panel.Open(PlayerInteraction.Local);
}
