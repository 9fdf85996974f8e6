using static Quarnby.Content.Elements;

namespace Quarnby.Content;

// The reel, the reveal, the ten cards and the collection.
internal static partial class LootLayout
{
    private const float ReelTile = 280,
        ReelHeight = 340,
        EdgeWidth = 260;

    private static readonly Color ReelGround = Color.Hex("#0B0E15");

    private static Rectangle Spin(LootPanelUI ui)
    {
        ui.spinCaptionText = Amount("", 42).Centred();
        var caption = Row(16, Icon("seal", 56), ui.spinCaptionText).At(Anchor.Top, 0, 120);
        var cap = KeyCap("");
        ui.skipHint = Row(12, cap, Words("loot_skip_hint", 22, Theme.Text2)).At(Anchor.Bottom, 0, 170).Node;
        ui.skipButton = Area()
            .Named("SkipReel")
            .Fill()
            .On(Color.Clear)
            .Add<Button>(static button => button.Tints = Tints.None)
            .PressedBy(Key.Space, Key.GamepadSouth, cap);
        var marker = Picture(3, ReelHeight, Theme.Gold.WithAlpha(0.6f), Theme.Corners.Round)
            .Named("Marker")
            .At(Anchor.Centre)
            .Holding(
                Icon("loot_marker", 44, Theme.Gold).At(Anchor.Top, 0, -16),
                Icon("loot_marker", 44, Theme.Gold).At(Anchor.Bottom, 0, -16).Turned(180)
            );
        return Area(caption, Reel(ui), marker, ui.skipHint.Rect, ui.skipButton);
    }

    private static LootReelUI Reel(LootPanelUI ui)
    {
        const float width = 1640;
        var tile = Tile(22).Hidden();
        var track = Area(tile).Named("Track").Size(0, 0).At(Anchor.Centre);
        var viewport = Area(track, Edge(-1), Edge(1))
            .Named("Reel")
            .Size(width, ReelHeight)
            .At(Anchor.Centre)
            .On(ReelGround)
            .With(static (Mask mask) => mask.ShowsImage = true);
        return ui.reel = viewport.Add<LootReelUI>(reel =>
        {
            (reel.viewport, reel.track, reel.tileTemplate) = (viewport, track, tile);
            reel.tileSize = ReelTile;
        });

        // Colours run only from top to bottom, so the shade lies on its side.
        static Image Edge(int side) =>
            Picture(ReelHeight, EdgeWidth, ReelGround)
                .But(static shade => shade.LowerColor = ReelGround.WithAlpha(0))
                .At(Anchor.Centre, side * (width - EdgeWidth) / 2)
                .Turned(side * -90);
    }

    private static Column Reveal(LootPanelUI ui)
    {
        ui.revealGlow = Icon("loot_rays", 1000).At(Anchor.Centre);
        ui.revealIcon = Icon("box").Fill(new(16, 20, 16, 3));
        ui.revealCard = Picture(420, 400, LootTileUI.BgNormal, Theme.Corners.Window)
            .At(Anchor.Centre)
            .But(static card => card.BorderWidth = 3)
            .Holding(ui.revealIcon);
        ui.revealRarityText = Amount("", 30);
        ui.revealPctText = Text("", 22, Theme.Text2);
        ui.revealNameText = Amount("", 48).Centred();
        ui.revealSubText = Text("", 24).Centred();
        ui.revealCollectionText = Text("", 20, Theme.Text2).Centred();
        ui.revealDoneButton = Button(ButtonStyle.Accent, "loot_done", "check").Named("RevealDone").Width(320);
        ui.revealOpenButton = Labelled(ButtonStyle.Neutral, "unlock", 72, out ui.revealOpenButtonText).Named("RevealOpenOne").Width(400);
        ui.revealOpenTenButton = Labelled(ButtonStyle.Neutral, null, 72, out ui.revealOpenTenButtonText).Named("RevealOpenTen").Width(320);
        return Column(
                6,
                Area(ui.revealGlow, ui.revealCard)
                    .Height(500)
                    .On(ReelGround, Theme.Corners.Card)
                    .With(static (Mask mask) => mask.ShowsImage = true),
                Area().Height(6),
                Row(16, ui.revealRarityText, ui.revealPctText).Aligned(Anchor.Centre),
                ui.revealNameText,
                ui.revealSubText,
                ui.revealCollectionText,
                Space(),
                Row(16, ui.revealDoneButton, ui.revealOpenButton, ui.revealOpenTenButton).Aligned(Anchor.Centre)
            )
            .Padded(24);
    }

