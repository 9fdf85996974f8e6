/*
 * Plays the house through its intercom as a player does, by mouse and by gamepad, and checks the
 * wallet, the flat and the scene behind the door. TapAll works through the panel's controls by
 * node name. Buying for money and selling take two taps, the first of which only asks for
 * confirmation, so those names appear twice. Panel and Player are looked up at each use because a
 * restart or a kill can replace the objects.
 */
using Quarnby.Staging;
using static Quarnby.Tests.FlatPlay;

namespace Quarnby.Tests;

public sealed class FlatHouseTests
{
    private static ApartmentPanelUI Panel => ApartmentPanelUI.Instance!;
    private static Vector3 Player => LocalPlayerRig.PlayerTransform!.Position;

    [Fact]
    public void A_flat_is_bought_by_mouse_entered_and_slept_in_and_a_kill_indoors_goes_on_before_the_door()
    {
        using var stage = ReadyToBuy();
        var worth = NetWorth();
        stage.WalkToIntercom();
        stage.Press(Key.E);
        TapAll(stage, "TabBuy", "Floor2", "Unit14", "BuyButton");
        // The first tap has bought nothing yet and shows what a sale would return: half of
        // 10,000,000.
        Assert.Equal(
            (0, Loc.Get("apt_buy_refund_fmt", ApartmentPanelUI.FormatMoney(ApartmentManager.RefundOf(Price)))),
            (Flats.Unit, Panel.buyHintText.Text)
        );
        stage.Tap("BuyButton");

        Assert.Equal((14, 0, ApartmentPanelUI.Tab.Mine), (Flats.Unit, Money, Panel.CurrentTab));
        // The wallet loses 10,000,000 and the flat counts for 7,000,000, so net worth falls by
        // 3,000,000.
        Assert.Equal(worth - 3_000_000, NetWorth());
        Assert.Contains(Flats.DoorCode, Panel.doorCodeText.Text);
        Assert.Contains("59", Zone.signText!.Text);
        Assert.Contains(NewsFeedManager.Instance!.Items, static news => news.body.Contains(Flats.Address));
        // The bed is put straight into the save before the door is passed, so that the room is
        // furnished with it on entry.
        Flats.GetSaveData().decor = "201:0:12:3:0;";
        stage.Tap("Enter");
        stage.PassDoor();
        Assert.Equal((true, "Apaertment_1"), (ApartmentSession.IsOwner, ApartmentSession.SceneName));

        var cot = Scenes.Find<FurnitureBedInteractable>()!.Node.Position;
        foreach (var step in (Vector3[])[cot + new Vector3(-5, 0, 0.25f), cot + new Vector3(-1, 0, 0.25f)])
            stage.WalkTo(step.X, step.Z);
        stage.Run(0.3);
        stage.Press(Key.E);
        TapAll(stage, "GoToSleep");
        stage.WakeUp();
        stage.Kill();

        Assert.Equal((14, 1, true), (Flats.Unit, Flats.GetSaveData().sleepCount, RestedBuffManager.Instance!.IsActive));
        Assert.InRange(Vector3.Distance(Player, Zone.ExitSpawn.Position), 0, 0.5f);
    }

    [Fact]
    public void A_gamepad_is_enough_to_buy_a_flat_and_go_in()
    {
        using var stage = ReadyToBuy();
        PlayerWallet.Instance!.SetMoney(2 * Price);
        stage.TravelByGamepad();
        stage.WalkToIntercom();
        stage.PressAll(Key.GamepadWest, Key.GamepadRightShoulder);
        foreach (var name in (string[])["Floor3", "Unit25", "BuyButton", "BuyButton"])
        {
            stage.SelectByGamepad(Scenes.Find<Control>(fits: control => control.Node.Name == name)!);
            stage.PressAll(Key.GamepadSouth);
        }
        // The test selects nothing here: after the purchase the selection must already rest on the
        // control that leads in.
        stage.Press(Key.GamepadSouth);
        stage.PassDoor();

        Assert.Equal((25, 0, "Apaertment_2"), (ApartmentSession.Unit, Money, ApartmentSession.SceneName));
    }

