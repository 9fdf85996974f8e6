/*
 * Presents an incoming challenge and passes the player's answer to the FistFightManager. Show
 * fills in the challenger and the stake and opens the card. While it is open, it follows the
 * manager's deadline and hides when the manager closes the challenge.
 */
namespace Quarnby;

/// <summary>The card on which a challenge arrives.</summary>
public sealed class FistFightCardUI : RequestCardUI<FistFightCardUI>
{
    public Image face = null!;
    public Label balanceText = null!;

    /// <summary>
    /// Null outside the Incoming phase, when there is no challenge to wait for.
    /// </summary>
    protected override (double Until, float Seconds)? Waiting =>
        FistFightManager.Instance is { CurrentPhase: FistFightManager.Phase.Incoming } fights
            ? (fights.IncomingExpiresAt, fights.Config.challengeTimeout)
            : null;

    public void Show(string nickname, int stake)
    {
        face.ShowFaceOf(Rooms.GetPlayer(FistFightManager.Instance?.OpponentActor ?? 0));
        // The winner's sum is both stakes, so 100 shows as 200. It is doubled as a long because a
        // stake above about 1.07 billion would overflow an int.
        bodyText.Text =
            stake < 1
                ? Loc.GetOr("ff_dlg_body_in", "{0} вызывает вас на бой на кулаках. Без ставки.", nickname)
                : Loc.GetOr(
                    "ff_dlg_body_in_money",
                    "{0} вызывает вас на бой на кулаках.\nСтавка {1} — победитель забирает {2}.",
                    nickname,
                    Dollars.Of(stake),
                    Dollars.Of(2L * stake)
                );
        Open();
    }

    public override void OnAccept() => FistFightManager.Instance?.AcceptIncoming();

    public override void OnDecline() => FistFightManager.Instance?.DeclineIncoming();

    protected override void JoinEnd(Subscriptions whileOpen) => whileOpen.Listen(FistFightManager.Instance?.OnIncomingClosed, Hide);

    protected override void ShowSeconds(int seconds)
    {
        // Balance and button text are worked out anew with each call, so money gained or spent
        // while the card waits shows up.
        balanceText.Text = FistFightTexts.Balance();
        acceptLabel.Text = FistFightManager.CanPay(FistFightManager.Instance!.Stake)
            ? Loc.GetOr("ff_dlg_accept_timer", "Принять ({0})", seconds)
            : Loc.GetOr("ff_dlg_no_money", "Нет денег");
    }
}