    private static Column Multi(LootPanelUI ui)
    {
        ui.multiCards = new(Card());
        ui.multiProgressText = Amount("", 26).Centred();
        ui.multiBestIcon = Icon("box").Size(150, 120);
        ui.multiBestText = Amount("", 30);
        ui.multiBestSubText = Text("", 20, Theme.Text2);
        ui.multiTallyText = Text("", 20);
        ui.multiDoneButton = Button(ButtonStyle.Accent, "loot_done", "check").Named("MultiDone").Width(280);
        var best = Row(
            24,
            ui.multiBestIcon,
            Column(4, ui.multiBestText, ui.multiBestSubText, ui.multiTallyText).Grow(),
            ui.multiDoneButton
        );
        ui.multiBestRoot = best.Padded(new(24, 0)).Fill().OnCard().Node;
        ui.multiOpenLastButton = Button(ButtonStyle.Accent, "loot_open_last", "unlock", 96)
            .Named("OpenLast")
            .Width(560)
            .At(Anchor.Centre)
            .Keyed(Key.Space, Key.GamepadSouth);
        var cards = Grid(5, 280, 290, 16, ui.multiCards.Template);
        return Column(16, ui.multiProgressText, cards, Area(ui.multiBestRoot.Rect, ui.multiOpenLastButton).Height(156)).Padded(new(88, 24));
    }

    private static LootTileUI Card()
    {
        var card = Tile(22);
        card.faceDownRoot = Area(Icon("loot_rays", 250, Theme.FineLine).At(Anchor.Centre), Icon("seal", 120).At(Anchor.Centre))
            .Fill()
            .On(Color.Hex("#1F4A50"), Theme.Corners.Button, static back => (back.BorderWidth, back.BorderColor) = (2, Theme.Line))
            .Node;
        card.duplicateBadge = Row(6, Icon("scrap", 24), Words("loot_duplicate", 18, weight: FontWeight.SemiBold))
            .Padded(new(10, 0))
            .Height(36)
            .OnGlass(Theme.Corners.KeyCap)
            .At(Anchor.TopRight, 10, 10)
            .Node;
        return card.Holding(card.faceDownRoot.Rect, card.duplicateBadge.Rect);
    }

    private static Row Collection(LootPanelUI ui)
    {
        var tile = Tile(20).But(static t => t.background.CatchesTaps = true);
        tile.button = tile.Add<Button>(static button => button.Tints = Tints.None);
        ui.collectionTiles = new(tile);
        ui.collectionTitleText = Amount("", 26);
        var tiles = Column(16, ui.collectionTitleText, Grid(5, 216, 246, 16, ui.collectionTiles.Template));
        return Row(24, tiles.Width(1144), CraftBox(ui).Width(424)).But(static row => row.ExpandsHeight = true).Padded(24);
    }

    private static Column CraftBox(LootPanelUI ui)
    {
        ui.collectionScrapText = Amount("", 30);
        ui.collectionSelectedIcon = Icon("box").Fill();
        ui.collectionSelectedNameText = Amount("", 30).Centred().Wrapping(2);
        ui.collectionSelectedSubText = Text("", 20, Theme.Text2).Centred().Wrapping(2);
        ui.collectionCraftButton = Labelled(ButtonStyle.Accent, null, 72, out ui.collectionCraftText).Named("Craft");
        ui.collectionBackButton = Button(ButtonStyle.Neutral, "menu_back", height: 64).Named("CollectionBack");
        return Column(
                12,
                Row(12, Icon("scrap", 40), ui.collectionScrapText).Aligned(Anchor.Centre),
                Words("loot_scrap_note", 18, Theme.Text2).Centred().Wrapping(2),
                Area(ui.collectionSelectedIcon).Height(320),
                ui.collectionSelectedNameText,
                ui.collectionSelectedSubText,
                Space(),
                ui.collectionCraftButton,
                ui.collectionBackButton
            )
            .Padded(24)
            .OnCard();
    }

    private static Image Turned(this Image image, float degrees)
    {
        var rect = image.Rect;
        rect.Position += (new Vector2(0.5f) - rect.Pivot) * rect.ExtraSize;
        (rect.Pivot, rect.Angle) = (new(0.5f), degrees);
        return image;
    }
}
