namespace Quarnby;

[Pending]
public sealed class OfficeSaveData : KeptRecord;
