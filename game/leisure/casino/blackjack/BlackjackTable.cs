/*
 * Runs the rounds of one table on a timer: when _nextStepRealtime is reached, Frame deals a card,
 * lets the dealer take a step or ends the payout, according to the phase. PlayerTurn has no step
 * of its own and waits for the player's actions, which pass the turn on. FinishRound judges and
 * books a round, whether the dealer came to its end step by step or ResolveImmediately played it
 * out. Leave, Shutdown and deactivation all go through Vacate, which closes an open round and
 * refunds a bet that wasn't dealt.
 */
using static Quarnby.CasinoManager;

namespace Quarnby;

/// <summary>One player against the dealer, on this computer alone. It paces a <see cref="BlackjackRound"/> in real time, and books its chips.</summary>
public sealed partial class BlackjackTable : Component
{
    public const string GameId = "blackjack";
    private const float ShortestStep = 0.05f;

    public int tableIndex;
    public BlackjackCardsView? cards;
    public Node? tableCamera;
    public Node?[] hideWhileSeated = [];
    public bool enableDebugLogs;

    /// <summary>
    /// The nodes that Sit itself switched off. Only these are switched on again, so a node that was
    /// inactive before stays so.
    /// </summary>
    private readonly List<Node> _hidden = [];
    private BlackjackRound _round = null!;

    /// <summary>Of the next card, the dealer's next step, or the end of the result's display.</summary>
    private double _nextStepRealtime;

    public enum Phase
    {
        Idle = 0,
        Dealing = 1,
        PlayerTurn = 2,
        DealerTurn = 3,
        Payout = 4,
    }

    public Signal OnStateChanged { get; } = new();

    public Signal OnHandsChanged { get; } = new();

    /// <summary>With the round's whole stake and payout, after they were booked.</summary>
    public Signal<int, int> OnRoundResolved { get; } = new();

    /// <summary>
    /// Never below the casino's minimum, or a low configured maximum would leave no bet that Deal
    /// accepts.
    /// </summary>
    public static int MaxBet => Math.Max(Config.blackjackMaxBetChips, CasinoManager.Instance?.MinBet ?? 1);

    public int TableIndex => tableIndex;
    public Phase CurrentPhase { get; private set; }
    public bool IsSeated { get; private set; }
    public bool HasTableCamera => tableCamera.Live is not null;
    /// <summary>
    /// Payout is left out, since the round is booked by then and leaving changes nothing about it.
    /// </summary>
    public bool InPlay => CurrentPhase is Phase.Dealing or Phase.PlayerTurn or Phase.DealerTurn;
    public float SecondsLeft => CurrentPhase == Phase.Payout ? (float)Math.Max(0, _nextStepRealtime - Time.RealNow) : 0;

    /// <summary>For the next deal, and staked already.</summary>
    public int Bet { get; private set; }
    public int LastBet { get; private set; }
    public bool HasLastBet => LastBet > 0;
    public int TotalStake { get; private set; }
    public int TotalPayout { get; private set; }

    /// <summary>A settled round lies on the table, until the next deal.</summary>
    public bool RoundShown { get; private set; }

    /// <summary>Of the last round, in words.</summary>
    public string Outcome =>
        TotalPayout > TotalStake ? Loc.GetOr("blackjack_win_fmt", "Выигрыш {0}", CasinoManager.FormatChips(TotalPayout - TotalStake))
        : TotalPayout == 0 ? Loc.GetOr("blackjack_lose_fmt", "Проигрыш · -{0}", CasinoManager.FormatChips(TotalStake))
        : Loc.GetOr("blackjack_push", "Ничья");

    public int HandCount => _round.HandCount;
    public int ActiveHand => _round.ActiveHand;
    public IReadOnlyList<int> DealerCards => _round.DealerCards;
    public bool HoleHidden => _round.HoleHidden;
    public int DealerValue => BlackjackRules.HandValue(DealerCards);
    /// <summary>
    /// While the hole card is hidden only the first card counts, so the number shown doesn't give
    /// the other away. Before the first card it is 0.
    /// </summary>
    public int DealerVisibleValue => HoleHidden && DealerCards is [var up, ..] ? BlackjackRules.PointsOf(up) : DealerValue;
    public int ShoeRemaining => _round.Shoe.Remaining;

    public bool CanAct => CurrentPhase == Phase.PlayerTurn && _round.Active is not null;
    public bool CanDouble => CanAct && _round.CanDouble;
    public bool CanSplit => CanAct && _round.CanSplit;

    private static float DealerPause => Math.Max(ShortestStep, Config.blackjackDealerStepSeconds);

    /// <summary>
    /// The number of decks is read once, here, and the shoe keeps it between 1 and 8.
    /// </summary>
    protected override void Created() => _round = new(Config.blackjackDecks);

