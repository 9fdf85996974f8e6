/*
 * Lays out one hybrid row, 84 high and as wide as the caller asks, and returns the widget with its
 * fields already filled in.
 */
namespace Quarnby;

public sealed partial class TalentHybridRowUI
{
    public static TalentHybridRowUI Build(Node parent, Font? font, float width)
    {
        // The text column starts at 84 and stops 8 short of the state label: at width 700 it is
        // 392 wide and ends at 476, and the label starts at 484.
        var textWidth = width - 308;
        var row = Plain.Plate("HybridRow", parent, Theme.Card).Size(width, 84).Node;
        var group = row.Add<AlphaGroup>();
        return row.Add<TalentHybridRowUI>(ui =>
        {
            ui.accentImage = Plain.Plate("Accent", row, Theme.BarTrack).Place(0, 0, 6, 84);
            ui.iconImage = Plain.Icon(row).Place(16, 14, 56, 56);
            ui.nameText = Plain.Text("Name", row, 18, Theme.Text, font: font).Bold().Place(84, 8, textWidth, 28);
            ui.descText = Plain.Text("Desc", row, 14, Theme.Text2, Anchor.TopLeft, font).Wrapping().Place(84, 38, textWidth, 40);
            ui.stateText = Plain.Text("State", row, 14, Theme.Text2, Anchor.Right, font).Wrapping().Place(width - 216, 10, 200, 64);
            ui.group = group;
        });
    }
}
