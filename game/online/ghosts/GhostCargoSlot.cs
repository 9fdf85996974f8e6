namespace Quarnby;

/// <summary>Marks where one pack stands on the ghost of a vehicle or trailer.</summary>
[Pending]
public sealed class GhostCargoSlot : Component;
