namespace Quarnby;

/// <summary>Asks before a new game takes the place of a save that can't be read. Its left button quits; Escape only puts the question off.</summary>
public sealed class UnreadableSaveDialogUI : WindowPanel
{
    public Button newGameButton = null!;

    private Action? _onAccepted,
        _onPutOff;

    protected override void Prepare()
    {
        Listen(newGameButton.Clicked, () => Answer(_onAccepted));
        (window.modal.CloseButton, window.modal.CloseRequested) = (null, () => Answer(_onPutOff));
    }

    public void Show(Action onAccepted, Action onPutOff)
    {
        (_onAccepted, _onPutOff) = (onAccepted, onPutOff);
        ShowWindow();
    }

    protected override void CloseAsked() => GameLoop.Quit();

    private void Answer(Action? answer)
    {
        Close();
        answer?.Invoke();
    }
}
