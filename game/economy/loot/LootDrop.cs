namespace Quarnby;

[Pending]
public sealed class LootDrop;
