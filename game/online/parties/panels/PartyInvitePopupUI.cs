namespace Quarnby;

/// <summary>The card on which an invitation to a party arrives. Anybody can cause one, so it holds nobody back.</summary>
public sealed partial class PartyInvitePopupUI : Widget
{
    private const float RefreshPeriod = 0.25f;

    public Node card = null!;
    public Image inviterPortrait = null!;
    public Label bodyText = null!;
    public Label membersText = null!;
    public Label youGetText = null!;
    public Label youGiveText = null!;
    public Button acceptButton = null!;
    public Label acceptLabel = null!;
    public Button declineButton = null!;

    /// <summary>Runs down with the time to answer.</summary>
    public Image? timeFill;

    private readonly List<string> _classes = new(PartyManager.MaxMembers);
    private RefreshTimer _refresh;
    private Shown<int> _shownSeconds;

    public static PartyInvitePopupUI? Instance => Sole<PartyInvitePopupUI>.Instance;

    public bool IsOpen => card.IsActive;

    protected override bool Admit() => Sole<PartyInvitePopupUI>.Admit(this);

    protected override void Dismiss() => Sole<PartyInvitePopupUI>.Dismiss(this);

    protected override void Prepare()
    {
        acceptButton.Clicked += static () => PartyManager.Instance?.AcceptIncoming();
        declineButton.Clicked += static () => PartyManager.Instance?.DeclineIncoming();
        Hide();
    }

    protected override void Started() =>
        Listen(PartyManager.Instance, party => party.OnInviteClosed += Hide, party => party.OnInviteClosed -= Hide);

    protected override void Frame()
    {
        if (IsOpen && _refresh.IsDue(RefreshPeriod))
            Refresh();
    }

    public static void ShowFor(PartyManager.Invite invite)
    {
        if (PartyManager.Instance is { } party)
            Ensure()?.Show(party, invite);
    }

    public void Hide() => card.IsActive = false;

    private void Show(PartyManager party, PartyManager.Invite invite)
    {
        card.IsActive = true;
        inviterPortrait.ShowOrHide(PartyManager.GetCharacter(invite.fromCharacterId)?.icon);
        var className = PartyManager.ClassNameOf(invite.fromCharacterId);
        bodyText.Text = Loc.GetOr("party_invite_body", "{0} зовёт в пати · {1} · {2} Lvl", invite.fromNick, className, invite.fromLevel);
        membersText.Text = Loc.GetOr("party_invite_members", "Состав {0}/{1}", invite.partySize, PartyManager.MaxMembers);
        party.GetInviteAuraClasses(invite, _classes);
        youGetText.Text = AuraLines(_classes);
        youGiveText.Text = AuraLines([PartyManager.LocalCharacterId]);
        _shownSeconds = default;
        Refresh();
    }

    private static string AuraLines(IEnumerable<string> characterIds)
    {
        var withAura = characterIds.Select(PartyManager.GetCharacter).Where(static character => character is { HasPartyAura: true });
        return string.Join('\n', withAura.DefaultIfEmpty().Select(PartyManager.FormatAuraEffects));
    }

    private void Refresh()
    {
        if (PartyManager.Instance is not { HasIncomingInvite: true } party)
        {
            Hide();
            return;
        }
        var left = (float)Math.Max(0, party.IncomingInvite.expiresAt - Time.RealNow);
        timeFill?.FillAmount = left / PartyManager.InviteTimeoutSeconds;
        var seconds = (int)MathF.Ceiling(left);
        if (_shownSeconds.Changes(seconds))
            acceptLabel.Text = Loc.GetOr("party_accept_timer", "Принять ({0})", seconds);
    }
}
