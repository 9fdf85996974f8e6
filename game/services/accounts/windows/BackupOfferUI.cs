namespace Quarnby;

public sealed class BackupOfferUI : PromptPanel
{
    public Label messageText = null!;
    public Button restoreButton = null!;

    protected override bool IsDue => DeviceBackup.Instance?.Offer is not null;

    protected override void Prepare() => Listen(restoreButton.Clicked, static () => DeviceBackup.Instance?.Answer(restores: true));

    public override void Open()
    {
        ShowWindow();
        messageText.Text = Loc.Get("backup_offer_text", DeviceBackup.Instance?.Offer?.Data.playerLevel ?? 1);
    }

    protected override void CloseAsked()
    {
        Close();
        DeviceBackup.Instance?.Answer(restores: false);
    }
}
