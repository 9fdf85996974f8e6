/*
 * Builds the transfer window in code when no instance exists. Ensure is the way in: it returns the
 * present window, or has BuildPlain fill the fields that the rest of the class works with. The
 * pips are not built here and stay null, which ShowChoice allows for.
 */
using static Quarnby.PartyUiBuild;

namespace Quarnby;

// The plain form, for a scene without the layout.
public sealed partial class CargoTransferPanelUI
{
    private const float RowHeight = 96,
        RowSpacing = 10;

    /// <summary>The scene's window, or else a plain one. None without a HUD to put it on.</summary>
    public static CargoTransferPanelUI? Ensure() =>
        Instance ?? Plain.OnHud<CargoTransferPanelUI>("CargoTransferPanel", static ui => ui.BuildPlain());

    private void BuildPlain()
    {
        var card = Plain.Window(this, 1000, 640);
        subtitleText = Plain.Text("Subtitle", card, 24, TextSub).Place(30, 82, 860, 36);
        // The list is 360 high: three rows with their spacing take 308, a fourth would need 414.
        var list = Plain.List(CreateImage("Rows", card, Color.Clear, raycast: true).Place(30, 130, 940, 360).Node, RowSpacing);
        hintText = Plain.Text("Hint", card, 22, TextSub).Wrapping().Place(30, 520, 550, 90);
        sendButton = Plain.Button("Send", card, ButtonAccent, 28, out sendLabel).Place(590, 526, 380, 84);

        // This one row is the pattern from which the RowList gets its rows, so all its parts are
        // set before it is handed over.
        var line = Plain.Plate("Row", list, CardColor).Height(RowHeight).Node;
        var row = line.Add<CargoTransferRowUI>();
        row.icon = Plain.Icon(line).Place(18, 22, 52, 52);
        row.nameText = Plain.Text("Name", line, 28, TextMain).Bold().Place(90, 6, 590, 44);
        row.haveText = Plain.Text("Have", line, 22, TextSub).Place(90, 48, 590, 40);
        row.minusButton = Plain.Button("Minus", line, ButtonNeutral, 36, out _, "−").Place(710, 16, 64, 64);
        row.countText = Plain.Text("Count", line, 34, TextMain, Anchor.Centre).Bold().Place(776, 16, 80, 64);
        row.plusButton = Plain.Button("Plus", line, ButtonNeutral, 36, out _, "+").Place(860, 16, 64, 64);
        rows = new(row);
    }
}
