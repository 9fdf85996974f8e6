using Quarnby.Staging;
using static Quarnby.Tests.PortScenes;

namespace Quarnby.Tests;

/// <summary>No ship anywhere, and the city waits for what is made here.</summary>
public sealed class QuietDispatcherWindow : WindowSample<PortDispatcherPanelUI>
{
    /// <summary>The six imports do; the exports scroll.</summary>
    public override bool ListsFit => true;

    public override void Open(Stage stage)
    {
        Trade.LoadFromSave(new() { exportTrips = 3 });
        CityOrders("furniture_set", 3, crates: 2);
        Panel.Open();
    }
}
