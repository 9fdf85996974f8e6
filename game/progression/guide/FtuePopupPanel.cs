namespace Quarnby;

/// <summary>A message with one button, over everything else.</summary>
[Pending]
public sealed class FtuePopupPanel : WindowPanel
{
    public Label continueButtonText = null!;
    public Node focusDimmer = null!;

    private Action? _onContinue;

    public Label messageText => window.title;
    public Button continueButton => closeButton;

    protected override void CloseAsked() => Continue();

    public void Show(string message, string buttonText, Action? onContinue, bool dimBackground)
    {
        _onContinue = onContinue;
        messageText.Text = message;
        continueButtonText.Text = buttonText;
        focusDimmer.IsActive = dimBackground;
        GameSfx.Play2D("ftue_popup", 1, 0.2f);
        ShowWindow();
    }

    /// <summary>Without the answer that its button gives.</summary>
    public void ForceClose()
    {
        _onContinue = null;
        Close();
    }

    private void Continue()
    {
        var answer = _onContinue;
        ForceClose();
        answer?.Invoke();
    }
}
