/*
 * Shows the transfer panel over a bed with nine places; Fill must run first, as Open passes on its
 * cargo.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class CargoTransferWindow : WindowSample<CargoTransferPanelUI>
{
    private VehicleCargo? _cargo;

    public override void Fill(Stage stage)
    {
        var bed = Scenes.Active.Add("Bed");
        _cargo = bed.Add<VehicleCargo>(cargo => cargo.barrelSlots = [.. Enumerable.Range(0, 9).Select(_ => new Node("Place", bed))]);
        // Adds one pack per type, in enum order from oil, until one is refused.
        for (var type = ResourceType.Oil; _cargo.TrySpawnPack(type); type++) { }
    }

    public override void Open(Stage stage) => CargoTransferPanelUI.Open(2, "Vera", _cargo);
}
