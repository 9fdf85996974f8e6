namespace Quarnby;

[Pending]
public sealed class PlatformGamesManager : Manager<PlatformGamesManager>, ISparedByHardReset
{
    public bool IsSignInInProgress => false;

    public void ManualSignIn() { }
}
