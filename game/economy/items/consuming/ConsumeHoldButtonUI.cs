/*
 * Turns a press by pointer or key into a hold on the bound PlayerConsumeAnimator, and a release
 * into its end. The base class says when a use starts and stops, which fades the button in and
 * out. The hold can also end from the animator's side, and HoldChanged then lets the button spring
 * back.
 */
namespace Quarnby;

/// <summary>There while the player drinks or smokes: as long as it is pressed, the hand stays at the mouth.</summary>
public sealed class ConsumeHoldButtonUI : ConsumeWidget, IHearsPress
{
    public Label label = null!;
    public Image iconImage = null!;
    public HeldKey keys = null!;
    public float fadeDuration = 0.15f;
    public float pressedScale = 0.9f;
    public float pressDuration = 0.08f;

    private bool _pressed;

    protected override void Prepare()
    {
        Listen(keys.Pressed, Press);
        Listen(keys.Released, Release);
    }

    void IHearsPress.Pressed(PointerEvent pointer) => Press();

    void IHearsPress.Released(PointerEvent pointer) => Release();

    protected override void Follow(PlayerConsumeAnimator consume, Subscriptions events) =>
        events.Listen(consume.OnHoldChanged, HoldChanged);

    protected override void ShowUse(PlayerConsumeAnimator consume)
    {
        label.Text = consume.ActiveProfile?.HoldLabel ?? "";
        iconImage.ShowOrHide(consume.CurrentItem?.icon);
        SetVisible(true, fadeDuration);
    }

    protected override void UseStopped() => SetVisible(false, fadeDuration);

    /// <summary>
    /// Called before the base class lets go of the old animator, so Release still ends the hold
    /// there.
    /// </summary>
    protected override void HideAtOnce()
    {
        Release();
        SetVisible(false, 0);
    }

    private void SetVisible(bool visible, float seconds)
    {
        // Taps are cut off at once, while the fade is still running.
        group.IsInteractable = group.CatchesTaps = visible;
        group.FadeTo(visible ? 1 : 0, seconds);
    }

    private void Press()
    {
        // Without a running use the press is dropped, and _pressed stays false.
        if (Consume is not { IsPlaying: true } consume)
            return;
        _pressed = true;
        consume.SetHold(true);
        Node.Rect.ScaleTo(pressedScale, pressDuration).With(Ease.OutQuad);
    }

    private void Release()
    {
        // SetHold(false) comes back here through OnHoldChanged; as _pressed is cleared before that
        // call, the second pass ends here.
        if (!_pressed)
            return;
        _pressed = false;
        Consume?.SetHold(false);
        Node.Rect.ScaleTo(1, pressDuration).With(Ease.OutBack);
    }

    private void HoldChanged(bool holding)
    {
        if (!holding)
            Release();
    }
}
