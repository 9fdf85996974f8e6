/*
 * Builds the sheet on which the player takes or cancels a product of the practice store. Sheet
 * makes the picture, the empty labels and the buttons and hands them to PracticeSheetUI, whose Ask
 * is what StoreCatalog gives the practice store for putting the question to the player.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

internal static class PracticeSheetLayout
{
    private const float Width = 640,
        PictureHeight = 240;

    // No click beside it closes it: the second half of a double click on a price would cancel the purchase.
    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Sheet()
    {
        var ui = new Node("PracticeSheet").Add<PracticeSheetUI>();
        // 408 wide and 216 high, which leaves 12 above and below in the 240 of its ground.
        ui.picture = Picture(PictureHeight * 1.7f, PictureHeight - 24).But(static p => p.KeepsAspect = true).At(Anchor.Centre);
        ui.nameText = Text("", 28, weight: FontWeight.Bold).Centred().Wrapping(2);
        ui.priceText = Text("", 32, Theme.Gold, FontWeight.Bold).Centred();
        ui.purseText = Text("", 22).Centred();
        ui.refusalText = Text("", 20, Theme.CannotPay).Centred().Wrapping(3);
        ui.takeButton = Button(ButtonStyle.Accent, "store_sheet_buy").Named("TakeProduct");
        var cancel = Button(ButtonStyle.Neutral, "common_cancel").Named("CancelProduct");
        var title = Words("store_practice_note", 22, weight: FontWeight.Bold).Wrapping(2);
        var card = Column(
            18,
            Row(14, Icon("info", 36, Theme.Gold), title.Grow()),
            Area(ui.picture).Height(PictureHeight).On(Theme.Card, Theme.Corners.Card),
            ui.nameText,
            Column(4, ui.priceText, ui.purseText, ui.refusalText),
            Row(16, cancel.Grow(), ui.takeButton.Grow())
        );
        // Of the two buttons the component is given only takeButton; cancel goes to the frame
        // instead.
        return ui.Around(
            Framed(card.Padded(32).Width(Width).At(Anchor.Centre).OnWindow().Softly(), title, cancel).Dimming(closesBeside: false)
        );
    }
}
