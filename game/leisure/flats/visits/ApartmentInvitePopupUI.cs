namespace Quarnby;

/// <summary>The card on which another player asks the player into his flat.</summary>
public sealed partial class ApartmentInvitePopupUI : RequestCardUI<ApartmentInvitePopupUI>
{
    public Label titleText = null!;

    protected override (double Until, float Seconds)? Waiting =>
        ApartmentInviteManager.Instance is { HasIncomingInvite: true } visits
            ? (visits.IncomingInvite.expiresAt, ApartmentInviteManager.InviteTimeoutSeconds)
            : null;

    public static void ShowFor(ApartmentInviteManager.Invite invite) => Ensure()?.Show(invite);

    public void Show(ApartmentInviteManager.Invite invite)
    {
        bodyText.Text =
            invite.unit < 1
                ? Loc.GetOr("apt_invite_body_short_fmt", "{0} зовёт к себе в квартиру", invite.fromNick)
                : Loc.GetOr("apt_invite_body_fmt", "{0} зовёт к себе в квартиру (кв. {1})", invite.fromNick, invite.unit);
        Open();
    }

    public override void OnAccept()
    {
        UISoundManager.PlayConfirm();
        ApartmentInviteManager.Instance?.AcceptIncoming();
    }

    public override void OnDecline()
    {
        UISoundManager.PlayCancel();
        ApartmentInviteManager.Instance?.DeclineIncoming();
    }

    protected override void JoinEnd(Subscriptions whileOpen) => whileOpen.Listen(ApartmentInviteManager.Instance?.OnInviteClosed, Hide);

    protected override void ShowSeconds(int seconds) => acceptLabel.Text = Loc.GetOr("apt_invite_accept_timer", "Принять ({0})", seconds);
}
