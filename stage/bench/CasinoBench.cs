using Quarnby.Staging;
using static Quarnby.BlackjackRules;

namespace Quarnby.Bench;

internal static class CasinoBench
{
    private const int Rounds = 10_000_000,
        Stake = 100;

    /// <summary>What the house keeps against basic strategy: 0.40 to 0.57 % is right for these rules.</summary>
    public static void Blackjack()
    {
        // The system's generator would take most of the time.
        using var seeded = SecureRandom.Replace(new Random(1).NextBytes);
        var config = new GameBalanceConfig();
        var round = new BlackjackRound(config.blackjackDecks);
        var (kept, naturals) = (0L, 0);
        for (var i = 0; i < Rounds; i++)
        {
            round.Begin(Stake);
            while (round.DealNext()) { }
            while (round.Active is { } hand)
                PlayByTheBook(round, hand);
            round.PlayOut(config.blackjackDealerHitsSoft17);
            kept += round.GetHand(0)!.stake + round.GetHand(1)!.stake - round.Judge(config.blackjackPayoutPercent);
            naturals += round.GetHand(0)!.IsNatural ? 1 : 0;
        }
        Console.WriteLine(
            $"{Rounds:N0} rounds: the house keeps {100.0 * kept / Stake / Rounds:0.000} %, naturals {100.0 * naturals / Rounds:0.000} %"
        );
    }

    /// <summary>Frames before the door, in the hall and at both games.</summary>
    public static void Hall()
    {
        using var stage = Stage.NewGame(draw: true);
        var (loader, zone) = (ApartmentInteriorLoader.Instance!, CasinoZone.Instance!);
        loader.TeleportPlayer(zone.Node.ToWorld(new(5, 0.1f, 20)), Maths.Yaw(zone.Node.Angles.Y + 180));
        InteriorBench.Frames(stage, "outside");
        InteriorBench.Pass(stage, "in", zone.Enter);
        InteriorBench.Frames(stage, "hall");
        PlayerWallet.Instance!.AddChips(1000);

        var cards = Scenes.Find<BlackjackTable>()!;
        BlackjackPanelUI.Show(cards);
        cards.AddBet(100, out _);
        cards.Deal(out _);
        stage.Run(3);
        InteriorBench.Frames(stage, "cards");
        BlackjackPanelUI.Hide();

        var roulette = Scenes.Find<RouletteTable>()!;
        RoulettePanelUI.Show(roulette);
        roulette.TryPlace(17, 100, out _);
        InteriorBench.Frames(stage, "board");
        roulette.SetReady(true);
        stage.Run(3);
        InteriorBench.Frames(stage, "wheel");
    }

    private static void PlayByTheBook(BlackjackRound round, BlackjackTable.Hand hand)
    {
        var (value, up) = (HandValue(hand.cards, out var soft), PointsOf(round.DealerCards[0]));
        if (round.CanSplit && Splits(PointsOf(hand.cards[0]), up))
            round.Split();
        else if (round.CanDouble && Doubles(value, soft, up))
            round.DoubleDown();
        else if (Stands(value, soft, up))
            round.Stand();
        else
            round.Hit();
    }

    private static bool Splits(int pair, int up) =>
        (pair, up) is (8 or 11, _) or (9, <= 6 or 8 or 9) or (2 or 3 or 7, <= 7) or (6, <= 6) or (4, 5 or 6);

    private static bool Doubles(int value, bool soft, int up) =>
        soft
            ? (value, up) is (13 or 14, 5 or 6) or (15 or 16, >= 4 and <= 6) or (17 or 18, >= 3 and <= 6)
            : (value, up) is (9, >= 3 and <= 6) or (10, <= 9) or (11, <= 10);

    private static bool Stands(int value, bool soft, int up) =>
        soft ? (value, up) is (>= 19, _) or (18, <= 8) : (value, up) is (>= 17, _) or (>= 13, <= 6) or (12, >= 4 and <= 6);
}
