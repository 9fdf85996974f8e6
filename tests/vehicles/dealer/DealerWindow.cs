using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class DealerWindow : WindowSample<CarDealershipPanelUI>
{
    public override void Open(Stage stage)
    {
        Scenes.Find<CarDealershipTerminal>()!.Open(onClosed: null);
        stage.RunUntil(static () => !Panel.window.IsFading);
        stage.Tap("Vehicle_bus_02");
    }
}
