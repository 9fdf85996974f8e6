using static Quarnby.Content.Elements;
using static Quarnby.Content.VehiclePaper;

namespace Quarnby.Content;

/// <summary>The shop of the trailer park: a card for each model, side by side.</summary>
internal static class TrailerShopLayout
{
    private const float CardWidth = 410,
        CardHeight = 690,
        PictureHeight = 215,
        Gap = 16,
        Inset = 24;

    /// <summary>Without a keyboard, the way to the button on the driver's screen.</summary>
    [JoinsStrip(StripPlace.Situation)]
    public static StripEntry DetachInStrip() => StripEntry.ForHudButton("trailer", "trailer_detach", "DetachTrailer");

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("TrailerShop").Add<TrailerShopPanelUI>();
        ui.cards = new(Card());
        var message = Text("", 22, weight: FontWeight.SemiBold).Centred().But(static text => text.Wraps = true);
        ui.messageText = Area(message.Fill(new(16, 4))).Fill().On(Theme.TabOff, Theme.Corners.Button).Timed(message);
        ui.deliveryText = Text("", 22, Theme.Ink, FontWeight.SemiBold);
        var hint = Row(16, Icon("trailer", 36, Theme.Ink2), Column(4, ui.deliveryText, Words("trailer_shop_hint", 20, Theme.Ink2)))
            .Aligned(Anchor.Centre)
            .Fill();
        var cards = Grid(4, CardWidth, CardHeight, Gap, ui.cards.Template);
        var page = Column(Gap, cards, Area(hint, ui.messageText).Height(80)).Padded(Inset).On(Theme.Page);
        var width = (4 * CardWidth) + (3 * Gap) + (2 * Inset);
        return ui.Around(Window("trailer", "trailer_parking_title", page, width, 930, MoneyOwned()).Holding(Question(ui)));
    }

    private static TrailerShopCardUI Card()
    {
        var card = new Node("Card").Add<TrailerShopCardUI>();
        var photo = Photo(out card.trailerIcon).Height(PictureHeight);
        card.trailerNameText = Text("", 28, Theme.Ink, FontWeight.Bold).Named("TrailerName");
        card.descriptionText = Wrapping(Theme.Ink2).Named("Description").Height(84);
        card.slotsText = Text("", 22, Theme.Ink, FontWeight.SemiBold).Named("SlotsText");
        card.ownedText = Text("", 22, Theme.Ink, FontWeight.SemiBold).Named("OwnedText");
        card.tractorNoteText = Wrapping(Theme.InkWarning).Named("TractorNote");
        card.priceText = Text("", 24, Theme.Ink, FontWeight.Bold).Named("PriceText");
        card.sellButtonText = Text("", 22, Theme.Ink, FontWeight.SemiBold);
        card.buyButton = Button(ButtonStyle.Go, 68, Words("trailer_buy", 24, Theme.Ink, FontWeight.SemiBold), card.priceText)
            .Named("BuyButton");
        card.sellButton = Button(ButtonStyle.Go, 56, card.sellButtonText).Named("SellButton").Quiet();
        var facts = Column(
            10,
            card.trailerNameText,
            card.descriptionText,
            Row(10, Icon("barrel_full", 26, Theme.Ink2), card.slotsText),
            Row(10, Icon("parking", 26, Theme.Ink2), card.ownedText),
            card.tractorNoteText,
            Space(),
            card.sellButton,
            card.buyButton
        );
        card.Node.Rect.Holding(Paper(Column(0, photo, facts.Padded(new(20, 14, 20, 20)).Grow()).Fill()).Fill());
        return card;
    }

    private static Label Wrapping(Color color) => Text("", 20, color).But(static text => text.Wraps = true);

    private static WindowFrame Question(TrailerShopPanelUI ui)
    {
        ui.confirmText = Text("", 24).Named("ConfirmText");
        ui.confirmYesButton = Button(ButtonStyle.Accent, "common_yes").Named("ConfirmYes");
        var no = Button(ButtonStyle.Neutral, "common_cancel").Named("ConfirmNo");
        return ui.confirmRoot = Dialog(Text(""), ui.confirmText, no, ui.confirmYesButton).Named("ConfirmRoot").Hidden();
    }
}
