/*
 * Moves an image from the left end of a bar to its width while it fades in and out. Play switches
 * the rectangle on and hands ShowAt to Animate; Stop ends the run and hides the rectangle, whether
 * at the end, by a call or on deactivation.
 */
namespace Quarnby;

/// <summary>Runs a shine once along a bar.</summary>
public sealed class UIBarFlash : MotionEffect
{
    public Rectangle? flashRect;

    /// <summary>None: the image on <see cref="flashRect"/>.</summary>
    public Image? flashImage;

    /// <summary>None: its own rectangle.</summary>
    public Rectangle? widthSource;
    public float duration = 2.2f,
        fadeInPortion = 0.1f,
        fadeOutPortion = 0.1f;
    public Curve easing = new(0, 0, 1, 1);

    protected override void Prepare()
    {
        flashImage ??= flashRect?.Get<Image>();
        widthSource ??= Get<Rectangle>();
        Stop();
    }

    protected override void Deactivated() => Stop();

    public void Play()
    {
        if (flashRect is null || widthSource is null || !Node.IsActiveInTree)
            return;
        flashRect.Node.IsActive = true;
        // Animate ends an earlier run by its routine, not through the Stop below, so the rectangle
        // switched on above stays on.
        Animate(duration, elapsed => ShowAt(elapsed / duration), Stop);
    }

    public override void Stop()
    {
        base.Stop();
        flashRect.Live?.Node.IsActive = false;
    }

    private void ShowAt(float t)
    {
        flashRect!.Position = new(Math.Clamp(easing.At(t), 0, 1) * widthSource!.Width, 0);
        // With the default portions t = 0.05 and t = 0.95 both give half the alpha. A portion of 0
        // skips its branch, so nothing is divided by it.
        var alpha =
            t < fadeInPortion ? t / fadeInPortion
            : t > 1 - fadeOutPortion ? (1 - t) / fadeOutPortion
            : 1;
        flashImage?.Color = flashImage.Color.WithAlpha(alpha);
    }
}
