namespace Quarnby.Staging;

// What a player sees, and touches there.
public sealed partial class Stage
{
    private GameWindow? _window;

    /// <summary>
    /// Taps the element with this text or object name, as a player would: it fails when it is hidden, covered, greyed out or
    /// off the screen.
    /// </summary>
    public void Tap(string textOrName) => WithCursor(() => Click(Tappable(textOrName).ScreenArea.Centre));

    public bool Sees(string textOrName) => Interface.FindVisible(textOrName) is not null;

    /// <summary>A PNG of the window at this size, with the interface laid out for it. A frame passes.</summary>
    public void Picture(string path, int width = 1280, int height = 720)
    {
        if (!_draws)
            throw new StageException("This stage doesn't draw; begin it with draw: true.");
        if (Screen.Width != width || Screen.Height != height)
        {
            _window = OpenWindow(width, height);
            RunFrames(2);
        }
        // Only figures that were drawn are posed.
        Draw();
        RunFrames(1);
        Pictures.Save(path, Pictures.TakeScreen());
    }

    /// <summary>Draws a frame as the window would, for measurements.</summary>
    public void Draw() => (_window ?? throw new StageException("This stage doesn't draw; begin it with draw: true.")).Draw();

    private static Rectangle Seen(string textOrName) =>
        Interface.FindVisible(textOrName) ?? throw new StageException($"Nothing on the screen says or is called \"{textOrName}\".");

    private static Vector2 MiddleOf(string textOrName) => Seen(textOrName).ScreenArea.Centre;

    internal static Rectangle Tappable(string textOrName)
    {
        var element = Seen(textOrName);
        return Interface.WhyNotTappable(element) is { } reason
            ? throw new StageException($"Nobody can tap \"{textOrName}\": {reason}.")
            : element;
    }
}
