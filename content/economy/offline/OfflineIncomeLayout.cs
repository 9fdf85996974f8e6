/*
 * Builds the window that reports offline income and the HUD chip that goes with it, and adds their
 * manager to the game scene. Panel and Chip create labels with empty text and hand them to a UI
 * component through its fields, so the amounts are filled in after the layout is done. InStrip
 * passes the same node name that Chip gives its button, so the two strings must stay equal.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The report about the time the player was away, and its chip on the HUD.</summary>
internal static class OfflineIncomeLayout
{
    private const float Width = 760,
        Height = 680;

    [JoinsGame]
    public static void AddTo(Scene scene) =>
        scene.Add("OfflineIncomeManager").Add<OfflineIncomeManager>().Add<OfflineIncomeDebugCommands>();

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("OfflineIncome").Add<OfflineIncomePanelUI>();
        ui.timeText = Text("", 22, Theme.Text2OverWorld);
        ui.missedText = Text("", 20, Theme.Warning);
        ui.neglectedText = Text("", 20, Theme.Warning);
        ui.totalText = Text("", 30, weight: FontWeight.SemiBold);
        // The total is the button's own label, so totalText has to exist before this line.
        ui.collectButton = Button(ButtonStyle.Accent, 96, Icon("coins", 36), ui.totalText).Named("CollectIncome");
        ui.doubleButton = VideoLayout.VideoButton(RewardedPointId.OfflineDouble);
        // RigRow runs once: its row becomes the list's template, and that template is what stands
        // in the scrolling column below.
        ui.rows = new(RigRow());
        var body = Column(
                16,
                ui.timeText,
                ui.missedText,
                ui.neglectedText,
                Scrolling(Column(8, ui.rows.Template)).Grow(),
                ui.doubleButton,
                ui.collectButton
            )
            .Padded(24);
        return ui.Around(Window("coins", "offline_income_title", body, Width, Height).StartingAt(ui.collectButton));
    }

    [JoinsScreen(ScreenLayer.Hud)]
    public static Rectangle Chip()
    {
        var money = Amount("", 22, Theme.Gold);
        var chip = Pressable(
                Row(10, Icon("coins", 26, Theme.Gold), Words("offline_income_chip", 18, weight: FontWeight.SemiBold).Grow(), money)
                    .Padded(new(16, 0))
                    .Height(52)
                    .Named("OfflineIncomeChip"),
                ButtonStyle.Glass
            )
            .Hidden();
        // The component sits on this outer area of no size, not on the chip, so its own node stays
        // active while the chip is hidden.
        return Area(chip)
            .Size(0, 0)
            .Named("OfflineIncomeHud")
            .With((OfflineIncomeHudChipUI ui) => (ui.chip, ui.moneyText, ui.button) = (chip.Node.Rect, money, chip));
    }

    [JoinsStrip(StripPlace.Answer)]
    public static StripEntry InStrip() => StripEntry.ForHudButton("coins", "offline_income_chip", "OfflineIncomeChip");

    private static OfflineRigRowUI RigRow()
    {
        var (name, result) = (Text("", 20, weight: FontWeight.SemiBold), Text("", 18, Theme.Text2));
        var money = Amount("", 24, Theme.Good);
        var line = Row(14, IconTile("rig"), Column(2, name, result).Grow(), money).Padded(new(10, 0, 16, 0)).Height(72).OnCard();
        return line.Add<OfflineRigRowUI>(r => (r.nameText, r.resultText, r.moneyText) = (name, result, money));
    }
}
