/*
 * Builds the window of the global leaderboard and puts its three services on one scene node. Panel
 * adds the UI component to a fresh node first, then stores on it the tabs, button, rows and status
 * parts, and wraps the whole in a window. Line makes the single row that serves as the template of
 * the list.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The window of the world's rating, its lines, and what keeps the player on the boards.</summary>
internal static class WorldRatingLayout
{
    [JoinsGame]
    private static void AddServices(Scene scene)
    {
        var boards = scene.Add("WorldBoards");
        boards.Add<CloudLeaderboardService>();
        boards.Add<WorldStatsLeaderboardSync>();
        boards.Add<CloudRivalsWatcher>();
    }

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Panel()
    {
        var ui = new Node("WorldRating").Add<GlobalLeaderboardPanelUI>();
        var (weekly, allTime) = (Tab("calendar", "wlb_sub_weekly").Named("Weekly"), Tab("trophy", "wlb_sub_alltime").Named("AllTime"));
        ui.tabs = Tabs(Row(12, weekly.Grow(), allTime.Grow()));
        ui.refreshButton = IconButton("refresh").Named("Refresh").Keyed(Key.R, Key.GamepadNorth);
        ui.rows = new(Line(height: 60, fontSize: 24));
        ui.scroll = Scrolling(Column(6, ui.rows.Template));
        ui.statusIcon = Icon("clock", 72, Theme.Text2);
        ui.statusText = Text("", 24, Theme.Text2OverWorld).Centred().Wrapping(3);
        var status = Column(16, Row(0, ui.statusIcon).Aligned(Anchor.Centre), ui.statusText)
            .Padded(32)
            .Width(620)
            .At(Anchor.Centre)
            .On(
                Theme.Panel.WithAlpha(1),
                Theme.Corners.Card,
                static ground => (ground.BorderWidth, ground.BorderColor) = (1, Theme.FineLine)
            );
        // The node of the whole card is kept, so that icon, text and ground can be switched as
        // one. The card shares an Area with the list and stands at its centre.
        ui.status = status.Node;
        var body = Column(16, ui.tabs, Area(ui.scroll.Fill(), status).Grow()).Padded(24);
        return ui.Around(Window("globe", "global_lb_title", body, 1100, 900, ui.refreshButton));
    }

    /// <summary>
    /// Sizes follow from the two arguments, so a row scales as a whole: 60 and 24 give a gap of
    /// 14.4, paddings of 10 and 20, corners of 15 and a medal of 72 by 42.
    /// </summary>
    public static GlobalLeaderboardRowUI Line(float height, float fontSize)
    {
        var line = Row(fontSize * 0.6f).Padded(new(height / 6, 0, height / 3, 0)).Height(height).Named("Place").On(Theme.Card, height / 4);
        var ui = line.Add<GlobalLeaderboardRowUI>();
        ui.background = line.Get<Image>()!;
        ui.rankText = Amount("", fontSize * 0.9f).Centred().Fill();
        ui.medal = Picture(fontSize * 3, height * 0.7f, corners: Theme.Corners.Round).Holding(ui.rankText);
        ui.nameText = Text("", fontSize).Verbatim();
        ui.netWorthText = Amount("", fontSize, Theme.Gold);
        line.Holding(ui.medal, ui.nameText.Grow(), ui.netWorthText);
        return ui;
    }
}
