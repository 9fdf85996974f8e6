/*
 * Lays out the first page of the management window: a list of things that need attention on the
 * left, and six tiles of figures on the right. For creates the ManagementOverviewUI, stores it on
 * the panel and fills it through AttentionRow, AllGood and Tile. Rows are made from a template,
 * while the tiles are fixed and reach the component through two lists kept in step.
 */
using static Quarnby.Content.Elements;
using static Quarnby.Content.ManagementPaper;

namespace Quarnby.Content;

internal static class OverviewPage
{
    private const float TileWidth = 246,
        TileHeight = 250,
        Gap = 12;

    public static Component For(ManagementPanelUI panel)
    {
        var ui = panel.overview = new Node("Overview").Add<ManagementOverviewUI>();
        ui.rows = new(AttentionRow());
        ui.attentionHeaderText = Heading();
        var allGood = AllGood();
        ui.emptyRoot = allGood.Node;
        // The "all good" message lies over the list in the same area. Its node is in emptyRoot, so
        // the component can show it when there is nothing to list; it is not hidden here.
        var list = Area(StaffPaper.List(Column(10, ui.rows.Template)).Fill(), allGood);
        var attention = Column(8, Row(0, ui.attentionHeaderText).Padded(new(8, 0)), list.Grow());
        // The order of these calls sets the index of each tile in tileValues and tileSubs: rigs 0,
        // barrels 1, drivers 2, income 3, warehouse 4, gas 5. Reordering them moves figures under
        // the wrong captions unless the component changes too.
        var tiles = Grid(
            2,
            TileWidth,
            TileHeight,
            Gap,
            Tile(ui, "rig", "mgmt_ov_rigs", "mgmt_ov_rigs_sub"),
            Tile(ui, "barrel", "mgmt_ov_barrels", "mgmt_ov_barrels_sub"),
            Tile(ui, "truck", "mgmt_ov_drivers", "mgmt_ov_drivers_sub"),
            Tile(ui, "cash", "mgmt_ov_income", "mgmt_ov_per_day"),
            Tile(ui, "warehouse", "mgmt_ov_warehouse", "mgmt_ov_warehouse_sub"),
            Tile(ui, "fuel", "mgmt_ov_gas", subKey: null)
        );
        var figures = Column(14, Words("mgmt_ov_company", 28, Theme.Ink, FontWeight.Bold), tiles);
        // Two tiles, their gap and the margin of 6 make 2 * 246 + 12 + 6 = 510. The list on the
        // left stops 510 + 12 = 522 short of the right edge, which leaves one gap between the
        // halves.
        const float FiguresWidth = (2 * TileWidth) + Gap + 6;
        ui.Node.Rect.Holding(attention.Fill(new(0, 0, FiguresWidth + Gap, 0)), figures.At(Anchor.TopRight, 6));
        return ui;
    }

    private static Column AllGood() =>
        Column(
                12,
                Row(0, Icon("check_circle", 140, Theme.InkGood)).Aligned(Anchor.Centre),
                Words("mgmt_ov_all_good", 32, Theme.Ink, FontWeight.Bold).Centred(),
                Words("mgmt_ov_all_good_body", 20, Theme.Ink2).Wrapping(3).Centred()
            )
            .Width(560)
            .At(Anchor.Centre)
            .Named("AllGood");

    /// <summary>
    /// The stripe, texts and button are made first and then handed to the component, which sits on
    /// the row itself. The text column grows, so the button keeps its 240 at the right.
    /// </summary>
    private static ManagementAttentionRowUI AttentionRow()
    {
        var (stripe, title, detail) = (Picture(8, 60, corners: Theme.Corners.Round), Name(), Detail().Wrapping(2));
        var button = Action("Remedy", out var label, 60).Width(240);
        var row = Row(16, stripe, Column(2, title, detail).Grow(), button).Padded(new(14, 14)).OnPaper().Add<ManagementAttentionRowUI>();
        (row.accentImage, row.titleText, row.detailText) = (stripe, title, detail);
        (row.actionButton, row.actionText) = (button, label);
        return row;
    }

    private static Column Tile(ManagementOverviewUI ui, string icon, string captionKey, string? subKey)
    {
        var value = Amount("", 38, Theme.Ink);
        // Without a key the line under the figure is an empty label for the component to write. It
        // still joins tileSubs, so that both lists have the same length and indices.
        var sub = subKey is null ? Detail(18) : Words(subKey, 18, Theme.Ink2);
        ui.tileValues.Add(value);
        ui.tileSubs.Add(sub);
        var badge = Area(Icon(icon, 34, Theme.TabOn).At(Anchor.Centre)).Size(60, 60).On(Theme.TabOn.WithAlpha(0.14f), Theme.Corners.Tile);
        return Column(2, Row(0, badge), Space(), Words(captionKey, 20, Theme.Ink2, FontWeight.SemiBold), value, sub).Padded(18).OnPaper();
    }
}
