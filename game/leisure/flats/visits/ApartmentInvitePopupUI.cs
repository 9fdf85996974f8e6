namespace Quarnby;

/// <summary>The card on which another player asks the player into his flat. Anybody can cause one, so it holds nobody back.</summary>
public sealed partial class ApartmentInvitePopupUI : Widget
{
    private const float RefreshPeriod = 0.25f;

    public Node card = null!;
    public Label titleText = null!;
    public Label bodyText = null!;
    public Button acceptButton = null!;
    public Label acceptLabel = null!;
    public Button declineButton = null!;

    /// <summary>Runs out with the time to answer.</summary>
    public Image? timeFill;

    private RefreshTimer _refresh;
    private Shown<int> _shownSeconds;

    public static ApartmentInvitePopupUI? Instance => Sole<ApartmentInvitePopupUI>.Instance;

    public bool IsOpen => card.IsActive;

    private Subscriptions WhileOpen => field ??= NewSubscriptions();

    protected override bool Admit() => Sole<ApartmentInvitePopupUI>.Admit(this);

    protected override void Dismiss() => Sole<ApartmentInvitePopupUI>.Dismiss(this);

    protected override void Prepare()
    {
        acceptButton.Clicked += OnAccept;
        declineButton.Clicked += OnDecline;
        Hide();
    }

    protected override void Frame()
    {
        if (IsOpen && _refresh.IsDue(RefreshPeriod))
            Refresh();
    }

    public static void ShowFor(ApartmentInviteManager.Invite invite) => Ensure()?.Show(invite);

    public void Show(ApartmentInviteManager.Invite invite)
    {
        WhileOpen.LeaveAll();
        WhileOpen.Listen(ApartmentInviteManager.Instance, m => m.OnInviteClosed += Hide, m => m.OnInviteClosed -= Hide);
        card.IsActive = true;
        bodyText.Text =
            invite.unit < 1
                ? Loc.GetOr("apt_invite_body_short_fmt", "{0} зовёт к себе в квартиру", invite.fromNick)
                : Loc.GetOr("apt_invite_body_fmt", "{0} зовёт к себе в квартиру (кв. {1})", invite.fromNick, invite.unit);
        _shownSeconds = default;
        Refresh();
    }

    public void Hide()
    {
        WhileOpen.LeaveAll();
        card.IsActive = false;
    }

    public void Refresh()
    {
        if (ApartmentInviteManager.Instance is not { HasIncomingInvite: true } visits)
        {
            Hide();
            return;
        }
        var left = (float)Math.Max(0, visits.IncomingInvite.expiresAt - Time.RealNow);
        timeFill?.FillAmount = left / ApartmentInviteManager.InviteTimeoutSeconds;
        var seconds = (int)MathF.Ceiling(left);
        if (_shownSeconds.Changes(seconds))
            acceptLabel.Text = Loc.GetOr("apt_invite_accept_timer", "Принять ({0})", seconds);
    }

    public void OnAccept()
    {
        UISoundManager.PlayConfirm();
        ApartmentInviteManager.Instance?.AcceptIncoming();
        Hide();
    }

    public void OnDecline()
    {
        UISoundManager.PlayCancel();
        ApartmentInviteManager.Instance?.DeclineIncoming();
        Hide();
    }
}
