namespace Quarnby;

[Pending]
public sealed class BuildingSlot : Component;
