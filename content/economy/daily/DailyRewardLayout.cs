/*
 * Lays out the daily reward window and its HUD chip, and adds the manager to the scene. Panel
 * makes the component, then the cards, which it stores in ui.cards in the order of the days, and
 * last the row of buttons, which Answers writes to the component's fields. SmallCard and LastCard
 * arrange the prize in their own ways and both end in Card. Amounts, days and countdown start
 * empty, to be filled in later.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The window of the seven days, and its chip on the HUD.</summary>
internal static class DailyRewardLayout
{
    private const float CardWidth = 280,
        CardHeight = 176,
        Gap = 14;

    /// <summary>
    /// Days one to six, in this order; LastCard makes the seventh. One more icon here would add a
    /// card and start a third row in the grid.
    /// </summary>
    private static readonly string[] DayIcons = ["coins", "coins", "cash", "cash", "wallet", "briefcase"];

    [JoinsGame]
    private static void AddTo(Scene scene) => scene.Add("DailyRewardManager").Add<DailyRewardManager>();

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Panel()
    {
        var ui = new Node("DailyReward").Add<DailyRewardPanelUI>();
        ui.cards = [.. DayIcons.Select(SmallCard), LastCard()];
        ui.hintText = Text("", 22, Theme.Text2OverWorld).Height(30);
        // The last card leaves the grid to stand beside it. The grid is 3 × 280 + 2 × 14 = 868
        // wide, and that card grows into the rest of the row.
        var days = Row(Gap, Grid(3, CardWidth, CardHeight, Gap, [.. ui.cards[..^1]]), ui.cards[^1].Grow());
        return ui.Around(Window("gift", "daily_title", Column(18, ui.hintText, days, Answers(ui)).Padded(24), 1280, 672, IngotsOwned()));
    }

    [JoinsScreen(ScreenLayer.Hud)]
    private static Rectangle Chip()
    {
        var face = Row(10, Icon("gift", 26, Theme.Gold), Words("daily_title", 18, weight: FontWeight.SemiBold), AttentionDot());
        var chip = Pressable(face.Padded(new(16, 0)).Height(52), ButtonStyle.Glass).Named("DailyRewardChip").Hidden();
        // The component sits on the outer node, which stays shown while the chip within it is
        // hidden.
        return Area(chip).Size(0, 0).Named("DailyRewardHud").With((DailyRewardHudButton ui) => ui.chip = chip);
    }

    private static Row Answers(DailyRewardPanelUI ui)
    {
        const float Height = 96;
        ui.restoreCostText = Amount("", 24, Theme.Gold);
        var restore = Words("daily_restore", 22, weight: FontWeight.SemiBold);
        ui.restoreButton = Button(ButtonStyle.Neutral, Height, restore, Icon("ingot", 28), ui.restoreCostText)
            .Named("RestoreStreak")
            .Grow();
        ui.doubleButton = VideoLayout.VideoButton(RewardedPointId.DailyDouble, height: Height).Width(400);
        ui.claimButton = Button(ButtonStyle.Accent, "daily_claim", "gift", Height).Named("ClaimDaily").Grow();
        ui.countdownText = Text("", 28, weight: FontWeight.SemiBold);
        var wait = Row(14, Icon("timer", 34, Theme.Gold), ui.countdownText).Aligned(Anchor.Centre).Height(Height).Grow().OnCard();
        ui.waitRoot = wait.Node;
        return Row(Gap, ui.restoreButton, ui.claimButton, ui.doubleButton, wait);
    }

    private static DailyRewardCardUI SmallCard(string icon)
    {
        var (money, gems) = (Amount("", 28), Amount("", 24, Theme.Gold));
        var amounts = Column(6, money, Row(8, Icon("ingot", 28), gems));
        return Card(Row(18, Icon(icon, 64, Theme.Good), amounts).Aligned(Anchor.Centre), money, gems);
    }

    private static DailyRewardCardUI LastCard()
    {
        var (money, gems) = (Amount("", 42).Centred(), Amount("", 34, Theme.Gold));
        var rays = Picture(210, 210, Theme.Gold.WithAlpha(0.3f)).At(Anchor.Centre).With(static (ShowsRays _) => { });
        var gift = Area(rays, Icon("gift", 120, Theme.Gold).At(Anchor.Centre)).Height(180);
        var prize = Column(4, gift, money, Row(10, Icon("ingot", 38), gems).Aligned(Anchor.Centre));
        // Two rows of small cards and the gap between them, 2 × 176 + 14 = 366, so that this card
        // is as high as the grid.
        return Card(prize, money, gems).Height((2 * CardHeight) + Gap);
    }

    private static DailyRewardCardUI Card(Layout prize, Label money, Label gems)
    {
        var day = Text("", 22, weight: FontWeight.Bold).Centred().Height(30);
        // The check mark is kept out of this group, so fading the contents of a day leaves it as
        // it is.
        var contents = Column(0, day, prize.Grow()).Padded(14).Fill().Add<AlphaGroup>();
        var check = Icon("check_circle", 44, Theme.Good).At(Anchor.TopRight, 10, 10);
        var card = Area(contents, check).Named("Day").OnCard();
        // The ground is the Image that OnCard has put on the card, so OnCard has to come before
        // this.
        return card.Add<DailyRewardCardUI>(ui =>
        {
            (ui.dayText, ui.moneyText, ui.gemsText) = (day, money, gems);
            (ui.contents, ui.ground, ui.check) = (contents, card.Get<Image>()!, check.Node);
        });
    }
}
