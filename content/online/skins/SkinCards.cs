/*
 * Builds the card that shows one skin, and a grid that repeats it. Strip makes a single card as
 * the template of a RowList and gives that list to SkinStripUI; SkinCardUI gets the parts of the
 * card and decides which are seen. All sizes follow from the width and height of the card, so the
 * small strip and the larger wardrobe share one layout.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>Skins as cards, for the wardrobe and the menu.</summary>
public static class SkinCards
{
    private const float Edge = 4;
    private const float NarrowerThan = 140;

    /// <summary>A grid that fills itself with the cards of a class. Its owner may give it a <see cref="SkinStripUI.titleText"/>.</summary>
    public static Grid Strip(out SkinStripUI strip, int columns = 4, float cardWidth = 98, float cardHeight = 208, float gap = 8)
    {
        var cards = new RowList<SkinCardUI>(Card(cardWidth, cardHeight));
        var grid = Grid(columns, cardWidth, cardHeight, gap, cards.Template).Named("SkinStrip");
        strip = grid.Add<SkinStripUI>(s => s.cards = cards);
        return grid;
    }

    private static SkinCardUI Card(float width, float height)
    {
        var isNarrow = width < NarrowerThan;
        // The foot holds the name and the price. The default card, 98 wide, counts as narrow and
        // gets 74; the wardrobe's, 180 wide, gets 88.
        var (letters, foot) = isNarrow ? (14f, 74f) : (19f, 88f);
        var card = Area().Size(width, height).Named("SkinCard");
        var ui = card.Add<SkinCardUI>();
        ui.button = Pressable(card, ButtonStyle.Neutral);

        ui.rarityFrame = Picture(width - (2 * Edge), height - foot - Edge, corners: Theme.Corners.Tile).At(Anchor.Top, 0, Edge);
        // For the default card the frame is 90 by 130 and the figure 122 high. At 0.8 of that the
        // picture is 97.6 wide, more than the frame, and the mask below cuts off the rest.
        var figureHeight = height - foot - Edge - 8;
        ui.icon = Picture(figureHeight * 0.8f, figureHeight).At(Anchor.Bottom).But(static picture => picture.KeepsAspect = true);
        ui.rarityFrame.With(static (Mask mask) => mask.ShowsImage = true).Holding(ui.icon);
        ui.nameText = Text("", letters, weight: FontWeight.SemiBold).Centred().But(static label => label.MinFontSize = 11);
        ui.nameText.Size(width - (2 * Edge), foot - 34).At(Anchor.Bottom, 0, 32);

        var coin = Icon("ingot", 20);
        ui.priceText = Amount("", letters, Theme.Gold);
        var price = Row(6, coin, ui.priceText).Height(26).At(Anchor.Bottom, 0, 6);
        // The price and the two check marks share the middle of the foot, so only one of them
        // should be visible at a time.
        var owned = Icon("check", 22, Theme.Text2).At(Anchor.Bottom, 0, 8);
        var worn = Icon("check_circle", 26, Theme.Good).At(Anchor.Bottom, 0, 6);
        var padlock = Area(Icon("lock", 18).At(Anchor.Centre)).Size(30, 30).At(Anchor.TopRight, 8, 8).OnGlass(Theme.Corners.Round);
        var border = Picture(0, 0, Color.Clear, Theme.Corners.Button)
            .Fill()
            .But(static b => (b.BorderWidth, b.BorderColor) = (3, Theme.Gold));
        // The border comes last so that it lies over everything else; its clear fill leaves the
        // card in view.
        card.Holding(ui.rarityFrame, ui.nameText, price, owned, worn, padlock, border);

        (ui.priceRoot, ui.coinIcon, ui.lockOverlay) = (price.Node, coin.Node, padlock.Node);
        (ui.ownedMark, ui.equippedMark, ui.selectionBorder) = (owned.Node, worn.Node, border.Node);
        return ui;
    }
}
