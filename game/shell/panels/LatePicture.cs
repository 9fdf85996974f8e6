namespace Quarnby;

/// <summary>
/// Fills an image whose picture may have to be rendered first. Only one is rendered in a frame, so that a long list is there
/// at once; a row that is switched off waits until it is shown.
/// </summary>
public sealed class LatePicture : Widget
{
    /// <summary>The window has come up by then.</summary>
    private const float Delay = 0.2f;

    private object? _subject;
    private Func<Sprite?>? _draw;
    private double _dueAt;

    private Image Image => Get<Image>()!;

    protected override void Frame()
    {
        if (_draw is not { } draw || Time.RealNow < _dueAt || Pictures.HasRenderedThisFrame)
            return;
        _draw = null;
        Image.ShowOrHide(draw());
    }

    /// <summary>The picture that it has stays meanwhile, if that is of the same subject.</summary>
    public void Show(object? subject, Func<Sprite?> draw)
    {
        if (!Equals(subject, _subject))
        {
            Image.ShowOrHide(null);
            _dueAt = Time.RealNow + Delay;
        }
        (_subject, _draw) = (subject, draw);
    }
}
