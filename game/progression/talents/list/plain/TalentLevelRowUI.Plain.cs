/*
 * Builds a level row of icon, title, experience text, bar and hint, taking size, fonts and colours
 * from a skill row if one is given and from fixed fallbacks if not.
 */
namespace Quarnby;

public sealed partial class TalentLevelRowUI
{
    private const float FullHeight = 125;

    /// <param name="style">The skill row whose size and letters it takes, to stand in one list with it.</param>
    public static TalentLevelRowUI Build(Node parent, TalentNodeRowUI? style, Font? fallbackFont)
    {
        // A style row that is missing, or not more than 1 high, gives the fallback of 760 by 125.
        var size = style?.Node.Rect.ExtraSize is { Y: > 1 } own ? own : new(760, FullHeight);
        // The offsets below are written for a height of 125, so a row 250 high doubles them.
        var k = size.Y / FullHeight;
        // Leaves 20 * k free on the right: at 760 by 125 the column runs from 112 to 740.
        var (left, across) = (112 * k, size.X - (132 * k));
        var font = style?.nameText.Font ?? fallbackFont;
        var (titleSize, titleColor) = (style?.nameText.FontSize ?? 20, style?.nameText.Color ?? Theme.Text);
        var (smallSize, smallColor) = (style?.effectText.FontSize ?? 15, style?.effectText.Color ?? Theme.Text2);
        var row = Plain.Plate("LevelRow", parent, style?.Get<Image>()?.Color ?? Theme.Card).Size(size.X, size.Y).Node;
        var track = Plain.Plate("Track", row, Theme.BarTrack).Place(left, 50 * k, across, 14 * k);
        return row.Add<TalentLevelRowUI>(ui =>
        {
            ui.iconImage = Plain.Icon(row).Place(6 * k, 17.5f * k, 90 * k, 90 * k);
            ui.titleText = Plain.Text("Title", row, titleSize, titleColor, font: font).AsHeading();
            ui.titleText.Place(left, 8 * k, across - (260 * k), 36 * k);
            ui.expText = Plain.Text("Exp", row, smallSize, titleColor, Anchor.Right, font).Bold();
            ui.expText.At(Anchor.TopRight, 20 * k, 8 * k).Size(250 * k, 36 * k);
            ui.fillImage = Plain.FillOf(track, "Fill", Theme.Gold);
            ui.hintText = Plain.Text("Hint", row, 0.82f * smallSize, smallColor, Anchor.TopLeft, font).Wrapping();
            ui.hintText.Place(left, 70 * k, across, 50 * k);
        });
    }
}
