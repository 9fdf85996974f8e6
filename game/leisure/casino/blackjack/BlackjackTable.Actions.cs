/*
 * Takes the player's actions: betting on an idle table, dealing, and the moves on the open hand.
 * Bet holds chips that are staked already; Deal turns them into the round's stake, and doubling or
 * splitting stakes the hand's amount once more before the cards move. The moves run through Act,
 * which passes the turn when the active hand has changed. An answer of false with a null deny text
 * means there is nothing to tell the player.
 */
using static Quarnby.CasinoManager;

namespace Quarnby;

// What the player can do. An action that is out of turn is refused without a word.
public sealed partial class BlackjackTable
{
    public bool AddBet(int amount, out string? deny)
    {
        deny = null;
        if (amount <= 0)
            return false;
        // The first reason that applies wins. StakeOrDeny stays last because it takes the stake:
        // after it answers null, the amount has to be added to Bet. The sum is a long, so a huge
        // amount can't wrap round and pass below the maximum.
        deny =
            CurrentPhase != Phase.Idle ? Loc.GetOr("blackjack_deny_in_play", "Партия уже идёт")
            : CasinoManager.Instance is null ? ClosedText
            : (long)amount + Bet > MaxBet ? Loc.GetOr("blackjack_deny_max_fmt", "Максимум на руку: {0}", FormatChips(MaxBet))
            : StakeOrDeny(amount, Bet);
        if (deny is not null)
            return false;
        Bet += amount;
        HandsChanged();
        return true;
    }

    /// <summary>
    /// With a bet on the table, or no last bet, the amount is 0 and AddBet refuses it without a
    /// text.
    /// </summary>
    public bool Rebet(out string? deny) => AddBet(Bet > 0 ? 0 : LastBet, out deny);

    public bool ClearBet()
    {
        if (CurrentPhase != Phase.Idle || Bet < 1)
            return false;
        // Bet is 0 before the refund goes out, so a call made during it finds nothing to return
        // twice.
        var refund = Bet;
        Bet = 0;
        CasinoManager.Instance?.RefundStake(refund);
        HandsChanged();
        return true;
    }

    public void RefundIdleBet() => ClearBet();

    public bool Deal(out string? deny)
    {
        deny = null;
        if (CurrentPhase != Phase.Idle)
            return false;
        deny =
            CasinoManager.Instance is not { } casino ? ClosedText
            : Bet < casino.MinBet ? Loc.GetOr("blackjack_deny_min_fmt", "Минимальная ставка: {0}", FormatChips(casino.MinBet))
            : null;
        if (deny is not null)
            return false;
        // The round takes the stake before Bet is set to 0. From then on ClearBet has nothing to
        // give back, and listeners to the new phase already see the fresh round.
        _round.Begin(Bet);
        (LastBet, TotalStake) = (Bet, Bet);
        (Bet, TotalPayout, RoundShown) = (0, 0, false);
        SetPhase(Phase.Dealing);
        HandsChanged();
        return true;
    }

    public bool Hit() => CanAct && Act(_round.Hit);

    public bool Stand() => CanAct && Act(_round.Stand);

    public bool DoubleDown(out string? deny) => StakeOnceMore(CanDouble, out deny) && Act(_round.DoubleDown);

    public bool Split(out string? deny) => StakeOnceMore(CanSplit, out deny) && Act(_round.Split);

    private bool StakeOnceMore(bool isAllowed, out string? deny)
    {
        deny = isAllowed ? StakeOrDeny(_round.Active!.stake, TotalStake) : null;
        if (!isAllowed || deny is not null)
            return false;
        // This must come before the move, for DoubleDown doubles the hand's stake and closes the
        // hand. A hand of 100 brings TotalStake from 100 to 200, as its own stake becomes 200.
        TotalStake += _round.Active!.stake;
        return true;
    }

    private bool Act(Action move)
    {
        // The index moves only when a hand closes. A hit to 15 leaves it and the turn as they are;
        // a bust raises it, and PassTurn then finds the second hand of a split or goes to the
        // dealer.
        var played = ActiveHand;
        move();
        HandsChanged();
        if (ActiveHand != played)
            PassTurn();
        return true;
    }
}
