namespace Quarnby;

/// <summary>Writes beside the game, one job after the other, for a disk may take longer than a frame lasts.</summary>
internal sealed class BackgroundWriter
{
    private Task _work = Task.CompletedTask;

    /// <summary>The job reports its own failures.</summary>
    public void Start(Action job)
    {
        // On a thread of its own: those of the pool may all be busy baking models.
        _work = _work.ContinueWith(_ => job(), CancellationToken.None, TaskContinuationOptions.LongRunning, TaskScheduler.Default);
        // Where no real time passes, the disk takes none either.
        if (GameLoop.IsSteppedByHand)
            Wait();
    }

    /// <summary>Returns when nothing is being written any more.</summary>
    public void Wait() => _work.Wait();
}
