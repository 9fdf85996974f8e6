/*
 * Plays the in-game phone on a staged new game: its tiles, lock hints and search, and the feed
 * that tells of rigs, crates and cargo. A test sets up the world, sends keys, taps or typed text
 * through its own Stage, lets game time run, and then reads the panel, the topmost modal or the
 * map marker. The shortcuts look the panels up at every access instead of holding on to them, so
 * they follow the stage of the running test. Dispose ends that stage after each test.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class PhoneTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static PhonePanelUI Phone => PhonePanelUI.Instance!;
    private static PhoneHubFeedUI Feed => Scenes.Find<PhoneHubFeedUI>()!;
    /// <summary>
    /// Hidden tiles are included, so the search tests have to filter by IsActiveInTree themselves
    /// to see what the player sees.
    /// </summary>
    private static List<PhoneAppEntry> Tiles => Phone.Node.GetAllInChildren<PhoneAppEntry>(evenInactive: true);

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Every_tile_opens_a_window_of_its_own(bool byGamepad)
    {
        BusyDay.Begin(_stage);
        var opened = new List<Modal>();
        foreach (var tile in Tiles.Where(static tile => tile.IsAvailable && tile != Phone.apartmentApp))
        {
            _stage.OpenApp(tile.Node.Name, byGamepad);
            // The phone has to give way to the app, and after the key for going back it must
            // itself be on top again. The tile's name is the message, so a failure tells which app
            // broke.
            Assert.True(!Phone.IsOpen && Modal.Topmost is not null, tile.Node.Name);
            opened.Add(Modal.Topmost);
            _stage.Press(byGamepad ? Key.GamepadEast : Key.Escape);
            _stage.Run(0.6);
            Assert.True(Phone.IsOpen && Modal.Topmost == Phone.window.modal, tile.Node.Name);
        }
        // Two tiles that lead to the same modal fail here. The lower bound of 12 keeps the test
        // from passing when hardly a tile was available to the loop.
        Assert.Distinct(opened);
        Assert.InRange(opened.Count, 12, Tiles.Count);
    }

    [Fact]
    public void What_an_app_makes_way_for_leads_back_to_the_phone_and_a_way_on_the_map_into_the_world()
    {
        // The management app is locked until a company is founded, so this comes before it is
        // opened.
        ManagementSetup.FoundCompany(_stage);
        // It waits among the phone's buttons, where a gamepad begins otherwise.
        SaveManager.Instance!.CurrentData!.offlinePendingMoney = 500;
        GasStationBusinessManager.Instance!.LoadFromSave(new() { owned = true });
        BusyDay.FillRefinery();
        _stage.OpenApp("App management");
        _stage.Tap(Loc.Get("mgmt_att_act_gas"));
        _stage.Run(0.3);
        Assert.True(GasStationBusinessPanelUI.Instance!.IsOpen);
        _stage.Press(Key.Escape);
        // One Escape leads from the station's panel straight to the phone, with the tile selected
        // from which the way began.
        Assert.True(Phone.IsOpen);
        Assert.Equal("App management", Interface.Selected!.Node.Name);

        _stage.OpenApp("App management");
        _stage.Tap(Loc.Get("mgmt_show_on_map"));
        _stage.Run(0.3);
        Assert.Null(Modal.Topmost);
        // Opened directly this time, not through the phone. Escape must leave no modal, which
        // shows that the way on the map has made the game forget the earlier visit to the phone.
        ManagementSetup.Management.Open();
        _stage.Press(Key.Escape);
        Assert.Null(Modal.Topmost);
    }

    [Fact]
    public void A_gamepad_gets_to_a_waiting_reward_in_three_presses()
    {
        var missions = MissionManager.Instance!;
        missions.DebugCompleteMission("story_second_rig");
        // Counted after the mission is completed, so rewards that wait for other reasons don't
        // disturb the comparison. The three presses must claim exactly one.
        var waiting = missions.GetClaimableCount();
        _stage.PressAll(Key.GamepadStart, Key.GamepadSouth, Key.GamepadSouth);
        Assert.Equal(waiting - 1, missions.GetClaimableCount());
    }

    [Fact]
    public void A_locked_app_says_what_it_needs_and_opens_nothing()
    {
        _stage.OpenApp("App management");
        Assert.Equal((true, true), (Phone.IsOpen, _stage.Sees(Loc.Get("phone_lock_office"))));
        // Long enough for the hint to go away by itself, so that the next locked app has to show
        // its own.
        _stage.Run(2.5);
        Assert.False(Phone.lockHintRoot.IsActive);

        _stage.Tap("OilTicker");
        _stage.Run(0.3);
        Assert.Equal((true, true), (Phone.IsOpen, _stage.Sees(Loc.Get("phone_lock_market_bld"))));

        ManagementSetup.FoundCompany(_stage);
        // The lock opens in the running game, without the phone being built anew.
        Assert.True(Phone.managementApp.IsUnlocked);
    }

    [Fact]
    public void The_search_leaves_what_matches_and_is_empty_at_the_next_opening()
    {
        _stage.PressAll(Key.Tab);
        _stage.Type("G");
        // Together this gives "GÄRA " with capitals, an accent and a trailing blank, and it must
        // still find the garage and nothing else.
        _stage.Type("ÄRA ");
        Assert.Equal([Phone.garageApp], Tiles.Where(static tile => tile.Node.IsActiveInTree));
        _stage.Type("x");
        Assert.True(_stage.Sees(Loc.Get("phone_search_empty")));
        // After these keys the phone is open again. A tile is then visible exactly if it is
        // available, so nothing of the old search still filters.
        _stage.PressAll(Key.Escape, Key.Escape, Key.Tab);
        Assert.All(Tiles, static tile => Assert.Equal(tile.IsAvailable, tile.Node.IsActiveInTree));
    }

    [Fact]
    public void Enter_opens_the_app_that_was_typed()
    {
        _stage.PressAll(Key.Tab);
        var pressed = 0;
        // Counts clicks on the tile's own button. The run after Enter leaves time for a second
        // click, which would make the count 2.
        Phone.portApp.ButtonRef.Clicked.Join(() => pressed++);
        _stage.Type("port");
        _stage.PressAll(Key.Enter);
        _stage.Run(0.5);
        Assert.Equal(1, pressed);
    }

    [Fact]
    public void Enter_twice_after_a_search_claims_nothing_in_the_app_that_it_opens()
    {
        var money = PlayerWallet.Instance!.Money;
        _stage.PressAll(Key.Tab);
        _stage.Type("daily");
        _stage.Press(Key.Enter);
        // The second Enter follows after only 0.1 seconds, when the key may already reach the app
        // that is opening. The money must stay as it was read at the start.
        _stage.Run(0.1);
        _stage.Press(Key.Enter);
        _stage.Run(0.5);
        Assert.Equal((true, money), (DailyRewardPanelUI.Instance!.IsOpen, PlayerWallet.Instance.Money));
    }

    [Theory]
    [InlineData("ru", "ГАРА")]
    [InlineData("ar", "مرآب")]
    public void The_search_reads_other_scripts(string language, string typed)
    {
        // Set before the phone opens, so that the tiles are searched by their names in this
        // language.
        LocalizationManager.Instance!.SetLanguage(language);
        _stage.OpenApp("Search");
        _stage.Type(typed);
        Assert.Equal([Phone.garageApp], Tiles.Where(static tile => tile.Node.IsActiveInTree));
    }

    [Fact]
    public void A_fuelled_rig_that_stands_still_is_told_of_before_there_is_an_office()
    {
        // Fuel alone doesn't start the rig. Standing still with fuel counts as one problem, and
        // the feed may then no longer show its empty state.
        OilRigController.All[0].AddFuel(5);
        _stage.PressAll(Key.Tab);
        Assert.Equal(("Problems: 1", false), (Feed.problemsText.Text, Feed.emptyRoot.IsActive));
    }

    [Fact]
    public void A_broken_rig_is_only_told_of_until_office_and_landman_mend_it_from_the_feed()
    {
        var rig = OilRigController.All[0];
        rig.AddFuel(5);
        rig.ForceBreakdown();
        _stage.PressAll(Key.Tab);
        var row = Feed.rows[0];
        // Without office and landman the row only informs: neither its action button nor the row
        // itself can be used.
        Assert.Equal(("Problems: 1", false, false), (Feed.problemsText.Text, row.actionButton.IsUsable, row.rowButton.IsUsable));

        PlayerWallet.Instance!.AddMoney(100_000);
        ManagementSetup.FoundCompany(_stage);
        StaffSetup.Hire("landman_01");
        _stage.Run(1.1);
        // Worked out before the press, because the repair changes the condition on which the
        // preview is asked.
        var left = PlayerWallet.Instance.Money - rig.GetRepairCostPreview();
        _stage.SelectByGamepad(row.actionButton);
        _stage.Press(Key.GamepadSouth);
        // The mended rig still stands still, so the row stays and its action turns from repairing
        // to starting.
        Assert.Equal((left, 1, "Start"), (PlayerWallet.Instance.Money, rig.ConditionNormalized, row.actionText.Text));
    }

    [Fact]
    public void A_refinery_without_room_for_its_product_is_told_of_with_the_way_there()
    {
        ManagementSetup.FoundCompany(_stage);
        var refinery = BusyDay.FillRefinery();
        _stage.PressAll(Key.Tab);
        // Found by its title, since the place of the row depends on what else the feed has to
        // tell.
        var row = Feed.rows.First(static row => row.titleText.Text == Loc.Get("mgmt_att_works_full", Loc.Get("phone_app_refinery")));
        _stage.SelectByGamepad(row.actionButton);
        _stage.Press(Key.GamepadSouth);
        Assert.Equal((false, refinery.Node), (Phone.IsOpen, MinimapUI.Instance!.GetDynamicMarkerTarget()));
    }

    [Fact]
    public void Crates_that_can_be_opened_are_told_of_with_the_way_to_the_customs()
    {
        var loot = LootManager.Instance!;
        // The crate has to be added before the wait of slot 0 can be skipped. The assertion makes
        // a failed setup show up here and not in the feed.
        Assert.True(loot.TryAddCrate("test") && loot.SkipCrateUnlock(0, "test"));
        _stage.PressAll(Key.Tab);
        _stage.Tap(Loc.Get("phone_hub_crates_ready", 1));
        Assert.Equal((false, LootPortTerminal.Instance!.Node), (Phone.IsOpen, MinimapUI.Instance!.GetDynamicMarkerTarget()));
    }

    [Fact]
    public void The_port_shows_in_feed_status_and_badge_and_its_timers_count_down_soonest_first()
    {
        PortScenes.Trade.LoadFromSave(PortScenes.BusyDay(hasSecondSlot: true));
        PortScenes.CityOrders("medicine", 6);
        _stage.PressAll(Key.Tab);
        Assert.Equal("Cargo waiting: 1", Phone.portApp.Get<PhoneAppStatusUI>()!.statusText.Text);
        // The pattern also fails if the badge component is missing, without a null reference
        // error.
        Assert.True(Phone.portApp.Get<PhoneAppBadgeUI>() is { badgeRoot.IsActive: true, countText.Text: "1" });
        Assert.True(_stage.Sees("Cargo waiting at the port: 1"));

        // The timers are the last two rows, and the ship must come before the import because it is
        // due sooner.
        var (ship, import) = (Feed.rows[^2], Feed.rows[^1]);
        Assert.Equal(
            ("Ship at sea · $12,420", true, false),
            (ship.titleText.Text, ship.progressRoot.IsActive, import.progressRoot.IsActive)
        );
        _stage.Run(20);
        // With "0:" in front, a text such as "02:50" parses as 170 seconds; without it, it would
        // be 2 hours and 50 minutes. The range allows two seconds either way.
        Assert.InRange(TimeSpan.Parse("0:" + ship.timerText.Text).TotalSeconds, 168, 172);
        _stage.Tap(ship.Node.Name);
        Assert.Equal((false, true), (Phone.IsOpen, PortDispatcherPanelUI.Instance!.IsOpen));
    }

    /// <summary>
    /// A negative time shows as zero, 307 seconds are 5 minutes and 7 seconds, and from 3600 on an
    /// hour without a leading zero is put in front.
    /// </summary>
    [Fact]
    public void Timers_have_two_digits_for_minutes() =>
        Assert.Equal(["00:00", "05:07", "59:59", "1:00:00"], ((long[])[-5, 307, 3599, 3600]).Select(PhoneHubFeed.FormatTimer));
}
