using Quarnby.Wire;

namespace Quarnby;

/// <summary>The sign-in as the game sees it. It holds while the link is lost and renewed; only another server or user ends it.</summary>
public sealed class CloudAuthManager : Manager<CloudAuthManager>, ISparedByHardReset
{
    private const float RetrySeconds = 30;

    /// <summary>With the user's id; again when he has become another, or has chosen how to play.</summary>
    public Signal<string> OnCloudSignedIn { get; } = new();

    /// <summary>With the reason.</summary>
    public Signal<string> OnCloudSignInFailed { get; } = new();

    private Routine? _retry;

    public static bool IsCloudCompiledIn => true;

    /// <summary>Empty before the first sign-in.</summary>
    public string CloudUserId => Account.UserId;
    public bool IsSignedIn => CloudUserId.Length > 0;
    public bool IsGuestSession => IsSignedIn && Account.Name is null && PlayerAccountMode.HasChosenGuest;
    public bool AllowCloudSaves => Account.Name is not null || IsGuestSession;

    /// <summary>Another computer's server may still bring a save. This computer's own has none that the disk lacks.</summary>
    public bool IsWorthWaitingFor => !ServerLink.IsOwnServer && ServerLink.Status is LinkStatus.Connecting or LinkStatus.Up;

    private static string NoLinkText => Loc.GetOr("account_err_link", "Нет связи с сервером — попробуйте ещё раз");

    protected override void Created()
    {
        Node.KeepAcrossScenes();
        Listen(Account.Changed, AnnounceUser);
        Listen(Account.SignInFailed, AnnounceFailure);
    }

    // The link may be quicker than the first scene.
    protected override void Started() => PlayerAccountMode.RememberAccount();

    public void PlayAsGuest()
    {
        PlayerAccountMode.ChooseGuest();
        AnnounceUser();
    }

    /// <summary>
    /// Gives the guest a name and a password, which keeps his user id. If they are an existing account's, the game becomes that user,
    /// but only when <paramref name="beforeSwitch"/> has answered true.
    /// </summary>
    /// <param name="mayCreate">Whether a name that is free becomes a new account.</param>
    public void LinkGuestToPlatform(
        string name,
        string password,
        bool mayCreate,
        Action<LinkResult> onDone,
        Action<Action<bool>> beforeSwitch
    )
    {
        Account.Link(name, password, mayCreate).Then(KeepOrSwitch, Fail);

        void KeepOrSwitch(bool isOwn)
        {
            if (isOwn)
                onDone(LinkResult.Kept);
            else
                beforeSwitch(Proceed);
        }

        void Proceed(bool maySwitch)
        {
            if (maySwitch)
                Account.Switch().Then(() => onDone(LinkResult.Switched), Fail);
            else
                onDone(LinkResult.Failed(NoLinkText));
        }

        void Fail(Refusal refusal) => onDone(LinkResult.Failed(Explain(refusal, mayCreate)));
    }

    private static string Explain(Refusal refusal, bool mayCreate) =>
        refusal.Code switch
        {
            LinkAccount.WrongPassword when mayCreate => Loc.Get("account_err_taken"),
            LinkAccount.WrongPassword => Loc.Get("account_err_password"),
            Refusal.TooFast => Loc.Get("account_err_too_fast"),
            _ => NoLinkText,
        };

    private void AnnounceUser()
    {
        PlayerAccountMode.RememberAccount();
        if (IsSignedIn)
            OnCloudSignedIn.Raise(CloudUserId);
    }

    private void AnnounceFailure(string reason)
    {
        // A link that is down is tried again by itself; one that is up and was refused is not.
        _retry?.Stop();
        if (ServerLink.IsUp)
            _retry = Run(RetrySteps());
        OnCloudSignInFailed.Raise(reason);
    }

    private static IEnumerator<Wait> RetrySteps()
    {
        yield return Wait.RealSeconds(RetrySeconds);
        Account.Retry();
    }
}
