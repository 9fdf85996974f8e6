namespace Quarnby;

/// <summary>Lists the drivers that a vehicle can be given to.</summary>
[Pending]
public sealed class DriverPickerPopupUI : Component
{
    public static void ShowPlayerVehicleBlocked() { }

    public void Open(string vehicleId, Action? onAssigned) { }

    public void Close() { }
}
