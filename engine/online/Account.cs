using Quarnby.Wire;

namespace Quarnby.Engine;

/// <summary>Who this game is to its server. Each new link signs in by itself, as the installation's last user or as a new guest.</summary>
public static class Account
{
    private static string s_server = "";

    /// <summary>There is another user, or none; or the guest has got a name. A mere reconnection changes nothing.</summary>
    public static Signal Changed { get; } = new();

    /// <summary>After every sign-in, also on a renewed link. <see cref="Changed"/> comes first.</summary>
    public static Signal SignedIn { get; } = new();

    /// <summary>With the reason. Also when the server can't be reached.</summary>
    public static Signal<string> SignInFailed { get; } = new();

    /// <summary>Empty until the chosen server has first said it; it stays while the link is down.</summary>
    public static string UserId { get; private set; } = "";

    /// <summary>Null for a guest.</summary>
    public static string? Name { get; private set; }

    /// <summary>Signed in on a link that is up.</summary>
    public static bool IsOnline { get; private set; }

    /// <summary>Tries again at once after a failure.</summary>
    public static void Retry()
    {
        if (!ServerLink.IsUp)
            ServerLink.Hurry();
        else if (!IsOnline)
            SignIn();
    }

    /// <summary>
    /// Shows a name and a password, which must be valid <see cref="Credentials"/>. True: they are now this guest's. False: they are
    /// another user's, and <see cref="Switch"/> would make this installation his.
    /// </summary>
    /// <param name="mayCreate">Whether a name that is free is taken.</param>
    public static Task<bool> Link(string name, string password, bool mayCreate) =>
        Answers.Ask(
            new LinkAccount(name, password, mayCreate),
            static found =>
            {
                var isOwn = found.UserId == UserId;
                if (isOwn)
                    Become(UserId, found.Name);
                return isOwn;
            }
        );

    /// <summary>Leaves the guest behind for good. If the link breaks meanwhile, only the next sign-in tells whether it has happened.</summary>
    public static Task<Done> Switch() =>
        Answers.Ask(
            new SwitchUser(),
            static user =>
            {
                Arrive(user);
                return Done.Answer;
            }
        );

    [AtStart(StartStage.Earliest)]
    private static void Reset()
    {
        UserId = "";
        Name = null;
        IsOnline = false;
        ServerLink.Opened.Join(SignIn);
        ServerLink.Closed.Join(Drop);
        ServerLink.StatusChanged.Join(ForgetOtherServer);
    }

    private static void SignIn() =>
        ServerLink.Ask(
            new SignIn(),
            Arrive,
            static refusal =>
            {
                // A broken link has been reported already.
                if (ServerLink.IsUp)
                    SignInFailed.Raise(refusal.Reason);
            }
        );

    private static void Arrive(SignedIn user)
    {
        (IsOnline, s_server) = (true, ServerLink.ServerKey);
        Database.RenewListeners();
        Become(user.UserId, user.Name);
        SignedIn.Raise();
    }

    private static void Drop()
    {
        var wasOnline = IsOnline;
        IsOnline = false;
        if (!wasOnline)
            SignInFailed.Raise(ServerLink.Status.ToString());
    }

    private static void ForgetOtherServer()
    {
        if (s_server != ServerLink.ServerKey)
            Become("", null);
    }

    private static void Become(string userId, string? name)
    {
        if ((userId, name) == (UserId, Name))
            return;
        (UserId, Name) = (userId, name);
        Changed.Raise();
    }
}
