namespace Quarnby;

[Pending]
public sealed class ItemBuffsSaveData : KeptRecord;
