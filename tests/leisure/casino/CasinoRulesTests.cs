using static Quarnby.RouletteRules;
using static Quarnby.Tests.CasinoPlay;

namespace Quarnby.Tests;

public sealed class CasinoRulesTests
{
    [Fact]
    public void Every_roulette_bet_returns_36_in_37_and_even_chances_half_a_chip_more_with_la_partage()
    {
        Assert.Equal(157, Spots.DistinctBy(static spot => spot.mask).Count());
        foreach (var spot in Spots)
        {
            Assert.Equal(360, Enumerable.Range(0, 37).Sum(n => Payout(spot, 10, n, laPartage: false)));
            Assert.Equal(spot.id >= 151 ? 365 : 360, Enumerable.Range(0, 37).Sum(n => Payout(spot, 10, n, laPartage: true)));
        }
    }

    [Fact]
    public void The_bytes_give_every_number_equally_often()
    {
        byte next = 0;
        using var counting = SecureRandom.Replace(bytes => bytes[0] = next++);
        var rolled = Enumerable.Range(0, 2 * 222).Select(static _ => Roll()).CountBy(static n => n).ToList();
        Assert.Equal(Enumerable.Range(0, 37).Select(static n => KeyValuePair.Create(n, 12)), rolled);
    }

    [Theory]
    [InlineData(17, "Straight 17", 5.5f, 1.5f)]
    [InlineData(37, "Split 3 2", 0.5f, 1)]
    [InlineData(61, "Split 3 6", 1, 0.5f)]
    [InlineData(93, "Split 31 34", 11, 2.5f)]
    [InlineData(96, "Split 0 1", 0, 2.5f)]
    [InlineData(108, "Street 36 35 34", 11.5f, 3)]
    [InlineData(111, "Basket 0 1 2 3", 0, 3)]
    [InlineData(112, "Corner 3 2 6 5", 1, 1)]
    [InlineData(134, "SixLine 3 2 1 6 5 4", 1, 3)]
    [InlineData(146, "Column 2 5 8 11 14 17 20 23 26 29 32 35", 12.5f, 1.5f)]
    [InlineData(153, "Red 1 3 5 7 9 12 14 16 18 19 21 23 25 27 30 32 34 36", 5, 4.5f)]
    public void Spots_have_the_ids_that_other_games_know(int id, string bet, float x, float y) =>
        Assert.Equal((bet, x, y), ($"{Spots[id].kind} {string.Join(' ', Spots[id].numbers)}", Spots[id].cx, Spots[id].cy));

    [Fact]
    public void A_round_packs_into_one_number()
    {
        Assert.Equal(0x1F80000000000000, RouletteTable.Pack(RouletteTable.Phase.Idle, 8_388_608, RouletteTable.NoResult, 0));
        Assert.Equal(
            (RouletteTable.Phase.Payout, 8_388_607, 36, -5),
            RouletteTable.Unpack(RouletteTable.Pack(RouletteTable.Phase.Payout, 8_388_607, 36, -5))
        );
        Assert.Equal(-1, RouletteTable.Unpack(RouletteTable.Pack(RouletteTable.Phase.Spinning, 1, 37, 0)).Result);
    }

    [Theory]
    [InlineData("A A", 12, true, true)]
    [InlineData("A A A A 9", 13, false, true)]
    [InlineData("K Q A", 21, false, false)]
    [InlineData("A 6", 17, true, true)]
    [InlineData("10 7", 17, false, false)]
    public void Hands_have_their_value(string ranks, int value, bool isSoft, bool drawsOnSoft17) =>
        Assert.Equal(
            (value, isSoft, drawsOnSoft17),
            (BlackjackRules.HandValue(CardsOf(ranks), out var soft), soft, BlackjackRules.DealerShouldHit(CardsOf(ranks), true))
        );

    [Theory]
    [InlineData("A 6 K 5", "", "Blackjack", 250, 2)]
    [InlineData("A A K K", "", "Push", 100, 2)]
    [InlineData("10 K 9 A", "", "Lose", 0, 2)]
    [InlineData("10 6 6 10 K", "H", "Bust", 0, 2)]
    [InlineData("10 A 8 6", "S", "Win", 200, 2)]
    [InlineData("10 6 2 10 K", "S", "Win", 200, 3)]
    [InlineData("5 10 6 9 K", "H", "Win", 200, 2)]
    [InlineData("5 10 6 9 2", "D", "Lose", 0, 2)]
    [InlineData("A 10 A 9 K 2", "P", "Win Lose", 200, 2)]
    [InlineData("K 10 10 7 2 7 8", "PDS", "Win Push", 500, 2)]
    [InlineData("8 6 8 10 10 10 K 5", "PHS", "Bust Lose", 0, 3)]
    public void A_blackjack_round_is_played_and_paid(string shoe, string moves, string results, int payout, int dealerCards)
    {
        using var stacked = StackShoe(shoe);
        var round = new BlackjackRound(6);
        round.Begin(100);
        while (round.DealNext()) { }
        Action[] actions = [round.Hit, round.Stand, round.DoubleDown, round.Split];
        foreach (var move in moves)
            actions["HSDP".IndexOf(move)]();
        Assert.Null(round.Active);
        round.PlayOut(hitsSoft17: false);
        Assert.Equal((payout, dealerCards), (round.Judge(150), round.DealerCards.Count));
        Assert.Equal(results, string.Join(' ', Enumerable.Range(0, round.HandCount).Select(i => round.GetHand(i)!.result)));
    }

    [Theory]
    [InlineData(78, 78)]
    [InlineData(77, 312)]
    [InlineData(0, 312)]
    public void The_shoe_deals_each_card_once_a_deck_and_is_shuffled_below_a_quarter(int left, int thenLeft)
    {
        var round = new BlackjackRound(6);
        var dealt = Enumerable.Range(0, 312 - left).Select(_ => round.Shoe.Draw()).ToList();
        Assert.All(dealt.CountBy(static card => card), static count => Assert.InRange(count.Value, 1, 6));
        round.Begin(10);
        Assert.Equal(thenLeft, round.Shoe.Remaining);
    }
}
