namespace Quarnby;

[Pending]
public sealed class WorkstationSaveData : KeptRecord;
