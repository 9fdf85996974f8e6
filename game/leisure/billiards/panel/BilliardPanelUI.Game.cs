using static Quarnby.BilliardTexts;

namespace Quarnby;

// Following the match from its first turn to the result.
public sealed partial class BilliardPanelUI
{
    public Node resultRoot = null!;
    public Label resultText = null!;
    public Label? resultReasonText;
    public Label? resultRewardText;
    public Node? resultWinMark;
    public Node? resultLoseMark;
    public Button againButton = null!;
    public Label againLabel = null!;
    public Button leaveButton = null!;
    public Color winColor = new(0.98f, 0.8f, 0.22f);
    public Color loseColor = new(1, 0.45f, 0.4f);

    private bool _platesDirty;
    private int _lastTurnPlayer = -1;
    private Shown<int> _shownSeconds;

    private void StartNewMatch(int breaker)
    {
        ShowScreen(null);
        _lastTurnPlayer = -1;
        Match.StartMatch(_players[0], _players[1], breaker, BilliardTable.NewSeed(), turnLimitSeconds: 0);
    }

    private void OnTurnStarted(int player)
    {
        var name = Participant(player)?.DisplayName ?? "";
        RefreshPlates();
        statusText.Text = Turn(name, Match.State);
        (timerText.Text, _shownSeconds) = ("", default);
        controlsRoot.IsActive = Match.IsLocalTurn;
        if (Match.IsLocalTurn)
        {
            ResetAim();
            if (Match.State.BallInHand)
                Toast(BallInHand);
            else if (IsHotSeat && _lastTurnPlayer == 1 - player)
                Toast(Loc.GetOr("billiards_toast_turn_fmt", "Ход: {0}", name));
        }
        else
            _guide?.Hide();
        _lastTurnPlayer = player;
    }

    private void OnShotTaken(int player, ShotInput shot)
    {
        _session?.PutInPlay();
        ShowScreen(null);
        _draggingCue = false;
        _guide?.Hide();
        statusText.Text = Loc.GetOr("billiards_status_rolling", "Удар…");
    }

    private void OnSimEvent(BilliardSim.Event happened) =>
        _platesDirty |= happened is { type: BilliardSim.EventType.Potted, a: not BilliardSim.CueBall };

    private void OnShotResolved(Rules8Ball.TurnResult result)
    {
        RefreshPlates();
        if (Match.State.IsOver)
            return;
        if (result.respotEight)
            Toast(Loc.GetOr("billiards_toast_respot_eight", "8-ка возвращена на точку"));
        else if (result.foul != Rules8Ball.Foul.None)
            Toast(FoulText(result.foul));
        else if (result.assignedGroup != BilliardGroup.None)
            Toast(
                Loc.GetOr(
                    "billiards_toast_group_fmt",
                    "{0}: {1}",
                    Participant(result.shooter)?.DisplayName ?? "",
                    GroupText(result.assignedGroup)
                )
            );
    }

    private void OnMatchFinished(BilliardMatch match)
    {
        var winner = match.GetPlayer(match.State.Winner);
        var reward = _session is { IsSettled: false } ? RewardText(_session.Settle(winner is { IsLocalHuman: true })) : "";
        if (_closing)
            return;
        RefreshPlates();
        _guide?.Hide();
        ShowResult(winner, EndReasonText(match.State.EndReason), reward);
    }

    private void OnMatchCancelled(BilliardMatch match)
    {
        if (match.State.ShotNumber > 0)
            _session?.Settle(playerWon: false);
        Close();
    }

    private void ShowResult(IBilliardPlayer? winner, string reason, string reward)
    {
        var lost = winner is { IsLocalHuman: false };
        var headline =
            lost ? Loc.GetOr("billiards_result_you_lost", "Вы проиграли")
            : winner is not null && !IsHotSeat ? Loc.GetOr("billiards_result_you_won", "Вы победили!")
            : Loc.GetOr("billiards_result_winner_fmt", "Победил {0}", winner?.DisplayName ?? "");
        resultText.Text = Lines(
            headline,
            resultReasonText is null ? Smaller(reason, 55) : "",
            resultRewardText is null ? Smaller(reward, 60) : ""
        );
        resultText.Color = lost ? loseColor : winColor;
        resultReasonText?.Text = reason;
        resultRewardText?.Text = reward;
        resultRewardText?.Node.IsActive = reward != "";
        resultWinMark?.IsActive = !lost;
        resultLoseMark?.IsActive = lost;
        statusText.Text = Loc.GetOr("billiards_status_over", "Партия окончена");
        againLabel.Text = IsNpcMode ? Loc.GetOr("billiards_again_npc", "Ещё партию") : Loc.GetOr("billiards_again", "Ещё партию");
        ShowScreen(resultRoot);
        StartKeysAt(againButton);
        if (!lost)
            GameSfx.Play2D("money_gain_big");
    }

    /// <summary>Of two players, the loser breaks.</summary>
    private void OnAgainClicked()
    {
        if (_match is not { IsRunning: false })
            return;
        if (IsNpcMode)
            ShowStakeScreen();
        else
            StartNewMatch(breaker: Match.State.Winner == 0 ? 1 : 0);
    }

    private void RefreshPlates()
    {
        _platesDirty = false;
        for (var player = 0; player < plates.Length; player++)
            plates[player].Show(Match, player, Participant(player));
    }

    private void ShowTimer()
    {
        var seconds = (int)MathF.Ceiling(Match.TurnSecondsLeft);
        if (Match is { TurnLimitSeconds: > 0, CurrentPhase: BilliardMatch.Phase.AwaitingShot } && _shownSeconds.Changes(seconds))
            timerText.Text = $"{seconds}";
    }
}
