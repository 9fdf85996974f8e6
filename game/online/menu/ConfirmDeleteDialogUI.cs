/*
 * Asks a question and calls the stored callback that fits the answer. Show and ShowNotice build on
 * ShowMessage, which stores the callbacks, resets the look and opens the window, so their own
 * changes come after that call. Both answers go through Answer, while Hide and Close drop the
 * callbacks without calling either.
 */
namespace Quarnby;

/// <summary>The menu's question with two answers: before deleting, before buying, and at the cloud's gate. At most one is called, once.</summary>
public sealed class ConfirmDeleteDialogUI : WindowPanel
{
    public Label messageText = null!;
    public Button confirmButton = null!;
    public Label confirmButtonText = null!;
    public Label cancelButtonText = null!;
    public float fadeDuration = 0.15f;

    private Action? _onConfirmed,
        _onCancelled;

    public Button cancelButton => closeButton;
    public bool IsVisible => IsOpen;

    protected override WindowFade Fade => new(fadeDuration, fadeDuration, LocksWhileComing: true);

    /// <summary>
    /// The lambda reads the callback at the click, so one listener serves each later question.
    /// </summary>
    protected override void Prepare() => Listen(confirmButton.Clicked, () => Answer(_onConfirmed));

    public void Show(string playerName, Action? onConfirmed, Action? onCancelled)
    {
        var question = $"{Loc.Get("char_delete_confirm", playerName)}\n{Loc.Get("menu_delete_purchases")}";
        ShowMessage(question, Loc.Get("char_delete"), onConfirmed, onCancelled);
        // Must follow ShowMessage, which puts the usual colour back.
        confirmButton.BaseColor = Theme.Danger;
    }

    public void ShowMessage(string message, string confirmLabel, Action? onConfirmed, Action? onCancelled) =>
        ShowMessage(message, confirmLabel, null, onConfirmed, onCancelled);

    public void ShowMessage(string message, string confirmLabel, string? cancelLabel, Action? onConfirmed, Action? onCancelled)
    {
        (_onConfirmed, _onCancelled) = (onConfirmed, onCancelled);
        (messageText.Text, confirmButtonText.Text) = (message, confirmLabel);
        // Written each time, so a label from an earlier question doesn't remain. A null or empty
        // label leaves this one in place.
        cancelButtonText.Text = Loc.GetOr("common_cancel", "Отмена");
        ApplyCancelLabel(cancelLabel);
        confirmButton.BaseColor = null;
        // Brings back the button that an earlier ShowNotice may have hidden.
        cancelButton.Node.IsActive = true;
        ShowWindow();
        // The cancelling button is selected first and also serves as the modal's close button.
        Interface.Selected = window.modal.CloseButton = cancelButton;
    }

    /// <summary>There is nothing to decide, so there is one button.</summary>
    public void ShowNotice(string message, string confirmLabel, Action? onRead)
    {
        // The same callback stands for both answers, so it is called whichever way the player
        // dismisses the notice.
        ShowMessage(message, confirmLabel, onRead, onRead);
        cancelButton.Node.IsActive = false;
        Interface.Selected = window.modal.CloseButton = confirmButton;
    }

    /// <summary>Until the next message.</summary>
    public void ApplyCancelLabel(string? label)
    {
        if (!string.IsNullOrEmpty(label))
            cancelButtonText.Text = label;
    }

    public void Hide() => Close();

    public override void Close()
    {
        _onConfirmed = _onCancelled = null;
        base.Close();
    }

    protected override void CloseAsked() => Answer(_onCancelled);

    /// <summary>
    /// The callback arrives as an argument, so it outlives Close, which clears the fields. Closing
    /// comes first, so an answer that asks the next question in this window doesn't have it closed
    /// again.
    /// </summary>
    private void Answer(Action? answer)
    {
        Close();
        answer?.Invoke();
    }
}
