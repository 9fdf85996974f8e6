namespace Quarnby;

[Pending]
public sealed class VipManager : Manager<VipManager>, ISparedByHardReset;
