namespace Quarnby.Staging;

// What a player's hands do.
public sealed partial class Stage
{
    /// <summary>Presses and lets go, then gives the game a moment to react.</summary>
    public void Press(Key key) => Hold(key, 0.06f);

    public void Hold(Key key, float seconds) => Hold([key], seconds);

    public void Hold(ReadOnlySpan<Key> keys, float seconds)
    {
        foreach (var key in keys)
            Input.FeedKey(key, down: true);
        Run(seconds);
        foreach (var key in keys)
            Input.FeedKey(key, down: false);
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
