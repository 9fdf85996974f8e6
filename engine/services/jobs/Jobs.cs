namespace Quarnby.Engine;

/// <summary>Work on other threads without garbage. Schedule and complete on the main thread; complete every handle once.</summary>
public static class Jobs
{
    /// <summary>Fewer items are done at once by the caller: waking a thread would cost more.</summary>
    public const int LeastItemsForWorkers = 1000;

    /// <summary>A job that doesn't say how many <paramref name="items"/> it has always goes to a worker.</summary>
    public static JobHandle Schedule<T>(T job, JobHandle after = default, int items = int.MaxValue)
        where T : IJob
    {
        if (items >= LeastItemsForWorkers || !after.HasEnded)
            return JobWork<Whole<T>>.Start(new(job), 1, 1, after);
        after.Complete();
        job.Execute();
        return default;
    }

    /// <summary>Each worker takes <paramref name="batch"/> items at a time.</summary>
    public static JobHandle For<T>(T job, int count, int batch, JobHandle after = default)
        where T : IJobFor
    {
        if (count >= LeastItemsForWorkers || !after.HasEnded)
            return JobWork<T>.Start(job, count, Math.Max(1, batch), after);
        after.Complete();
        for (var i = 0; i < count; i++)
            job.Execute(i);
        return default;
    }

    private struct Whole<T>(T job) : IJobFor
        where T : IJob
    {
        public void Execute(int index) => job.Execute();
    }
}
