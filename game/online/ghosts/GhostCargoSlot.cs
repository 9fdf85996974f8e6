namespace Quarnby;

/// <summary>Marks where one pack stands on the ghost of a vehicle or trailer.</summary>
public sealed class GhostCargoSlot : Component;
