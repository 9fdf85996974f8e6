namespace Quarnby;

/// <summary>An image whose picture may have to be rendered first. Only one is in a frame, so that a long list is there at once.</summary>
public sealed class LatePicture : Widget
{
    /// <summary>The window has come up by then.</summary>
    private const float Delay = 0.2f;

    private static long s_lastFrame = -1;

    public Image image = null!;

    private object? _subject;
    private Func<Sprite?>? _draw;
    private double _dueAt;

    protected override void Frame()
    {
        if (_draw is not { } draw || Time.RealNow < _dueAt || s_lastFrame == Time.FrameNumber)
            return;
        (s_lastFrame, _draw) = (Time.FrameNumber, null);
        image.ShowOrHide(draw());
    }

    /// <summary>The picture that it has stays meanwhile, if that is of the same subject.</summary>
    public void Show(object subject, Func<Sprite?> draw)
    {
        if (!subject.Equals(_subject))
        {
            image.ShowOrHide(null);
            _dueAt = Time.RealNow + Delay;
        }
        (_subject, _draw) = (subject, draw);
    }

    public void Show(StaffData staff, Sprite? defaultPortrait) =>
        Show(staff, () => StaffManager.Instance?.GetStaffPortrait(staff) ?? defaultPortrait);
}
