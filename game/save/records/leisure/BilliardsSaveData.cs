namespace Quarnby;

[Pending]
public sealed class BilliardsSaveData : KeptRecord;
