/*
 * Builds the motel window: a status row, a grid of room cells, two notes and two buttons. Panel
 * makes the labels and buttons, keeps them in fields of MotelPanelUI and then lays them out, while
 * Cell makes the one pattern that the grid takes as its template.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The reception's board of rooms.</summary>
internal static class MotelLayout
{
    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Panel()
    {
        var ui = new Node("MotelPanel").Add<MotelPanelUI>();
        ui.cells = new(Cell());
        ui.statusText = Text("", 26, weight: FontWeight.SemiBold).Grow();
        ui.hintText = Text("", 20, Theme.Text2OverWorld);
        ui.actionLabel = Text("", 24, weight: FontWeight.SemiBold);
        ui.actionButton = Button(ButtonStyle.Accent, 72, ui.actionLabel).Named("Action").Grow();
        ui.leaveButton = Button(ButtonStyle.Neutral, "motel_btn_close").Named("Leave").Width(300);
        // Five cells of 196 and four gaps of 12 make 1028, just what the window's 1080 leaves
        // after 26 of padding on either side.
        var body = Column(
                20,
                Row(16, ui.statusText, CostChip("money", out ui.infoText)),
                Grid(5, 196, 132, 12, ui.cells.Template),
                Column(8, Note("bed", ui.hintText), Note("clock", Words("motel_panel_hint_session", 20, Theme.Text2))),
                Row(16, ui.leaveButton, ui.actionButton)
            )
            .Padded(26);
        // CostChip hands this label out while body is being built, so the colour can't be set any
        // earlier.
        ui.infoText.Color = Theme.Gold;
        return ui.Around(Window("bed", "motel_name", body, 1080, 660, MoneyOwned()));
    }

    private static Row Note(string icon, Label text) => Row(10, Icon(icon, 24, Theme.Text2), text.Grow());

    private static MotelRoomCellUI Cell()
    {
        var (key, number) = (Icon("key", 32), Amount("", 34));
        // With tags off, a text containing markup is shown as written instead of being formatted.
        var status = Text("", 18).Centred().But(static nick => nick.UsesTags = false);
        var face = Column(6, Row(8, key, number).Aligned(Anchor.Centre), status).Padded(10).Aligned(Anchor.Centre);
        var button = Pressable(face, ButtonStyle.Neutral);
        return button.Add<MotelRoomCellUI>(cell =>
        {
            (cell.button, cell.keyIcon) = (button, key);
            (cell.numberText, cell.statusText) = (number, status);
        });
    }
}
