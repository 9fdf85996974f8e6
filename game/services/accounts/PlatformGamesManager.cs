namespace Quarnby;

/// <summary>The sign-in of a player who has an account, which the menu awaits with more patience than a guest's.</summary>
public sealed class PlatformGamesManager : Manager<PlatformGamesManager>, ISparedByHardReset
{
    private const float WatchdogSeconds = 25;

    private double _manualUntil;

    public bool IsSignInInProgress =>
        !Account.IsOnline && (Time.RealNow < _manualUntil || (!PlayerAccountMode.IsGuest && ServerLink.Status == LinkStatus.Connecting));

    protected override void Created() => Listen(Account.SignInFailed, GiveUp);

    public void ManualSignIn()
    {
        Log.Info("[PlatformGamesManager] Manual sign-in...");
        _manualUntil = Time.RealNow + WatchdogSeconds;
        Account.Retry();
    }

    private void GiveUp(string reason) => _manualUntil = 0;
}
