namespace Quarnby.Engine;

/// <summary>
/// Keyboard and gamepad in an open window: the arrows move a selection, Enter presses it. Without a window these keys
/// belong to the game.
/// </summary>
internal static class Navigation
{
    private const float FirstRepeat = 0.4f,
        NextRepeat = 0.12f;

    private static double s_repeatAt;

    public static void Update()
    {
        if (Modal.Topmost is not { } modal)
            return;
        if (Input.WasPressed(Key.Escape) || Input.WasPressed(Key.GamepadEast))
        {
            if (TextInput.Focused is { } typing)
                typing.Blur();
            else
                modal.RequestClose();
            return;
        }
        if (TextInput.Focused is not null)
            return;
        if (TakeOwnKey(modal))
            modal.RequestClose();
        else if (ReadDirection() is var direction && direction != Vector2.Zero)
            Move(modal, direction);
        else if (Input.WasPressed(Key.Enter) || Input.WasPressed(Key.PadEnter) || Input.WasPressed(Key.GamepadSouth))
            Interface.Selected?.Confirm();
    }

    /// <summary>Spent, or it would open the window again in the same frame.</summary>
    private static bool TakeOwnKey(Modal modal)
    {
        foreach (var key in modal.OwnKeys)
        {
            if (!Input.WasPressed(key))
                continue;
            Input.Spend(key);
            return true;
        }
        return false;
    }

    private static Vector2 ReadDirection()
    {
        var held = new Vector2(
            Held(Key.Right, Key.GamepadRight) - Held(Key.Left, Key.GamepadLeft),
            Held(Key.Up, Key.GamepadUp) - Held(Key.Down, Key.GamepadDown)
        );
        var stick = new Vector2(Input.Axis(InputAxis.GamepadLeftX), Input.Axis(InputAxis.GamepadLeftY));
        if (stick.Length() > 0.6f)
            held = MathF.Abs(stick.X) > MathF.Abs(stick.Y) ? new(MathF.Sign(stick.X), 0) : new(0, MathF.Sign(stick.Y));
        if (held == Vector2.Zero)
        {
            s_repeatAt = 0;
            return held;
        }
        if (Time.RealNow < s_repeatAt)
            return Vector2.Zero;
        s_repeatAt = Time.RealNow + (s_repeatAt == 0 ? FirstRepeat : NextRepeat);
        return held;
    }

    private static int Held(Key key, Key button) => Input.IsHeld(key) || Input.IsHeld(button) ? 1 : 0;

    private static void Move(Modal modal, Vector2 direction)
    {
        var selected = Interface.Selected;
        if (selected is not null && direction.X != 0 && selected.Adjust((int)direction.X))
            return;
        var from = selected?.Node.Rect.ScreenArea.Centre;
        Control? best = null;
        var bestCost = float.MaxValue;
        foreach (var control in modal.Node.GetAllInChildren<Control>())
        {
            if (control == selected || !control.IsUsable)
                continue;
            var cost = CostTo(control.Node.Rect.ScreenArea, from, direction);
            if (cost >= bestCost || Interface.WhyNotTappable(control.Node.Rect) is not null)
                continue;
            (best, bestCost) = (control, cost);
        }
        if (best is not null)
            Interface.Selected = best;
    }

    /// <summary>The way there, where steps aside count more; without a start the top left one is the nearest.</summary>
    private static float CostTo(Area area, Vector2? from, Vector2 direction)
    {
        if (from is not { } start)
            return area.X - (2 * area.Max.Y);
        var way = area.Centre - start;
        var ahead = Vector2.Dot(way, direction);
        if (ahead < 1)
            return float.MaxValue;
        return ahead + (3 * (way - (ahead * direction)).Length());
    }
}
