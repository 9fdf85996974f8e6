using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class InboxWindow : WindowSample<MailInboxPanelUI>
{
    public override Func<Stage> OwnStage => static () => MailPlay.WithMail();

    public override void Fill(Stage stage)
    {
        for (var i = 0; i < 9; i++)
            stage.PutLetter($"user{i}", new('W', 30), new(i % 2 == 0 ? 'W' : '\n', MailboxManager.MaxTextLength), secondsAgo: i * i * 2000);
    }

    public override void Open(Stage stage) => Panel.Open();
}
