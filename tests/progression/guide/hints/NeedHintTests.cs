/*
 * Tests when the need hints come, how long they last and where they are drawn. Most tests start a
 * new game, add the hints and cause an occasion, then read the shown ids, the toast, the marker or
 * the pulses. Others begin at the intro, to check how hints wait for the guide and outlast a
 * restart. The last ones place the bubble and the marker's pin directly and compare screen areas
 * with the minimap and its neighbours.
 */
using Quarnby.Staging;
using static Quarnby.FtueNeedHints;
using static Quarnby.Tests.HintPlay;
using static Quarnby.Tests.StaffSetup;

namespace Quarnby.Tests;

public sealed class NeedHintTests
{
    private static Node Pickup => GarageManager.Instance!.ActiveVehicle!;
    private static Node? Marked => FtueTargetMarker.Instance!.GetCurrentTarget();

    /// <summary>
    /// Can be called again and again: the repair comes first, because a broken rig couldn't be
    /// started for the next breakdown. The start is asserted, so a rig that didn't run fails here
    /// and not in a later check.
    /// </summary>
    private static void BreakRig()
    {
        FirstRig.RepairFree();
        FirstRig.AddFuel(10);
        Assert.True(FirstRig.TryStartProduction());
        FirstRig.ForceBreakdown();
    }

    [Fact]
    public void A_hint_waits_for_the_guides_end_and_comes_once_also_over_a_kill()
    {
        using var stage = Stage.AtIntro();
        // This breakdown falls into the guide, so it must not use up the hint; the one after
        // SkipAll still has to show it.
        BreakRig();
        Assert.False(Hints.IsShown(HintRigBreakdown));
        stage.Tap("IntroStart");
        stage.Run(1);
        FtueManager.Instance!.SkipAll();
        BreakRig();
        Assert.Equal(Loc.Get("ftue5_hint_rig_breakdown_panel"), Toast);
        Assert.True(Hints.WantsRigRepairPulse(FirstRig));

        stage.Run(3.5);
        stage.Kill();
        stage.Run(1);
        // The third breakdown comes after the kill, so only the saved record can keep its hint
        // from showing again.
        BreakRig();
        Assert.NotEqual(Loc.Get("ftue5_hint_rig_breakdown_panel"), Toast);
        Assert.Null(Hints.ActivePulseHint);
        Assert.Equal([HintRigBreakdown], Hints.GetSaveData().shownHintIds);
        // The record blocks just the id it holds, and another hint can still come.
        Assert.True(Hints.Trigger(HintHudStaff));
    }

    [Fact]
    public void The_hud_grows_by_one_part_at_a_time_and_is_whole_after_a_kill()
    {
        using var stage = Stage.AtIntro();
        stage.PressAll(Key.Enter);
        stage.SkipTheGuide();
        stage.Run(1);
        var (known, whole) = (Known(), Scenes.FindAll<HudNewcomer>().Count);
        Assert.Equal(1, known);

        // Enough experience for many parts at once, so that only the pacing keeps them from
        // appearing together.
        PlayerLevelSystem.Instance!.AddExp(100_000);
        for (var seconds = 0; Known() < whole && seconds < 300; seconds++)
        {
            stage.Run(1);
            // Compares with the count of a second ago: after 3, a count of 3 or 4 passes, while 2
            // or 5 fails. If 300 seconds aren't enough, the comparison with the whole count after
            // the kill fails.
            Assert.InRange(Known(), known, known + 1);
            known = Known();
        }
        stage.Run(4);
        stage.Kill();
        stage.Run(1);
        Assert.Equal(whole, Known());

        static int Known() => Scenes.FindAll<HudNewcomer>().Count(static part => IsHudPartKnown(part.id));
    }

    [Fact]
    public void Marker_and_pulse_of_a_breakdown_run_out()
    {
        using var stage = Stage.NewGame();
        // Without the hints a breakdown sets no marker, which shows that the marker further down
        // comes from them.
        BreakRig();
        Assert.Null(Marked);
        stage.WithHints();
        BreakRig();
        Assert.Same(FirstRig.Node, Marked);
        stage.Run(26);
        Assert.Null(Marked);
        Assert.True(Hints.WantsRigRepairPulse(FirstRig));
        // The pulse outlasts the marker: it is still wanted 26 seconds after the breakdown and
        // gone by 91.
        stage.Run(65);
        Assert.False(Hints.WantsRigRepairPulse(FirstRig));
    }

