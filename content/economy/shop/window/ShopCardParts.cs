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
        Row(8, Coin(icon, size + 4), Amount("", size, Theme.Ink).Out(out amount));

    /// <summary>The sign of a currency on a dark tile: an order would vanish on paper, and an ingot on a gold button.</summary>
    public static Rectangle Coin(string icon, float size = 36) =>
        Area(Icon(icon, size * 0.8f).At(Anchor.Centre))
            .Size(size, size)
            .On(Theme.TabOff, Theme.Corners.KeyCap, static tile => tile.CatchesTaps = false);

    /// <summary>Gives the card its button with the price, and what takes its place once the thing is owned.</summary>
    public static Column PriceButton(this ShopCardBase card, ButtonStyle style, Component? currency = null)
    {
        card.priceText = Amount("", 24, Theme.Ink);
        card.buyButton = Button(style, ButtonHeight, currency, card.priceText).Named("Buy_" + card.Node.Name[CardPrefix.Length..]);
        var owned = Row(10, Icon("check_circle", 30, Theme.Ink), Words("shop_card_owned", 26, Color.Black, FontWeight.Bold));
        card.purchasedOverlay = owned.Aligned(Anchor.Centre).Height(ButtonHeight).Hidden().Node;
        return Column(0, card.buyButton, owned);
    }

    /// <summary>The card's picture, with the veil for when the thing can't be had.</summary>
    public static Rectangle Stage(this ShopCardBase card, Insets room, Component? behind = null)
    {
        card.artImage = Art(room);
        var word = Row(0, Words("shop_card_unavailable", 20, weight: FontWeight.Bold)).Padded(new(18, 0)).Height(44);
        var veil = Area(word.On(Theme.Ink, Theme.Corners.Tile).At(Anchor.Centre))
            .Fill()
            .On(Color.White.WithAlpha(0.55f), Theme.Corners.Button);
        card.unavailableOverlay = veil.Hidden().Node;
        return Area(behind, card.artImage, veil).OnSky();
    }

    /// <summary>The usual order: the picture takes what room the lines leave, and the button comes last.</summary>
    public static T Showing<T>(this T card, Rectangle stage, Column lines, Column button)
        where T : ShopCardBase
    {
        var parts = Column(6, stage.Height(0).Grow(), lines.Padded(new(10, 0)), button.Padded(new(10, 0, 10, 10)));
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
