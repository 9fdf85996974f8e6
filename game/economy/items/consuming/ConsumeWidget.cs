/*
 * Binds a HUD part to whichever PlayerConsumeAnimator is the local one, and passes its start and
 * stop on to the subclass. Bind runs on activation, on each change of the local player, and with
 * null on deactivation.
 */
namespace Quarnby;

/// <summary>A part of the HUD that follows the local player's drinking and smoking, also a use that began before it.</summary>
public abstract class ConsumeWidget : Widget
{
    public AlphaGroup group = null!;

    private PlayerConsumeAnimator? _consume;

    protected PlayerConsumeAnimator? Consume => _consume.Live;

    private Subscriptions WhileBound => field ??= NewSubscriptions();

    protected override void Activated()
    {
        WhileActive.Listen(PlayerConsumeAnimator.LocalChanged, Bind);
        // The signal tells only of later changes, so the present player is fetched here.
        Bind(PlayerConsumeAnimator.Local);
    }

    protected override void Deactivated() => Bind(null);

    public void Bind(PlayerConsumeAnimator? consume)
    {
        // The order matters: listeners leave first, so that hiding can't call back into the
        // widget, and _consume is replaced last, so that HideAtOnce still reaches the old
        // animator.
        WhileBound.LeaveAll();
        HideAtOnce();
        _consume = consume;
        if (consume is null)
            return;
        WhileBound.Listen(consume.OnStarted, Began);
        WhileBound.Listen(consume.OnStopped, UseStopped);
        Follow(consume, WhileBound);
        if (consume.IsPlaying)
            ShowUse(consume);

        void Began(ItemUseAnimation kind) => ShowUse(consume);
    }

    protected abstract void Follow(PlayerConsumeAnimator consume, Subscriptions events);

    protected abstract void ShowUse(PlayerConsumeAnimator consume);

    protected abstract void UseStopped();

    /// <summary>
    /// Also called before any use was shown, so it must not count on one.
    /// </summary>
    protected abstract void HideAtOnce();
}
