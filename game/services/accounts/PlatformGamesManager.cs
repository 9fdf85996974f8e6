namespace Quarnby;

[Pending]
public sealed class PlatformGamesManager : Manager<PlatformGamesManager>, ISparedByHardReset;
