/*
 * Plays a sleep as a time-lapse over the game. SleepManager runs Play first, moves the clock
 * behind the cover, and then runs FadeOut, so Play leaves the cover up when it ends. Within Play
 * each frame turns the share of the run into a day and an hour, from which SetHour derives the
 * texts, the sky colour, the places of sun and moon and the bar. Its timing uses real time, not
 * the game's clock.
 */
namespace Quarnby;

/// <summary>Covers the game while the hours of a sleep run by, with sun and moon going round. It can't be closed.</summary>
public sealed partial class SleepOverlayUI : Widget
{
    public const float FadeInSeconds = 0.4f,
        HoldSeconds = 0.35f,
        FadeOutSeconds = 0.6f;
    /// <summary>
    /// Keeps the run visible and its duration above zero, however small the seconds passed to Play.
    /// </summary>
    private const float ShortestRun = 0.5f;

    public Image background = null!;
    public AlphaGroup group = null!;
    public Label clockText = null!;
    public Label dayText = null!;
    public Image barFill = null!;

    /// <summary>They go round the middle of the horizon, opposite each other.</summary>
    public Rectangle? sun,
        moon;
    /// <summary>
    /// Half the width and half the height of the ellipse on which sun and moon travel.
    /// </summary>
    public Vector2 orbit = new(640, 720);

    public Color nightColor = new(0.03f, 0.04f, 0.1f),
        dawnColor = new(0.3f, 0.16f, 0.1f),
        dayColor = new(0.1f, 0.18f, 0.28f),
        duskColor = new(0.24f, 0.1f, 0.18f);

    public static SleepOverlayUI? Instance => Sole<SleepOverlayUI>.Instance;

    protected override bool Admit() => Sole<SleepOverlayUI>.Admit(this);

    protected override void Dismiss() => Sole<SleepOverlayUI>.Dismiss(this);

    public IEnumerator<Wait> Play(int startDay, int startHour, int hours, float seconds)
    {
        Node.SiblingIndex = int.MaxValue;
        group.Node.IsActive = true;
        ShowPassed(0);
        yield return Wait.For(Fade(0, 1, FadeInSeconds));
        var duration = MathF.Max(seconds, ShortestRun);
        for (var passed = 0f; passed < duration; )
        {
            passed += Time.RealDelta;
            ShowPassed(Maths.SmoothStep(0, duration, passed));
            yield return Wait.Frame;
        }
        // The hour of waking stays readable for a moment before the caller goes on.
        yield return Wait.RealSeconds(HoldSeconds);

        void ShowPassed(float share)
        {
            // Hours count on past midnight and are split afterwards: from 22 with 8 hours, a share
            // of 0.5 gives 26, which is 2:00 on the next day.
            var hour = startHour + (share * hours);
            SetHour(startDay + ((int)hour / 24), hour % 24, share);
        }
    }

    public IEnumerator<Wait> FadeOut()
    {
        yield return Wait.For(Fade(1, 0, FadeOutSeconds));
        group.Node.IsActive = false;
    }

    /// <summary>The clock shows full hours; the sky glides between them.</summary>
    public void SetHour(int day, float hour, float progress)
    {
        (clockText.Text, dayText.Text) = (SleepTexts.FullHour((int)hour), SleepTexts.Day(day));
        background.Color = ColorForHour(hour);
        // The angle is zero at noon, so the sun is at (0, 720) at 12 and at (640, 0) at 18, with
        // the moon mirrored through the middle.
        var (sin, cos) = MathF.SinCos((hour - 12) * MathF.Tau / 24);
        sun?.Position = new Vector2(sin, cos) * orbit;
        moon?.Position = new Vector2(sin, cos) * -orbit;
        SetProgress(progress);
    }

    public void SetProgress(float progress)
    {
        if (barFill.FillKind == ImageFill.Bar)
            barFill.FillAmount = Maths.Clamp01(progress);
        else
            PartyUiBuild.SetBarFill(barFill, progress);
    }

    /// <summary>
    /// Wraps the hour into 0 to 24 first, so -1 counts as 23. Dawn is full at 6.5, day at 8, dusk
    /// at 19 and night at 21; at 18 the share is 0.5, halfway from day to dusk. Between those
    /// changes the share leaves 0 to 1 (at 12 it is 3.67), so the bands count on Color.Lerp
    /// clamping it.
    /// </summary>
    public Color ColorForHour(float hour)
    {
        hour -= 24 * MathF.Floor(hour / 24);
        return hour switch
        {
            < 6.5f => Color.Lerp(nightColor, dawnColor, (hour - 5) / 1.5f),
            < 17 => Color.Lerp(dawnColor, dayColor, (hour - 6.5f) / 1.5f),
            < 19 => Color.Lerp(dayColor, duskColor, (hour - 17) / 2),
            _ => Color.Lerp(duskColor, nightColor, (hour - 19) / 2),
        };
    }

    private IEnumerator<Wait> Fade(float from, float to, float seconds)
    {
        for (var passed = 0f; passed < seconds; passed += Time.RealDelta)
        {
            group.Alpha = Maths.Lerp(from, to, passed / seconds);
            yield return Wait.Frame;
        }
        // The loop stops short of the end value, so it is set here; with zero seconds the loop,
        // and its division, is skipped.
        group.Alpha = to;
    }
}
