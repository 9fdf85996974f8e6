using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>What the cards of the shop are made of.</summary>
internal static class ShopCardParts
{
    public const string CardPrefix = "Card_";
    public const float Inset = 16,
        ButtonHeight = 60;

    /// <summary>The ground of a picture.</summary>
    public static Rectangle OnSky(this Rectangle area) =>
        area.On(Color.Hex("#C5D9E6"), Theme.Corners.Button, static sky => sky.LowerColor = Color.Hex("#EFE9DC"));

    public static Image Art(Insets room) => Picture(0, 0).Named("Art").But(static art => art.KeepsAspect = true).Fill(room);

    public static Rectangle Rays(float size, Color color) =>
        Picture(size, size, color).Named("Rays").But(static rays => rays.Sprite = VipUiKit.Rays).At(Anchor.Centre).Rect;

    /// <summary>A word on a colour. Hidden until its card has something to say there.</summary>
    public static Row Tag(Color ground, Label text, string? icon = null) =>
        Row(6, icon is null ? null : Icon(icon, 18, text.Color), text)
            .Padded(new(10, 0))
            .Height(28)
            .On(ground, Theme.Corners.KeyCap, static tag => tag.CatchesTaps = false)
            .Hidden();

    public static Row Tag(Color ground, out Label text, string? icon = null) => Tag(ground, Amount("", 16).Out(out text), icon);

    public static Label Title(float size = 22) => PaperParts.Ink(size, FontWeight.Bold);

    public static Row Fact(string icon, Label text) => Row(8, Icon(icon, 22, Theme.Ink2), text);

    public static Row Sum(string icon, out Label amount, float size = 28) =>
        Row(8, Icon(icon, size + 2), Amount("", size, Theme.Ink).Out(out amount));

    /// <summary>Gives the card its button, and that its price.</summary>
    public static Button PriceButton(this ShopCardBase card, ButtonStyle style, Image? currency = null)
    {
        card.priceText = Amount("", 24, Theme.Ink);
        return card.buyButton = Button(style, ButtonHeight, currency, card.priceText).Named("Buy_" + card.Node.Name[CardPrefix.Length..]);
    }

    /// <summary>The card's picture, with what says that it can't be had or is had already.</summary>
    public static Rectangle Stage(this ShopCardBase card, Insets room, Component? behind = null)
    {
        card.artImage = Art(room);
        var unavailable = Area(Stamp("shop_card_unavailable", Theme.Ink)).Fill().On(Color.White.WithAlpha(0.55f), Theme.Corners.Button);
        var owned = Stamp("shop_card_owned", Theme.InkGood);
        (card.unavailableOverlay, card.purchasedOverlay) = (unavailable.Hidden().Node, owned.Hidden().Node);
        return Area(behind, card.artImage, unavailable, owned).OnSky();

        static Row Stamp(string key, Color ground) =>
            Row(0, Words(key, 20, weight: FontWeight.Bold)).Padded(new(18, 0)).Height(44).On(ground, Theme.Corners.Tile).At(Anchor.Centre);
    }

    /// <summary>The usual order: the picture takes what room the lines leave, and the button comes last.</summary>
    public static T Showing<T>(this T card, Rectangle stage, Column lines, Component button)
        where T : ShopCardBase
    {
        var parts = Column(6, stage.Height(0).Grow(), lines.Padded(new(10, 0)), Column(0, button).Padded(new(10, 0, 10, 10)));
        return card.Holding(parts.Fill(6)).OnPaper();
    }

    /// <summary>The frame around the pack that covers a shortfall.</summary>
    public static Rectangle RecommendedFrame()
    {
        var word = Tag(Theme.Gold, Words("shop_card_recommended", 16, Theme.Ink, FontWeight.Bold)).At(Anchor.Top, 0, -14);
        word.Node.IsActive = true;
        return Area(word)
            .Fill(-3)
            .On(
                Color.Clear,
                Theme.Corners.Card + 3,
                static frame => (frame.BorderWidth, frame.BorderColor, frame.CatchesTaps) = (5, Theme.Gold, false)
            )
            .Named("Recommended")
            .Hidden();
    }
}
