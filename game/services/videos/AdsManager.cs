namespace Quarnby;

[Pending]
public sealed class AdsManager : Manager<AdsManager>, ISparedByHardReset;
