namespace Quarnby;

/// <summary>A letter in the inbox, and what can be done with it. The row is used again for other letters.</summary>
public sealed class MailRowUI : Widget
{
    public Image Background = null!;
    public Label HeaderText = null!;
    public Label BodyText = null!;
    public Button ReplyButton = null!;
    public Button ReportButton = null!;
    public Button BlockButton = null!;
    public Button DeleteButton = null!;

    public MailboxManager.Letter Letter { get; private set; } = new();

    protected override void Prepare()
    {
        Listen(ReplyButton.Clicked, Reply);
        Listen(ReportButton.Clicked, Report);
        Listen(BlockButton.Clicked, Block);
        Listen(DeleteButton.Clicked, Delete);
    }

    public void Show(MailboxManager.Letter letter, Color background)
    {
        Letter = letter;
        ReportButton.Subject = BlockButton.Subject = DeleteButton.Subject = letter;
        var sender = MailTexts.WithUnit(MailTexts.SanitizeName(letter.n), letter.ShownUnit);
        HeaderText.Text = Loc.Line($"{sender} · {MailTexts.FormatAge(letter.ts)}");
        BodyText.Text = MailTexts.Body(letter);
        Background.Color = background;
    }

    private static void Toast(string message) => HudHintToastUI.Instance?.Show(message);

    private void Reply()
    {
        MailComposePanelUI.Show(Letter.f, Letter.n, Letter.ShownUnit);
    }

    private void Report()
    {
        var isUnderWay = MailboxManager.Instance?.Report(Letter, lost: static () => Toast(MailTexts.Offline));
        Toast(isUnderWay is true ? Loc.GetOr("mail_reported", "Жалоба отправлена") : MailTexts.Offline);
    }

    private void Block()
    {
        // First the words: after the block this row shows another letter.
        Toast(Loc.GetOr("mail_blocked_fmt", "{0} заблокирован — его письма скрыты", MailTexts.SanitizeName(Letter.n)));
        MailboxManager.Instance?.Block(Letter.f);
    }

    private void Delete()
    {
        UISoundManager.PlayCancel();
        MailboxManager.Instance?.Delete(Letter);
    }
}
