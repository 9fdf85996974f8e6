namespace Quarnby;

/// <summary>A problem or something ready, with a button; or a timer.</summary>
public sealed class PhoneHubFeedRowUI : Widget
{
    public Image iconBackground = null!,
        iconImage = null!,
        progressFill = null!;
    public Label titleText = null!,
        detailText = null!,
        actionText = null!,
        timerText = null!;
    public Node progressRoot = null!,
        timerRoot = null!;
    public Button actionButton = null!,
        rowButton = null!;

    private Action? _onAction,
        _onRowTap;
    private Shown<long> _shownSeconds;

    protected override void Prepare()
    {
        Listen(actionButton.Clicked, () => _onAction?.Invoke());
        Listen(rowButton.Clicked, () => _onRowTap?.Invoke());
    }

    public void Setup(Sprite? icon, string title, string? detail, string actionLabel, Action? onAction, Action? onRowTap, PhoneInks inks)
    {
        (_onAction, _onRowTap) = (onAction, onRowTap);
        (iconBackground.Color, iconImage.Color) = (inks.Back, inks.Ink);
        iconImage.ShowOrHide(icon);
        titleText.Text = title;
        detailText.ShowOrHide(detail);
        progressRoot.IsActive = timerRoot.IsActive = false;
        actionButton.Node.IsActive = onAction is not null && actionLabel.Length > 0;
        actionText.Text = actionLabel;
        rowButton.IsInteractable = onRowTap is not null;
    }

    public void SetupTimer(Sprite? icon, PhoneInks inks, string title, Action? onOpen)
    {
        Setup(icon, title, null, "", null, onOpen, inks);
        timerRoot.IsActive = true;
        _shownSeconds = default;
    }

    /// <param name="progress">Below 0: no bar.</param>
    public void SetTimer(long seconds, float progress)
    {
        if (_shownSeconds.Changes(seconds))
            timerText.Text = PhoneHubFeed.FormatTimer(seconds);
        progressRoot.IsActive = progress >= 0;
        progressFill.FillAmount = Maths.Clamp01(progress);
    }
}
