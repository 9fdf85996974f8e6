/*
 * Builds three separate pieces for the ranking, each with its own component: the window, the chip
 * in the HUD column and the plate for messages. Panel puts a summary of the player at the left,
 * made by Standing, League and NextLeague, and a column of rows at the right, whose template comes
 * from Line. The helpers bind what they make to the panel's fields. The plate stands at a fixed
 * place beside the column and does not follow the chip, so the two must be moved together.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The ranking's window, its chip in the HUD's left column, and the plate beside that.</summary>
internal static class RankingLayout
{
    /// <summary>
    /// Twelve rows, eleven rivals and the player, with gaps of 5 take 12 x 64 + 11 x 5 = 823, just
    /// within the 824 of the summary beside them. A higher row or one more company would run past
    /// it.
    /// </summary>
    private const float SummaryWidth = 420,
        RowHeight = 64;

    /// <summary>First in the column, so that the plate finds it there.</summary>
    private const int DockOrder = -200;

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Panel()
    {
        var ui = new Node("Ranking").Add<LeaderboardPanelUI>();
        (ui.playerRowColor, ui.normalRowColor) = (Theme.Accent, Theme.Card);
        ui.rows = new(Line());
        var hint = Words("leaderboard_worth_hint", 18, Theme.Text2).Centred().Wrapping(3);
        // Only the standing grows, so it takes up the height that the other cards leave, also when
        // the card of the next league is hidden.
        var summary = Column(12, Standing(ui).Grow(), League(ui), NextLeague(ui), hint).Width(SummaryWidth);
        // The rows begin at 468: 24 of margin, 420 of summary and 24 of gap. With 24 free at the
        // right of 1,400 they are 908 wide.
        var body = Area(
            Area(summary.Fill()).Size(SummaryWidth, 824).At(Anchor.TopLeft, 24, 24),
            Column(5, ui.rows.Template).Fill(new(SummaryWidth + 48, 24, 24, 24))
        );
        return ui.Around(Window("trophy", "leaderboard_title", body, 1400));
    }

    [JoinsScreen(ScreenLayer.Hud)]
    private static Rectangle Chip()
    {
        // Has no size of its own; the dock is given the chip's rect as its Item, not this one.
        var holder = Area().Size(0, 0).Named("Rank");
        var ui = holder.Add<LeaderboardHudWidget>();
        ui.leagueBadge = Icon("workshop", 28);
        ui.rankText = Amount("", 22);
        ui.changeArrow = Icon("arrow_up", 22);
        ui.netWorthText = Amount("", 20, Theme.Gold);
        var chip = Row(10, ui.leagueBadge, ui.rankText, ui.changeArrow, Space(), ui.netWorthText)
            .Padded(new(16, 0))
            .Size(HudLayout.DockWidth, 52)
            .Named("RankChip")
            .With(static (HudNewcomer part) => part.id = FtueNeedHints.HudRank);
        ui.widgetButton = Pressable(chip, ButtonStyle.Glass);
        return holder.Holding(chip).With((DocksAtLeft dock) => (dock.Item, dock.Order) = (chip.Node.Rect, DockOrder));
    }

    [JoinsScreen(ScreenLayer.Hud)]
    private static Rectangle Plate()
    {
        var ui = new Node("Overtaking").Add<LeaderboardNotifications>();
        (ui.notificationTitle, ui.notificationMessage) = (Amount("", 20), Text("", 18));
        var plate = Column(0, ui.notificationTitle, ui.notificationMessage)
            .Padded(new(16, 6))
            .On(Theme.Panel, Theme.Corners.Button, static ground => ground.Shadow = Theme.ToastShadow)
            .At(Anchor.TopLeft, Theme.ScreenEdge + HudLayout.DockWidth + 12, HudLayout.DockTop - 6);
        ui.notificationRoot = plate.Node;
        // Taps go through the plate to what lies under it.
        ui.canvasGroup = plate.Add<AlphaGroup>(static group => group.CatchesTaps = false);
        return ui.Node.Rect.Fill().Holding(plate);
    }

    private static Column Standing(LeaderboardPanelUI ui)
    {
        ui.playerRankText = Amount("", 96).Centred();
        ui.playerCompanyNameText = Text("", 26, weight: FontWeight.SemiBold).Centred().Verbatim();
        ui.playerNetWorthText = Amount("", 42, Theme.Gold).Centred();
        var caption = Words("networth_label", 18, Theme.Text2).Centred();
        // The spaces at both ends keep the text in the middle as the card grows.
        return Column(2, Space(), ui.playerRankText, ui.playerCompanyNameText, Area().Height(14), caption, ui.playerNetWorthText, Space())
            .Padded(20)
            .On(Theme.Card, Theme.Corners.Card);
    }

    private static Row League(LeaderboardPanelUI ui)
    {
        ui.playerLeagueIcon = Icon("workshop", 56).At(Anchor.Centre);
        ui.playerLeagueText = Amount("", 24);
        ui.playerLeagueRewardText = Text("", 18, Theme.Good).Wrapping(2);
        var badge = Area(ui.playerLeagueIcon).Size(88, 88).On(Theme.HudRow, Theme.Corners.Round);
        var words = Column(0, Words("passport_league_label", 18, Theme.Text2), ui.playerLeagueText, ui.playerLeagueRewardText);
        return Row(16, badge, words.Grow()).Padded(20).On(Theme.Card, Theme.Corners.Card);
    }

    private static Column NextLeague(LeaderboardPanelUI ui)
    {
        ui.nextLeagueText = Text("", 20, weight: FontWeight.SemiBold).Wrapping(3);
        ui.progressText = Amount("", 22);
        ui.nextLeagueRewardText = Text("", 18, Theme.Gold).Wrapping(2);
        var bar = Row(12, Bar(10, Theme.Progress, out ui.progressSlider).Grow(), ui.progressText);
        var reward = Row(10, Icon("gift", 24, Theme.Gold), ui.nextLeagueRewardText.Grow());
        var card = Column(10, ui.nextLeagueText, bar, reward).Padded(20).On(Theme.Card, Theme.Corners.Card);
        // The whole card is the section, so hiding it takes the bar and the reward away together.
        ui.progressSection = card.Node;
        return card;
    }

    private static LeaderboardRowUI Line()
    {
        var line = Row(12).Padded(new(10, 0, 20, 0)).Height(RowHeight).Named("Company").On(Theme.Card, Theme.Corners.Button);
        var ui = line.Add<LeaderboardRowUI>();
        // Get finds the image that On has just made, so the ground must be set before this.
        ui.background = line.Get<Image>()!;
        ui.brandStripe = Picture(6, 44, corners: Theme.Corners.Round);
        ui.rankText = Amount("", 24).Centred().Width(56);
        ui.avatarImage = Picture(56, 56).At(Anchor.Centre);
        // A clear ground with a border of 3 draws only a gold ring, which leaves the avatar
        // visible inside it.
        ui.playerIndicator = Area()
            .Fill()
            .On(Color.Clear, Theme.Corners.Tile, static ring => (ring.BorderWidth, ring.BorderColor) = (3, Theme.Gold))
            .Node;
        ui.logoImage = Picture(40, 40);
        ui.companyNameText = Text("", 22).Verbatim();
        ui.ceoNameText = Text("", 16, Theme.Text2OverWorld);
        ui.leagueText = Text("", 16, Theme.Text2OverWorld, FontWeight.SemiBold);
        ui.netWorthText = Amount("", 24).Width(130).But(static text => text.Align = TextAlign.Right);

        var face = Area(ui.avatarImage, ui.playerIndicator.Rect).Size(56, 56).On(Color.White.WithAlpha(0.2f), Theme.Corners.Tile);
        var league = Row(0, ui.leagueText).Aligned(Anchor.Centre).Size(116, 32).On(Theme.HudRow, Theme.Corners.Round);
        // The fixed parts take 404, six gaps of 12 take 72 and the padding 30, so of the row's 908
        // the names get the remaining 402.
        var names = Column(0, ui.companyNameText, ui.ceoNameText).Grow();
        line.Holding(ui.brandStripe, ui.rankText, face, ui.logoImage, names, league, ui.netWorthText);
        return ui;
    }
}