    // Left open, the hand's stake would be refunded by the next load, however bad the cards were.
    protected override void Activated() => WhileActive.Listen(SaveManager.Instance?.OnBeforeQuit, Shutdown);

    protected override void Frame()
    {
        // At most one step is taken in a frame, and each step sets the time of the next.
        if (Time.RealNow < _nextStepRealtime)
            return;
        if (CurrentPhase == Phase.Dealing)
            DealStep();
        else if (CurrentPhase == Phase.DealerTurn)
            DealerStep();
        else if (CurrentPhase == Phase.Payout)
            SetPhase(Phase.Idle);
    }

    protected override void Deactivated() => Shutdown();

    public Hand? GetHand(int index) => _round.GetHand(index);

    public void Sit()
    {
        IsSeated = true;
        // Sitting down twice adds no node twice, for those already hidden are no longer active.
        _hidden.AddRange(hideWhileSeated.OfType<Node>().Where(static node => node.Live is { IsActive: true }));
        _hidden.ForEach(static node => node.Live?.IsActive = false);
    }

    /// <summary>An open round is played out as it stands; a bet that wasn't dealt comes back.</summary>
    public void Leave()
    {
        // This has to be read before Vacate, which brings the table back to Idle. Outcome is read
        // after it, when the totals are those of the settled round.
        var hasOpenHand = InPlay;
        Vacate("игрок встал");
        if (hasOpenHand)
            CasinoManager.Tell(Outcome);
    }

    public void Shutdown() => Vacate("выгрузка стола");

    public void SetTableCameraActive(bool active) => tableCamera.Live?.IsActive = active;

    public void ResolveImmediately(string why)
    {
        if (!InPlay)
            return;
        if (enableDebugLogs)
            Log.Info($"Стол {tableIndex}: мгновенный доигрыш — {why}");
        // Deals what is missing, stands on the open hands and finishes the dealer's, all within
        // this call. The phase then goes straight to Idle, without the time for showing the
        // result.
        _round.PlayOut(Config.blackjackDealerHitsSoft17);
        FinishRound();
        SetPhase(Phase.Idle);
    }

    /// <summary>
    /// Makes the pending step due at the next frame.
    /// </summary>
    public void DebugSkipTimer() => _nextStepRealtime = Time.RealNow;

    private void Vacate(string why)
    {
        IsSeated = false;
        SetTableCameraActive(false);
        _hidden.ForEach(static node => node.Live?.IsActive = true);
        _hidden.Clear();
        // At most one of these two calls does anything: Bet is 0 from the deal until the table is
        // idle again, and an idle table has no round to resolve.
        ResolveImmediately(why);
        RefundIdleBet();
    }

    private void DealStep()
    {
        if (!_round.DealNext())
        {
            // All four cards lie. If either side has a natural, the round has closed the player's
            // hand by now, and the turn goes to the dealer.
            PassTurn();
            return;
        }
        _nextStepRealtime = Time.RealNow + Math.Max(ShortestStep, Config.blackjackDealStepSeconds);
        HandsChanged();
    }

    /// <summary>To the open hand, or without one to the dealer.</summary>
    private void PassTurn() => SetPhase(_round.Active is null ? Phase.DealerTurn : Phase.PlayerTurn, DealerPause / 2);

    private void DealerStep()
    {
        // The first step turns the hole card up, even if the player is bust, and later ones draw.
        // The answer false comes a pause after the last card, so that card can be seen before the
        // result.
        if (_round.DealerStep(Config.blackjackDealerHitsSoft17))
        {
            _nextStepRealtime = Time.RealNow + DealerPause;
            HandsChanged();
            return;
        }
        FinishRound();
        SetPhase(Phase.Payout, Math.Max(1, Config.blackjackPayoutSeconds));
    }

    private void FinishRound()
    {
        // Set before anything is booked, so a second call can't pay the round again. Deal resets
        // it.
        if (RoundShown)
            return;
        RoundShown = true;
        // A percentage below 100 is raised to it, so a natural brings at least even money. Capped
        // brings the long sum of the hands into an int.
        TotalPayout = Capped(_round.Judge(Math.Max(100, Config.blackjackPayoutPercent)));
        CasinoManager.Instance?.SettleRound(GameId, TotalStake, TotalPayout);
        CasinoManager.Instance?.CreditPending();
        HandsChanged();
        OnRoundResolved.Raise(TotalStake, TotalPayout);
    }

    private void SetPhase(Phase phase, float firstStepIn = 0)
    {
        (CurrentPhase, _nextStepRealtime) = (phase, Time.RealNow + firstStepIn);
        // Raised after phase and time are set, so listeners read the new ones. Without a delay the
        // first step is due at the next frame.
        OnStateChanged.Raise();
    }

    private void HandsChanged()
    {
        // The cards on the table are laid anew before the listeners hear of the change.
        cards.Live?.Rebuild(this);
        OnHandsChanged.Raise();
    }
}
