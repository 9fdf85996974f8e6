namespace Quarnby;

/// <summary>The card on which a challenge arrives. Anybody can cause one, so it holds nobody back.</summary>
public sealed class FistFightCardUI : Widget
{
    private const float RefreshPeriod = 0.25f;

    public Node card = null!;
    public Image face = null!;
    public Label bodyText = null!;
    public Label balanceText = null!;
    public Button acceptButton = null!;
    public Label acceptLabel = null!;
    public Button declineButton = null!;

    /// <summary>Runs down with the time to answer.</summary>
    public Image timeFill = null!;

    private RefreshTimer _refresh;
    private Shown<int> _shownSeconds;

    public static FistFightCardUI? Instance => Sole<FistFightCardUI>.Instance;

    public bool IsOpen => card.IsActive;

    private Subscriptions WhileOpen => field ??= NewSubscriptions();

    protected override bool Admit() => Sole<FistFightCardUI>.Admit(this);

    protected override void Dismiss() => Sole<FistFightCardUI>.Dismiss(this);

    protected override void Prepare()
    {
        acceptButton.Clicked += static () => FistFightManager.Instance?.AcceptIncoming();
        declineButton.Clicked += static () => FistFightManager.Instance?.DeclineIncoming();
    }

    protected override void Frame()
    {
        if (IsOpen && _refresh.IsDue(RefreshPeriod))
            RefreshIncoming();
    }

    public void Show(string nickname, int stake)
    {
        WhileOpen.LeaveAll();
        WhileOpen.Listen(FistFightManager.Instance, m => m.OnIncomingClosed += Hide, m => m.OnIncomingClosed -= Hide);
        (card.IsActive, _shownSeconds) = (true, default);
        face.ShowFaceOf(Rooms.GetPlayer(FistFightManager.Instance?.OpponentActor ?? 0));
        bodyText.Text =
            stake < 1
                ? Loc.GetOr("ff_dlg_body_in", "{0} вызывает вас на бой на кулаках. Без ставки.", nickname)
                : Loc.GetOr(
                    "ff_dlg_body_in_money",
                    "{0} вызывает вас на бой на кулаках.\nСтавка {1} — победитель забирает {2}.",
                    nickname,
                    FistFightTexts.FormatMoney(stake),
                    FistFightTexts.FormatMoney(2L * stake)
                );
        RefreshIncoming();
    }

    private void Hide()
    {
        WhileOpen.LeaveAll();
        card.IsActive = false;
    }

    private void RefreshIncoming()
    {
        if (FistFightManager.Instance is not { CurrentPhase: FistFightManager.Phase.Incoming } fights)
        {
            Hide();
            return;
        }
        var left = (float)Math.Max(0, fights.IncomingExpiresAt - Time.RealNow);
        timeFill.FillAmount = left / fights.Config.challengeTimeout;
        var seconds = (int)MathF.Ceiling(left);
        if (!_shownSeconds.Changes(seconds))
            return;
        balanceText.Text = FistFightTexts.Balance();
        acceptLabel.Text = FistFightManager.CanPay(fights.Stake)
            ? Loc.GetOr("ff_dlg_accept_timer", "Принять ({0})", seconds)
            : Loc.GetOr("ff_dlg_no_money", "Нет денег");
    }
}
