namespace Quarnby;

/// <summary>A VIP's crown at the left of the HUD, with a dot while his chest waits.</summary>
public sealed class VipHudBadgeUI : Widget
{
    private const int DockOrder = 160;
    private const float PollSeconds = 0.5f;

    public Button badge = null!;
    public Node dot = null!;

    private double _nextPollAt;

    protected override void Prepare() => Listen(badge.Clicked, static () => VipManager.OpenPanel("hud_badge"));

    protected override void Started() => HudLeftDock.Instance?.Attach(badge.Node.Rect, DockOrder);

    protected override void Frame()
    {
        if (Time.RealNow < _nextPollAt || badge.IsDestroyed)
            return;
        _nextPollAt = Time.RealNow + PollSeconds;
        badge.Node.IsActive = VipManager.IsActive && !CasinoHudMode.IsApplied && !FtueGates.IsTutorialRunning;
        dot.IsActive = VipChest.CanClaim;
    }

    protected override void Destroyed() => HudLeftDock.Instance?.Detach(badge.Node.Rect);
}
