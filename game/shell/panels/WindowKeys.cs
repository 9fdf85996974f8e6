namespace Quarnby;

/// <summary>Keys that mean the same in every window. Ask <see cref="Modal.LetsKeysReach"/> first.</summary>
public static class WindowKeys
{
    private const float TriggerPull = 0.5f,
        StickRest = 0.2f;

    /// <summary>−1 while − or the left trigger is held, 1 for + or the right one.</summary>
    public static int HeldAmount =>
        Held(Key.Equal, Key.PadPlus, InputAxis.GamepadRightTrigger) - Held(Key.Minus, Key.PadMinus, InputAxis.GamepadLeftTrigger);

    /// <summary>Where W A S D or the right stick want to look.</summary>
    public static Vector2 HeldPan
    {
        get
        {
            var stick = new Vector2(Input.AxisAnew(InputAxis.GamepadRightX), Input.AxisAnew(InputAxis.GamepadRightY));
            return stick.Length() > StickRest ? stick : new(Held(Key.D) - Held(Key.A), Held(Key.W) - Held(Key.S));

            static int Held(Key key) => Input.IsHeldAnew(key) ? 1 : 0;
        }
    }

    /// <summary>The place, from 0, that a press of 1 to 9 names.</summary>
    public static int? TakeNumber()
    {
        for (var place = 0; place < 9; place++)
            if (Input.Take(Key.Digit1 + place) || Input.Take(Key.Pad1 + place))
                return place;
        return null;
    }

    /// <summary>A key that opens a window from the game. Not in a duel, which goes on behind a window, with the guard down.</summary>
    public static bool TakeOpener(Key key) => Modal.Topmost is null && !Input.IsHeldBack && !FistFightHudMode.IsApplied && Input.Take(key);

    private static int Held(Key key, Key padKey, InputAxis trigger) =>
        Input.IsHeldAnew(key) || Input.IsHeldAnew(padKey) || Input.AxisAnew(trigger) > TriggerPull ? 1 : 0;
}
