namespace Quarnby;

[Pending]
public sealed class FurnitureGrid : Component;
