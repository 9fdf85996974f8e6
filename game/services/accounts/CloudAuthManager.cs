namespace Quarnby;

[Pending]
public sealed class CloudAuthManager : Manager<CloudAuthManager>, ISparedByHardReset;
