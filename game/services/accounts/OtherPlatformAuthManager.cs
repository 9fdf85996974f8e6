namespace Quarnby;

[Pending]
public sealed class OtherPlatformAuthManager : Manager<OtherPlatformAuthManager>, ISparedByHardReset;
