namespace Quarnby;

/// <summary>
/// The root of a window, with the parts that all windows have. While it is shown, its <see cref="Modal"/> holds back the
/// player and takes the keys.
/// </summary>
public sealed class WindowFrame : Widget
{
    public Modal modal = null!;
    public AlphaGroup group = null!;

    /// <summary>The window itself, without the dimmed game around it.</summary>
    public Rectangle card = null!;
    public Label title = null!;
    public Button closeButton = null!;

    private Tween? _fade;

    public bool IsShown => Node.IsActive;
    public bool IsFading => _fade is { IsDone: false };
    public bool IsClosing { get; private set; }

    // A fade that is cut off from above never reports its end.
    protected override void Deactivated()
    {
        if (IsClosing)
            Node.IsActive = false;
        Settle();
    }

    public void Show(WindowFade fade = default)
    {
        Settle();
        Node.IsActive = true;
        if (fade.In <= 0)
            return;
        SetUsable(!fade.LocksWhileComing);
        _fade = group.FadeTo(1, fade.In, from: 0).With(fade.Ease).Then(() => SetUsable(true));
    }

    public void Hide(WindowFade fade = default)
    {
        if (fade.Out <= 0 || !Node.IsActiveInTree)
            Node.IsActive = false;
        else if (!IsClosing)
        {
            IsClosing = true;
            SetUsable(false);
            _fade = group.FadeTo(0, fade.Out).With(fade.Ease).Then(() => Node.IsActive = false);
        }
    }

    private void Settle()
    {
        _fade?.Stop();
        IsClosing = false;
        group.Alpha = 1;
        SetUsable(true);
    }

    private void SetUsable(bool isUsable) => (group.IsInteractable, group.CatchesTaps) = (isUsable, isUsable);
}
