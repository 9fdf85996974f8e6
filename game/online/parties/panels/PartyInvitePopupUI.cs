/*
 * Shows an incoming party invitation, with who sent it and which auras each side would bring.
 * ShowFor needs a PartyManager and a card from Ensure; Show then writes the texts and opens the
 * card last. Accepting and declining are passed straight to PartyManager, whose OnInviteClosed
 * hides the card again. While it is open, OnPartyChanged keeps the accept button in step with the
 * player's own party.
 */
namespace Quarnby;

/// <summary>The card on which an invitation to a party arrives.</summary>
public sealed partial class PartyInvitePopupUI : RequestCardUI<PartyInvitePopupUI>
{
    public Image inviterPortrait = null!;
    public Label membersText = null!;
    public Label youGetText = null!;
    public Label youGiveText = null!;

    /// <summary>
    /// A buffer that GetInviteAuraClasses fills at each Show, so its content belongs to the latest
    /// invitation.
    /// </summary>
    private readonly List<string> _classes = new(PartyManager.MaxMembers);

    /// <summary>
    /// The moment of expiry and the full length of the wait; null while no invitation is pending.
    /// </summary>
    protected override (double Until, float Seconds)? Waiting =>
        PartyManager.Instance is { HasIncomingInvite: true } party
            ? (party.IncomingInvite.expiresAt, PartyManager.InviteTimeoutSeconds)
            : null;

    public static void ShowFor(PartyManager.Invite invite)
    {
        if (PartyManager.Instance is { } party)
            Ensure()?.Show(party, invite);
    }

    public override void OnAccept() => PartyManager.Instance?.AcceptIncoming();

    public override void OnDecline() => PartyManager.Instance?.DeclineIncoming();

    protected override void JoinEnd(Subscriptions whileOpen)
    {
        whileOpen.Listen(PartyManager.Instance?.OnInviteClosed, Hide);
        whileOpen.Listen(PartyManager.Instance?.OnPartyChanged, ShowWhetherFree);
        // The event tells of later changes alone, so the button's first state has to be set here.
        ShowWhetherFree();
    }

    protected override void ShowSeconds(int seconds) => acceptLabel.Text = Loc.GetOr("party_accept_timer", "Принять ({0})", seconds);

    /// <summary>Who is in a party by now has to leave it first, and the invitation waits.</summary>
    private void ShowWhetherFree() => acceptButton.IsInteractable = PartyManager.Instance is not { HasRealParty: true };

    private void Show(PartyManager party, PartyManager.Invite invite)
    {
        var inviter = Rooms.GetPlayer(invite.fromActor);
        // An inviter whose face can't be had is shown by the icon of the class named in the
        // invitation.
        inviterPortrait.ShowOrHide(SkinManager.FaceOf(inviter) ?? PartyManager.GetCharacter(invite.fromCharacterId)?.icon);
        var className = PartyManager.ClassNameOf(invite.fromCharacterId);
        bodyText.Text = Loc.GetOr("party_invite_body", "{0} зовёт в пати · {1} · {2} Lvl", invite.fromNick, className, invite.fromLevel);
        membersText.Text = Loc.GetOr("party_invite_members", "Состав {0}/{1}", invite.partySize, PartyManager.MaxMembers);
        party.GetInviteAuraClasses(invite, _classes);
        youGetText.Text = AuraLines(_classes);
        youGiveText.Text = AuraLines([PartyManager.LocalCharacterId]);
        Open();
    }

    private static string AuraLines(IEnumerable<string> characterIds)
    {
        var withAura = characterIds.Select(PartyManager.GetCharacter).Where(static character => character is { HasPartyAura: true });
        // With no aura among the classes, DefaultIfEmpty hands one null to FormatAuraEffects, so
        // the wording for "none" comes from there and not from an empty join.
        return string.Join('\n', withAura.DefaultIfEmpty().Select(PartyManager.FormatAuraEffects));
    }
}
