namespace Quarnby;

[Pending]
public sealed class FtueHintsSaveData : KeptRecord;
