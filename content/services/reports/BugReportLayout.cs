using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The form of a bug report, and the two buttons that open it with a picture.</summary>
internal static class BugReportLayout
{
    private const float PreviewWidth = 320;
    private const string GamepadLetters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ.,?@1234567890";

    [JoinsButtonRow(300)]
    private static Row HudButton() =>
        Row(0, IconButton("warning", style: ButtonStyle.Glass).Named("BugReportButton").With(static (BugReportOpenButton _) => { }))
            .With(static (HudNewcomer _) => { });

    [JoinsStrip(StripPlace.Report)]
    private static StripEntry InStrip() => new("warning", "bugreport_title", BugReportOpenButton.OnClick);

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Panel()
    {
        var ui = new Node("BugReport").Add<BugReportPanelUI>();
        ui.hudRootsToDisable = ClearsHud.Covered;
        ui.categoryButtons = Tabs(
            Row(
                8,
                Chip("bugreport_cat_crash"),
                Chip("bugreport_cat_bug"),
                Chip("bugreport_cat_stuck"),
                Chip("bugreport_cat_balance"),
                Chip("bugreport_cat_idea")
            )
        );
        var body = Column(
                20,
                ui.categoryButtons,
                Row(24, Fields(ui).Grow(), Screenshot(ui)).But(static row => row.ExpandsHeight = true),
                Space(),
                Footer(ui)
            )
            .Padded(24);
        ui.letterKeys = LetterKeysLayout.For(ui.textInput, padding: 24, GamepadLetters).OnWindow().Named("LetterKeys");
        ui.letterKeys.writesSentences = true;
        return ui.Around(Window("warning", "bugreport_title", body, 1100, 760).Beside(ui.letterKeys));
    }

    private static Button Chip(string key) =>
        Button(ButtonStyle.Neutral, 56, Words(key, 22, weight: FontWeight.SemiBold)).Width(204).Named("Category");

    private static Column Fields(BugReportPanelUI ui)
    {
        ui.textInput = TextInput("bugreport_text_placeholder", lines: 6).Named("ReportText").Grow();
        ui.lengthText = Text("", 16, Theme.Text2).But(static text => (text.Align, text.GroupsDigits) = (TextAlign.Right, false));
        ui.tgInput = TextInput("bugreport_tg_placeholder").Named("ReportContact").Grow();
        return Column(8, Row(0, ui.textInput), ui.lengthText, Row(0, ui.tgInput), Words("bugreport_tg_hint", 18, Theme.Text2));
    }

    private static Column Screenshot(BugReportPanelUI ui)
    {
        ui.screenshotPreview = Picture(PreviewWidth, 180, Color.White, Theme.Corners.Button).But(static image => image.KeepsAspect = true);
        ui.attachToggle = Switch().Named("AttachScreenshot");
        var attach = Row(12, ui.attachToggle, Words("bugreport_attach_screenshot", 20).Wrapping(2).Grow());
        var column = Column(16, ui.screenshotPreview, attach).Width(PreviewWidth);
        ui.screenshotRow = column.Node;
        return column;
    }

    private static Column Footer(BugReportPanelUI ui)
    {
        ui.contextText = Text("", 18, Theme.Text2);
        ui.destinationText = Text("", 18, Theme.Warning);
        ui.statusText = Text("", 22, weight: FontWeight.SemiBold).Wrapping(2).Grow();
        ui.sendButtonLabel = Text("", 24, weight: FontWeight.SemiBold);
        ui.sendButton = Button(ButtonStyle.Accent, 72, Icon("send", 30), ui.sendButtonLabel)
            .Width(PreviewWidth)
            .Named("SendReport")
            .WithKey(Key.None, Key.GamepadStart);
        return Column(
            6,
            ui.contextText,
            Words("bugreport_contents", 18, Theme.Text2),
            ui.destinationText,
            Row(24, ui.statusText, ui.sendButton)
        );
    }
}
