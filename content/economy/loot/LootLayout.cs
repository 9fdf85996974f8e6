using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The window of the containers: its frame and the main screen, with crates or odds in the right-hand column.</summary>
internal static partial class LootLayout
{
    private const float RightWidth = 572;

    [JoinsScreen(ScreenLayer.Hud)]
    public static Rectangle HudButton() => Area().Named("LootHudButton").With(static (LootHudButton _) => { });

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("LootPanel").Add<LootPanelUI>();
        ui.mainScreen = Row(24, Containers(ui).Grow(), RightColumn(ui)).But(static row => row.ExpandsHeight = true).Padded(24).Fill().Node;
        ui.spinScreen = Spin(ui).Fill().Hidden().Node;
        ui.revealScreen = Reveal(ui).Fill().Hidden().Node;
        ui.multiScreen = Multi(ui).Fill().Hidden().Node;
        ui.collectionScreen = Collection(ui).Fill().Hidden().Node;
        var screens = Area(ui.mainScreen.Rect, ui.spinScreen.Rect, ui.revealScreen.Rect, ui.multiScreen.Rect, ui.collectionScreen.Rect);

        ui.subtitleText = Text("", 20, Theme.Text2);
        ui.backButton = IconButton("arrow_left").Named("Back");
        var gems = BalanceChip("ingot", out ui.gemsText, hasPlus: true).Named("BuyGems");
        ui.buyGemsButton = gems.Get<Button>()!;
        var keys = BalanceChip("seal", out ui.keysText);
        var window = Window(
            "box",
            "loot_container_konfiskat",
            screens,
            header: [Row(0, ui.subtitleText).Padded(new(12, 0)), keys, gems, ui.backButton]
        );
        ui.flashOverlay = Picture(0, 0).Named("Flash").Fill().Hidden();
        return ui.Around(window.Holding(ui.flashOverlay));
    }

    private static Column Containers(LootPanelUI ui)
    {
        ui.previewTiles = new(Tile(17).Size(156, 184));
        ui.allItemsButton = Labelled(ButtonStyle.Neutral, "grid", 56, out ui.allItemsText).Named("Collection");
        var heading = Row(12, Words("loot_best_prizes", 24, weight: FontWeight.SemiBold).Grow(), ui.allItemsButton);
        ui.openButton = Labelled(ButtonStyle.Accent, "unlock", 96, out ui.openButtonText).Named("OpenOne");
        ui.openTenButton = Labelled(ButtonStyle.Neutral, null, 96, out ui.openTenButtonText).Named("OpenTen");
        ui.hintText = Text("", 20, Theme.Warning).Centred().Fill();
        return Column(
            12,
            Stock(ui).Grow(),
            heading,
            Row(12, ui.previewTiles.Template).Height(184),
            Area(ui.hintText).Height(32),
            Row(12, ui.openButton.Width(576), ui.openTenButton.Grow()),
            KeyOffers(ui)
        );
    }

    private static Row Stock(LootPanelUI ui)
    {
        ui.containerIcon = Icon("box").Size(440, 283);
        ui.containersCountText = Amount("", 42);
        ui.pityValueText = Amount("", 24, Theme.Gold);
        ui.pityNoteText = Text("", 20, Theme.Text2).Wrapping(2);
        ui.oddsButton = IconButton("info").Named("Odds");
        var pity = Row(
            10,
            Icon("crown", 28, Theme.Gold),
            Words("loot_pity_title", 22, weight: FontWeight.SemiBold).Grow(),
            ui.pityValueText
        );
        var facts = Column(
            14,
            Row(12, ui.containersCountText.Grow(), ui.oddsButton),
            pity,
            Bar(10, Theme.Gold, out ui.pityFill),
            ui.pityNoteText
        );
        return Row(28, ui.containerIcon, facts.Width(476)).Padded(new(24, 8, 28, 8)).OnCard();
    }

    private static Row KeyOffers(LootPanelUI ui)
    {
        ui.buyKeysButtonTexts = [.. ui.buyKeysCounts.Select(static _ => Text("", 22, weight: FontWeight.SemiBold))];
        ui.buyKeysButtons =
        [
            .. ui.buyKeysButtonTexts.Zip(
                ui.buyKeysCounts,
                static (text, count) =>
                    Button(ButtonStyle.Neutral, 64, Icon("seal", 30), text, Icon("ingot", 28)).Named($"BuyKeys{count}").Width(260)
            ),
        ];
        return Row(12, Words("loot_buy_keys_title", 24, weight: FontWeight.SemiBold).Grow()).Holding(ui.buyKeysButtons);
    }

    private static Column RightColumn(LootPanelUI ui)
    {
        ui.crateSlots = new(CrateSlot());
        ui.cratesHintText = Text("", 20, Theme.Text2).Centred().Wrapping(2);
        var heading = Row(0, Words("loot_crates_title", 24, weight: FontWeight.SemiBold)).Height(40);
        ui.cratesRoot = Column(12, heading, Column(12, ui.crateSlots.Template), ui.cratesHintText).Fill().Node;
        ui.oddsInlineRoot = Odds(ui).Fill().Hidden().Node;
        ui.rightTabButton = Labelled(ButtonStyle.Neutral, null, 64, out ui.rightTabButtonText).Named("RightTab");
        return Column(12, Area(ui.cratesRoot.Rect, ui.oddsInlineRoot.Rect).Height(748), ui.rightTabButton).Width(RightWidth);
    }

    private static LootCrateSlotUI CrateSlot()
    {
        var slot = Row(12).Padded(12).Height(152).Named("CrateSlot").On(LootCrateSlotUI.BgEmpty, Theme.Corners.Card).Add<LootCrateSlotUI>();
        slot.background = slot.Get<Image>()!.But(static ground => (ground.BorderWidth, ground.BorderColor) = (1, Theme.FineLine));
        slot.icon = Icon("box").Fill();
        slot.readyGlow = Icon("loot_rays", 132, Theme.Gold.WithAlpha(0.45f)).At(Anchor.Centre).Node;
        slot.stateText = Text("", 22, weight: FontWeight.SemiBold);
        slot.timerText = Amount("", 26, Theme.Gold);
        slot.actionButton = Labelled(ButtonStyle.Accent, null, 72, out slot.actionText).Named("CrateAction");
        slot.gemButton = Labelled(ButtonStyle.Neutral, "ingot", 56, out slot.gemText).Named("CrateGems");
        slot.gemText.FontSize = 20;
        slot.adButton = VideoLayout.VideoButton(RewardedPointId.LootCrateSkip, "loot_crate_skip_ad");
        return slot.Holding(
            Area(Icon("box", 56, Theme.FineLine).At(Anchor.Centre), slot.readyGlow.Rect, slot.icon).Size(112, 112),
            Column(2, slot.stateText, slot.timerText).Width(164),
            Column(8, slot.actionButton, slot.gemButton, slot.adButton).Width(248)
        );
    }

    private static Column Odds(LootPanelUI ui)
    {
        ui.oddsRarityTexts = Each(static () => Amount("", 24).Grow());
        ui.oddsPercentTexts = Each(static () => Amount("", 24));
        ui.oddsExamplesTexts = Each(static () => Text("", 18, Theme.Text2).Wrapping(2));
        ui.oddsPityText = Text("", 18, Theme.Text2).Wrapping(3);
        ui.oddsMultiText = Text("", 18, Theme.Text2).Wrapping(2);
        ui.oddsCloseButton = IconButton("cross", 40).Named("CloseOdds");
        var odds = Column(10, Row(12, Words("loot_odds", 24, weight: FontWeight.SemiBold).Grow(), ui.oddsCloseButton).Height(42));
        foreach (var (rarity, percent, examples) in ui.oddsRarityTexts.Zip(ui.oddsPercentTexts, ui.oddsExamplesTexts))
            odds.Holding(Column(0, Row(12, rarity, percent), examples).Aligned(Anchor.Left).Padded(new(20, 0)).Height(100).OnCard());
        return odds.Holding(ui.oddsPityText, ui.oddsMultiText);

        static Label[] Each(Func<Label> make) => [.. LootRarityUtil.All.Select(_ => make())];
    }

    /// <summary>Takes whatever size it is given.</summary>
    private static LootTileUI Tile(float textSize)
    {
        var nameHeight = (2.7f * textSize) + 4;
        var tile = Area()
            .Named("Tile")
            .On(LootTileUI.BgNormal, Theme.Corners.Button, static ground => ground.CatchesTaps = false)
            .Add<LootTileUI>();
        tile.background = tile.Get<Image>()!;
        tile.frame = Picture(0, 0, corners: Theme.Corners.Button).Fill().But(static frame => frame.BorderWidth = 2);
        tile.icon = Icon("box").Fill(new(12, 12, 12, nameHeight + 14));
        tile.label = AlongBottom(Text("", textSize, weight: FontWeight.SemiBold).Centred().Wrapping(2), 6, 12, nameHeight);
        tile.label.HeightAlign = TextHeightAlign.Middle;
        tile.stripe = AlongBottom(Picture(0, 0, corners: Theme.Corners.Round), 28, 6, 5);
        tile.emoteMark = Icon("emote", 1.6f * textSize, Theme.Text2).At(Anchor.TopLeft, 12, 12).Node;
        return tile.Holding(tile.frame, tile.icon, tile.label, tile.stripe, tile.emoteMark.Rect);
    }

    private static T AlongBottom<T>(T element, float side, float above, float height)
        where T : Component
    {
        var rect = element.Fill().Node.Rect;
        rect.AnchorMax = new(1, 0);
        rect.SetOffsets(new(side, above), new(-side, above + height));
        return element;
    }

    /// <summary>A button whose words the window writes.</summary>
    private static Button Labelled(ButtonStyle style, string? icon, float height, out Label text)
    {
        text = Text("", height > 80 ? 30 : 22, weight: FontWeight.SemiBold);
        return Button(style, height, icon is null ? null : Icon(icon, text.FontSize * 1.25f), text);
    }
}
