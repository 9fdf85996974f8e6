namespace Quarnby;

/// <summary>Writes beside the game, for a disk may take longer than a frame lasts.</summary>
internal sealed class BackgroundWriter
{
    private readonly Lock _lock = new();
    private Action? _next;
    private Task? _work;

    /// <summary>A job that still waits is dropped for the newer one, which writes all that it would have.</summary>
    public void Start(Action job)
    {
        if (GameLoop.IsSteppedByHand)
        {
            job();
            return;
        }
        lock (_lock)
        {
            _next = job;
            _work ??= Task.Run(WorkOff);
        }
    }

    /// <summary>Returns when nothing is being written any more.</summary>
    public void Wait()
    {
        Task? work;
        lock (_lock)
            work = _work;
        work?.Wait();
    }

    private void WorkOff()
    {
        while (true)
        {
            Action? job;
            lock (_lock)
            {
                (job, _next) = (_next, null);
                if (job is null)
                    _work = null;
            }
            if (job is null)
                return;
            job();
        }
    }
}
