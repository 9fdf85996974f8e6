namespace Quarnby;

/// <summary>On a hidden strip of a window: shows a message for some real seconds. A newer one replaces the one on show.</summary>
public sealed class TimedMessage : Widget
{
    public Label text = null!;

    /// <summary>It fades out within the last so many seconds.</summary>
    public float fadeSeconds;

    private double _hideAt;

    public bool IsShown => Node.IsActive && Time.RealNow < _hideAt;

    protected override void LateFrame()
    {
        if (!IsShown)
            Hide();
        else if (fadeSeconds > 0)
            Node.GetOrAdd<AlphaGroup>().Alpha = Maths.Clamp01((float)(_hideAt - Time.RealNow) / fadeSeconds);
    }

    public void Show(string message, float seconds, Color? color = null)
    {
        text.Show(message, color);
        _hideAt = Time.RealNow + seconds;
        Node.IsActive = true;
    }

    /// <summary>Fades it in, for at least a second. While the window is closed, the HUD's toast says it.</summary>
    public void Tell(string? message, float seconds, Color color)
    {
        if (string.IsNullOrEmpty(message))
            return;
        if (Node.Parent is { IsActiveInTree: false })
        {
            HudHintToastUI.Instance?.Show(message);
            return;
        }
        Show(message, Math.Max(1, seconds), color);
        Node.GetOrAdd<AlphaGroup>().FadeTo(1, 0.15f, from: 0);
    }

    public void Hide() => Node.IsActive = false;
}
