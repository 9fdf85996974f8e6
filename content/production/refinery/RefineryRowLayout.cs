/*
 * Builds the template row of the refinery's list, and RefineryLayout hands it to the list of the
 * panel. The parts are written into the fields of one RefineryRecipeItemUI as they are made.
 * Picture, recipe and value have fixed widths, while the working and the locked part both grow
 * into the space that is left.
 */
using static Quarnby.Content.Elements;
using static Quarnby.Content.PaperParts;

namespace Quarnby.Content;

/// <summary>A line in the refinery's panel: what it makes and is worth, how it runs, what waits, and its valve.</summary>
internal static class RefineryRowLayout
{
    public static RefineryRecipeItemUI Make()
    {
        var row = Row(18).Padded(new(16, 0)).Height(126).OnPaper().Named("Line");
        // The template is switched off before its component is added, so the component never sits
        // on an active node while its fields are still empty.
        row.Node.IsActive = false;
        var ui = row.Add<RefineryRecipeItemUI>();
        // These two are alternatives for the same space. Their nodes go to workRoot and
        // lockOverlay; with both active they would share the width between them.
        var (work, locked) = (Work(ui), Locked(ui));
        (ui.workRoot, ui.lockOverlay) = (work.Node, locked.Node);
        var picture = Area(Icon("barrel", 64).At(Anchor.Centre).Into(ref ui.iconImage)).Size(88, 88).On(Theme.Page, Theme.Corners.Tile);
        row.Holding(picture, Recipe(ui), Value(ui), work.Grow(), locked.Grow());
        return ui;
    }

    private static Column Recipe(RefineryRecipeItemUI ui) =>
        Column(
                4,
                Ink(24, FontWeight.Bold).Into(ref ui.titleText),
                Row(
                    6,
                    Icon("barrel", 28).Into(ref ui.inputIcon),
                    Ink(22, FontWeight.Bold).Into(ref ui.inputText),
                    Icon("arrow_right", 18, Theme.Ink2),
                    Icon("barrel", 28).Into(ref ui.outputIcon),
                    Ink(22, FontWeight.Bold).Into(ref ui.outputText)
                ),
                Note().Into(ref ui.priceText)
            )
            .Width(196);

    private static Column Value(RefineryRecipeItemUI ui) =>
        Column(4, Ink(20, FontWeight.SemiBold).Into(ref ui.batchValueText), Note(17).Wrapping(2).Into(ref ui.ratioText)).Width(204);

    private static Row Work(RefineryRecipeItemUI ui)
    {
        var batch = Column(
            8,
            Row(
                8,
                Picture(16, 16, corners: Theme.Corners.Round).Into(ref ui.statusChip),
                Ink(19, FontWeight.SemiBold).Grow().Into(ref ui.statusText)
            ),
            Bar(10, Theme.InkGood, out ui.progressFill, Theme.Idle),
            Note(17).Into(ref ui.cycleTimeText)
        );
        // The last row has a fixed height of 21, so the column keeps its height when hubText is
        // empty.
        var stock = Column(
            8,
            Row(8, Icon("tank", 22, Theme.Ink2), Ink(19, FontWeight.Bold).Into(ref ui.storedText)),
            Bar(10, Theme.InkWarning, out ui.storedFill, Theme.Idle),
            Row(0, Note(17).Grow().Into(ref ui.hubText)).Height(21)
        );
        ui.startButton = PaperButton(ButtonStyle.Go, null, out ui.startButtonText, 64).Width(156).Named("Valve");
        return Row(18, batch.Grow(), stock.Width(156), ui.startButton);
    }

    private static Row Locked(RefineryRecipeItemUI ui)
    {
        ui.researchButton = Button(ButtonStyle.Go, "refinery3_btn_research", height: 64).Named("Research");
        // Width 0 with Grow lets the reason take what the icon and the button leave. A long text
        // then wraps, up to three lines, instead of pushing the button out.
        return Row(14, Icon("lock", 32, Theme.Ink2), Note().Wrapping(3).Width(0).Grow().Into(ref ui.lockReasonText), ui.researchButton);
    }
}
