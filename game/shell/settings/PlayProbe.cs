namespace Quarnby;

/// <summary>Measures frames of real play: none while a scene settles, a window hides the world or the game is minimised.</summary>
public abstract class PlayProbe : Component
{
    protected const float ResumeWarmupSeconds = 5;

    private double _warmupEnd;

    protected virtual float FirstWarmupSeconds => ResumeWarmupSeconds;

    protected override void Activated() => BeginWarmup(FirstWarmupSeconds);

    // A minimised window idles along at a few frames a second.
    protected override void AppPaused(bool paused)
    {
        _warmupEnd = 0;
        BeginWarmup(paused ? float.PositiveInfinity : ResumeWarmupSeconds);
    }

    protected override void Frame()
    {
        if (HidesWorld.IsHidden)
            BeginWarmup(ResumeWarmupSeconds);
        if (Time.RealNow >= _warmupEnd)
            Measure();
    }

    /// <summary>A longer one that has begun goes on.</summary>
    public void BeginWarmup(float seconds)
    {
        _warmupEnd = Math.Max(_warmupEnd, Time.RealNow + seconds);
        Forget();
    }

    protected abstract void Measure();

    /// <summary>What was measured so far.</summary>
    protected abstract void Forget();
}
