using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class CanisterWindow : WindowSample<FuelStationPanelUI>
{
    public override void Open(Stage stage) => Panel.OpenForPedestrian();
}
