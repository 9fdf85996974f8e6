/*
 * Ties a HUD button to the emote wheel and shows or hides it by looking at the first-time guide
 * once every GuideCheckSeconds. The looking ends for good as soon as there is nothing to hide, or
 * the guide is absent or through its core phase. Clicks do not wait for any of this: they go
 * straight to ToggleWheel.
 */
namespace Quarnby;

/// <summary>Opens and closes the emote wheel. It stays away during the core steps of the first-time guide.</summary>
public sealed class EmoteHudButton : Widget
{
    private const float GuideCheckSeconds = 1;

    public Button button = null!;

    /// <summary>Without it the button itself.</summary>
    public Node? visualRoot;
    public EmoteWheelPanelUI? emotePanel;

    private bool _ftueChecksDone;
    private double _nextFtueCheck;

    protected override void Prepare() => Listen(button.Clicked, ToggleWheel);

    protected override void Frame()
    {
        if (_ftueChecksDone || Time.RealNow < _nextFtueCheck)
            return;
        _nextFtueCheck = Time.RealNow + GuideCheckSeconds;
        var guide = FtueManager.Instance;
        // With no visualRoot and the button on this widget's own node, root stays null, so nothing
        // is hidden and the first check is also the last.
        var root = visualRoot ?? (button.Node == Node ? null : button.Node);
        root?.IsActive = guide is not { IsCorePhaseActive: true };
        _ftueChecksDone = root is null || guide is not { IsCorePhaseCompleted: false };
    }

    private void ToggleWheel()
    {
        if ((emotePanel.Live ?? EmoteWheelPanelUI.Instance) is { } wheel)
            wheel.Toggle();
        else
            Log.Warning("[EmoteHudButton] EmoteWheelPanelUI not found!", this);
    }
}
