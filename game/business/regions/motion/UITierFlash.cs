/*
 * Raises an overlay's alpha to a peak, holds it and lets it fall, then switches the overlay off.
 * Play feeds StrengthAt through Animate, and Stop resets both alpha and node.
 */
namespace Quarnby;

/// <summary>Lets an overlay flash once.</summary>
public sealed class UITierFlash : MotionEffect
{
    public Image? flashImage;
    public float duration = 0.8f,
        inPortion = 0.18f,
        holdPortion = 0.12f,
        peakAlpha = 0.7f;

    protected override void Prepare() => Stop();

    protected override void Deactivated() => Stop();

    public void Play(float intensity = 1)
    {
        if (flashImage is null || !Node.IsActiveInTree)
            return;
        var (total, peak) = (Math.Max(duration, ShortestDuration), peakAlpha * Math.Clamp(intensity, 0, 1));
        flashImage.Node.IsActive = true;
        // When rise and hold together exceed the duration, the run is stretched so that both still
        // finish.
        Animate(total * Math.Max(1, inPortion + holdPortion), elapsed => SetAlpha(peak * StrengthAt(elapsed / total)), Stop);
    }

    public override void Stop()
    {
        base.Stop();
        SetAlpha(0);
        flashImage.Live?.Node.IsActive = false;
    }

    public void SetAlpha(float alpha) => flashImage.Live?.Color = flashImage!.Color.WithAlpha(alpha);

    private float StrengthAt(float t)
    {
        // By default the fall takes 0.7 of the time: at t = 0.24 the quotient is above 1 and is
        // capped, which makes the hold; at t = 0.65 the strength is 0.5.
        var fall = 1 - inPortion - holdPortion;
        return t < inPortion ? t / inPortion
            : fall > 0 ? Math.Min(1, (1 - t) / fall)
            : 1;
    }
}