    [Fact]
    public void An_elite_flat_comes_from_the_store_and_its_right_outlasts_a_flat_that_was_taken_meanwhile()
    {
        using var stage = ReadyToBuy();
        stage.AwaitStore();
        StorePlay.AskNoPrice();
        stage.WalkToIntercom();
        stage.Press(Key.E);
        TapAll(stage, "TabBuy", "Floor6", "Unit55", "BuyButton");
        // The unit is taken while the store's question is still open, so the store purchase goes
        // through without a flat and leaves the right behind.
        stage.PutUp(55, new() { o = "quicker" });
        stage.Answer("TakeProduct");
        Assert.Equal((false, true), (Flats.HasApartment, Flats.HasIapEntitlement));

        TapAll(stage, "Unit56", "BuyButton");
        stage.Restart();
        stage.AwaitHouse();

        Assert.Equal((56, Price, 14_000_000), (Flats.Unit, Money, Flats.NetWorthValue));
        Assert.Equal((false, false), (Flats.HasIapEntitlement, Flats.TrySell()));
        stage.Press(Key.Z);
        stage.PassDoor();
        Assert.Equal("Apaertment_3", ApartmentSession.SceneName);
    }

    [Fact]
    public void Only_two_presses_in_quick_succession_sell()
    {
        using var stage = AsOwner();
        ApartmentPanelUI.Show();
        TapAll(stage, "TabMine", "Sell");
        // The first tap has lapsed after these 4 seconds, so the next one counts as a first again.
        // The last follows it by about 0.6 seconds and sells.
        stage.Run(4);
        TapAll(stage, "Sell");
        Assert.True(Flats.HasApartment);

        TapAll(stage, "Sell");

        Assert.Equal((Price / 2, true), (Money, stage.Sees(Loc.Get("apt_mine_none"))));
    }

    [Theory]
    [InlineData(0.1, false)]
    [InlineData(9, true)]
    public void An_owner_who_was_away_for_hours_wakes_up_rested(double hours, bool wakes)
    {
        using var stage = AsOwner();

        stage.Restart(away: TimeSpan.FromHours(hours));
        stage.Run(0.5);

        Assert.Equal((wakes, wakes), (HomeSpawnController.Instance!.WokeUpAtHome, RestedBuffManager.Instance!.IsActive));
    }

    [Fact]
    public void The_list_of_residents_keeps_few_rows_each_with_its_flat_and_shows_no_tags()
    {
        using var stage = ReadyToBuy();
        stage.PutUp(60, new() { o = "forger", n = "<b>Boss</b>\nof all" });
        Flats.RefreshUnits(force: true);
        ApartmentPanelUI.Show();
        stage.Run(0.3);
        // The row object is kept to show that scrolling does not bind it to another unit while it
        // is still in view.
        var fourth = Rows().Single(static row => row.Unit == 4);

        stage.Wheel(-3, over: "Row2");
        Assert.Equal((4, false), (fourth.Unit, Rows().Exists(static row => row.Unit == 1)));
        Panel.residentsList.ScrollToIndex(59);

        // Rows are reused: even with the inactive ones counted, 60 units need at most 11.
        Assert.InRange(Panel.Node.GetAllInChildren<ApartmentResidentRowUI>(evenInactive: true).Count, 6, 11);
        // Angle brackets in a nick come out as look-alikes and its line break as a space or
        // nothing, so a nick cannot format the list.
        Assert.Matches("^‹b›Boss‹/b› ?of all$", Rows().Single(static row => row.Unit == 60).nickText.Text);

        static List<ApartmentResidentRowUI> Rows() => Panel.Node.GetAllInChildren<ApartmentResidentRowUI>();
    }

    [Fact]
    public void Without_a_server_the_house_says_what_it_needs()
    {
        using var stage = Stage.NewGame();
        ApartmentPanelUI.Show();
        TapAll(stage, "TabBuy", "Unit1");

        Assert.Equal((true, false), (stage.Sees(Loc.Get("apt_needs_server")), Panel.buyButton.IsUsable));
    }

    [Fact]
    public void The_plain_form_sells_a_flat_too()
    {
        using var stage = ReadyToBuy();
        // With no panel in the scene, Show has to put up a substitute, whose controls must bear
        // the same names for TapAll to find them. The frame lets the destruction take effect.
        Panel.Node.Destroy();
        stage.RunFrames(1);

        ApartmentPanelUI.Show();
        TapAll(stage, "TabBuy", "Unit3", "BuyButton", "BuyButton");

        Assert.Equal((3, true), (Flats.Unit, stage.Sees("Sell")));
    }

    private static long NetWorth()
    {
        // PlayerNetWorth is a stored figure, so it is computed anew before it is read.
        LeaderboardManager.Instance!.RecalculatePlayerNetWorth();
        return LeaderboardManager.Instance.PlayerNetWorth;
    }

    private static void TapAll(Stage stage, params string[] names)
    {
        // Time has to pass before the first tap and after each one, for the panel to open or
        // change.
        stage.Run(0.3);
        foreach (var name in names)
        {
            stage.Tap(name);
            stage.Run(0.3);
        }
    }
}
