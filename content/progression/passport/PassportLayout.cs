using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The passport: the player and his company at the left, a list of professions and numbers at the right.</summary>
internal static class PassportLayout
{
    private const float CardW = 1520,
        CardH = 880,
        Margin = 24,
        LeftW = 420;

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Panel()
    {
        var ui = new Node("PassportPanel").Add<PassportPanelUI>();
        ui.globalStandingText = Text("", 22, Theme.Gold, FontWeight.SemiBold).Named("GlobalStanding");
        ui.recipesButton = Button(ButtonStyle.Neutral, "research_tree_open_btn", "research", 56).Named("RecipesButton");
        ui.leaderboardButton = Button(ButtonStyle.Neutral, "phone_app_global_lb", "globe", 56).Named("LeaderboardButton");
        var left = Column(12, Profile(ui), Level(ui), Company(ui).Grow(), ui.recipesButton)
            .Fill(new(Margin, Margin, CardW - Margin - LeftW, Margin));

        (ui.professionRowTemplate, ui.sectionTemplate) = (PassportList.Profession(), PassportList.Section());
        var professions = Block(8, PassportList.Heading(Words("phone_app_professions")), ui.professionRowTemplate);
        ui.scrollRect = Scrolling(Column(14, professions, ui.sectionTemplate));
        var body = Area(left, ui.scrollRect.Fill(new(Margin + LeftW + 20, Margin, Margin, Margin)));
        return ui.Around(Window("person", "passport_app_label", body, CardW, CardH, ui.globalStandingText, ui.leaderboardButton));
    }

    [JoinsButtonRow(95)]
    private static Rectangle HudButton()
    {
        var ui = new Node("Passport").Add<PassportHudButton>();
        // The talents' button beside it shows the same count.
        var badge = CountBadge(out ui.badgeText).Hidden();
        ui.badgeRoot = badge.Node;
        ui.button = IconButton("person", style: ButtonStyle.Glass).Holding(badge).Named("PassportButton").At(Anchor.Centre);
        return ui.Node.Rect.Size(56, 56).Holding(ui.button).With(static (HudNewcomer part) => part.id = FtueNeedHints.HudPassport);
    }

    public static Column Block(float gap, params ReadOnlySpan<Component?> parts) =>
        Column(gap, parts).Padded(PassportSectionUI.Padding).On(Theme.Card, Theme.Corners.Card);

    private static Column Profile(PassportPanelUI ui)
    {
        ui.characterNameText = Amount("", 30);
        ui.playerNameText = Text("", 20, Theme.Text2).Verbatim();
        var names = Column(0, Caption("passport_character_label"), ui.characterNameText, ui.playerNameText);
        return Block(0, Row(16, Framed(132, null, out ui.characterAvatarImage), names.Grow())).Named("ProfileBlock");
    }

    private static Column Level(PassportPanelUI ui)
    {
        ui.levelText = Amount("", 76, Theme.Gold).Height(84);
        ui.levelSumText = Amount("", 30).AtRight();
        ui.nextLevelText = Text("", 18);
        ui.talentPointsText = Text("", 18, Theme.Gold, FontWeight.SemiBold).Wrapping(2);
        ui.talentsButton = Button(ButtonStyle.Accent, "talent_title", height: 48).Named("PassportTalents");
        return Block(
                2,
                Row(8, Caption("passport_level_label"), Caption("passport_progress_label").AtRight().Grow()),
                Row(8, ui.levelText, ui.levelSumText.Grow()),
                Words("passport_next_level_label", 16, Theme.Text2),
                Bar(14, Theme.Gold, out ui.nextLevelFill),
                ui.nextLevelText,
                Row(12, ui.talentPointsText.Grow(), ui.talentsButton).Height(52)
            )
            .Named("LevelBlock");
    }

    private static Column Company(PassportPanelUI ui)
    {
        ui.companyNameText = Amount("", 24).Verbatim();
        ui.companyStatusText = Text("", 16, Theme.Text2).Verbatim();
        ui.leagueNameText = Amount("", 22);
        ui.leagueBonusText = Text("", 18, Theme.Gold);
        var logo = Framed(84, Icon("company", 44, Theme.TextOff).At(Anchor.Centre), out ui.companyLogoImage);
        var company = Row(14, logo, Column(0, ui.companyNameText, ui.companyStatusText).Grow());
        return Block(0, company, Space(), Caption("passport_league_label"), ui.leagueNameText, ui.leagueBonusText).Named("CompanyBlock");
    }

    /// <param name="standIn">Behind the picture, and seen while there is none.</param>
    private static Rectangle Framed(float size, Image? standIn, out Image picture)
    {
        picture = Picture(size - 8, size - 8).At(Anchor.Centre).But(static image => image.KeepsAspect = true);
        return Area(standIn, picture).Size(size, size).On(Theme.BarTrack, Theme.Corners.Button);
    }

    private static Label Caption(string key) => Words(key, 16, Theme.Text2).But(static text => text.IsUpperCase = true);

    private static Label AtRight(this Label text) => text.But(static t => t.Align = TextAlign.Right);
}
