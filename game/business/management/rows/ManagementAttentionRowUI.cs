namespace Quarnby;

public sealed class ManagementAttentionRowUI : Widget
{
    public Image accentImage = null!;
    public Label titleText = null!,
        detailText = null!,
        actionText = null!;
    public Button actionButton = null!;

    private Action? _onAction;

    protected override void Prepare() => Listen(actionButton.Clicked, () => _onAction?.Invoke());

    public void Setup(Color accent, string title, string detail, string actionLabel, Action? onAction)
    {
        _onAction = onAction;
        accentImage.Color = accent;
        titleText.Text = title;
        detailText.ShowOrHide(detail);
        actionButton.Show(onAction is not null && actionLabel.Length > 0);
        actionText.Text = actionLabel;
    }
}
