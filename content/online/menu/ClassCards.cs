using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The cards of the classes, along the bottom of the menu.</summary>
internal static class ClassCards
{
    private const float Width = 330,
        Height = 136,
        Inset = 12,
        MarkAbove = 18;

    /// <summary>With the marks on their upper edge.</summary>
    public const float FullHeight = Height + MarkAbove;

    public static Row Make(CharacterSelectUI ui)
    {
        ui.characterSlots = [.. CharacterClasses.All.Select(Card)];
        return Row(16, ui.characterSlots).Named("Classes");
    }

    private static CharacterSlotUI Card(CharacterData character)
    {
        var area = Area().Size(Width, Height).Named("Class_" + character.characterId);
        var card = area.Add<CharacterSlotUI>();
        card.backgroundImage = area.Add<Image>(static ground => (ground.Corners, ground.Shadow) = (Theme.Corners.Card, Theme.ToastShadow));
        card.button = area.Add<Button>(static button => button.Tints = Tints.None);
        card.nameText = Text("", 24, weight: FontWeight.Bold);
        card.bonusesText = Text("", 17, Theme.Text2OverWorld).But(static t => (t.LineHeight, t.HeightAlign) = (1.25f, TextHeightAlign.Top));
        var words = Column(2, card.nameText, card.bonusesText).Fill(new(Height, 14, Inset, 8));
        return card.Holding(Portrait(card), words, Frame(card), SaveMark(card), Price(card));
    }

    private static Rectangle Portrait(CharacterSlotUI card)
    {
        const float side = Height - (2 * Inset);
        card.characterIcon = Picture(side, side).Fill(new(0, 6, 0, 0)).But(static p => p.KeepsAspect = true);
        return Area(card.characterIcon)
            .Size(side, side)
            .At(Anchor.Left, Inset)
            .On(Color.Hex("#7391B3"), Theme.Corners.Tile, static sky => sky.LowerColor = Color.Hex("#C9A983"))
            .With(static (Mask mask) => mask.ShowsImage = true);
    }

    private static Row SaveMark(CharacterSlotUI card)
    {
        card.saveInfoText = Text("", 16, weight: FontWeight.SemiBold);
        var mark = Badge(Theme.Accent.WithAlpha(1), Icon("save", 18), card.saveInfoText).Named("Saved");
        card.saveIndicator = mark.Node;
        return mark;
    }

    private static Row Price(CharacterSlotUI card)
    {
        var coin = Icon("ingot", 20);
        card.priceText = Amount("", 18, Theme.Ink);
        var price = Badge(Theme.GoldButton, Icon("lock", 18, Theme.Ink), coin, card.priceText).Named("Price");
        (card.priceRoot, card.priceCoinIcon) = (price.Node, coin.Node);
        return price;
    }

    private static Row Badge(Color color, params ReadOnlySpan<Component?> parts) =>
        Row(6, parts).Padded(new(10, 0)).Height(30).At(Anchor.TopRight, 14, -MarkAbove).On(color, Theme.Corners.KeyCap).Hidden();

    private static Image Frame(CharacterSlotUI card)
    {
        var frame = Picture(0, 0, Color.Clear, Theme.Corners.Card + 4).Named("Selected").Fill(-4).Hidden();
        (frame.BorderWidth, frame.BorderColor) = (4, Theme.Gold);
        card.selectionBorder = frame.Node;
        return frame;
    }
}
