namespace Quarnby;

/// <summary>A row of a settings window: shows what drives one action, and lets the player choose something else.</summary>
public sealed class Veltra_UI_RebindInput : Component
{
    /// <summary>They let the driver out and open the phone.</summary>
    private static readonly Key[] Refused = [Key.F, Key.GamepadNorth, Key.Tab];

    public InputAction? m_Action;

    /// <summary>Which of the action's bindings the row is about.</summary>
    public string m_BindingId = "";
    public Label? m_ActionLabel,
        m_BindingText,
        m_RebindText;

    /// <summary>Shown while the player chooses.</summary>
    public Node? m_RebindOverlay;

    private Rebinding? _running;

    /// <summary>The row, its new text, and the device and path of its control. Several have the path of what they are parts of, if any.</summary>
    public Signal<Veltra_UI_RebindInput, string, string, string> m_UpdateBindingUIEvent { get; } = new();
    public Signal<Veltra_UI_RebindInput> m_RebindStartEvent { get; } = new();

    public Signal<Veltra_UI_RebindInput> m_RebindStopEvent { get; } = new();

    protected override void Activated()
    {
        WhileActive.Listen(InputActions.ControlsChanged, ShowAgain);
        WhileActive.Listen(KeyNames.Changed, UpdateBindingDisplay);
        UpdateBindingDisplay();
    }

    protected override void Deactivated() => _running?.Cancel();

    public void UpdateBindingDisplay()
    {
        if (Bindings() is not { Length: > 0 } bindings)
            return;
        var text = string.Join("/", bindings.Select(static b => PrintOn(b.Control)));
        m_ActionLabel.Live?.Text = m_Action!.Name;
        m_BindingText.Live?.Text = text;
        var device = bindings[0].Control.Device;
        m_UpdateBindingUIEvent.Raise(this, text, device == "Gamepad" ? Input.GamepadLayout : device, PathOf(bindings));
    }

    /// <summary>Waits for a key; where several make one value, such as left and right, for each in turn.</summary>
    public void StartInteractiveRebind() => Ask(Bindings(), 0);

    public void ResetToDefault()
    {
        foreach (var binding in Bindings())
            binding.Override(null);
        UpdateBindingDisplay();
    }

    private void Ask(InputBinding[] bindings, int next)
    {
        if (next >= bindings.Length)
            return;
        _running?.Cancel();
        var part = bindings[next].Part is { Length: > 0 } name ? $"Binding '{name}'. " : "";
        m_RebindOverlay.Live?.IsActive = true;
        m_RebindText.Live?.Text = $"{part}Waiting for {m_Action!.Kind} input...";
        if (m_RebindOverlay.Live is null && m_RebindText.Live is null)
            m_BindingText.Live?.Text = "<Waiting...>";
        _running = new(m_Action!, bindings[next], isChanged => Answered(bindings, next, isChanged), Refused);
        m_RebindStartEvent.Raise(this);
        _running.Start();
    }

    private void Answered(InputBinding[] bindings, int asked, bool isChanged)
    {
        _running = null;
        m_RebindOverlay.Live?.IsActive = false;
        m_RebindStopEvent.Raise(this);
        UpdateBindingDisplay();
        if (isChanged)
            Ask(bindings, asked + 1);
    }

    private void ShowAgain(InputActions changed)
    {
        if (changed.Maps.Contains(m_Action?.Map))
            UpdateBindingDisplay();
    }

    /// <summary>The row's binding, with all that make one value together with it.</summary>
    private InputBinding[] Bindings()
    {
        var group = new List<InputBinding>();
        foreach (var binding in m_Action?.Bindings ?? [])
        {
            if (binding.Part.Length == 0 || group.Exists(b => b.Part.Length == 0 || b.Part == binding.Part))
            {
                if (IsMine(group))
                    break;
                group.Clear();
            }
            group.Add(binding);
        }
        return IsMine(group) ? [.. group] : [];
    }

    private bool IsMine(List<InputBinding> group) => group.Exists(b => b.Id.ToString() == m_BindingId);

    /// <summary>What stands on the key or button; the name of its place if nobody knows.</summary>
    private static string PrintOn(ControlPath control) =>
        control.Key == Key.None ? KeyNames.Of(control.Axis)
        : KeyNames.Of(control.Key) is { Length: > 0 } print ? print
        : NameOf(control);

    private static string PathOf(InputBinding[] bindings)
    {
        if (bindings.Length == 1)
            return NameOf(bindings[0].Control);
        return bindings.Select(static b => NameOf(b.Control).Split('/')[0]).Distinct().ToArray() is [var whole] ? whole : "";
    }

    private static string NameOf(ControlPath control) => control.ToString().Split('/', 2)[^1];
}
