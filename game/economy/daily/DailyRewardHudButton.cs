namespace Quarnby;

/// <summary>Stands at the left of the HUD while today's reward waits.</summary>
public sealed class DailyRewardHudButton : Widget
{
    private const int DockOrder = 150;

    public Button chip = null!;

    protected override void Prepare() => Listen(chip.Clicked, OpenWindow);

    protected override void Started() => HudLeftDock.Instance?.Attach(chip.Node.Rect, DockOrder);

    protected override void Frame() =>
        chip.Live?.Node.IsActive =
            DailyRewardManager.Instance is { ClaimAvailable: true }
            && !FtueGates.IsTutorialRunning
            && LiveOps.IsOn("daily_hud_chip_on", true);

    protected override void Destroyed() => HudLeftDock.Instance?.Detach(chip.Node.Rect);

    private static void OpenWindow()
    {
        if (PhonePanelUI.Instance is { IsOpen: true } phone)
            phone.Close();
        DailyRewardPanelUI.Instance?.Open("hud");
    }
}
