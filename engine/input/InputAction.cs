namespace Quarnby.Engine;

/// <summary>Something the player can do, such as "Throttle", apart from the keys that do it.</summary>
public sealed class InputAction(string name, InputActionKind kind)
{
    private const float PressPoint = 0.5f;
    private bool _isPressed;

    /// <summary>The key that closed a window is still down afterwards, and must not also jump.</summary>
    private bool _waitsForRelease;

    /// <summary>Raised in the frame in which a button action is pressed.</summary>
    public Signal<InputAction> Performed { get; } = new();

    /// <summary>Raised in the frame in which it is released.</summary>
    public Signal<InputAction> Cancelled { get; } = new();

    public string Name { get; } = name;
    public InputActionKind Kind { get; } = kind;
    public InputActionMap Map { get; internal set; } = null!;
    public List<InputBinding> Bindings { get; } = [];
    public bool IsEnabled { get; private set; }

    public bool IsPressed => _isPressed;

    public InputAction Bind(string path, string part = "", string processors = "")
    {
        // The ids are stored with the player's changes, so they follow from what a binding is and not from chance.
        var id = StableId($"{Name}/{Bindings.Count}/{part}");
        var binding = new InputBinding
        {
            Id = id,
            Path = path,
            Part = part,
            Processors = processors,
        };
        binding.Resolve();
        Bindings.Add(binding);
        return this;
    }

    internal void Enable() => IsEnabled = true;

    internal void Disable()
    {
        IsEnabled = false;
        SetPressed(false);
    }

    public float ReadFloat()
    {
        if (!IsReadable)
            return 0;
        float strongest = 0,
            sum = 0;
        foreach (var binding in Bindings)
        {
            var value = binding.Read();
            if (binding.Part == "negative")
                sum -= value;
            else if (binding.Part == "positive")
                sum += value;
            else if (MathF.Abs(value) > MathF.Abs(strongest))
                strongest = value;
        }
        return MathF.Abs(sum) > MathF.Abs(strongest) ? sum : strongest;
    }

    public Vector2 ReadVector2() => Sum(heldShare: 1);

    /// <summary>How far it moved in this frame. A mouse tells so itself; a held stick or key moves by its value in a sixtieth of a second.</summary>
    public Vector2 ReadMotion() => Sum(heldShare: 60 * Time.Delta);

    private Vector2 Sum(float heldShare)
    {
        if (!IsReadable)
            return default;
        Vector2 value = default;
        foreach (var binding in Bindings)
        {
            var read = binding.Read() * (binding.Control.IsMoved ? 1 : heldShare);
            value += binding.Part switch
            {
                "x" or "right" => new(read, 0),
                "left" => new(-read, 0),
                "y" or "up" => new(0, read),
                "down" => new(0, -read),
                _ => default,
            };
        }
        return value;
    }

    private bool IsReadable => IsEnabled && !IsHeldBack;
    private bool IsHeldBack => Map.YieldsToWindows && Input.IsHeldBack;

    internal void Update()
    {
        if (Kind != InputActionKind.Button)
            return;
        var isDown = ReadFloat() >= PressPoint || WasTapped();
        _waitsForRelease = IsHeldBack || (_waitsForRelease && isDown);
        SetPressed(isDown && !_waitsForRelease);
    }

    /// <summary>A tap shorter than a frame still counts as pressed for one.</summary>
    private bool WasTapped()
    {
        if (!IsReadable)
            return false;
        foreach (var binding in Bindings)
            if (Input.WasPressed(binding.Control.Key) && binding.Control.Key != Key.None)
                return true;
        return false;
    }

    private void SetPressed(bool pressed)
    {
        if (pressed == _isPressed)
            return;
        _isPressed = pressed;
        (pressed ? Performed : Cancelled).Raise(this);
    }

    private static Guid StableId(string text)
    {
        Span<byte> hash = stackalloc byte[32];
        System.Security.Cryptography.SHA256.HashData(System.Text.Encoding.UTF8.GetBytes(text), hash);
        return new Guid(hash[..16]);
    }
}
