using Quarnby.Staging;
using static Quarnby.LootPanelUI;
using static Quarnby.Tests.LootScenes;

namespace Quarnby.Tests;

public sealed class LootWindowTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static LootTileUI UnderMarker =>
        Window
            .reel.track.Node.GetAllInChildren<LootTileUI>()
            .Single(static tile => tile.Node.Rect.ScreenArea.Contains(Window.spinScreen.FindDeep("Marker")!.Rect.ScreenArea.Centre));

    private static (int, int, int, int, int) Holdings =>
        (Wallet.Money, Wallet.Gems, Loot.Keys, Loot.GetContainerCount(Port), Loot.GetCollectionProgress(Port, out _));

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(0)]
    [InlineData(59)]
    public void A_kill_while_the_reel_spins_leaves_the_opening_paid_once_and_its_prize(int sinceLegendary)
    {
        Wallet.SetGems(100);
        OpenWith(Stock(containers: 2, keys: 0, sinceLegendary));
        var money = Wallet.Money;
        _stage.Tap("OpenOne");
        _stage.PayGems();
        _stage.Run(1);
        Assert.True(Window.reel.IsSpinning);
        var prize = Window.reel.track.Node.Find($"Tile_{Window.reel.winnerIndex}")!.Get<LootTileUI>()!.Item!;

        _stage.Kill();
        _stage.Run(0.2);
        Assert.Equal((money + Amount(LootItemKind.Money), 40 + Amount(LootItemKind.Gems), 0, 1, prize.IsStackable ? 0 : 1), Holdings);
        Assert.Equal(!prize.IsStackable, LootGrantService.IsOwned(prize));
        Assert.Equal(sinceLegendary > 0, LootRarityUtil.IsPityTier(prize.rarity));

        int Amount(LootItemKind kind) => prize.kind == kind ? prize.amount : 0;
    }

    [Fact]
    public void The_reel_stops_with_the_prize_under_the_marker_and_can_be_skipped_from_the_fourth_time()
    {
        OpenWith(Stock(containers: 5, keys: 5));
        LootDrop won = default;
        Loot.OnOpened.Join(result => won = result.Best);
        for (var opening = 1; opening <= 5; opening++)
        {
            _stage.Tap(opening == 1 ? "OpenOne" : "RevealOpenOne");
            Press(Key.Space);
            Press(Key.Escape);
            _stage.Run(1);
            Assert.Equal((true, opening > 3), (Window.reel.IsSpinning, _stage.Sees(Loc.Get("loot_skip_hint"))));
            if (opening == 5)
                _stage.Tap("SkipReel");
            else
                _stage.Press(Key.Space);
            _stage.RunUntil(static () => !Window.reel.IsSpinning, within: opening > 3 ? 0.3 : 4.5);
            Assert.Same(won.item, UnderMarker.Item);
            _stage.Run(0.4);
            Assert.Equal((PanelScreen.Reveal, LootGrantService.ResolveName(won.item)), (Window.Screen, Window.revealNameText.Text));
        }
        Assert.False(Window.revealOpenButton.IsUsable);
    }

    [Theory]
    [InlineData("skin_businessman_white", "White Suit (Businessman)")]
    [InlineData("skin_sheikh_gold", "Golden Sheikh")]
    public void Who_wins_a_skin_of_another_class_reads_once_which(string prize, string named)
    {
        Only(prize);
        OpenWith(Stock(containers: 1, keys: 1));
        _stage.Tap("OpenOne");
        _stage.RunUntil(static () => Window.Screen == PanelScreen.Reveal);
        Assert.True(_stage.Sees(named));
    }

    [Fact]
    public void A_gamepad_speeds_up_a_crate_opens_it_and_ten_containers_and_crafts()
    {
        var stock = Stock(containers: 10, keys: 10);
        stock.crates = [Crate(LootManager.CrateUnlocking, 61 * 60)];
        stock.scrap = 3000;
        Loot.LoadFromSave(stock);
        _stage.StandAtCustoms();
        Press(Key.GamepadWest);
        var gems = Wallet.Gems;
        PressByPad(Window.crateSlots[0].gemButton);
        PressByPad(HardCurrencyConfirmUI.Instance!.confirmButton);
        Assert.Equal(gems - 7, Wallet.Gems);
        Press(Key.GamepadSouth);
        Assert.True(_stage.Sees(Loc.Get("loot_spin_caption_crate")));
        _stage.RunUntil(static () => Window.Screen == PanelScreen.Reveal);
        Press(Key.GamepadSouth);

        PressByPad(Window.openTenButton);
        _stage.Run(4);
        var cards = Window.multiCards.ToList();
        Assert.Equal(cards[^1], cards.Single(static card => card.faceDownRoot!.IsActive));
        Assert.Equal(cards.OrderBy(static card => card.Rarity), cards);
        Press(Key.GamepadSouth);
        _stage.Run(0.4);
        Assert.True(_stage.Sees(Loc.Get("loot_multi_progress", 10, 10)));
        Press(Key.GamepadSouth);

        PressByPad(Window.allItemsButton);
        var missing = Window.collectionTiles.First(static tile => !Loot.IsItemOwned(tile.Item));
        PressByPad(missing.Button!);
        PressByPad(Window.collectionCraftButton);
        Assert.True(LootGrantService.IsOwned(missing.Item));
        Press(Key.GamepadEast);
        Assert.Equal((false, 11), (Window.IsOpen, Loot.TotalOpened));
    }

    [Theory]
    [InlineData("CrateGems")]
    [InlineData("LootCrateSkip")]
    public void A_crate_that_gets_ready_by_itself_meanwhile_costs_neither_gems_nor_a_video(string button)
    {
        OpenWith(new() { crates = [Crate(LootManager.CrateUnlocking, 3)] });
        var gems = Wallet.Gems;
        _stage.Tap(button);
        _stage.Run(8);
        if (HardCurrencyConfirmUI.Instance!.IsOpen)
            _stage.PayGems();
        Assert.Same(Window.window.modal, Modal.Topmost);
        Assert.Equal(
            (gems, 0, 1),
            (Wallet.Gems, RewardedPointsManager.Instance!.GetUsedToday(RewardedPointId.LootCrateSkip), Loot.ReadyCrateCount)
        );
    }

    [Fact]
    public void A_player_walks_up_from_the_road_is_refused_without_gems_and_opens_a_crate_for_a_video()
    {
        SellCrude(5);
        PlayerInteraction.Local!.Node.Position = new(657, 2.6f, 655);
        var hatch = LootPortTerminal.Instance!.Node.ToWorld(new(0, 0, 1.4f));
        _stage.WalkTo(hatch.X, hatch.Z);
        Press(Key.E);
        _stage.Tap("OpenOne");
        Assert.True(_stage.Sees(Loc.Get("loot_no_gems")));
        _stage.Tap("LootCrateSkip");
        _stage.RunUntil(static () => Loot.ReadyCrateCount == 1);
        _stage.Run(0.5);
        var mission = MissionManager.Instance!.GetStoryMissions().Single(static one => one.Data.missionId == "story_first_container");
        MissionManager.Instance.TrackMission(mission);
        Assert.Same(LootPortTerminal.Instance.Node, MinimapUI.Instance!.GetDynamicMarkerTarget());
        var claimable = MissionManager.Instance.GetClaimableCount();
        _stage.Tap("CrateAction");
        Assert.Equal(claimable + 1, MissionManager.Instance.GetClaimableCount());
        Assert.Equal((1, 1, true), (Loot.TotalOpened, Loot.GetContainerCount(Port), Loot.HasUnlockingCrate));
    }

    [Fact]
    public void In_Arabic_an_amount_between_the_names_of_prizes_is_turned_like_all_numbers()
    {
        LocalizationManager.Instance!.SetLanguage("ar");
        OpenWith(new());
        _stage.Tap("Odds");
        Assert.EndsWith("000,005$", Window.oddsExamplesTexts[1].Text);
    }

    [Theory]
    [InlineData(-5, "00:00")]
    [InlineData(3599, "59:59")]
    [InlineData(3600, "1h 0m")]
    [InlineData(51 * 3600, "2d 3h")]
    public void Durations_name_two_units(long seconds, string text)
    {
        LocalizationManager.Instance!.SetLanguage("en");
        Assert.Equal(text, FormatDuration(seconds));
    }

    private void OpenWith(LootSaveData record)
    {
        Loot.LoadFromSave(record);
        _stage.StandAtCustoms();
        Press(Key.E);
    }

    private void Press(Key key)
    {
        _stage.Press(key);
        _stage.Run(0.3);
    }

    private void PressByPad(Button button)
    {
        for (var steps = 0; steps < 12 && Interface.Selected != button; steps++)
        {
            var (from, to) = (Interface.Selected?.Node.Rect.ScreenArea ?? default, button.Node.Rect.ScreenArea.Centre);
            if (to.X < from.Min.X || to.X > from.Max.X)
                Press(to.X > from.Centre.X ? Key.GamepadRight : Key.GamepadLeft);
            else
                Press(to.Y > from.Centre.Y ? Key.GamepadUp : Key.GamepadDown);
        }
        Assert.Same(button, Interface.Selected);
        Press(Key.GamepadSouth);
    }
}
