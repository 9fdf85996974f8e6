namespace Quarnby;

/// <summary>
/// A key and a gamepad button that press the interface button of this node, unless a window lies above it.
/// Its cap shows the one that the player has in hand.
/// </summary>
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
        WhileActive.Listen(() => Input.DeviceChanged += Show, () => Input.DeviceChanged -= Show);
        Show(Input.Device);
    }

    protected override void Frame()
    {
        var keys = _other ?? this;
        if (IsHintOnly || !(Input.WasPressed(keys.Key) || Input.WasPressed(keys.GamepadKey)))
            return;
        if (!Modal.LetsKeysReach(Node) || Get<Button>() is not { IsUsable: true } button)
            return;
        Input.Spend(keys.Key);
        Input.Spend(keys.GamepadKey);
        button.Click();
    }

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
        var keys = _other ?? this;
        var key = device switch
        {
            InputDevice.KeyboardAndMouse => keys.Key,
            InputDevice.Gamepad => keys.GamepadKey,
            _ => Key.None,
        };
        Cap.IsActive = key != Key.None;
        Cap.GetInChildren<Label>(evenInactive: true)?.Text = KeyNames.Of(key);
    }
}
