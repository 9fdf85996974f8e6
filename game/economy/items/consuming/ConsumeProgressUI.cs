/*
 * Draws a use's progress with one linear tween to full, which is started afresh whenever the
 * animator announces a new remaining time. ShowUse sets the ring to the present progress, so a use
 * already under way is shown rightly. At the end OnFinished comes before OnStopped: Finished sets
 * _finished, and UseStopped reads it to choose between the quick completion and the cancel colour.
 */
namespace Quarnby;

/// <summary>A ring that fills towards the end of a drink or smoke. It ends with a punch, or in red when the use is broken off.</summary>
public sealed class ConsumeProgressUI : ConsumeWidget
{
    private const float HoldTintSeconds = 0.12f,
        CancelTintSeconds = 0.1f,
        PunchSeconds = 0.25f;

    public Image fillImage = null!,
        iconImage = null!;
    public float fadeInDuration = 0.15f;
    public float fadeOutDuration = 0.25f;
    public float completeDuration = 0.1f;
    public float completePunch = 0.12f;
    public Color cancelColor = new(1, 0.35f, 0.3f);
    public Color holdColor = new(0.45f, 1, 0.45f);

    /// <summary>
    /// The latest fill tween, kept so that a preview's pause or a cancel can get at it.
    /// </summary>
    private Tween? _fillTween;
    private Color _fillColor;
    private bool _finished;

    protected override void Prepare()
    {
        // Taken before any tint, as the colour to go back to after a hold or a cancel.
        _fillColor = fillImage.Color;
        group.IsInteractable = group.CatchesTaps = false;
    }

    protected override void Follow(PlayerConsumeAnimator consume, Subscriptions events)
    {
        events.Listen(consume.OnTimingChanged, FillWithin);
        events.Listen(consume.OnFinished, Finished);
        events.Listen(consume.OnPreviewPausedChanged, Pause);
        events.Listen(consume.OnHoldChanged, Tint);
    }

    protected override void ShowUse(PlayerConsumeAnimator consume)
    {
        // Must come before FillWithin, because it stops all tweens on the image.
        Rewind(consume.Progress);
        iconImage.ShowOrHide(consume.CurrentItem?.icon);
        group.FadeTo(1, fadeInDuration);
        FillWithin(consume.RemainingSeconds);
        // Comes last, as it pauses the tween that FillWithin has just made.
        Pause(consume.IsPreviewPaused);
    }

    protected override void UseStopped()
    {
        if (!_finished)
        {
            // The ring stays where the use was broken off while it turns red and fades.
            _fillTween?.Stop();
            fillImage.ColorTo(cancelColor, CancelTintSeconds);
        }
        // After a finished use the fade waits until the ring has filled up.
        group.FadeTo(0, fadeOutDuration).After(_finished ? completeDuration : 0);
    }

    protected override void HideAtOnce()
    {
        Rewind(0);
        // A fade still running would overwrite the alpha set next.
        Tween.StopAll(group);
        group.Alpha = 0;
    }

    private void Rewind(float fill)
    {
        _finished = false;
        Tween.StopAll(fillImage);
        (fillImage.Color, fillImage.FillAmount) = (_fillColor, fill);
    }

    /// <summary>
    /// Only the time to the end changes, so a 3-second rest that becomes 1 second under a hold
    /// fills three times as fast.
    /// </summary>
    private void FillWithin(float seconds) => _fillTween = fillImage.FillTo(1, MathF.Max(seconds, 0.01f)).With(Ease.Linear);

    private void Pause(bool paused) => _fillTween?.IsPaused = paused;

    private void Tint(bool holding) => fillImage.ColorTo(holding ? holdColor : _fillColor, HoldTintSeconds);

    private void Finished(ItemUseAnimation kind, ItemData? item, float seconds)
    {
        _finished = true;
        // Takes the place of the slow fill and closes whatever gap is left.
        _fillTween = fillImage.FillTo(1, completeDuration).With(Ease.OutQuad);
        if (completePunch > 0)
            fillImage.Rect.Punch(completePunch, PunchSeconds);
    }
}
