using Quarnby.Wire;

namespace Quarnby;

/// <summary>Name and password, for a new account or for one that exists. The password is forgotten when the window closes.</summary>
public sealed class AccountFormUI : WindowPanel<AccountFormUI>
{
    public TextInput nameInput = null!;
    public TextInput passwordInput = null!;
    public LetterKeys letterKeys = null!;
    public Label capitalsHint = null!;
    public Label errorText = null!;
    public Button signInButton = null!;
    public Button createButton = null!;

    private bool _isWaiting;

    protected override void Prepare()
    {
        (nameInput.MaxLength, nameInput.Accepts) = (Credentials.LongestName, Credentials.IsNameLetter);
        (passwordInput.MaxLength, passwordInput.IsSecret) = (Credentials.LongestPassword, true);
        Listen(nameInput.TextChanged, _ => Show(error: null));
        Listen(passwordInput.TextChanged, _ => Show(error: null));
        Listen(nameInput.Submitted, _ => passwordInput.Focus());
        Listen(passwordInput.Submitted, _ => signInButton.Click());
        Listen(signInButton.Clicked, () => Link(mayCreate: false));
        Listen(createButton.Clicked, () => Link(mayCreate: true));
    }

    protected override void Frame()
    {
        // Also when the answer was lost, and only the next sign-in has told.
        if (IsOpen && Account.Name is not null)
            Close();
        if (!IsOpen || TextInput.Focused is not { } field)
            return;
        letterKeys.Choose(field);
        if (Input.Take(Key.Tab))
            (field == nameInput ? passwordInput : nameInput).Focus();
    }

    public void Open()
    {
        ShowWindow();
        Show(error: null);
        letterKeys.Choose(nameInput);
        OfferKeys(Input.Device);
    }

    public override void Close()
    {
        passwordInput.Text = "";
        base.Close();
    }

    protected override void ListenWhileOpen(Subscriptions events) => events.Listen(Input.DeviceChanged, OfferKeys);

    private void OfferKeys(InputDevice device)
    {
        letterKeys.Node.IsActive = device == InputDevice.Gamepad;
        capitalsHint.Text = Loc.Get("account_capitals_hint", KeyNames.Of(Key.GamepadLeftShoulder));
        if (device == InputDevice.Gamepad)
            letterKeys.TakeOver();
        else
            letterKeys.field.Focus();
    }

    private void Link(bool mayCreate)
    {
        if (GuestAccountLinker.Instance is not { } linker)
            return;
        _isWaiting = true;
        Show(error: null);
        linker.Link(nameInput.Text, passwordInput.Text, mayCreate, Finish);
    }

    private void Finish(LinkResult result)
    {
        _isWaiting = false;
        if (!IsDestroyed)
            Show(result.Error);
    }

    private void Show(string? error)
    {
        errorText.ShowOrHide(error);
        var maySend = !_isWaiting && Credentials.IsName(nameInput.Text) && Credentials.IsPassword(passwordInput.Text);
        signInButton.IsInteractable = createButton.IsInteractable = maySend;
    }
}
