namespace Quarnby;

/// <summary>An effect of the interface that plays one animation at a time.</summary>
public abstract class MotionEffect : Widget
{
    protected const float ShortestDuration = 0.05f;

    public bool useUnscaledTime = true;

    private Routine? _running;

    public virtual void Stop() => _running?.Stop();

    /// <summary>Replaces what runs. The step gets the seconds that have passed, at last the whole duration.</summary>
    protected void Animate(float seconds, Action<float> step, Action? end = null)
    {
        _running?.Stop();
        if (Node.IsActiveInTree)
            _running = Run(Steps(seconds, step, end));
    }

    private IEnumerator<Wait> Steps(float seconds, Action<float> step, Action? end)
    {
        for (var elapsed = 0f; elapsed < seconds; )
        {
            elapsed = Math.Min(seconds, elapsed + (useUnscaledTime ? Time.RealDelta : Time.Delta));
            step(elapsed);
            yield return Wait.Frame;
        }
        end?.Invoke();
    }
}
