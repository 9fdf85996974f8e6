/*
 * Plays the import pier in a staged game: beer comes in by ship, is carried or trucked away and
 * delivered to the city. The tests press keys through the stage, let time run, and compare the
 * stock that Trade counts with the packs lying on the pad. Two of them also go through Kill, which
 * breaks the game off and then demands that AllBeer is still 8, so they must have exactly 8 beer
 * in play.
 */
using Quarnby.Staging;
using static Quarnby.Tests.PierScenes;
using static Quarnby.Tests.PortScenes;

namespace Quarnby.Tests;

public sealed class ImportPierTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static PortShip Ship => ImportPier.Ship!;
    private static List<CargoPack> OnPad => PacksOn(ImportPier.Pad!);
    /// <summary>
    /// While an order is open only its own progress counts; with none open, each completed order
    /// stands for 8 units. Half way through the hauling this gives 4, at its end 1 * 8 = 8.
    /// </summary>
    private static int Delivered => City.ActiveOrder?.FirstLine!.Delivered ?? (City.CompletedOrders * 8);

    /// <summary>On the pier, in the truck, in the hands, on the ground and delivered.</summary>
    private static int AllBeer =>
        Trade.GetImportStock("beer")
        + Truck.CountUnits(ResourceType.Beer)
        + Scenes
            .FindAll<CargoPack>()
            .Count(static p => p.CargoType == ResourceType.Beer && (p.Node.Parent is null || p == Carry.CarriedPack))
        + Delivered;

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(Key.E, Key.G)]
    [InlineData(Key.GamepadWest, Key.GamepadEast)]
    public void An_import_is_ordered_at_the_hall_comes_by_ship_and_is_hauled_there_and_no_kill_changes_its_number(Key lower, Key upper)
    {
        SkipToMission("story_city_first");
        Trade.LoadFromSave(new() { exportTrips = 1 });
        SetOrders(7);
        GetInAndDriveTo(CityHallDropZone.Instance!.Node);
        _stage.Press(lower);
        _stage.Run(0.3);
        if (lower == Key.E)
            _stage.Tap("Accept1");
        else
            _stage.Press(Key.GamepadSouth);
        Assert.Equal((0, 8), (Contracts.Orders, Trade.GetImportInTransitUnits("beer")));
        // After 175 seconds away the arrival must still lie ahead, so that the sailing can be
        // watched.
        _stage.Restart(TimeSpan.FromSeconds(175));
        _stage.RunUntil(() => Ship.IsMoving);
        // The units are in stock as soon as the ship moves, but no pack lies on the pad yet.
        Assert.Equal((8, 0), (Trade.GetImportStock("beer"), OnPad.Count));
        _stage.RunUntil(() => Ship.IsAtBerth);
        _stage.Run(0.2);
        // Shortly after berthing the unloading is under way: some packs are out, but not all 8.
        Assert.InRange(OnPad.Count, 1, 4);
        _stage.RunUntil(() => Ship.IsAtSea, within: 30);
        Assert.Equal(8, OnPad.Count);

        while (City.ActiveOrder is not null)
        {
            GetInAndDriveTo(ImportPier.MarkerTarget);
            _stage.Press(lower);
            // The run has saved, and its last packs are still in the air.
            _stage.RunUntil(() => !Truck.HasFreeSlot);
            _stage.Run(0.2);
            Kill();
            // The truck takes 4 packs a round, so stock and pad both hold 4 after the first
            // loading and 0 after the second.
            Assert.Equal((4, Trade.GetImportStock("beer")), (Truck.CurrentCount, OnPad.Count));
            GetInAndDriveTo(CityHallDropZone.Instance!.Node);
            _stage.Press(upper);
            _stage.Run(1);
            Kill();
        }
        Assert.Equal((400, MissionStatus.Completed), (City.Points, MissionManager.Instance!.GetMission("story_city_first")!.Status));

        void GetInAndDriveTo(Node bay)
        {
            if (lower != Key.E)
                _stage.TravelByGamepad();
            if (CarEnterExit.CurrentDrivenCar is null)
                _stage.GetIn(Pickup);
            _stage.DriveTo(bay);
        }
    }

    [Fact]
    public void A_pack_is_picked_up_dropped_and_put_back_and_no_kill_changes_their_number()
    {
        Stock(("beer", 8));
        _stage.ParkAt(ImportPier.MarkerTarget);
        _stage.GetOut();
        TakeFromPad();
        // Stock and pad both lose the pack when it goes into the hands, and taking it earns no
        // experience.
        Assert.Equal((7, 7, 0), (Trade.GetImportStock("beer"), OnPad.Count, PlayerLevelSystem.Instance!.CurrentExp));
        SaveAndKill();

        TakeFromPad();
        _stage.WalkBefore(Scenes.Find<PortImportReturnPoint>()!);
        _stage.Press(Key.E);
        _stage.Run(0.6);
        Assert.Equal((false, 8), (Carry.HasCargo, OnPad.Count));
        SaveAndKill();

        TakeFromPad();
        _stage.WalkBefore(Scenes.Find<PortImportReturnPoint>()!);
        // Kept before the drop, because afterwards the hands no longer lead to it.
        var pack = Carry.CarriedPack!;
        _stage.Press(Key.Q);
        _stage.Run(1.5);
        // The dropped pack must have come to rest in this band of heights, not fallen on through
        // the pier.
        Assert.InRange(pack.Node.Position.Y, 2.3f, 2.6f);
        SaveAndKill();
        // The dropped pack is not put back by the kill: 7 lie on the pad, and the eighth in
        // AllBeer is elsewhere.
        Assert.Equal(7, OnPad.Count);

        void TakeFromPad()
        {
            var beside = ImportPier.Pad!.Node.ToWorld(new(-3.1f, 0, 0));
            _stage.WalkTo(beside.X + 1.2f, 673);
            _stage.WalkTo(beside.X + 1.2f, beside.Z);
            _stage.WalkTo(beside.X, beside.Z);
            _stage.Run(0.3);
            _stage.Press(Key.E);
            _stage.Run(0.5);
            Assert.True(Carry.HasPack);
        }
    }

    [Fact]
    public void The_pad_shares_its_slots_between_the_goods_and_fills_them_up()
    {
        Stock(("beer", 30), ("grain", 4));
        // The pad shows 25 packs for 34 units. The scarce grain gets its 4 places and beer the
        // other 21; once 3 grain are gone, beer fills the freed places and shows 24.
        Assert.Equal((21, 4), (Shown(ResourceType.Beer), Shown(ResourceType.Grain)));

        Trade.TakeImportUnits("grain", 3);
        _stage.RunFrames(1);
        Assert.Equal((24, 1), (Shown(ResourceType.Beer), Shown(ResourceType.Grain)));

        static int Shown(ResourceType type) => OnPad.Count(pack => pack.CargoType == type);
    }

    [Fact]
    public void The_bay_loads_what_the_city_needs_and_other_goods_only_by_choice_and_takes_all_back()
    {
        Stock(("beer", 8), ("grain", 1));
        CityOrders("beer", 2);
        _stage.ParkAt(ImportPier.MarkerTarget);
        // Loads just the 2 beer the city asks for, although 8 are in stock. The grain is not
        // ordered and has to be chosen by hand below.
        PressAndWait(Key.GamepadWest);
        Assert.True(_stage.Sees(Loc.Get("trade_dock_load_done", 2)) && _stage.Sees(Loc.Get("trade_dock_enough_loaded")));
        Assert.All(Pickup.GetAllInChildren<CargoPack>(), static pack => Assert.True(pack.Node.GetInChildren<ModelRenderer>()!.IsEnabled));

        PressAndWait(Key.GamepadRight);
        PressAndWait(Key.GamepadSouth);
        Assert.Equal((2, 1), (Truck.CountUnits(ResourceType.Beer), Truck.CountUnits(ResourceType.Grain)));

        // The key that loaded before now unloads: the 3 packs go back, which makes 8 + 1 = 9 in
        // stock and on the pad.
        PressAndWait(Key.GamepadWest);
        Assert.Equal((0, 9, 9), (Truck.CurrentCount, Trade.GetImportStockTotal(), OnPad.Count));

        void PressAndWait(Key key)
        {
            _stage.Press(key);
            _stage.Run(1);
        }
    }

    [Fact]
    public void The_cargo_of_a_ship_that_is_late_is_shown_without_it()
    {
        // The cargo is due in 2 seconds but the ship sails for 100. The pad stays empty for 28
        // seconds, and within 8 more the packs appear without waiting for the ship.
        Ship.sailSeconds = 100;
        Trade.LoadFromSave(new() { importSlots = [new() { goodId = "beer", endUnix = GameClock.UtcNowUnix + 2 }] });
        _stage.Run(28);
        Assert.Empty(OnPad);
        _stage.RunUntil(() => OnPad.Count == 8, within: 8);
    }

    private void Stock(params (string GoodId, int Units)[] stock)
    {
        // Sets the stock by loading a save, with no order or ship involved; the frames that follow
        // let the pad lay out its packs.
        Trade.LoadFromSave(
            new()
            {
                exportTrips = 3,
                importStock = [.. stock.Select(static s => new ImportStockSaveData { goodId = s.GoodId, units = s.Units })],
            }
        );
        _stage.RunFrames(2);
    }

    private void SaveAndKill()
    {
        // Saved first, so the kill tests what is written and read back. The hauling test calls
        // Kill alone and relies on the game's own saves.
        SaveManager.Instance!.QuickSave();
        Kill();
    }

    private void Kill()
    {
        _stage.Kill();
        _stage.Run(0.5);
        Assert.Equal(8, AllBeer);
    }
}
