namespace Quarnby;

[Pending]
public sealed class MotelZone : Manager<MotelZone>;
