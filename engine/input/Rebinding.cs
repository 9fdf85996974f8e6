namespace Quarnby.Engine;

/// <summary>Waits for the next key or stick the player moves and gives it to a binding. Escape gives up, as does a gamepad's Start.</summary>
/// <param name="refused">Keys that do something else meanwhile: they give up, too.</param>
public sealed class Rebinding(InputAction action, InputBinding binding, Action<bool> done, params Key[] refused)
{
    private static readonly InputAxis[] Sticks =
    [
        InputAxis.GamepadLeftX,
        InputAxis.GamepadLeftY,
        InputAxis.GamepadRightX,
        InputAxis.GamepadRightY,
        InputAxis.GamepadLeftTrigger,
        InputAxis.GamepadRightTrigger,
    ];
    private static Rebinding? s_current;

    internal InputAction Action { get; } = action;
    internal InputBinding Binding { get; } = binding;

    public void Start()
    {
        s_current?.End(changed: false);
        s_current = this;
        Action.Disable();
    }

    public void Cancel()
    {
        if (s_current == this)
            End(changed: false);
    }

    private void End(bool changed)
    {
        s_current = null;
        Action.Enable();
        done(changed);
    }

    private bool IsRefused() => Array.Exists(refused, static key => Input.Take(key));

    private ControlPath Chosen()
    {
        for (var key = Key.A; key <= Key.GamepadRight; key++)
            if (Input.WasPressed(key))
                return new(key, InputAxis.None);
        if (Action.Kind != InputActionKind.Button)
        {
            foreach (var axis in Sticks)
                if (MathF.Abs(Input.Axis(axis)) > 0.7f)
                    return new(Key.None, axis);
        }
        return default;
    }

    internal static void Update()
    {
        if (s_current is not { } current)
            return;
        if (Input.Take(Key.Escape) || Input.Take(Key.GamepadStart) || current.IsRefused())
        {
            current.End(changed: false);
            return;
        }
        var chosen = current.Chosen();
        // The press that has begun this may come twice.
        if (chosen.IsNone || DoublePress.IsSecond(chosen.Key))
            return;
        // The window must not answer it too.
        Input.Spend(chosen.Key);
        current.Binding.Override(chosen.ToString());
        current.End(changed: true);
    }

    [AtStart(StartStage.Clean)]
    private static void Reset() => s_current = null;
}
