using System.Runtime.ExceptionServices;

namespace Quarnby.Engine;

/// <summary>A job on its way through the thread pool. Used again once it was completed.</summary>
internal abstract class JobWork : IThreadPoolWorkItem
{
    private readonly object _gate = new();
    private readonly List<JobWork> _followers = [];
    private ExceptionDispatchInfo? _failure;
    private JobHandle _after;
    private volatile bool _hasEnded;
    private int _count,
        _batch,
        _workersLeft;
    private long _taken;

    public int Use { get; private set; }
    public bool HasEnded => _hasEnded;

    public void Wait()
    {
        lock (_gate)
            while (!_hasEnded)
                Monitor.Wait(_gate);
    }

    public ExceptionDispatchInfo? Retire()
    {
        Wait();
        _after.Work?.Retire();
        var failure = _failure;
        (_failure, _after) = (null, default);
        Use++;
        ReturnToPool();
        return failure;
    }

    void IThreadPoolWorkItem.Execute()
    {
        try
        {
            while (_failure is null && Interlocked.Add(ref _taken, _batch) - _batch is var from && from < _count)
                Run((int)from, (int)Math.Min(_count, from + _batch));
        }
        catch (Exception failure)
        {
            Interlocked.CompareExchange(ref _failure, ExceptionDispatchInfo.Capture(failure), null);
        }
        if (Interlocked.Decrement(ref _workersLeft) == 0)
            End();
    }

    protected abstract void Run(int from, int to);

    protected abstract void ReturnToPool();

    protected JobHandle Begin(int count, int batch, JobHandle after)
    {
        _count = count;
        _batch = batch;
        _after = after;
        _taken = 0;
        _hasEnded = false;
        if (after.Work is { } before)
            before.Precede(this);
        else
            Queue(null);
        return new(this);
    }

    private void Precede(JobWork follower)
    {
        lock (_gate)
        {
            if (_hasEnded)
                follower.Queue(_failure);
            else
                _followers.Add(follower);
        }
    }

    private void Queue(ExceptionDispatchInfo? failureBefore)
    {
        var workers = Math.Clamp(((_count - 1) / _batch) + 1, 1, Math.Max(1, Environment.ProcessorCount - 1));
        (_failure, _workersLeft) = (failureBefore, workers);
        for (var i = 0; i < workers; i++)
            ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
    }

    private void End()
    {
        lock (_gate)
        {
            foreach (var follower in _followers)
                follower.Queue(_failure);
            _followers.Clear();
            _hasEnded = true;
            Monitor.PulseAll(_gate);
        }
    }
}

internal sealed class JobWork<T> : JobWork
    where T : IJobFor
{
    private static readonly Stack<JobWork<T>> Idle = [];
    private T _job = default!;

    public static JobHandle Start(T job, int count, int batch, JobHandle after)
    {
        JobWork<T>? work;
        lock (Idle)
            Idle.TryPop(out work);
        work ??= new();
        work._job = job;
        return work.Begin(count, batch, after);
    }

    protected override void Run(int from, int to)
    {
        for (var i = from; i < to; i++)
            _job.Execute(i);
    }

    protected override void ReturnToPool()
    {
        _job = default!;
        lock (Idle)
            Idle.Push(this);
    }
}
