/*
 * Builds the window for sending a load, the card that announces such an offer and the strip's
 * entry for accepting it. Panel and Card create their component first and store the parts in its
 * fields as they lay them out. Pips, rows and pictures are lists built around one template, which
 * is itself placed in the layout; GoodRow makes the template for the rows.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The window in which a load is offered, and the card on which the offer arrives.</summary>
internal static class CargoTransferLayout
{
    /// <summary>
    /// Forty pips of 18 with 39 gaps of 5 take 720 + 195 = 915, which fits the 952 that the padding
    /// of 24 leaves of the window's 1000.
    /// </summary>
    private const int PipsInLine = 40;

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Panel()
    {
        var ui = new Node("CargoTransfer").Add<CargoTransferPanelUI>();
        ui.subtitleText = Text("", 22, Theme.Text2OverWorld);
        ui.pips = new(Picture(18, 18, corners: 5).Named("Pip"));
        ui.rows = new(GoodRow());
        ui.hintText = Text("", 18, Theme.Text2).Wrapping(3);
        ui.sendLabel = Text("", 24, weight: FontWeight.SemiBold);
        ui.sendButton = Button(ButtonStyle.Accent, 72, Icon("give", 30), ui.sendLabel).Width(380).Named("SendCargo");
        var room = Column(8, ui.subtitleText, Grid(PipsInLine, 18, 18, 5, ui.pips.Template));
        // Only the list of goods scrolls, and it takes the spare height; the pips above and the
        // hint and send button below stay in sight.
        var body = Column(16, room, Scrolling(Column(8, ui.rows.Template)).Grow(), Row(24, ui.hintText.Grow(), ui.sendButton)).Padded(24);
        return ui.Around(Window("truck", "mp_transfer_send", body, 1000, 700));
    }

    public static Column Card()
    {
        var ui = Column(0).Named("CargoOffer").Add<CargoTransferPopupUI>();
        var title = Words("mp_transfer_popup_title", 18, Theme.Gold, FontWeight.Bold).InCapitals();
        ui.pictures = new(Picture(64, 64).But(static picture => picture.KeepsAspect = true));
        ui.bodyText = Text("", 22, weight: FontWeight.SemiBold).Wrapping(4).Verbatim();
        ui.freeText = Text("", 18, Theme.Text2).Wrapping(2);
        return ui.InCard(
            Column(
                12,
                Row(10, Icon("truck", 24, Theme.Gold), title.Grow()),
                ui.bodyText,
                Row(8, ui.pictures.Template),
                ui.freeText,
                Bar(6, Theme.Progress, out ui.timeFill),
                ui.Answers("Cargo", "party_decline")
            )
        );
    }

    /// <summary>
    /// The button is found by its name, so this name and the button's must change together.
    /// </summary>
    [JoinsStrip(StripPlace.Answer)]
    private static StripEntry AcceptInStrip() => StripEntry.ForHudButton("check", "mp_transfer_accept", "AcceptCargo");

    private static CargoTransferRowUI GoodRow()
    {
        var picture = Picture(72, 72).But(static image => image.KeepsAspect = true);
        var (name, have) = (Text("", 24, weight: FontWeight.SemiBold), Text("", 18, Theme.Text2));
        var (less, more) = (IconButton("minus").Named("Less"), IconButton("plus").Named("More"));
        // The fixed width keeps the minus and plus buttons in place when the number gains a digit.
        var count = Amount("0", 30).Centred().Width(72);
        // The chain ends in Add, so row is the CargoTransferRowUI and not the layout row, and the
        // parts are assigned to it below.
        var row = Row(12, picture, Column(0, name, have).Grow(), less, count, more)
            .Padded(new(12, 0, 16, 0))
            .Height(88)
            .OnCard()
            .Add<CargoTransferRowUI>();
        (row.icon, row.nameText, row.haveText) = (picture, name, have);
        (row.minusButton, row.countText, row.plusButton) = (less, count, more);
        return row;
    }
}
