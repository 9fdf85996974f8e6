namespace Quarnby;

/// <summary>Marks where a passenger of a vehicle's ghost sits.</summary>
[Pending]
public sealed class GhostPassengerSeat : Component
{
    public int slot;
}
