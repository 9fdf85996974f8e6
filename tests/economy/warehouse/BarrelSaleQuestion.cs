using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class BarrelSaleQuestion : WindowSample<SellPopupUI>
{
    public override void Open(Stage stage) => Panel.OpenAll(18_000, static () => { });
}
