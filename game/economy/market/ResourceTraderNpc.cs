namespace Quarnby;

[Pending]
public sealed class ResourceTraderNpc : Component;
