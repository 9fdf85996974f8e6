using Quarnby.Staging;
using static Quarnby.Tests.CitySetup;

namespace Quarnby.Tests;

public sealed class CityHallTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static CityHallStack Stack => CityHallStack.Instance!;
    private static PlayerCarry Hands => PlayerInteraction.FindLocalCarry()!;
    private static int Delivered => City.ActiveOrder?.FirstLine!.Delivered ?? (City.CompletedOrders * 8);

    /// <summary>On the pier, in the truck, in the hands, on the ground and delivered.</summary>
    private static int AllBeer =>
        Port.GetImportStock("beer")
        + Delivered
        + Scenes.FindAll<CargoPack>().Count(static pack => pack.CargoType == ResourceType.Beer && !IsForShow(pack));

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void An_import_is_ordered_by_gamepad_and_hauled_to_the_hall_and_no_kill_changes_its_number()
    {
        _stage.Load(new() { offeredOrders = [Order("beer", 8, 280)] });
        ContractManager.Instance!.AddOrders(7);
        _stage.ParkInBay();
        _stage.Press(Key.GamepadWest);
        _stage.Run(0.3);
        _stage.Press(Key.GamepadSouth);
        _stage.Press(Key.GamepadEast);
        Assert.Equal((8, false), (Port.GetImportInTransitUnits("beer"), CityUI.IsOpen));
        _stage.Restart(TimeSpan.FromMinutes(4));
        _stage.Run(1.5);

        while (City.ActiveOrder is not null)
        {
            while (Port.LoadOneImportToVehicle("beer", Bed, out _)) { }
            SaveAndKill();
            _stage.ParkInBay();
            _stage.Press(Key.G);
            _stage.Run(0.1);
            SaveAndKill();
        }
        Assert.Equal((280, 0), (City.Points, Bed.CurrentCount));
    }

    [Fact]
    public void A_pack_is_handed_in_at_the_counter_and_counts_once_whenever_the_game_is_killed()
    {
        _stage.Load(new() { activeOrder = Order("beer", 8) });
        Port.ReturnImportUnits("beer", 6);
        PutAboard(ResourceType.Beer, 2);
        _stage.ParkInBay();
        _stage.GetOut();
        Assert.True(Bed.TryTakeNonOilPackToHands(Hands));
        SaveAndKill();

        Assert.True(Bed.TryTakeNonOilPackToHands(Hands));
        _stage.WalkBefore(Scenes.Find<CityHallIntakePoint>()!);
        City.OnStateChanged.Join(static () => SaveManager.Instance!.QuickSave());
        _stage.Press(Key.E);
        Assert.Equal((false, 1), (Hands.HasCargo, Stack.Count));
        _stage.Kill();
        _stage.Run(0.5);

        Assert.Equal((8, 1, 1), (AllBeer, Delivered, Stack.Count));
    }

    [Fact]
    public void A_driver_who_has_stepped_out_in_the_bay_hands_in_the_whole_load()
    {
        _stage.Load(new() { activeOrder = Order("beer", 8) });
        PutAboard(ResourceType.Beer, 4);
        _stage.ParkInBay();
        _stage.GetOut();
        _stage.Run(0.5);
        _stage.Press(Key.G);
        _stage.Run(1);
        Assert.Equal((4, false), (Delivered, Hands.HasCargo));
    }

    [Fact]
    public void Crates_go_first_the_surplus_stays_aboard_and_the_stack_is_carried_in()
    {
        _stage.Load(new() { activeOrder = Order("candles", 2, points: 800, crates: 1) });
        PutAboard(ResourceType.Candles, 3);
        PutAboard(ResourceType.Crate, 1);
        _stage.ParkInBay();
        Assert.True(_stage.Sees("Hand in: Candles (2)"));

        _stage.Press(Key.G);
        _stage.Run(0.6);
        Assert.Equal((1200, 1), (City.Points, Bed.CountUnits(ResourceType.Candles)));
        Assert.Equal(2, Stack.Node.GetAllInChildren<CargoPack>().Count);
        Assert.Contains("1200", Stack.Node.Parent!.GetInChildren<CityHallStatusUI>()!.statusText!.Text);
        Assert.StartsWith("Delivered to the city: Candles ×2\n", HudHintToastUI.Instance!.messageText!.Text);
        Assert.EndsWith(Loc.Get("news_city_order_body_v2", 1200), HudHintToastUI.Instance.messageText.Text);
        _stage.Run(1.5);
        Assert.Empty(Stack.Node.GetAllInChildren<CargoPack>());

        _stage.Press(Key.E);
        _stage.Run(0.3);
        Assert.Contains(CityRewardTexts.Describe(2), CityHallPanelUI.Instance!.message!.text.Text);
    }

    [Fact]
    public void The_window_sends_for_missing_materials_first_like_the_card()
    {
        Lab.KnowEverything();
        ResourceWarehouse.Instance!.AddResource(ResourceType.HeavyFuelOil, 5);
        _stage.Load(new() { activeOrder = Order("candles", 6, crates: 2) });
        _stage.ParkInBay();
        _stage.Press(Key.E);
        _stage.Run(0.3);

        var hint = CityHallPanelUI.Instance!.orderCard.hintText.Text;
        Assert.StartsWith("Take from the warehouse to the mini factory: Heavy fuel oil ×2\n", hint);
        _stage.Tap("To the warehouse");
        _stage.Run(0.3);
        Assert.Equal(PortDeliveryTask.GetState().haul.Target, MinimapUI.Instance!.GetDynamicMarkerTarget());
    }

    [Theory]
    [InlineData(ResourceType.Beer, CityHallIntakePoint.HandsState.Ready)]
    [InlineData(ResourceType.Grain, CityHallIntakePoint.HandsState.NotNeeded)]
    [InlineData(ResourceType.Crate, CityHallIntakePoint.HandsState.NotNeeded)]
    [InlineData(ResourceType.Wood, CityHallIntakePoint.HandsState.NotCityGood)]
    public void The_counter_leaves_in_the_hands_what_the_order_does_not_need(ResourceType type, CityHallIntakePoint.HandsState state)
    {
        _stage.Load(new() { activeOrder = Order("beer", 8) });
        PutAboard(type, 1);
        Bed.TryTakeNonOilPackToHands(Hands);
        Assert.Equal(state, CityHallIntakePoint.Evaluate(Hands, out _, out _));
        Scenes.Find<CityHallIntakePoint>()!.Interact(PlayerInteraction.Local!);
        Assert.Equal(state != CityHallIntakePoint.HandsState.Ready, Hands.HasCargo);
    }

    [Fact]
    public void The_counter_before_the_hall_opens_the_window_where_a_video_buys_other_offers()
    {
        _stage.Load(new() { offeredOrders = [Order("beer", 8), Order("grain", 12)] }, trips: 20);
        _stage.ParkInBay();
        _stage.GetOut();
        _stage.WalkBefore(Scenes.Find<CityHallTerminal>()!);
        _stage.Press(Key.E);
        _stage.Run(0.3);

        _stage.Tap("CityOrderReroll");
        _stage.RunUntil(static () => City.Offers[0].FirstLine!.GoodId != "beer");
        _stage.Kill();

        Assert.DoesNotContain(City.Offers, static offer => offer.FirstLine!.GoodId is "beer" or "grain");
    }

    [Fact]
    public void The_piers_signs_are_written_only_near_the_camera_and_count_the_seconds()
    {
        var (export, import) = (Scenes.Find<PortExportStatusUI>()!, Scenes.Find<PortImportStatusUI>()!);
        var back = GameClock.UtcNowUnix + (75 * 60) + 30;
        Port.LoadFromSave(
            new()
            {
                tankerBusy = true,
                tankerEndUnix = back,
                // The sign is about the ship that comes first.
                importSlots =
                [
                    new() { goodId = "beer", endUnix = back + 60 },
                    new()
                    {
                        slotIndex = 1,
                        goodId = "grain",
                        endUnix = back,
                    },
                ],
            }
        );
        _stage.Run(1);
        Assert.DoesNotContain("75:", export.statusText!.Text);

        export.visibleDistance = import.visibleDistance = 2000;
        _stage.RunUntil(() => export.statusText.Text.Contains("75:05") && import.countersText!.Text.Contains("75:05"));
    }

    private static bool IsForShow(CargoPack pack) =>
        pack.Node.Parent is not null && !pack.Node.IsBelow(Pickup) && pack != Hands.CarriedPack;

    private void SaveAndKill()
    {
        SaveManager.Instance!.QuickSave();
        _stage.Kill();
        _stage.Run(0.5);
        Assert.Equal(8, AllBeer);
    }
}
