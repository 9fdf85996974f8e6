using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class LetterWindow : WindowSample<MailComposePanelUI>
{
    public override Func<Stage> OwnStage => static () => MailPlay.WithMail();

    public override void Open(Stage stage)
    {
        Panel.Open("user", new('W', 30), 37);
        Panel.inputField.Text = "1";
        Panel.inputField.Blur();
    }
}
