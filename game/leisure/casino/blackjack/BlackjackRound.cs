using static Quarnby.BlackjackRules;
using static Quarnby.BlackjackTable;

namespace Quarnby;

/// <summary>The cards of one table, round after round. It knows neither clock nor wallet; the table asks before it acts.</summary>
public sealed class BlackjackRound(int decks)
{
    public const float ShuffleThreshold = 0.25f;
    private const int InitialCards = 4;

    private readonly Hand[] _hands = [new(), new()];
    private readonly List<int> _dealer = new(MaxCardsPerHand);
    private int _dealIndex;

    public Shoe Shoe { get; } = new(decks);
    public int HandCount { get; private set; }

    /// <summary>Equal to <see cref="HandCount"/> once no hand is open.</summary>
    public int ActiveHand { get; private set; }
    public bool HoleHidden { get; private set; }
    public IReadOnlyList<int> DealerCards => _dealer;
    public Hand? Active => ActiveHand < HandCount ? _hands[ActiveHand] : null;
    public bool CanDouble => Active is { cards.Count: 2, doubled: false };
    public bool CanSplit => HandCount == 1 && Active is { } hand && CanSplitPair(hand.cards);

    private bool HasNatural => IsBlackjack(_dealer) || _hands[0].IsNatural;
    private bool AreAllBust => _hands[0].IsBust && _hands[HandCount - 1].IsBust;

    public Hand? GetHand(int index) => index is >= 0 and < MaxHands ? _hands[index] : null;

    public void Begin(int stake)
    {
        if (Shoe.Total * ShuffleThreshold > Shoe.Remaining)
            Shoe.Shuffle();
        foreach (var hand in _hands)
            hand.Clear();
        _dealer.Clear();
        (HandCount, ActiveHand, _dealIndex) = (1, 0, 0);
        HoleHidden = true;
        _hands[0].stake = stake;
    }

    /// <summary>Player, dealer, player, the dealer's hole card. False after these; a natural on either side has closed the hand then.</summary>
    public bool DealNext()
    {
        if (_dealIndex < InitialCards)
        {
            (_dealIndex++ % 2 == 0 ? _hands[0].cards : _dealer).Add(Shoe.Draw());
            return true;
        }
        if (HasNatural)
            StandAll();
        return false;
    }

    public void Hit()
    {
        DrawTo(Active!);
        AdvancePlay();
    }

    public void Stand()
    {
        Active!.done = true;
        AdvancePlay();
    }

    public void DoubleDown()
    {
        var hand = Active!;
        DrawTo(hand);
        (hand.stake, hand.doubled) = (2 * hand.stake, true);
        Stand();
    }

    public void Split()
    {
        var (first, second) = (_hands[0], _hands[1]);
        second.cards.Add(first.cards[1]);
        first.cards.RemoveAt(1);
        (second.stake, HandCount) = (first.stake, 2);
        foreach (var hand in _hands)
        {
            hand.fromSplit = true;
            DrawTo(hand);
            // Split aces get one card each.
            hand.done |= RankOf(hand.cards[0]) == 0;
        }
        AdvancePlay();
    }

    /// <summary>Turns the hole card up, or draws one card. False when the dealer is done.</summary>
    public bool DealerStep(bool hitsSoft17)
    {
        if (HoleHidden)
            HoleHidden = false;
        else if (!HasNatural && !AreAllBust && _dealer.Count < MaxCardsPerHand && DealerShouldHit(_dealer, hitsSoft17))
            _dealer.Add(Shoe.Draw());
        else
            return false;
        return true;
    }

    /// <summary>From wherever it is to the dealer's last card; open hands stand.</summary>
    public void PlayOut(bool hitsSoft17)
    {
        while (DealNext()) { }
        StandAll();
        while (DealerStep(hitsSoft17)) { }
    }

    /// <summary>Gives each hand its result, and answers with all that comes back.</summary>
    public long Judge(int naturalPercent)
    {
        var total = 0L;
        foreach (var hand in _hands.AsSpan(0, HandCount))
        {
            var payout = PayoutFor(hand.stake, hand.Value, hand.IsNatural, HandValue(_dealer), IsBlackjack(_dealer), naturalPercent);
            hand.payout = CasinoManager.Capped(payout);
            hand.result =
                hand.IsBust ? HandResult.Bust
                : payout == 0 ? HandResult.Lose
                : payout == hand.stake ? HandResult.Push
                : hand.IsNatural ? HandResult.Blackjack
                : HandResult.Win;
            total += payout;
        }
        return total;
    }

    private void DrawTo(Hand hand)
    {
        hand.cards.Add(Shoe.Draw());
        hand.done = hand.Value >= 21;
    }

    private void StandAll()
    {
        while (Active is not null)
            Stand();
    }

    private void AdvancePlay()
    {
        while (Active is { done: true })
            ActiveHand++;
    }
}
