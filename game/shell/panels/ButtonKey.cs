namespace Quarnby;

/// <summary>A key and a gamepad button that press the interface button of this node. Its cap shows the key while one plays with the keyboard.</summary>
[CallOrder(-50)]
public sealed class ButtonKey : Component
{
    public Key Key;
    public Key GamepadKey;

    /// <summary>The cap only tells of a key that works without the button.</summary>
    public bool IsHintOnly;

    /// <summary>Holds the label with the key's name.</summary>
    public Node? Cap;

    private ButtonKey? _other;

    protected override void Activated()
    {
        Input.DeviceChanged += Show;
        Show(Input.Device);
    }

    protected override void Frame()
    {
        var keys = _other ?? this;
        if (!IsHintOnly && !Input.IsHeldBack && (Input.WasPressed(keys.Key) || Input.WasPressed(keys.GamepadKey)))
            Get<Button>()?.Click();
    }

    protected override void Deactivated() => Input.DeviceChanged -= Show;

    /// <summary>Takes the keys of a button that is away for now; none goes back to its own.</summary>
    public void StandInFor(ButtonKey? other)
    {
        if (_other == other)
            return;
        _other = other;
        Show(Input.Device);
    }

    private void Show(InputDevice device)
    {
        if (Cap is null)
            return;
        Cap.IsActive = device == InputDevice.KeyboardAndMouse;
        if (Cap.GetInChildren<Label>(evenInactive: true) is { } name)
            name.Text = NameOf((_other ?? this).Key);
    }

    private static string NameOf(Key key) =>
        key switch
        {
            Key.PageUp => "PgUp",
            Key.PageDown => "PgDn",
            _ => key.ToString(),
        };
}
