namespace Quarnby;

/// <summary>A message with one button, over everything else.</summary>
[Pending]
public sealed class FtuePopupPanel : Component
{
    public Node? root;
    public Label? messageText;
    public Button? continueButton;
    public Label? continueButtonText;
    public Node? focusDimmer;

    private Action? _onContinue;

    public bool IsOpen => root.Live is { IsActive: true };

    protected override void Created()
    {
        root?.IsActive = false;
        if (continueButton is not null)
            continueButton.Clicked += Continue;
    }

    public void Show(string message, string buttonText, Action? onContinue, bool dimBackground)
    {
        _onContinue = onContinue;
        messageText.Live?.Text = message;
        continueButtonText.Live?.Text = buttonText;
        focusDimmer.Live?.IsActive = dimBackground;
        GameSfx.Play2D("ftue_popup", 1, 0.2f);
        root.Live?.IsActive = true;
    }

    /// <summary>Without the answer that its button gives.</summary>
    public void ForceClose()
    {
        _onContinue = null;
        root.Live?.IsActive = false;
    }

    private void Continue()
    {
        var answer = _onContinue;
        ForceClose();
        answer?.Invoke();
    }
}
