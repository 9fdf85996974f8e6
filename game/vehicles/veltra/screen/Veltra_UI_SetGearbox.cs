namespace Quarnby;

/// <summary>Automatic, automatic with a selector, or manual.</summary>
public sealed class Veltra_UI_SetGearbox : Veltra_UI_Dropdown
{
    private static readonly TransmissionType[] Order =
    [
        TransmissionType.Automatic,
        TransmissionType.Automatic_DNRP,
        TransmissionType.Manual,
    ];

    protected override int Current => Math.Max(0, Array.IndexOf(Order, PlayerVehicle?.Gearbox?.transmissionType ?? Order[0]));

    protected override void Activated()
    {
        base.Activated();
        WhileActive.Listen(Veltra_Events.OnVehicleChanged, Refresh);
    }

    protected override void Choose(int index)
    {
        if (PlayerVehicle is { } car && index >= 0 && index < Order.Length)
            Veltra.SetAutomaticGear(car, Order[index]);
    }
}
