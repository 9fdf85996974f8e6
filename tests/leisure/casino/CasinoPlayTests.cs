using Quarnby.Staging;
using static Quarnby.Tests.CasinoPlay;

namespace Quarnby.Tests;

public sealed class CasinoPlayTests
{
    private static RoulettePanelUI Board => RoulettePanelUI.Instance!;

    private static void WalkTo(Stage stage, Vector3 place) => stage.WalkTo(place.X, place.Z);

    private static void WalkUpTo(Stage stage, Component table)
    {
        WalkTo(stage, table.Node.ToWorld(new(0, 0, -1.8f)));
        stage.Run(0.3);
    }

    private static IEnumerable<int> LitCells() =>
        Board.spots.Where(static spot => spot.background.Color == Board.winColor).Select(static spot => spot.SpotId);

    private static void ClickBoard(Stage stage, float x, float y)
    {
        var area = Board.spots[0].Node.Parent!.Rect.ScreenArea;
        stage.Click(area.Min + ((area.Max - area.Min) * new Vector2((x + 1) / 14, 1 - (y / 5))));
    }

    [Fact]
    public void A_newcomer_walks_in_with_the_daily_chips_plays_blackjack_by_mouse_and_walks_out()
    {
        using var shoe = StackShoe("8 6 8 10 3 10 9 K  10 10 6 9 K");
        using var stage = Stage.NewGame();
        stage.ConfirmClock();
        Assert.Equal(1000, Chips);
        var zone = CasinoZone.Instance!;
        ApartmentInteriorLoader.Instance!.TeleportPlayer(zone.Node.ToWorld(new(6, 0.2f, 20)), zone.Node.Rotation);
        WalkTo(stage, zone.Node.ToWorld(new(0, 0, 1)));
        stage.Run(0.3);
        stage.Tap("Enter the casino");
        stage.PassDoor();
        WalkUpTo(stage, Cards);
        stage.Tap("Play blackjack");
        Assert.True(CasinoHudMode.IsApplied);

        foreach (var control in (string[])["Chip3", "Clear", "Chip2", "Deal"])
            stage.Tap(control);
        stage.RunUntil(static () => Cards.CanAct);
        Assert.True(stage.Sees("Dealer · 6") && stage.Sees("You · 16"));
        Assert.Single(Cards.Node.GetAllInChildren<ModelRenderer>(), static piece => piece.Model!.Name == "card back");
        foreach (var control in (string[])["Split", "Double", "Stand"])
            stage.Tap(control);
        Assert.Equal(700, Chips);
        stage.RunUntil(() => stage.Sees("You win 300"));
        Assert.Equal((1300, 300), (Chips, PlayerLifetimeStats.Instance!.GetValue(WorldStatKind.CasinoChipsWon)));

        stage.RunUntil(() => stage.Sees("Rebet"));
        stage.Tap("Rebet");
        stage.Tap("Deal");
        stage.RunUntil(static () => Cards.CanAct);
        stage.Tap("Hit");
        stage.RunUntil(() => stage.Sees("Lost · −100") && stage.Sees("Chip0"));
        stage.Tap("Chip0");
        stage.Tap("Leave");
        Assert.Equal((1200, false), (Chips, CasinoHudMode.IsApplied));

        WalkTo(stage, Scenes.Find<ApartmentInteriorRoot>()!.SpawnPoint.Position);
        stage.Run(0.3);
        stage.Press(Key.E);
        stage.PassDoor();
        Assert.InRange(Vector3.Distance(LocalPlayerRig.PlayerTransform!.Position, zone.ExitSpawn.Position), 0, 1.5f);
        Assert.Equal(
            (1, 2, 1),
            (CasinoManager.Instance!.Stats.visits, CasinoManager.Instance.Stats.roundsPlayed, CasinoManager.Instance.Stats.roundsWon)
        );
    }

    [Fact]
    public void Blackjack_is_played_by_gamepad_and_leaving_an_open_hand_takes_two_presses()
    {
        using var shoe = StackShoe("8 6 8 10 3 2 9 7 K  10 10 6 9");
        using var stage = Stage.NewGame().InCasino();
        stage.TravelByGamepad();
        WalkUpTo(stage, Cards);
        stage.Press(Key.GamepadWest);
        foreach (var key in (Key[])[Key.GamepadUp, Key.GamepadDown, Key.GamepadRightShoulder, Key.GamepadUp, Key.GamepadSouth])
            stage.Press(key);
        stage.RunUntil(static () => Cards.CanAct);
        foreach (var key in (Key[])[Key.GamepadRight, Key.GamepadNorth, Key.GamepadSouth, Key.GamepadWest])
            stage.Press(key);
        stage.RunUntil(static () => Cards.CurrentPhase == BlackjackTable.Phase.Idle);
        Assert.Equal(1150, Chips);

        stage.Press(Key.GamepadWest);
        stage.Press(Key.GamepadSouth);
        stage.Press(Key.GamepadEast);
        stage.Press(Key.GamepadEast);
        Assert.True(BlackjackPanelUI.IsOpen && Cards.InPlay);
        stage.Run(0.4);
        stage.Press(Key.GamepadEast);
        Assert.Equal((false, 1100), (BlackjackPanelUI.IsOpen, Chips));
        Assert.True(stage.Sees("Lost · −50"));
    }

