/*
 * Opens the bug report form on a tap and hides its button where neither the manager nor the form
 * exists. Visibility is set on activation and again whenever the poll timer is due, since either
 * may appear later.
 */
namespace Quarnby;

/// <summary>The HUD's way to a bug report with a picture.</summary>
public sealed class BugReportOpenButton : Component
{
    private const float PollInterval = 1;

    public Button? button;

    /// <summary>What is hidden where nobody takes reports; without one, the button.</summary>
    public Node? visualRoot;
    public bool hideWhenUnavailable = true;

    private RefreshTimer _poll;

    /// <summary>
    /// Being signed in isn't asked here: the button stays visible offline, and the form itself says
    /// that reports are unavailable.
    /// </summary>
    public static bool IsSystemPresent() => BugReportManager.Instance is not null || BugReportPanelUI.Instance is not null;

    protected override void Created()
    {
        button ??= Get<Button>();
        Listen(button?.Clicked, OnClick);
    }

    protected override void Activated() => RefreshVisibility();

    protected override void Frame()
    {
        if (_poll.IsDue(PollInterval))
            RefreshVisibility();
    }

    public static void OnClick()
    {
        // The manager goes first because it takes the picture before opening the form; the form
        // alone opens without one.
        if (BugReportManager.Instance is { } reports)
            reports.RequestCaptureAndOpen();
        else if (BugReportPanelUI.Instance is { } panel)
            panel.Open();
        else
            Log.Warning("[BugReport] Ни BugReportManager, ни BugReportPanelUI не найдены — кнопка ничего не делает.");
    }

    private void RefreshVisibility()
    {
        if (!hideWhenUnavailable)
            return;
        var isPresent = IsSystemPresent();
        // Switched off, its own node would never ask again.
        if ((visualRoot ?? button?.Node) is { } target && target != Node)
        {
            target.IsActive = isPresent;
            return;
        }
        // Here the node stays active so that Frame goes on polling; the button is disabled and its
        // group, if any, made transparent to sight and taps.
        button?.IsInteractable = isPresent;
        if (Get<AlphaGroup>() is { } group)
        {
            group.Alpha = isPresent ? 1 : 0;
            group.CatchesTaps = isPresent;
            group.IsInteractable = isPresent;
        }
    }
}