    [Fact]
    public void Each_occasion_brings_its_own_hint()
    {
        using var stage = Stage.NewGame().WithHints();
        // Marked as shown so that the run hint can't come between the occasions below.
        Hints.MarkShown(HintHudRun);
        ContractManager.Instance!.AddOrders(5);
        Brings(HintOrders, static () => ContractManager.Instance.TrySpendOrders(1));
        CitySetup.PutAboard(ResourceType.Oil, 1);
        stage.StandNear(Pickup, new(-1.8f, 0.3f, 0.4f));
        stage.GetIn(Pickup);
        Brings(HintOilBoom, static () => OilPriceManager.Instance!.ForceHighDemand(60));
        stage.GetOut();
        Brings(HintShop, () => stage.StandNear(Scenes.Find<ItemShopNPC>()!.Node, new(0, 0.3f, 1.5f)));
        Brings(HintForest, () => stage.StandNear(Scenes.Find<LumberjackNpc>()!.Node, new(0, 1, 20)));
        Assert.NotNull(Marked!.Get<LumberjackNpc>());
        // An empty warehouse lacks the office's materials, and leaving its building panel is then
        // the occasion for the hint.
        Warehouse.LoadFromSave(new());
        HighlightWalk.OpenOfficeSite();
        Brings(HintOfficeMaterials, BuildingPanelUI.Instance!.Close);
        Assert.Equal("ftue6_guide_office_resources", FtueSubtitles.Instance!.CurrentLineId);
        FtueSubtitles.StopAll();
        ManagementSetup.FoundCompany(stage);
        Brings(HintSalary, static () => Hire("driver_01"));
        ManagementSetup.Management.Open();
        Brings(HintDriverVehicle, ManagementSetup.Management.Close);
        Assert.True(FtueCutscene.Instance!.IsPlaying);
        // The cutscene holds input back, so the next occasion waits until that is over.
        stage.RunUntil(static () => !Input.IsHeldBack, within: 5);
        Brings(HintGarage, static () => AddVehicle());
        var added = GarageVehicleInfo.GetData(GarageManager.Instance!.GetAllVehicles().Last())!;
        // The lines of the occasions before it come first.
        stage.RunUntil(() => stage.Sees(Loc.Get("news_self_vehicle_title", added.LocalizedName)), within: 30);
        MarketFixture.BuildMarket();
        Brings(HintMarket, MarketPanelUI.Instance!.Open);

        // The hint must be new before the occasion and shown 1.1 seconds after it. An earlier
        // occasion that already brought it fails the first check, so the order of the calls
        // matters.
        void Brings(string id, Action occasion)
        {
            Assert.False(Hints.IsShown(id), id);
            occasion();
            stage.Run(1.1);
            Assert.True(Hints.IsShown(id), id);
        }
    }

    [Theory]
    [InlineData(false, "ftue5_hint_hud_run_keys", Key.LeftShift)]
    [InlineData(true, "ftue5_hint_hud_run_pad", Key.GamepadLeftStick)]
    public void A_long_walk_tells_the_run_key_of_the_device_in_hand(bool byGamepad, string textKey, Key key)
    {
        using var stage = Stage.NewGame().WithHints();
        // He goes forward and back by turns and so stays near the start. It takes at most 12 legs
        // of 3 seconds, 36 in all, and ends early once the hint is shown.
        for (var way = 0; way < 12 && !Hints.IsShown(HintHudRun); way++)
        {
            if (byGamepad)
                stage.Hold(InputAxis.GamepadLeftY, way % 2 == 0 ? 1 : -1, 3);
            else
                stage.Hold(way % 2 == 0 ? Key.W : Key.S, 3);
        }
        Assert.Equal(Loc.Get(textKey, KeyNames.Of(key)), Toast);
    }

    [Fact]
    public void Unloading_is_proposed_neither_for_what_was_just_loaded_nor_for_what_a_customer_waits_for_nor_to_who_comes_to_load()
    {
        using var stage = Stage.NewGame().WithHints();
        var (bay, cargo) = (WarehouseTransferPanelUI.Instance!, Pickup.GetInChildren<VehicleCargo>()!);
        Warehouse.AddResource(ResourceType.Wood, 20);
        bay.Open(cargo);
        stage.Run(0.3);
        // The player loads this wood himself, so proposing to unload it would undo what he just
        // did.
        bay.OnLoadPack(ResourceType.Wood);
        stage.Run(2);
        Assert.False(Hints.IsShown(HintWarehouse));

        stage.OpenContracts();
        var contracts = ContractManager.Instance!;
        Assert.True(contracts.TryAcceptOffer(contracts.Npcs.First(static npc => npc.HasOffer).Data.npcId, out _));
        var wanted = contracts.ActiveContracts[0].GetRequirementType(0);
        // The warehouse now holds all that the contract still lacks, so he has come to load and
        // not to unload.
        Warehouse.AddResource(wanted, contracts.ActiveContracts[0].GetRemaining(wanted));
        bay.Open(cargo);
        stage.Run(2);
        Assert.False(Hints.IsShown(HintWarehouse));

        // Now it is the other way round: the warehouse has none of the wanted goods and the
        // vehicle carries a pack of them, which is meant for the customer.
        Warehouse.TrySpendResource(wanted, Warehouse.GetAmount(wanted));
        bay.OnUnloadAll();
        Assert.True(cargo.TrySpawnPack(wanted));
        bay.Open(cargo);
        stage.Run(2);
        Assert.False(Hints.IsShown(HintWarehouse));

        // With the contract gone nobody waits for the pack, and the same open window now brings
        // the hint.
        contracts.ActiveContracts[0].Abandon();
        stage.Run(2);
        Assert.True(Hints.IsShown(HintWarehouse));
        Assert.NotEmpty(Pulses);
        // Loading something shows that he isn't here to unload, so the pulse stops.
        bay.OnLoadPack(ResourceType.Wood);
        stage.Run(1);
        Assert.Empty(Pulses);
    }

