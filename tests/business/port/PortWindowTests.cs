/*
 * Drives the dispatcher window as a player does, by gamepad, number keys, taps and clicks, and
 * compares what it shows with the state behind it. Most tests load trade and city first and open
 * the window afterwards. The city card gets the closest look: its one button changes its action
 * with where the ordered goods are, from ordering to speeding up, fetching and delivering. The
 * local Open and Press give the window time to react.
 */
using Quarnby.Staging;
using static Quarnby.PortCityCardUI;
using static Quarnby.Tests.PortScenes;

namespace Quarnby.Tests;

public sealed class PortWindowTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static PortDispatcherPanelUI Window => PortDispatcherPanelUI.Instance!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_gamepad_opens_the_hatch_orders_the_citys_ship_speeds_it_up_and_marks_the_pier()
    {
        Trade.LoadFromSave(new() { exportTrips = 1 });
        CityOrders("beer", 8);
        // Exactly the price of one ship, so the order leaves 0.
        SetOrders(7);
        Wallet.SetGems(10);
        // In front of the terminal, near enough for the button to open the port.
        PlayerInteraction.Local!.Node.Position = Scenes.Find<PortTerminal>()!.Node.ToWorld(new(0, -0.8f, 1.5f));
        _stage.Run(0.5);
        Press(Key.GamepadWest);
        // No row is chosen first: the city card's button already has the focus when the window
        // opens.
        Press(Key.GamepadSouth);
        Assert.Equal((0, CardAction.SpeedUp), (Contracts.Orders, Window.cityCard.Action));
        Assert.Equal(Loc.Get("port3_slot_for_city"), Window.importSlots[0].noteText.Text);
        Assert.True(_stage.Sees(Loc.Get("port3_row_covered")));

        Press(Key.GamepadSouth);
        // Moves right until the confirm button is selected, at most four times, so a broken
        // navigation fails instead of looping without end.
        for (var presses = 0; presses < 4 && Interface.Selected != HardCurrencyConfirmUI.Instance!.confirmButton; presses++)
            Press(Key.GamepadRight);
        Press(Key.GamepadSouth);
        // The speed-up took 3 of the 10 gems, and the ship's 8 units are on the pier.
        Assert.Equal((7, 8, CardAction.ToPier), (Wallet.Gems, Trade.GetImportStock("beer"), Window.cityCard.Action));
        if (PortImportBerth.Instance is null)
            Scenes.Active.Add("Pier").Add<PortImportBerth>();
        Press(Key.GamepadSouth);
        Assert.False(Window.IsOpen);
        Assert.Same(PortImportBerth.Instance!.MarkerTarget, MinimapUI.Instance!.GetDynamicMarkerTarget());
    }

    [Fact]
    public void The_second_slot_is_bought_and_a_rows_number_orders_its_good_for_the_reserve()
    {
        Trade.LoadFromSave(new() { exportTrips = 3 });
        SetOrders(8);
        Wallet.SetGems(100);
        Open();
        _stage.Tap("UnlockSlot");
        _stage.PayGems();
        Press(Key.Digit2);
        // The slot cost 99 gems. The second row asks 9 orders and only 8 are there, so nothing is
        // ordered; the first takes 7 and leaves 1.
        Assert.Equal(Loc.Get("trade_err_no_orders_hint", 9), Window.message.text.Text);
        Press(Key.Digit1);
        // The ship takes slot 1, the reserve, and leaves slot 0 to the city.
        Assert.Equal((1, 1, "beer"), (Wallet.Gems, Contracts.Orders, Trade.GetImportSlot(1)!.GoodId));
        Assert.Equal((Loc.Get("port3_slot_for_stock"), "1 / 2"), (Window.importSlots[1].noteText.Text, Window.slotsCountText.Text));
    }

    [Fact]
    public void A_double_press_orders_one_ship()
    {
        Trade.LoadFromSave(new() { exportTrips = 1, secondImportSlotUnlocked = true });
        CityOrders("beer", 30);
        SetOrders(20);
        Open();
        // Pressed through the stage directly, without the pause that the local Press adds, so the
        // second comes before the window has settled. Money, a free slot and the city's 30 would
        // all allow a second ship; still only 7 orders may go.
        _stage.Press(Key.Digit1);
        _stage.Press(Key.Digit1);
        Assert.Equal((13, 1), (Contracts.Orders, Trade.CountBusyImportSlots()));
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void A_video_brings_the_ship_home_and_counts_only_if_there_was_something_to_shorten(bool arrivesMeanwhile, int videosUsed)
    {
        // Two minutes remain, far more than the test runs, so only the video or the skip can bring
        // the tanker in.
        Trade.LoadFromSave(new() { tankerBusy = true, tankerEndUnix = GameClock.UtcNowUnix + 120 });
        Open();
        _stage.Tap(nameof(RewardedPointId.PortInstant));
        if (arrivesMeanwhile)
            Trade.ApplyTankerAdSkip();
        // Long enough for the video to end. If the ship is already in by then, the day's count
        // stays at 0, and the trip counts once either way.
        _stage.Run(7);
        Assert.Equal((1, videosUsed), (Trade.ExportTrips, RewardedPointsManager.Instance!.GetUsedToday(RewardedPointId.PortInstant)));
        Assert.True(_stage.Sees(Loc.Get("port3_ship_docked")));
    }

    [Fact]
    public void The_card_of_a_local_order_leads_to_where_the_goods_are()
    {
        CityOrders("stool", 8, crates: 2);
        Open();
        // With nothing in stock or on the road, the goods have yet to be made.
        Assert.Equal(CardAction.ToFactory, Window.cityCard.Action);
        Assert.EndsWith("\n" + Loc.Get("city_crates_line", 0, 2, 50), Window.cityCard.hintText.Text);
        ResourceWarehouse.Instance!.AddResource(ResourceType.Stool, 2);
        // The open window follows the stock without being opened again.
        _stage.RunFrames(2);
        Assert.Equal(CardAction.ToWarehouse, Window.cityCard.Action);
        Window.cityCard.actionButton.Click();
        Assert.Same(FindWarehouseZone(), MinimapUI.Instance!.GetDynamicMarkerTarget());
        Load(Truck, ResourceType.Stool, 1);
        Open();
        // Goods in the truck come before those in the warehouse, where 2 still lie.
        Assert.Equal(CardAction.ToCity, Window.cityCard.Action);
    }

    [Fact]
    public void Who_has_the_citys_goods_in_another_vehicle_is_led_to_that_like_by_the_card()
    {
        Trade.LoadFromSave(new() { exportTrips = 1 });
        CityOrders("beer", 3);
        Load(Truck, ResourceType.Beer, 3);
        var other = GarageManager.Instance!.GetVehicleById(StaffSetup.AddVehicle("van_town"))!;
        // The player sits in an empty vehicle while the beer is in the parked one; the card must
        // name and mark the parked truck.
        _stage.GetIn(other);
        _stage.Run(0.6);
        Open();
        Assert.Equal(
            ("Take from the parked vehicle to city hall: Beer ×3", CardAction.ToMaterials),
            (Window.cityCard.hintText.Text, Window.cityCard.Action)
        );
        Window.cityCard.actionButton.Click();
        Assert.Same(Truck.Node.Root, MinimapUI.Instance!.GetDynamicMarkerTarget());
    }

    [Fact]
    public void A_fee_keeps_the_trade_shut_until_it_is_paid_and_then_for_good()
    {
        // Set before the window opens, so that it opens with the fee still due.
        GameBalanceConfig.Instance.portOpenFeeMoney = 5000;
        Wallet.SetMoney(4999);
        Open();
        _stage.Tap("PayFee");
        // One short of the fee: nothing is taken, and the pier accepts no oil while the trade is
        // shut.
        Assert.Equal((4999, 0), (Wallet.Money, Trade.AddExportUnits(ResourceType.Oil, 1)));
        Wallet.SetMoney(5000);
        _stage.Tap("PayFee");
        _stage.RunFrames(2);
        Assert.True(_stage.Sees("ToExportPier"));
        // The payment is part of the older port's save data, which keeps the trade open after a
        // reload.
        Assert.Equal((0, true), (Wallet.Money, Gate.GetSaveData().feePaid));
    }

    [Fact]
    public void The_size_of_a_batch_is_turned_for_a_line_that_runs_from_the_right()
    {
        LocalizationManager.Instance!.SetLanguage("ar");
        Open();
        // In Arabic the line is laid out from the right, so the digits of 18 are stored as 81 to
        // be read correctly. Single also demands that just one row has this batch size.
        Assert.StartsWith("81×", Window.importRows.Single(static row => row.Good!.batchUnits == 18).termsText.Text);
    }

    /// <summary>
    /// Opens the port and waits 0.3 seconds until the window can be used.
    /// </summary>
    private void Open()
    {
        Assert.True(PortUI.OpenPort());
        _stage.Run(0.3);
    }

    private void Press(Key key)
    {
        _stage.Press(key);
        _stage.Run(0.3);
    }
}
