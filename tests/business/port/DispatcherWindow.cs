/*
 * Samples the dispatcher panel on a busy day: trade first, then a medicine order for 30, and the
 * panel opens last upon both.
 */
using Quarnby.Staging;
using static Quarnby.Tests.PortScenes;

namespace Quarnby.Tests;

public sealed class DispatcherWindow : WindowSample<PortDispatcherPanelUI>
{
    /// <summary>The six imports do; the exports scroll.</summary>
    public override bool ListsFit => true;

    public override void Open(Stage stage)
    {
        Trade.LoadFromSave(BusyDay(hasSecondSlot: true));
        CityOrders("medicine", 30);
        Panel.Open();
    }
}
