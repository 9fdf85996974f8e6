namespace Quarnby;

/// <summary>Marks where the driver of a vehicle's ghost sits.</summary>
public sealed class GhostSeat : Component;
