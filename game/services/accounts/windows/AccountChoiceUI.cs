namespace Quarnby;

/// <summary>Guest or account? Who closes it is a guest.</summary>
public sealed class AccountChoiceUI : PromptPanel
{
    public Button accountButton = null!;

    protected override bool IsDue => PlayerAccountMode.IsUndecided && AccountFormUI.Instance is not { IsOpen: true };

    protected override void Prepare() => Listen(accountButton.Clicked, static () => AccountFormUI.Instance?.Open());

    protected override void CloseAsked()
    {
        Close();
        CloudAuthManager.Instance?.PlayAsGuest();
    }
}
