namespace Quarnby;

/// <summary>The row of a job that ends: it says how far that is, and how long it still takes.</summary>
public abstract class TimedJobEntry : JobEntry
{
    public Label progressPercentText = null!,
        remainingTimeText = null!;

    private Shown<int> _lastPercent,
        _lastTime;

    protected abstract float Progress { get; }

    /// <summary>Seconds, by the player's own clock.</summary>
    protected abstract float Remaining { get; }

    public override void Refresh()
    {
        MoveBar(Progress);
        var (percent, left) = (Maths.Round(Maths.Clamp01(Progress) * 100), (int)MathF.Ceiling(Remaining));
        if (_lastPercent.Changes(percent))
            progressPercentText.Text = Percents.Of(percent);
        if (_lastTime.Changes(left))
            remainingTimeText.Text = JobTime.Of(left);
    }

    protected override void ShowAnew()
    {
        _lastPercent = _lastTime = default;
        progressFill.FillAmount = Progress;
    }
}
