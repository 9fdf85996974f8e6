using static Quarnby.RouletteTable;

namespace Quarnby;

// How the round goes: its phase, its number, and who has won.
public sealed partial class RoulettePanelUI
{
    private const float FeedSeconds = 6;
    private const int TicksFrom = 5,
        BigWinFactor = 5;

    public static readonly Color RedColor = new(0.76f, 0.11f, 0.11f),
        BlackColor = new(0.09f, 0.09f, 0.11f),
        ZeroColor = new(0.1f, 0.56f, 0.26f);

    /// <summary>Discs with a label inside.</summary>
    public RowList<Image> history = null!;
    public Node resultRoot = null!;
    public Image resultBadge = null!;
    public Label resultText = null!,
        feedText = null!;

    private Phase _lastPhase;
    private int _shownSecond,
        _shownTicker;
    private double? _feedHideAt;

    public static Color ColorOf(int number) =>
        number == 0 ? ZeroColor
        : RouletteRules.IsRed(number) ? RedColor
        : BlackColor;

    protected override void FrameAtTable()
    {
        GoByWholeFields();
        if (Table.CurrentPhase == Phase.Betting)
            CountDown();
        else if (!Table.HasWheelCamera && Table.TickerNumber != _shownTicker)
            ShowNumber(resultBadge, _shownTicker = Table.TickerNumber);
        if (Time.RealNow >= _feedHideAt)
            (_feedHideAt, feedText.Text) = (null, "");
    }

    private static void ShowNumber(Image badge, int number)
    {
        if (number >= 0)
            (badge.Color, badge.Node.GetInChildren<Label>(evenInactive: true)!.Text) = (ColorOf(number), $"{number}");
    }

    private void CountDown()
    {
        var second = (int)MathF.Ceiling(Table.SecondsLeft);
        // Bets close within the last second.
        if (second <= 1)
            RefreshButtons();
        if (second == _shownSecond)
            return;
        _shownSecond = second;
        phaseText.Text = Loc.GetOr("roulette_phase_betting_fmt", "Делайте ставки · {0} с", second);
        if (second is >= 1 and <= TicksFrom)
            GameSfx.Play2D("ui_counter_tick", 0.6f);
    }

    private void RefreshState()
    {
        var phase = Table.CurrentPhase;
        if (phase == Phase.Spinning && _lastPhase != phase)
            GameSfx.Play2D(GameSfx.KnownOr("roulette_no_more_bets", "ui_confirm"), 0.9f);
        (_lastPhase, _shownSecond, _shownTicker) = (phase, -1, -1);
        titleText.Text = Table.IsOnline
            ? Loc.GetOr("roulette_title", "РУЛЕТКА")
            : Loc.GetOr("roulette_title_offline", "РУЛЕТКА · стол только для вас");
        phaseText.Text = phase switch
        {
            Phase.Spinning => Loc.GetOr("roulette_phase_spinning", "Ставки сделаны"),
            Phase.Payout => Loc.GetOr("roulette_phase_payout_fmt", "Выпало {0}", Table.RevealedResult),
            _ => Loc.GetOr("roulette_phase_idle", "Делайте ставки"),
        };

        var isRunning = phase is Phase.Spinning or Phase.Payout;
        var showsWheel = isRunning && Table.HasWheelCamera;
        Table.SetWheelCameraActive(showsWheel);
        ShowBoard(!showsWheel);
        resultRoot.IsActive = phase == Phase.Payout || (isRunning && !showsWheel);
        ShowNumber(resultBadge, Table.RevealedResult);
        if (!isRunning)
            resultText.Text = "";
        history.Show(Table.History, ShowNumber);
        if (phase != Phase.Idle)
            _litNumber = Table.RevealedResult;
        RefreshHighlight();
        RefreshButtons();
    }

    private void HandleLocalResolved(int result, int stake, int payout)
    {
        var net = (long)payout - stake;
        resultText.Text = RouletteTable.Outcome(stake, payout);
        resultText.Color =
            net > 0 ? winColor
            : payout > 0 ? Color.White
            : Color.White.WithAlpha(0.7f);
        if (net >= (long)BigWinFactor * stake)
            GameSfx.Play2D(GameSfx.KnownOr("casino_win_big", "money_gain_big"));
        else if (net > 0)
            GameSfx.Play2D(GameSfx.KnownOr("casino_win_small", "money_gain_small"));
        else if (payout == 0)
            GameSfx.Play2D("casino_lose", 0.8f);
    }

    private void HandleRemoteResolved(string nick, int net)
    {
        if (net == 0)
            return;
        var entry =
            net > 0
                ? Loc.GetOr("roulette_feed_win_fmt", "{0} +{1}", nick, Amount(net))
                : Loc.GetOr("roulette_feed_lose_fmt", "{0} -{1}", nick, Amount(-(long)net));
        feedText.Text = feedText.Text == "" ? entry : $"{feedText.Text}   {entry}";
        _feedHideAt = Time.RealNow + FeedSeconds;
    }
}
