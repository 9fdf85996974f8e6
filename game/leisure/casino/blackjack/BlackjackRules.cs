/*
 * Turns a card number into suit, rank, points and label, and builds on these the value of a hand,
 * the dealer's rule for drawing and the payout. The functions here keep no state: BlackjackRound
 * asks them as the cards fall, and at the end passes the values of both sides to PayoutFor, once
 * for each hand.
 */
namespace Quarnby;

/// <summary>A card is suit × 13 + rank: clubs, diamonds, hearts, spades, each from ace to king.</summary>
public static partial class BlackjackRules
{
    /// <summary>
    /// MaxCardsPerHand is the starting capacity of the card lists and the count at which the dealer
    /// stops drawing.
    /// </summary>
    public const int CardsPerDeck = 52,
        RanksPerSuit = 13,
        MaxHands = 2,
        MaxCardsPerHand = 11;

    /// <summary>
    /// Card 27 gives 27 / 13 = 2, hearts, and its rank is 27 % 13 = 1, a two. A negative number
    /// counts as card 0, and one above 51 wraps round.
    /// </summary>
    public static int SuitOf(int card) => Math.Max(card, 0) % CardsPerDeck / RanksPerSuit;

    public static int RankOf(int card) => Math.Max(card, 0) % RanksPerSuit;

    public static bool IsRedSuit(int card) => SuitOf(card) is 1 or 2;

    public static int PointsOf(int card) => RankOf(card) == 0 ? 11 : Math.Min(RankOf(card) + 1, 10);

    public static string RankLabel(int card) =>
        RankOf(card) switch
        {
            0 => "A",
            10 => "J",
            11 => "Q",
            12 => "K",
            var rank => $"{rank + 1}",
        };

    public static string SuitLabel(int card) => "♣♦♥♠".Substring(SuitOf(card), 1);

    public static int HandValue(IReadOnlyList<int> cards) => HandValue(cards, out _);

    /// <param name="soft">An ace still counts 11.</param>
    public static int HandValue(IReadOnlyList<int> cards, out bool soft)
    {
        var (sum, aces) = (0, 0);
        for (var i = 0; i < cards.Count; i++)
        {
            sum += PointsOf(cards[i]);
            aces += RankOf(cards[i]) == 0 ? 1 : 0;
        }
        // Aces enter as 11 and fall to 1 one by one, only while the sum is over 21. Ace, ace, nine
        // is 31, then 21 with one ace still at 11, so soft; ace, king, five is 26, then 16 and
        // hard.
        for (; sum > 21 && aces > 0; aces--)
            sum -= 10;
        soft = aces > 0;
        return sum;
    }

    public static bool IsBust(IReadOnlyList<int> cards) => HandValue(cards) > 21;

    public static bool IsBlackjack(IReadOnlyList<int> cards) => cards.Count == 2 && HandValue(cards) == 21;

    /// <summary>
    /// Points are compared, not ranks, so a ten and a king can be split.
    /// </summary>
    public static bool CanSplitPair(IReadOnlyList<int> cards) => cards is [var first, var second] && PointsOf(first) == PointsOf(second);

    public static bool DealerShouldHit(IReadOnlyList<int> cards, bool hitsSoft17) =>
        HandValue(cards, out var soft) is var value && (value < 17 || (value == 17 && soft && hitsSoft17));

    /// <summary>All that comes back of one hand, its stake included.</summary>
    public static long PayoutFor(
        int stake,
        int playerValue,
        bool playerNatural,
        int dealerValue,
        bool dealerNatural,
        int blackjackPayoutPercent
    )
    {
        // A bust hand loses before the dealer's is looked at, so it gets nothing even if the
        // dealer busts too.
        if (stake <= 0 || playerValue > 21)
            return 0;
        // At 150 percent a stake of 100 brings back 250, and one of 15 brings back 37, for the
        // half chip is dropped. The product is a long, so a large stake can't overflow it.
        if (playerNatural)
            return dealerNatural ? stake : stake + ((long)stake * blackjackPayoutPercent / 100);
        // A 21 of three cards or after a split loses to the dealer's natural, though the values
        // are equal.
        if (dealerNatural)
            return 0;
        if (dealerValue > 21 || dealerValue < playerValue)
            return 2L * stake;
        return playerValue == dealerValue ? stake : 0;
    }
}
