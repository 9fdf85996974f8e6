/*
 * Builds the management window and the button that stands for it in the button row. Panel makes
 * one ManagementPanelUI and passes it to the five page builders, which fill in their own fields on
 * it. It then makes the tabs, joins them to the pages, and wraps both in a window with balances in
 * its header.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The management window's frame and tabs, and the ways into it.</summary>
internal static class ManagementLayout
{
    private const float TabsWidth = 268;

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Panel()
    {
        var ui = new Node("ManagementPanel").Add<ManagementPanelUI>(static panel => panel.fuelPackLiters = RigTemplate.FirstFuelTank);
        // Pages and tabs are matched by position, so this list and the tabs below must keep the
        // same order: overview, rigs, vehicles, staff, business.
        Component[] pages = [OverviewPage.For(ui), RigsPage.For(ui), VehiclesPage.For(ui), StaffPage.For(ui), BusinessPage.For(ui)];
        var tabs = Column(
            10,
            TabOf(ui, "chart", "mgmt_tab_overview"),
            TabOf(ui, "rig", "mgmt_tab_rigs"),
            TabOf(ui, "truck", "mgmt_tab_vehicles"),
            TabOf(ui, "people_team", "mgmt_tab_staff"),
            TabOf(ui, "briefcase", "mng_business")
        );
        ui.tabBar = PaperParts.PaperTabs(tabs.At(Anchor.TopLeft, 20, 20), pages);
        // The pages lie on top of one another in the same area, so they start hidden.
        foreach (var page in pages)
            page.Fill(new(18, 18, 14, 14)).Hidden();
        var paper = Area(pages).Fill(new(TabsWidth, 0, 0, 0)).On(Theme.Page);
        Component[] header =
        [
            BalanceChip("money", out ui.balanceText),
            BalanceChip("receipt", out ui.salaryFundText),
            BalanceChip("people_team", out ui.staffSlotsHeaderText),
            FaqLayout.AskAbout("staff"),
        ];
        var window = Window("management", "mgmt_title", Area(tabs, paper), header: header);
        // The logo takes over the window's own icon, found by the node name "Icon" beside the
        // title. If that name or nesting changes, building the window fails here. White keeps the
        // logo's own colours.
        ui.companyLogoImage = window.title.Node.Parent!.Find("Icon")!.Get<Image>()!.Size(60, 60);
        ui.companyLogoImage.Color = Color.White;
        // The title is written by the rules, so its translation is switched off. Tags and digit
        // grouping are off too, so that a name with brackets or figures shows as it is.
        ManagementPaper.Untranslated(window.title).But(static name => (name.UsesTags, name.GroupsDigits) = (false, false));
        return ui.Around(window);
    }

    [JoinsButtonRow(50)]
    private static Button HudButton()
    {
        var button = IconButton("management", style: ButtonStyle.Glass).Named("Management");
        return button.With((ManagementHudButton ui) => (ui.button, ui.buttonRoot) = (button, button.Node));
    }

    /// <summary>
    /// Adds the badge and its count to two lists on the panel as a side effect. Their order is the
    /// order of the calls: the overview has index 0, staff 3. A tab inserted in the middle shifts
    /// the indices after it.
    /// </summary>
    private static Button TabOf(ManagementPanelUI ui, string icon, string key)
    {
        var badge = CountBadge(out var count).Hidden();
        ui.badges.Add(badge.Node);
        ui.badgeTexts.Add(count);
        return Tab(icon, key).Holding(badge);
    }
}
