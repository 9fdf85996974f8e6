/*
 * Builds the chip in code under the given parent when Ensure has no complete template to copy. The
 * visual carries the name that Created searches for, so visualRoot and the button are found there
 * and only the three labels are handed over. The component is added last, when the children it
 * looks for exist.
 */
using static Quarnby.PartyUiBuild;

namespace Quarnby;

// The chip for a scene that has no template of it.
public sealed partial class StarterOfferHudChipUI
{
    private const string RootObjectName = "StarterOfferHudChip";
    private const float ChipWidth = 325,
        TimerWidth = 96;

    private static StarterOfferHudChipUI BuildPlain(Node parent)
    {
        var root = CreateRect(RootObjectName, parent).At(Anchor.TopLeft, 30, 380).Width(ChipWidth);
        var visual = CreateImage(VisualObjectName, root.Node, HudRowColor, raycast: true).Fill();
        visual.Add<Button>(button => button.Target = visual);
        var accent = CreateImage("Accent", visual.Node, Gold, raycast: false);
        // A strip 6 wide along the left edge, over the full height.
        Place(accent.Rect, new(0, 0), new(0, 1), new(0, 0), new(6, 0));

        var title = Line("Title", 22, 14, TextMain, Anchor.Left, FontWeight.Bold);
        // The right inset of 108 keeps the text clear of the timer, which takes up 10 + TimerWidth
        // = 106 from the right edge. Change these together.
        Place(title.Rect, new(0, 1), new(1, 1), new(16, -35), new(-108, -1));
        var bonus = Line("Bonus", 18, 12, Gold, Anchor.Left, FontWeight.Medium);
        Place(bonus.Rect, new(0, 0), new(1, 0), new(16, 4), new(-108, 30));
        var timer = Line("Timer", 24, 14, TextMain, Anchor.Right, FontWeight.Bold);
        Place(timer.Rect, new(1, 0), new(1, 1), new(-10 - TimerWidth, 0), new(-10, 0));
        return root.Add<StarterOfferHudChipUI>(chip => (chip.titleText, chip.bonusText, chip.timerText) = (title, bonus, timer));

        Label Line(string name, float size, float least, Color color, Anchor align, FontWeight weight)
        {
            var text = CreateText(name, visual.Node, size, color, align, PartyUiBuild.Font);
            (text.MinFontSize, text.Weight) = (least, weight);
            return text;
        }

        static void Place(Rectangle rect, Vector2 anchorMin, Vector2 anchorMax, Vector2 lowerLeft, Vector2 upperRight)
        {
            (rect.AnchorMin, rect.AnchorMax) = (anchorMin, anchorMax);
            rect.SetOffsets(lowerLeft, upperRight);
        }
    }
}
