using static Quarnby.Content.CasinoPanelParts;
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The screen of a blackjack table. Scores and banner keep off the two rows of cards, which lie on the table itself.</summary>
internal static class BlackjackPanelLayout
{
    private const float ScoreFontSize = 34;

    [Resource(BlackjackPanelUI.PrefabResourcePath)]
    private static Node Panel()
    {
        var ui = new Node("BlackjackPanel").Add<BlackjackPanelUI>();
        ui.betText = Text("", 24).Named("Bet");
        ui.playerScoreTexts = new Label[BlackjackRules.MaxHands];
        var dealer = Across(0.825f, 0.895f, Score("DealerScore", out ui.dealerScoreText));
        var hands = Across(
            0.48f,
            0.55f,
            Score("PlayerScore0", out ui.playerScoreTexts[0]),
            Score("PlayerScore1", out ui.playerScoreTexts[1])
        );
        var title = Words("blackjack_title", 30, Theme.Gold, FontWeight.Bold);
        return Screen(ui, title, null, ui.betText, "blackjack_btn_leave", dealer, hands, Banner(ui), Controls(ui));
    }

    private static Row Across(float bottom, float top, params ReadOnlySpan<Component?> plates) =>
        Row(200, plates).Aligned(Anchor.Centre).Spanning(0, bottom, 1, top);

    private static Row Score(string name, out Label text) =>
        Row(0, Amount("", ScoreFontSize).Named(name).Out(out text))
            .Padded(new(24, 0))
            .Aligned(Anchor.Centre)
            .Height(60)
            .MinWidth(360)
            .OnGlass();

    private static Image Banner(BlackjackPanelUI ui)
    {
        ui.resultText = Middle("Result", 48, ui.winColor).But(static text => text.Shadow = Theme.TextShadow);
        return ui.resultPanel = Picture(0, 0, ui.resultPushPanelColor, Theme.Corners.Card)
            .Named("ResultPanel")
            .Holding(ui.resultText)
            .Spanning(0.33f, 0.56f, 0.67f, 0.645f)
            .But(static banner => (banner.BorderWidth, banner.BorderColor, banner.Shadow) = (2, Theme.Line, Theme.ToastShadow));
    }

    private static Rectangle Controls(BlackjackPanelUI ui)
    {
        ui.clearButton = Action("Clear", ButtonStyle.Neutral, "blackjack_btn_clear", Key.Backspace, Key.GamepadDown);
        ui.rebetButton = Action("Rebet", ButtonStyle.Neutral, "blackjack_btn_rebet", Key.R, Key.GamepadWest);
        ui.dealButton = Action("Deal", ButtonStyle.Accent, "blackjack_btn_deal", Key.Space, Key.GamepadSouth, share: 2);
        ui.hitButton = Action("Hit", ButtonStyle.Accent, "blackjack_btn_hit", Key.H, Key.GamepadSouth);
        ui.standButton = Action("Stand", ButtonStyle.Danger, "blackjack_btn_stand", Key.S, Key.GamepadWest);
        ui.doubleButton = Action("Double", ButtonStyle.Neutral, "blackjack_btn_double", Key.D, Key.GamepadNorth);
        ui.splitButton = Action("Split", ButtonStyle.Neutral, "blackjack_btn_split", Key.P, Key.GamepadRight);
        var chips = Chips(out ui.chips).Spanning(0.02f, 0.045f, 0.46f, 0.16f);
        var bet = Row(16, ui.clearButton, ui.rebetButton, ui.dealButton).Named("BetButtons").Spanning(0.47f, 0.045f, 0.985f, 0.16f);
        var play = Row(16, ui.hitButton, ui.standButton, ui.doubleButton, ui.splitButton)
            .Named("PlayButtons")
            .Spanning(0.18f, 0.045f, 0.82f, 0.16f);
        (ui.chipsRoot, ui.betButtonsRoot, ui.playButtonsRoot) = (chips.Node, bet.Node, play.Node);
        var ground = Picture(0, 0, Theme.Panel).Spanning(0, 0, 1, 0.17f);
        return Area(ground, chips, bet, play, Footer(out ui.limitsText, out ui.keyHintsText)).Fill();
    }
}
