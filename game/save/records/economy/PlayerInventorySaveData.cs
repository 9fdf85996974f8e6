namespace Quarnby;

[Pending]
public sealed class PlayerInventorySaveData : KeptRecord;
