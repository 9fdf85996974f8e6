/*
 * Asks for a name and hands the cleaned text, or the default name, to the callback given to Show.
 * Show empties the field, opens the window and offers on-screen letters or the text field,
 * according to the input device. Confirming and cancelling both take their callback out before
 * Close, which clears the two; Hide calls neither.
 */
namespace Quarnby;

/// <summary>Asks for the player's name before a new game.</summary>
public sealed class NameInputDialogUI : WindowPanel
{
    public TextInput nameInput = null!;
    public Label counterText = null!;
    public LetterKeys letterKeys = null!;
    public Button confirmButton = null!;
    /// <summary>
    /// Given to the field once in Prepare; the counter reads it at each change.
    /// </summary>
    public int maxNameLength = 16;
    public string defaultName = CharacterSelectBootstrap.DefaultPlayerName;
    public float fadeDuration = 0.15f;

    private Action<string>? _onConfirmed;
    private Action? _onCancelled;

    public Label titleText => window.title;
    public Button cancelButton => closeButton;
    public bool IsVisible => IsOpen;

    // Usable at once, or the first letters would be lost.
    protected override WindowFade Fade => new(fadeDuration, fadeDuration);

    protected override void Prepare()
    {
        nameInput.MaxLength = maxNameLength;
        Listen(nameInput.TextChanged, ShowCount);
        // Submitting goes through the button's click, so it takes the same way as pressing it.
        Listen(nameInput.Submitted, _ => confirmButton.Click());
        Listen(confirmButton.Clicked, Confirm);
    }

    public void Show(Action<string>? onConfirmed, Action? onCancelled)
    {
        (_onConfirmed, _onCancelled) = (onConfirmed, onCancelled);
        // The count is written here as well, so it is right even if setting the text raises no
        // change.
        ShowCount(nameInput.Text = "");
        ShowWindow();
        OfferKeys(Input.Device);
    }

    public void Hide() => Close();

    public override void Close()
    {
        (_onConfirmed, _onCancelled) = (null, null);
        nameInput.Blur();
        base.Close();
    }

    /// <summary>
    /// Picking up or putting down a gamepad while the window is open switches the way of typing.
    /// </summary>
    protected override void ListenWhileOpen(Subscriptions events) => events.Listen(Input.DeviceChanged, OfferKeys);

    protected override void CloseAsked()
    {
        var cancelled = _onCancelled;
        Close();
        cancelled?.Invoke();
    }

    private void Confirm()
    {
        // Both are read before Close, which clears the callback. Text with nothing left but blanks
        // becomes defaultName.
        var (confirmed, name) = (_onConfirmed, DisplayNameSanitizer.Clean(nameInput.Text, 0));
        Close();
        confirmed?.Invoke(string.IsNullOrWhiteSpace(name) ? defaultName : name);
    }

    private void OfferKeys(InputDevice device)
    {
        letterKeys.Node.IsActive = device == InputDevice.Gamepad;
        if (device == InputDevice.Gamepad)
            letterKeys.TakeOver();
        else
            nameInput.Focus();
    }

    /// <summary>
    /// Five letters show as 5/16 by default. Length counts UTF-16 units, so many emoji count as
    /// two.
    /// </summary>
    private void ShowCount(string name) => counterText.Text = $"{name.Length}/{maxNameLength}";
}
