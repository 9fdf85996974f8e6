namespace Quarnby;

/// <summary>What is seen in the place of a video: it says so, counts down, and closes by itself.</summary>
public sealed class VideoCardUI : WindowPanel<VideoCardUI>
{
    public const int Seconds = 5;

    public Label secondsText = null!;
    public Image ring = null!;

    private Action<bool>? _onEnd;
    private float _secondsLeft;

    protected override void Frame()
    {
        if (!IsOpen)
            return;
        _secondsLeft -= Time.RealDelta;
        if (_secondsLeft > 0)
            ShowTime();
        else
            Close();
    }

    protected override void Destroyed() => ReportEnd();

    /// <param name="onEnd">Is told whether it ran to its end.</param>
    public void Open(Action<bool>? onEnd)
    {
        ReportEnd();
        (_onEnd, _secondsLeft) = (onEnd, Seconds);
        ShowTime();
        ShowWindow();
    }

    public override void Close()
    {
        base.Close();
        ReportEnd();
    }

    private void ShowTime()
    {
        ring.FillAmount = _secondsLeft / Seconds;
        secondsText.Text = ((int)MathF.Ceiling(_secondsLeft)).ToString();
    }

    private void ReportEnd()
    {
        var onEnd = _onEnd;
        _onEnd = null;
        onEnd.Raise(_secondsLeft <= 0);
    }
}
