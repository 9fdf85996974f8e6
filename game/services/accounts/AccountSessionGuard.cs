using System.Text.Json.Nodes;

namespace Quarnby;

/// <summary>
/// Lets an account play on one computer at a time: the one that signed in last, or last came to the menu after losing its turn. A mere
/// reconnection takes nothing, and without a link the game plays on.
/// </summary>
public sealed class AccountSessionGuard : Manager<AccountSessionGuard>, ISparedByHardReset
{
    private const string Holder = "i";
    private const float RetrySeconds = 5;

    private enum Turn
    {
        Wanted,
        Asked,
        Held,
        Lost,
    }

    private Turn _turn;
    private string _user = "";
    private double _askAt;
    private IDisposable? _listener;

    /// <summary>Another computer plays on; saving here would fork the game.</summary>
    public static bool BlocksSaves => Instance?._turn == Turn.Lost;

    /// <summary>The server takes this computer's saves, as far as it has said.</summary>
    public static bool HoldsLock => Instance?._turn == Turn.Held;

    private string Path => $"sessions/{_user}";

    [AtStart(StartStage.BeforeFirstScene)]
    private static void Bootstrap() => Scenes.Kept.Add("[AccountSessionGuard]").Add<AccountSessionGuard>();

    /// <summary>Leaves the world, saving it if that is allowed, for a menu that begins with the cloud's save.</summary>
    public static void LeaveForMenu()
    {
        if (Scenes.Find<SceneLoader>() is { } loader)
            loader.HardResetAndLoad(SceneTransition.FallbackTargetScene);
        else
            SceneTransition.Load(SceneTransition.FallbackTargetScene);
    }

    protected override void Created()
    {
        Listen(Account.Changed, FollowUser);
        Listen(Scenes.Loaded, TakeBackInMenu);
    }

    protected override void Frame() => AskIfWanted();

    protected override void Destroyed() => _listener?.Dispose();

    private void FollowUser()
    {
        if (_user == Account.UserId)
            return;
        _user = Account.UserId;
        Want();
    }

    private void TakeBackInMenu(Scene scene)
    {
        if (_turn == Turn.Lost && scene.Name == SceneTransition.FallbackTargetScene)
            Want();
    }

    // At once, so that the request goes before the download: what is read after it, nobody else can change.
    private void Want()
    {
        _listener?.Dispose();
        (_turn, _askAt) = (Turn.Wanted, 0);
        AskIfWanted();
    }

    private void AskIfWanted()
    {
        if (_turn == Turn.Wanted && Account.IsOnline && Time.RealNow >= _askAt)
            AskFor(_user);
    }

    private void AskFor(string user)
    {
        (_turn, _askAt) = (Turn.Asked, Time.RealNow + RetrySeconds);
        Database
            .Set(Path, new JsonObject { ["ts"] = Database.ServerTime })
            .Then(() => Settle(user, Turn.Held), _ => Settle(user, Turn.Wanted));
    }

    private void Settle(string user, Turn turn)
    {
        if (user != _user)
            return;
        _turn = turn;
        if (turn == Turn.Held)
            _listener = Database.Listen(Path, Follow);
    }

    private void Follow(StoredValue playLock)
    {
        if (!playLock.Exists)
            Want();
        else if (playLock[Holder].Value as string != ServerLink.InstallationId)
            _turn = Turn.Lost;
    }
}
