using static Quarnby.BlackjackTable;

namespace Quarnby;

// What the screen says.
public sealed partial class BlackjackPanelUI
{
    public Label betText = null!,
        dealerScoreText = null!,
        resultText = null!;

    /// <summary>By hand; each lies on a plate, which is its parent.</summary>
    public Label[] playerScoreTexts = null!;
    public Image resultPanel = null!;
    public Color scoreColor = Color.White,
        scoreIdleColor = new(1, 1, 1, 0.75f),
        bustColor = new(1, 0.45f, 0.4f),
        resultWinPanelColor = new(0.12f, 0.55f, 0.25f, 0.92f),
        resultLosePanelColor = new(0.62f, 0.16f, 0.16f, 0.92f),
        resultPushPanelColor = new(0.25f, 0.28f, 0.33f, 0.92f);

    private bool IsIdle => Table.CurrentPhase == Phase.Idle;

    private static string LimitsLine(CasinoManager casino)
    {
        var natural = CasinoManager.Config.blackjackPayoutPercent switch
        {
            120 => "6:5",
            150 => "3:2",
            var percent => Percents.Of(percent),
        };
        return Loc.GetOr("blackjack_limits_fmt", "Стол: {0} - {1} на руку · блэкджек {2}", Amount(casino.MinBet), Amount(MaxBet), natural);
    }

    private static string ResultOf(Hand hand) =>
        hand.result switch
        {
            HandResult.Win => Loc.GetOr("blackjack_result_win", "+{0}", Amount(hand.payout - hand.stake)),
            HandResult.Blackjack => Loc.GetOr("blackjack_result_blackjack", "Блэкджек! +{0}", Amount(hand.payout - hand.stake)),
            HandResult.Push => Loc.GetOr("blackjack_result_push", "Ничья"),
            HandResult.Lose => Loc.GetOr("blackjack_result_lose", "Проигрыш"),
            HandResult.Bust => Loc.GetOr("blackjack_result_bust", "Перебор"),
            _ => "",
        };

    private void Refresh()
    {
        phaseText.Text = PhaseLine();
        var stake = IsIdle && (Table.Bet > 0 || !Table.RoundShown) ? Table.Bet : Table.TotalStake;
        betText.Text = Loc.GetOr("blackjack_bet_fmt", "Ставка: {0}", Amount(stake));
        RefreshDealer();
        for (var i = 0; i < playerScoreTexts.Length; i++)
            RefreshHand(i, playerScoreTexts[i]);
        RefreshBanner();
        RefreshButtons();
    }

    private string PhaseLine() =>
        Table.CurrentPhase switch
        {
            Phase.Dealing => Loc.GetOr("blackjack_phase_dealing", "Раздача…"),
            Phase.PlayerTurn when Table.HandCount > 1 => Loc.GetOr(
                "blackjack_phase_player_hand_fmt",
                "Ваш ход · рука {0}",
                Table.ActiveHand + 1
            ),
            Phase.PlayerTurn => Loc.GetOr("blackjack_phase_player", "Ваш ход"),
            Phase.DealerTurn => Loc.GetOr("blackjack_phase_dealer", "Ход дилера"),
            Phase.Payout => Loc.GetOr("blackjack_phase_payout", "Итог партии"),
            _ when Table.Bet > 0 => Loc.GetOr("blackjack_phase_deal_ready", "Ставка {0} — жмите «Раздать»", Amount(Table.Bet)),
            _ => Loc.GetOr("blackjack_phase_bet", "Сделайте ставку"),
        };

    private void RefreshDealer() =>
        (dealerScoreText.Text, dealerScoreText.Color) =
            Table.DealerCards.Count == 0
                ? (Loc.GetOr("blackjack_dealer", "Дилер"), scoreIdleColor)
                : (
                    Loc.GetOr("blackjack_dealer_fmt", "Дилер · {0}", Table.DealerVisibleValue),
                    ColorOf(Table.DealerVisibleValue, Table.CurrentPhase == Phase.DealerTurn)
                );

    private void RefreshHand(int index, Label line)
    {
        line.Node.Parent!.IsActive = index == 0 || index < Table.HandCount;
        if (Table.GetHand(index) is not { cards.Count: > 0 } hand)
        {
            (line.Text, line.Color) = (Loc.GetOr("blackjack_you", "Вы"), scoreIdleColor);
            return;
        }
        var score =
            Table.HandCount > 1
                ? Loc.GetOr("blackjack_hand_fmt", "Рука {0} · {1}", index + 1, hand.Value)
                : Loc.GetOr("blackjack_you_fmt", "Вы · {0}", hand.Value);
        line.Text = ResultOf(hand) is { Length: > 0 } result ? Loc.Line($"{score}  ·  {result}") : score;
        line.Color = ColorOf(hand.Value, Table.CurrentPhase == Phase.PlayerTurn && index == Table.ActiveHand);
    }

    private Color ColorOf(int value, bool isToMove) =>
        value > 21 ? bustColor
        : isToMove ? winColor
        : scoreColor;

    private void RefreshBanner()
    {
        resultPanel.Node.IsActive = Table.RoundShown;
        var (stake, payout) = (Table.TotalStake, Table.TotalPayout);
        resultText.Text = Table.RoundShown ? Table.Outcome : "";
        (resultText.Color, resultPanel.Color) =
            !Table.RoundShown ? (Color.White, resultPushPanelColor)
            : payout > stake ? (winColor, resultWinPanelColor)
            : payout == 0 ? (Color.White, resultLosePanelColor)
            : (Color.White, resultPushPanelColor);
    }

    private void RefreshButtons()
    {
        chipsRoot.IsActive = IsIdle;
        betButtonsRoot.IsActive = IsIdle;
        playButtonsRoot.IsActive = !IsIdle;
        // They are about chips.
        keyHintsText.Node.IsActive = IsIdle;
        clearButton.IsInteractable = dealButton.IsInteractable = IsIdle && Table.Bet > 0;
        rebetButton.IsInteractable = IsIdle && Table is { Bet: 0, HasLastBet: true };
        hitButton.IsInteractable = standButton.IsInteractable = Table.CanAct;
        // Each card is another question.
        hitButton.Subject = standButton.Subject = (Table.ActiveHand, Table.ShoeRemaining);
        doubleButton.IsInteractable = Table.CanDouble;
        splitButton.IsInteractable = Table.CanSplit;
    }
}
