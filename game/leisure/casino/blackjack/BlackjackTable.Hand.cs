/*
 * Holds the state of one player's hand, which BlackjackRound keeps and reuses, so Clear has to run
 * before each new deal. The flags are set during play, result and payout at the judging, and the
 * value is counted anew from the cards at each reading.
 */
namespace Quarnby;

public sealed partial class BlackjackTable
{
    public enum HandResult
    {
        None = 0,
        Win = 1,
        Blackjack = 2,
        Push = 3,
        Lose = 4,
        Bust = 5,
    }

    public sealed class Hand
    {
        public readonly List<int> cards = new(BlackjackRules.MaxCardsPerHand);
        public int stake;
        /// <summary>
        /// Once set, the turn moves past this hand.
        /// </summary>
        public bool done;
        public bool doubled;
        public bool fromSplit;
        public HandResult result;
        public int payout; // with the stake

        /// <summary>
        /// After a split, an ace with a ten is a plain 21 and pays even money.
        /// </summary>
        public bool IsNatural => !fromSplit && BlackjackRules.IsBlackjack(cards);
        public int Value => BlackjackRules.HandValue(cards);
        public bool IsBust => Value > 21;

        public void Clear()
        {
            cards.Clear();
            (stake, payout, result) = (0, 0, HandResult.None);
            (done, doubled, fromSplit) = (false, false, false);
        }
    }
}
