namespace Quarnby;

/// <summary>
/// A key and a gamepad button that press the interface button of this node, unless a window lies above it.
/// Its cap shows the one that the player has in hand.
/// </summary>
[CallOrder(-50)]
public sealed class ButtonKey : Component
{
    private static readonly List<ButtonKey> Shown = [];

    public Key Key;
    public Key GamepadKey;

    /// <summary>Of a hint that names a trigger instead.</summary>
    public InputAxis? Trigger;

    /// <summary>The cap only tells of a key that works without the button.</summary>
    public bool IsHintOnly;

    /// <summary>An Enter too many after a window or while the world loads isn't for this button.</summary>
    public bool RestsAfterWindows;

    /// <summary>Only the button itself is pressed, as long as whoever touches the key hardly means it.</summary>
    public bool IsOff;

    /// <summary>Holds the label with the key's name.</summary>
    public Node? Cap;

    private ButtonKey? _other;

    private bool Hears =>
        !IsHintOnly
        && !IsOff
        && Modal.LetsKeysReach(Node)
        && !(RestsAfterWindows && Modal.IsEnterLate)
        && Get<Button>() is { IsUsable: true };

    [AtStart(StartStage.Earliest)]
    private static void Reset() => Shown.Clear();

    /// <summary>The key would press a button now.</summary>
    public static bool IsTaken(Key key)
    {
        foreach (var shown in Shown)
            if ((shown._other ?? shown) is var keys && (keys.Key == key || keys.GamepadKey == key) && shown.Hears)
                return true;
        return false;
    }

    protected override void Activated()
    {
        Shown.Add(this);
        WhileActive.Listen(KeyNames.Changed, ShowCap);
        ShowCap();
    }

    protected override void Frame()
    {
        var keys = _other ?? this;
        var by = Input.WasPressed(keys.Key) ? keys.Key : keys.GamepadKey;
        if (!Input.WasPressed(by) || !Hears)
            return;
        Input.Spend(keys.Key);
        Input.Spend(keys.GamepadKey);
        Get<Button>()!.Press(by);
    }

    protected override void Deactivated() => Shown.Remove(this);

    /// <summary>Takes the keys of a button that is away for now; none goes back to its own.</summary>
    public void StandInFor(ButtonKey? other)
    {
        if (_other == other)
            return;
        _other = other;
        ShowCap();
    }

    /// <summary>After its keys were changed.</summary>
    public void ShowCap()
    {
        if (Cap is null)
            return;
        var keys = _other ?? this;
        var key = Input.Device switch
        {
            InputDevice.KeyboardAndMouse => keys.Key,
            InputDevice.Gamepad => keys.GamepadKey,
            _ => Key.None,
        };
        var name =
            Input.Device == InputDevice.Gamepad && keys.Trigger is { } trigger ? KeyNames.Of(trigger)
            : key != Key.None ? KeyNames.Of(key)
            : "";
        Cap.IsActive = name != "";
        Cap.GetInChildren<Label>(evenInactive: true)?.Text = name;
    }
}