    [Fact]
    public void No_part_of_the_hud_flashes_up_before_its_time_when_a_game_goes_on()
    {
        using var stage = Stage.NewGame();
        // Added without WithHints, because that runs the game for 0.2 seconds and would pass over
        // the first frames, which are the ones in question.
        FtueManager.Instance!.Add<FtueNeedHints>();
        for (var frame = 0; frame < 10; frame++)
        {
            Assert.False(IsHudPartKnown(HudPassport));
            stage.RunFrames(1);
        }
        Assert.Equal(0, Scenes.FindAll<HudNewcomer>().Find(static part => part.id == HudPassport)!.Get<AlphaGroup>()!.Alpha);
    }

    [Fact]
    public void The_bubble_follows_its_target_when_the_window_shrinks()
    {
        using var stage = Stage.NewGame();
        var orders = Scenes.FindNamed("Money")!.Rect;
        Assert.True(FtueHintBubble.Show(orders, Loc.Get("ftue5_hint_orders"), 5, MinimapUI.Instance, default));
        stage.Run(0.2);
        Screen.Resize(960, 600);
        stage.Run(0.2);
        // The right edge must lie inside the new width of 960, which a bubble left at its old
        // place could miss.
        Assert.InRange(Scenes.FindNamed("Bubble")!.Rect.ScreenArea.Max.X, 500, 960);
    }

    [Theory]
    [InlineData(0.05f, 0.9f)]
    [InlineData(0.1f, 0.6f)]
    [InlineData(0.2f, 0.7f)]
    [InlineData(0.5f, 0.97f)]
    public void The_pin_keeps_off_the_minimap_and_the_column_below_it(float across, float up)
    {
        using var stage = Stage.NewGame();
        var (camera, marker) = (Camera.Main!, FtueTargetMarker.Instance!);
        var sight = camera.RayThrough(new(across * Screen.Width, up * Screen.Height));
        // Puts the goal 40 along the sight line through the chosen screen point, so that it would
        // be drawn exactly there, for instance at 0.05 across and 0.9 up.
        marker.Show(new Node("Goal") { Position = sight.From + (sight.Direction * 40) }, Pickup);
        stage.Run(0.1);
        var pin = marker.markerRect!;
        Assert.True(pin.Node.IsActiveInTree);
        // The pin's children are checked one by one against both areas, since a single part may
        // reach over although the others keep off.
        foreach (var part in pin.Node.Children)
        foreach (var taken in (Area[])[HudLeftDock.Instance!.TakenArea, Scenes.FindNamed("ButtonRow")!.Rect.ScreenArea])
            Assert.False(part.Rect.ScreenArea.Overlaps(taken), $"{part.Name} {part.Rect.ScreenArea} {taken}");
    }

    [Fact]
    public void The_bubble_leaves_the_minimap_free()
    {
        using var stage = Stage.NewGame();
        var (phone, minimap) = (Scenes.FindNamed("PhoneButton")!.Rect, MinimapUI.Instance!);
        Assert.True(FtueHintBubble.Show(phone, Loc.Get("ftue5_hint_hud_warehouse"), 5, minimap, default));
        stage.Run(0.2);
        var (bubble, map) = (Scenes.FindNamed("Bubble")!.Rect.ScreenArea, minimap.Node.Rect.ScreenArea);
        // The left edge must be right of the minimap yet no farther than the middle of the button,
        // so the bubble still belongs to it.
        Assert.InRange(bubble.Min.X, map.Max.X, phone.ScreenArea.Centre.X);
    }

    [Fact]
    public void The_bubble_waits_for_the_window_to_close_and_gives_way_to_the_next()
    {
        using var stage = Stage.NewGame().WithHints();
        ManagementSetup.FoundCompany(stage);
        ManagementSetup.Management.Open();
        Assert.True(Hints.Trigger(HintHudStaff));
        // The hint counts as given from the first call on, even while its bubble is waiting for
        // the window to close.
        Assert.False(Hints.Trigger(HintHudStaff));
        stage.Run(8);
        Assert.False(FtueHintBubble.IsShown);
        stage.Press(Key.Escape);
        stage.RunUntil(static () => FtueHintBubble.IsShown, within: 1);
        // A bubble isn't a window, and the player can go on moving while it shows.
        Assert.False(Input.IsHeldBack);
        stage.Tap("Bubble");
        Assert.Empty(Pulses);

        Hints.Trigger(HintHudWarehouse);
        stage.Run(1);
        Assert.True(stage.Sees(Loc.Get("ftue5_hint_hud_warehouse")));
        // The second bubble isn't tapped away; pressing Tab alone has to remove it.
        stage.Press(Key.Tab);
        Assert.False(FtueHintBubble.IsShown);
    }
}