    [Fact]
    public void A_double_press_bets_a_chip_and_deals_no_cards()
    {
        using var stage = Stage.NewGame().InCasino();
        BlackjackPanelUI.Show(Cards);
        stage.Run(0.5);
        stage.Press(Key.GamepadSouth);
        stage.Press(Key.GamepadSouth);
        Assert.Equal((10, false), (Cards.Bet, Cards.InPlay));
        stage.Run(0.4);
        stage.Press(Key.GamepadSouth);
        Assert.True(Cards.InPlay);
    }

    [Fact]
    public void A_double_press_takes_one_card()
    {
        using var shoe = StackShoe("2 6 3 10 4 5 9 7");
        using var stage = Stage.NewGame().InCasino();
        BlackjackPanelUI.Show(Cards);
        stage.Tap("Chip0");
        stage.Run(0.4);
        stage.Tap("Deal");
        stage.RunUntil(static () => Cards.CanAct);
        stage.Press(Key.H);
        stage.Press(Key.H);
        Assert.True(stage.Sees("You · 9"));
        stage.Run(0.4);
        stage.Press(Key.H);
        Assert.True(stage.Sees("You · 14"));
    }

    [Fact]
    public void Roulette_is_played_by_mouse_on_cells_lines_and_corners_and_the_ball_lies_on_the_number()
    {
        using var stage = Stage.NewGame().InCasino(5000);
        using var number = FixNumber(2);
        WalkUpTo(stage, Wheel);
        stage.Tap("Play roulette");
        foreach (var (x, y) in ((float, float)[])[(0.5f, 1.1f), (0.9f, 1.1f), (0.5f, 2.9f), (11.95f, 2.5f), (7, 4.5f), (5.5f, 1.5f)])
            ClickBoard(stage, x, y);
        Assert.Equal("17  ·  Pays 35:1", Board.oddsText.Text);
        stage.Press(Key.MouseRight);
        Assert.Equal([34, 37, 97, 112, 154], Enumerable.Range(0, 157).Where(static id => Wheel.GetLocalBet(id) == 10));
        stage.Tap("Chip4");
        ClickBoard(stage, 0.5f, 1.1f);
        Assert.True(stage.Sees("Limit on this spot: 1,000"));
        Assert.True(HudHintToastUI.Instance!.panelRoot!.Rect.ScreenArea.Min.Y > Board.clearButton.Node.Rect.ScreenArea.Max.Y);
        stage.Tap("Double");
        stage.Tap("Spin");

        stage.Run(9.5);
        Assert.Equal((4900, -1, false), (Chips, Wheel.RevealedResult, stage.Sees("Board")));
        stage.RunUntil(() => stage.Sees("The number is 2"), within: 1);
        Assert.True(stage.Sees("You win 720"));
        Assert.Equal((5720, 2), (Chips, NumberUnderBall()));

        stage.RunUntil(() => stage.Sees("Rebet"));
        Assert.Equal([2, 146, 148, 151, 152, 154], LitCells());
        stage.Tap("Rebet");
        Assert.Equal((5620, 100), (Chips, Wheel.LocalTotal));
        Assert.Empty(LitCells());
        stage.Tap("Leave");
        stage.Run(26);
        Assert.Equal((5720, RouletteTable.Phase.Idle, 1), (Chips, Wheel.CurrentPhase, Wheel.History.Count));

        stage.Tap("Play roulette");
        stage.Tap("Rebet");
        stage.Tap("Spin");
        stage.Tap("Leave");
        stage.RunUntil(() => stage.Sees("You win 720"), within: 15);
    }

    [Fact]
    public void Roulette_is_played_by_gamepad()
    {
        using var stage = Stage.NewGame().InCasino();
        using var number = FixNumber(20);
        stage.TravelByGamepad();
        WalkUpTo(stage, Wheel);
        stage.Press(Key.GamepadWest);
        stage.PressAll(Key.GamepadSouth, Key.GamepadWest);
        stage.Hold(InputAxis.GamepadLeftX, 1, 0.04f);
        Assert.Equal(20, Pointed());
        stage.Hold(InputAxis.GamepadLeftX, -1, 0.04f);
        stage.PressAll(Key.GamepadRight, Key.GamepadRightShoulder, Key.GamepadSouth);
        stage.Hold(InputAxis.GamepadRightTrigger, 1, 0.2f);
        stage.Press(Key.GamepadNorth);
        stage.RunUntil(() => stage.Sees("You win 1,700"), within: 11);
        Assert.Equal(20, NumberUnderBall());

        stage.RunUntil(static () => Wheel.BetsOpen);
        stage.Hold(InputAxis.GamepadLeftTrigger, 1, 0.2f);
        stage.Press(Key.GamepadSouth);
        Assert.Equal(150, Wheel.GetLocalBet(77));
        stage.Press(Key.GamepadEast);
        Assert.Equal((false, 2700), (RoulettePanelUI.IsOpen, Chips));

        static int Pointed() => Interface.Selected!.Node.GetInParents<RouletteSpotUI>()!.SpotId;
    }
}
