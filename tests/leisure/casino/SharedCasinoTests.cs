using Quarnby.Staging;
using static Quarnby.RouletteTable;
using static Quarnby.Tests.CasinoPlay;

namespace Quarnby.Tests;

public sealed class SharedCasinoTests
{
    private static void SitDown(Stage stage)
    {
        stage.InRoom().InCasino();
        stage.RunUntil(static () => Wheel.IsOnline);
        PlayerWallet.Instance!.SetChips(1000);
        RoulettePanelUI.Show(Wheel);
    }

    private static void BetAndBeReady(int spot)
    {
        Assert.Equal(PlaceResult.Ok, Wheel.TryPlace(spot, 100, out _));
        Wheel.SetReady(true);
    }

    [Fact]
    public void Two_games_see_the_same_number_also_when_the_master_leaves_during_the_spin()
    {
        using var stage = Stage.NewGame(online: true);
        var bob = stage.Meet("Bob");
        bob.Do(static his => SitDown(his));
        SitDown(stage);
        Assert.False(Rooms.IsMaster);
        Assert.NotEqual(LocalPlayerRig.PlayerTransform!.Position, bob.Ask(static () => LocalPlayerRig.PlayerTransform!.Position));
        using var neverRolledHere = FixNumber(0);
        bob.Do(static () => FixNumber(32));

        Wheel.TryPlace(154, 100, out _);
        stage.Run(0.5);
        bob.Do(static () => BetAndBeReady(153));
        stage.Run(3);
        Assert.Equal(Phase.Betting, Wheel.CurrentPhase);
        Assert.EndsWith(" 100 (ready)", RoulettePanelUI.Instance!.playersText.Text);
        Wheel.SetReady(true);
        stage.RunUntil(static () => Wheel.CurrentPhase == Phase.Payout, within: 11);
        stage.Run(0.1);
        Assert.Equal((32, 900), (NumberUnderBall(), Chips));
        Assert.Equal((32, 1100), (bob.Ask(static () => NumberUnderBall()), bob.Ask(static () => Chips)));
        Assert.EndsWith(" +100", RoulettePanelUI.Instance.feedText.Text);

        stage.RunUntil(static () => Wheel.BetsOpen);
        bob.Do(static () => FixNumber(15));
        BetAndBeReady(154);
        stage.RunUntil(static () => Wheel.CurrentPhase == Phase.Spinning);
        bob.Do(static his => his.Kill());
        stage.RunUntil(static () => Wheel.CurrentPhase == Phase.Payout, within: 13);
        Assert.Equal((15, 1000), (Wheel.RevealedResult, Chips));

        bob.Do(static his => SitDown(his));
        Assert.Equal([15, 32], Wheel.History);
        Assert.Equal("15 32", bob.Ask(static () => string.Join(' ', Wheel.History)));
    }

    [Fact]
    public void Neither_a_silent_master_nor_forged_values_nor_a_lost_link_keep_a_round_or_its_chips()
    {
        using var stage = Stage.NewGame(online: true);
        var eve = stage.InRoom().Meeting.AddScripted("<size=900>Eve");
        eve.Leave();
        eve.Join("CAS-c1-1");
        eve.SetRoom(new() { ["rt0"] = "junk", ["rh0"] = new byte[] { 99, 7 } });
        SitDown(stage);
        using var number = FixNumber(7);
        Assert.Equal([7], Wheel.History);

        eve.SetRoom(new() { ["rt0"] = Pack(Phase.Payout, 5, 3, Rooms.ServerTimestamp + 2_000_000_000) });
        eve.Set("rb", (int[])[0, 6, 1, 999, 10, 5, -10, .. Enumerable.Range(0, 400).Select(static i => i % 2 == 0 ? 7 : int.MaxValue)]);
        stage.Run(0.2);
        Assert.Equal((3, 157, 1_570_000), (NumberUnderBall(), Wheel.Remote[0].count, Wheel.Remote[0].total));
        Assert.DoesNotContain('<', RoulettePanelUI.Instance!.playersText.Text);
        stage.RunUntil(static () => Wheel.BetsOpen, within: 9);

        BetAndBeReady(7);
        stage.RunUntil(static () => Wheel.CurrentPhase == Phase.Spinning, within: 3);
        stage.Meeting.Server.Stop();
        stage.RunUntil(static () => !Wheel.IsOnline);
        Assert.Equal((4500, true), (Chips, Wheel.BetsOpen));

        BetAndBeReady(8);
        stage.RunUntil(static () => Wheel.CurrentPhase == Phase.Payout, within: 11);
    }
}
