/*
 * Builds a skill row, 100 high, with icon, name and badge, effect text, a two-layer progress bar,
 * a count and the minus and plus buttons.
 */
namespace Quarnby;

public sealed partial class TalentNodeRowUI
{
    public static TalentNodeRowUI Build(Node parent, Font? font, float width)
    {
        // The text column runs from 96 to width - 186, which leaves 20 before the buttons. The
        // buttons take 64 + 10 + 76, so they end 16 from the right edge.
        var (buttonsLeft, textWidth) = (width - 166, width - 282);
        var row = Plain.Plate("NodeRow", parent, Theme.Card).Size(width, 100).Node;
        var titles = PartyUiBuild.CreateRect("TitleRow", row).Place(96, 10, textWidth, 28).Node;
        // This row spaces the name and badge, which is why neither is placed by hand below.
        titles.Add<Row>(static line => (line.Spacing, line.Align) = (10, Anchor.Left));
        var track = Plain.Plate("Track", row, Theme.BarTrack).Place(96, 74, textWidth - 80, 10);
        return row.Add<TalentNodeRowUI>(ui =>
        {
            ui.iconImage = Plain.Icon(row).Place(14, 16, 68, 68);
            ui.nameText = Plain.Text("Name", titles, 20, Theme.Text, font: font).AsHeading();
            ui.badgeText = Plain.Text("Badge", titles, 14, Theme.Gold, font: font);
            ui.effectText = Plain.Text("Effect", row, 15, Theme.Text2, font: font).Place(96, 40, textWidth, 24);
            // Both fills span the same track, so the order they are added in matters to how they
            // overlap.
            ui.pendingFillImage = Plain.FillOf(track, "PendingFill", Color.White.WithAlpha(0.28f));
            ui.fillImage = Plain.FillOf(track, "Fill", Theme.Gold);
            ui.countText = Plain.Text("Count", row, 15, Theme.Text, Anchor.Right, font).Bold().Place(textWidth + 26, 68, 70, 22);
            ui.minusButton = Plain.Button("Minus", row, Theme.Neutral, 30, out _, "−").Place(buttonsLeft, 22, 64, 56);
            ui.plusButton = Plain.Button("Plus", row, Theme.Gold, 30, out var plus, "+").Place(buttonsLeft + 74, 22, 76, 56);
            plus.Bold().Color = Theme.Ink;
        });
    }
}
