namespace Quarnby.Engine;

/// <summary>The picture that the player sees, in pixels. Without a window it has the size of a usual one.</summary>
public static class Screen
{
    private const string FullKey = "screen_full";
    private const int UsualWidth = 1280,
        UsualHeight = 720;

    public static int Width { get; private set; } = UsualWidth;
    public static int Height { get; private set; } = UsualHeight;
    public static float Aspect => (float)Width / Height;

    /// <summary>Pixels an inch; 0 when the device doesn't tell.</summary>
    public static float Dpi { get; internal set; }

    /// <summary>Pictures that the display shows in a second.</summary>
    public static float RefreshRate { get; set; } = 60;

    /// <summary>Left, bottom, right and top borders that a notch or a round corner covers.</summary>
    internal static Vector4 Unsafe { get; set; }

    public static ScreenOrientation Orientation { get; internal set; }

    /// <summary>The window covers the whole display. F11 and Alt+Enter switch it too; it is kept for the next start.</summary>
    public static bool IsFull
    {
        get => Prefs.GetInt(FullKey) != 0;
        set
        {
            if (value == IsFull)
                return;
            Prefs.SetInt(FullKey, value ? 1 : 0);
            FullChanged.Raise(value);
        }
    }

    public static Signal<bool> FullChanged { get; } = new();

    /// <summary>Raised when the size has changed.</summary>
    public static Signal Resized { get; } = new();

    internal static void BeUsual() => Resize(UsualWidth, UsualHeight);

    public static void Resize(int width, int height)
    {
        if (width <= 0 || height <= 0 || (width == Width && height == Height))
            return;
        (Width, Height) = (width, height);
        Resized.Raise();
    }
}
