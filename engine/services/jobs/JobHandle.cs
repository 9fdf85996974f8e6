namespace Quarnby.Engine;

/// <summary>A scheduled job. The default value is one that is done.</summary>
public readonly struct JobHandle
{
    private readonly JobWork? _work;
    private readonly int _use;

    internal JobHandle(JobWork work) => (_work, _use) = (work, work.Use);

    /// <summary>When the loop is stepped by hand this waits for the job, so that every run takes the same frames.</summary>
    public bool IsCompleted
    {
        get
        {
            if (GameLoop.IsSteppedByHand)
                Work?.Wait();
            return HasEnded;
        }
    }

    internal bool HasEnded => Work?.HasEnded ?? true;

    /// <summary>None once the job was completed: its work item then serves another.</summary>
    internal JobWork? Work => _work?.Use == _use ? _work : null;

    /// <summary>Waits for the job and those before it, and throws what one of them threw. A second call does nothing.</summary>
    public void Complete() => Work?.Retire()?.Throw();
}
