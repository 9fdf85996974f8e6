namespace Quarnby;

[Pending]
public sealed class PlayerLifetimeStatsSaveData : KeptRecord;
