/*
 * Counts frames and real time until the refresh interval has passed, then writes the rounded rate
 * into a label, coloured by its ratio to the target. Created looks for the label and decides
 * whether the component runs; Frame follows the setting and calls Count only while the label
 * shows. StartOver empties the running counts on activation and whenever the setting flips, so no
 * stale span enters the first number.
 */
namespace Quarnby;

/// <summary>The frame rate as one number, coloured by how near it is to the target. Shown when the settings ask for it.</summary>
public sealed class HudFpsCounter : Component
{
    public const float GoodRatio = 0.9f,
        WarnRatio = 0.6f;

    private const float ShortestInterval = 0.05f;
    private const int UsualTarget = 60;

    public static readonly Color ColorGood = new(0.3f, 0.95f, 0.35f),
        ColorWarn = new(1, 0.85f, 0.2f),
        ColorBad = new(1, 0.3f, 0.25f);

    public Label? fpsText;
    public bool showInReleaseBuild = true;
    public float refreshInterval = 0.5f;

    private int _frames,
        _lastShown;
    private float _elapsed;

    /// <summary>
    /// Reuses a counter already on the text's node, so calling it again doesn't add a second one.
    /// </summary>
    public static HudFpsCounter? Ensure(Label? text) => text is null ? null : text.Get<HudFpsCounter>() ?? text.Node.Add<HudFpsCounter>();

    /// <summary>
    /// A target below 1 counts as 60. Against 60, a rate of 50 gives 0.83 and ColorWarn, and 30
    /// gives 0.5 and ColorBad.
    /// </summary>
    public static Color ColorOf(int rate, int target) =>
        ((float)rate / (target < 1 ? UsualTarget : target)) switch
        {
            >= GoodRatio => ColorGood,
            >= WarnRatio => ColorWarn,
            _ => ColorBad,
        };

    protected override void Created()
    {
        fpsText ??= Get<Label>();
        if (fpsText is null)
            Log.Warning("[HudFpsCounter] There is no text to write into; the counter is off.", this);
        fpsText?.IsEnabled = false;
        IsEnabled = fpsText is not null && (DeviceFacts.IsDevelopment || showInReleaseBuild);
    }

    protected override void Activated() => StartOver();

    protected override void Frame()
    {
        if (fpsText!.IsEnabled != GameSettings.ShowsFps)
        {
            fpsText.IsEnabled = GameSettings.ShowsFps;
            StartOver();
        }
        if (fpsText.IsEnabled)
            Count(fpsText);
    }

    private void StartOver()
    {
        (_frames, _elapsed, _lastShown) = (0, 0, int.MinValue);
        fpsText?.Text = "--";
    }

    private void Count(Label text)
    {
        _frames++;
        _elapsed += Time.RealDelta;
        // The lower bound holds even for a refreshInterval of zero, so the division below has a
        // positive divisor.
        if (_elapsed < Math.Max(refreshInterval, ShortestInterval))
            return;
        var rate = (int)MathF.Round(_frames / _elapsed);
        (_frames, _elapsed) = (0, 0);
        // StartOver sets _lastShown to int.MinValue, so the first rate after it replaces the
        // dashes.
        if (rate == _lastShown)
            return;
        _lastShown = rate;
        (text.Text, text.Color) = ($"{rate}", ColorOf(rate, GraphicsSettings.TargetRate));
    }
}
