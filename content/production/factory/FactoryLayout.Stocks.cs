/*
 * Builds the two stock cards and the queue strip of the factory window. Inputs, Outputs and Queue
 * each take the panel component, store in it the labels, bars, buttons and scroll areas they make,
 * and return the finished element for Panel to place. Chip, OutputRow and JobTile each make one
 * pattern entry; it is wrapped in a list on the panel, and the list's Template is laid into the
 * container, so the list must be set before its container is built.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

// What goes in, what comes out, and the queue between them.
internal static partial class FactoryLayout
{
    /// <summary>
    /// Shared by JobTile and the row that holds the tiles, so both change together. It must stay
    /// within the 102 that Queue leaves for the scroll area.
    /// </summary>
    private const float TileHeight = 92;

    private static Column Inputs(MiniFactoryPanelUI ui)
    {
        var heading = StockHeading("box", "mf_block_inputs", out ui.inputsCountText, out ui.inputsFill, out ui.inputsFlyTarget);
        ui.chips = new(Chip());
        ui.inputsEmptyText = EmptyNote("mf_stock_empty");
        // Two columns of 240 and a gap of 8 take 488 of the 508 left inside the card, which is 540
        // wide with 16 of padding at each side.
        ui.inputsScroll = Scrolling(Grid(2, 240, 60, 8, ui.chips.Template)).Holding(ui.inputsEmptyText);
        ui.inputsFooterText = Paragraph(Text("", 16, Theme.Text2));
        ui.inputTakeButton = TakeButton().Named("TakeInput");
        var footer = Row(8, ui.inputsFooterText.Width(280).Grow(), ui.inputTakeButton).Height(44);
        return Column(8, heading, ui.inputsScroll.Grow(), footer).Padded(new(Inset, 12)).OnCard();
    }

    private static MiniFactoryInputChipUI Chip()
    {
        var (icon, highlight) = (Picture(46, 46), Highlight(Theme.Corners.Tile));
        var (name, count) = (Text("", 16, Theme.Text2OverWorld), Amount("", 20));
        var (part, needed) = (Icon("settings", 18, Theme.Text2), Icon("check_circle", 18, Theme.Good));
        var face = Row(6, icon, Column(0, name, Row(6, count.Grow(), part, needed)).Grow(), highlight).Padded(new(6, 0, 8, 0));
        var button = Pressable(face, ButtonStyle.Neutral, Theme.Corners.Tile);
        return button.Add<MiniFactoryInputChipUI>(chip =>
        {
            (chip.button, chip.highlight, chip.icon) = (button, highlight, icon);
            (chip.nameText, chip.countText) = (name, count);
            (chip.partTag, chip.neededMark) = (part.Node, needed.Node);
        });
    }

    /// <summary>
    /// Differs from Inputs in where goods are taken: there one button in the footer serves the
    /// card, here each row carries its own, so the footer is text alone.
    /// </summary>
    private static Column Outputs(MiniFactoryPanelUI ui)
    {
        var heading = StockHeading("truck", "mf_block_outputs", out ui.outputCountText, out ui.outputFill, out ui.outputFlyTarget);
        ui.outRows = new(OutputRow());
        ui.outputEmptyText = EmptyNote("mf_panel_no_output");
        ui.outputScroll = Scrolling(Column(6, ui.outRows.Template)).Holding(ui.outputEmptyText);
        ui.outputFooterText = Paragraph(Text("", 16));
        return Column(8, heading, ui.outputScroll.Grow(), ui.outputFooterText).Padded(new(Inset, 12)).OnCard();
    }

    private static MiniFactoryOutputRowUI OutputRow()
    {
        var (icon, take) = (Picture(46, 46), TakeButton().Named("TakeOutput"));
        var (name, note, count) = (Text("", 18), Text("", 16), Amount("", 22));
        return Row(8, icon, Column(0, name, note).Grow(), count, take)
            .Padded(new(6, 0))
            .Height(56)
            .On(Theme.Card, Theme.Corners.Tile)
            .Add<MiniFactoryOutputRowUI>(row =>
            {
                (row.icon, row.take) = (icon, take);
                (row.label, row.note, row.count) = (name, note, count);
            });
    }

    private static Button TakeButton() =>
        Pressable(
            Row(6, Icon("hand", 20), Words("mf_btn_take", 18, weight: FontWeight.SemiBold)).Padded(new(12, 0)).Height(44),
            ButtonStyle.Neutral,
            Theme.Corners.Tile
        );

    /// <summary>
    /// The out parameters let callers fill the panel's members directly, which C# allows for fields
    /// but not for properties. The sign's rectangle doubles as the fly target, so the icon can't be
    /// dropped from the heading without replacing it.
    /// </summary>
    private static Column StockHeading(string icon, string key, out Label count, out Image fill, out Rectangle flyTarget)
    {
        var sign = Icon(icon, 26, Theme.Gold);
        (count, flyTarget) = (Amount("", 20), sign.Rect);
        return Column(6, Row(8, sign, Words(key, 22, weight: FontWeight.SemiBold).Grow(), count), Bar(8, Theme.Progress, out fill));
    }

    private static Label EmptyNote(string key) => Paragraph(Words(key, 18, Theme.TextOff)).Centred().Fill(new(12, 0));

    private static Row Queue(MiniFactoryPanelUI ui)
    {
        ui.gearIcon = Icon("settings", 34, Theme.Gold).Rect;
        ui.conveyorStatusText = Amount("", 24);
        ui.conveyorCountText = Text("", 16, Theme.Text2);
        ui.conveyorEtaText = Paragraph(Text("", 16));
        var status = Column(4, Row(8, ui.gearIcon, ui.conveyorStatusText.Grow()), ui.conveyorCountText, ui.conveyorEtaText).Width(250);

        ui.jobRows = new(JobTile());
        var tiles = Row(10, ui.jobRows.Template).Padded(new(6, 0)).Height(TileHeight).At(Anchor.Left);
        // The outer area is the view and the inner one, with its mask, clips the tiles; the mask's
        // settings stay at their defaults. Only the tiles' rectangle scrolls, and only sideways.
        // The 18 kept free below leaves room for the belt.
        ui.queueScroll = Area(Area(tiles).Fill().With(static (Mask _) => { }).On(Color.Clear))
            .Fill(new(0, 0, 0, 18))
            .Add<ScrollView>(view => (view.Content, view.IsHorizontal, view.IsVertical) = (tiles.Node.Rect, true, false));
        ui.queueEmptyText = EmptyNote("mf3_conveyor_empty");
        var belt = Area(ui.queueScroll, Belt(ui), ui.queueEmptyText).Height(120).Grow();
        return Row(Inset, status, belt).Padded(new(Inset, 8)).Height(136).OnCard();
    }

    private static Rectangle Belt(MiniFactoryPanelUI ui)
    {
        // Stripe and gap are half a period each, so shifting the row by one whole period gives the
        // same picture and the movement can loop unseen. The 22 stripes with their 21 gaps span
        // 21.5 periods, and the mask cuts off what sticks out. The belt itself starts at 106 of
        // the strip's 120, which makes it 14 high.
        const float period = MiniFactoryPanelUI.BeltStripePeriod;
        var stripes = Row(period / 2).At(Anchor.Left);
        for (var i = 0; i < 22; i++)
            stripes.Holding(Picture(period / 2, 6, Theme.Gold.WithAlpha(0.7f), Theme.Corners.Round));
        ui.beltStripes = stripes.Node.Rect;
        return Area(stripes)
            .Fill(new(0, 106, 0, 0))
            .On(Theme.HudRow, Theme.Corners.Round)
            .With(static (Mask mask) => mask.ShowsImage = true);
    }

    private static MiniFactoryJobRowUI JobTile()
    {
        var (icon, highlight, cancel) = (Picture(64, 64), Highlight(), IconButton("cross", 36).Named("Cancel"));
        var (title, count) = (Text("", 18, weight: FontWeight.SemiBold), Amount("", 20));
        var state = Paragraph(Text("", 16));
        // Out hands back the timer label from inside the expression. The whole row's node is
        // stored as well, so bar and timer can be shown or hidden as one.
        var progress = Row(8, Bar(8, Theme.Progress, out var fill).Grow(), Amount("", 16).Out(out var timer));
        var words = Column(0, Row(6, title.Grow(), count), state, progress).Width(270);
        return Row(8, icon, words, cancel, highlight)
            .Padded(new(10, 0))
            .Height(TileHeight)
            .On(Theme.TabOff, Theme.Corners.Button)
            .Add<MiniFactoryJobRowUI>(tile =>
            {
                (tile.highlight, tile.icon, tile.cancel) = (highlight, icon, cancel);
                (tile.title, tile.count, tile.state) = (title, count, state);
                (tile.progressRoot, tile.fill, tile.timer) = (progress.Node, fill, timer);
            });
    }
}
