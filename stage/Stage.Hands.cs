namespace Quarnby.Staging;

// What a player's hands do.
public sealed partial class Stage
{
    private const double MoveSeconds = 0.2;

    /// <summary>
    /// Presses and lets go a key, a mouse button or a gamepad's button, then gives the game a moment to react. Letters are also written,
    /// where something takes text.
    /// </summary>
    public void Press(Key key) => Hold(key, 0.06f);

    public void Hold(Key key, float seconds) => Hold([key], seconds);

    public void Hold(ReadOnlySpan<Key> keys, float seconds)
    {
        foreach (var key in keys)
        {
            Input.FeedKey(key, down: true);
            if (key is >= Key.A and <= Key.Z && TextInput.IsAwaited && !Input.IsHeld(Key.LeftControl))
                Input.FeedText(key.ToString().ToLowerInvariant());
        }
        Run(seconds);
        foreach (var key in keys)
            Input.FeedKey(key, down: false);
        RunFrames(2);
    }

    /// <summary>Holds a stick (−1 to 1, right and up) or a trigger (0 to 1) there, and lets it go.</summary>
    public void Hold(InputAxis axis, float value, float seconds)
    {
        Input.FeedAxis(axis, value);
        Run(seconds);
        Input.FeedAxis(axis, 0);
        RunFrames(2);
    }

    /// <summary>Puts another keyboard before the player. Its keys stay at their places, so <see cref="Press"/> names them as ever.</summary>
    public void TypeOn(Keyboard keyboard)
    {
        Input.FeedKeyboardLayout(keyboard.Plain, keyboard.WithShift);
        RunFrames(2);
    }

    /// <summary>Types into whatever takes text now.</summary>
    public void Type(string text)
    {
        if (!TextInput.IsAwaited)
            throw new StageException($"Nothing takes text now: tap a field before typing \"{text}\".");
        Input.FeedText(text);
        RunFrames(2);
    }

    /// <summary>Moves the mouse by pixels, right and up.</summary>
    public void Look(float right, float up)
    {
        Input.FeedMouse(Input.MousePosition, new(right, up));
        Step();
    }

    public void Click(Vector2 pixel) =>
        WithCursor(() =>
        {
            Input.FeedMouse(pixel, default);
            Step();
            Press(Key.MouseLeft);
        });

    /// <summary>Pulls the mouse from pixel to pixel with a button held.</summary>
    public void Drag(Vector2 from, Vector2 to, Key button = Key.MouseLeft, double seconds = MoveSeconds) =>
        WithCursor(() =>
        {
            Input.FeedMouse(from, default);
            Step();
            Input.FeedKey(button, down: true);
            Move(from, to, seconds, static at => Input.FeedMouse(at, at - Input.MousePosition));
            Input.FeedKey(button, down: false);
            RunFrames(2);
        });

    /// <summary>Drags from the middle of the element with this text or object name, by pixels right and up.</summary>
    public void Drag(string textOrName, Vector2 by) => Drag(MiddleOf(textOrName), MiddleOf(textOrName) + by);

    /// <summary>Turns the mouse wheel, away from the player if positive; over the element with this text or object name, if any.</summary>
    public void Wheel(float notches, string? over = null)
    {
        if (over is not null)
            Input.FeedMouse(MiddleOf(over), default);
        Input.FeedWheel(notches);
        RunFrames(2);
    }

    /// <summary>Puts a finger on the screen for a while.</summary>
    public void Touch(Vector2 pixel, double seconds = 0.06, int finger = 0) => Swipe(pixel, pixel, seconds, finger);

    /// <summary>Touches the element with this text or object name; fails as <see cref="Tap"/> does.</summary>
    public void Touch(string textOrName, double seconds = 0.06, int finger = 0)
    {
        // Only a finger on the screen tells the game that the mouse is not what points.
        Input.FeedTouch(finger, MiddleOf(textOrName), down: true);
        Touch(Tappable(textOrName).ScreenArea.Centre, seconds, finger);
    }

    public void Swipe(Vector2 from, Vector2 to, double seconds = MoveSeconds, int finger = 0)
    {
        Input.FeedTouch(finger, from, down: true);
        Move(from, to, seconds, at => Input.FeedTouch(finger, at, down: true));
        Input.FeedTouch(finger, to, down: false);
        RunFrames(2);
    }

    private void Move(Vector2 from, Vector2 to, double seconds, Action<Vector2> feed)
    {
        Step();
        var steps = Math.Max(1, (int)Math.Round(seconds * FrameRate));
        for (var i = 1; i <= steps; i++)
        {
            feed(Vector2.Lerp(from, to, (float)i / steps));
            Step();
        }
    }

    /// <summary>While the mouse turns the view, Alt lends it to the buttons on the screen.</summary>
    private void WithCursor(Action point)
    {
        if (!Input.IsCursorLocked)
        {
            point();
            return;
        }
        Input.FeedKey(Key.LeftAlt, down: true);
        Step();
        try
        {
            point();
        }
        finally
        {
            Input.FeedKey(Key.LeftAlt, down: false);
            Step();
        }
    }
}
