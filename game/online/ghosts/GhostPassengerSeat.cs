namespace Quarnby;

/// <summary>Marks where a passenger of a vehicle's ghost sits.</summary>
public sealed class GhostPassengerSeat : Component
{
    public int slot;
}
