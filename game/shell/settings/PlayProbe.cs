namespace Quarnby;

/// <summary>
/// Measures frames that the player watches: none while a scene settles, a window of the game hides the world, or he is at another program.
/// </summary>
public abstract class PlayProbe : Component
{
    protected const float ResumeWarmupSeconds = 5;

    private double _warmupEnd,
        _frameLength;

    protected virtual float FirstWarmupSeconds => ResumeWarmupSeconds;

    protected override void Activated() => BeginWarmup(FirstWarmupSeconds);

    /// <summary>Also after the machine has slept in the middle of a frame.</summary>
    protected override void AppPaused(bool paused) => BeginWarmup(ResumeWarmupSeconds);

    protected override void Frame()
    {
        // Another display, for one, has another length.
        if (HidesWorld.IsHidden || !GameLoop.IsWatched || _frameLength != GraphicsSettings.FrameLength)
            BeginWarmup(ResumeWarmupSeconds);
        _frameLength = GraphicsSettings.FrameLength;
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
