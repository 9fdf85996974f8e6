using Microsoft.Extensions.Hosting;

namespace Quarnby.Server;

/// <summary>
/// All that this server's players listen to. News comes by the <see cref="ITopic"/>s, from whichever server made the change. Besides,
/// everything is read again every few seconds, which makes up for a silo that died with news in hand, and finds the operator's changes.
/// </summary>
internal sealed class Watches(IGrainFactory grains, Storage storage, ILogger<Watches> log) : BackgroundService, ITopicWatcher
{
    private static readonly TimeSpan RenewalPeriod = TimeSpan.FromSeconds(5);

    private readonly Lock _lock = new();
    private readonly Dictionary<string, List<Watch>> _byTopic = [];
    private ITopicWatcher? _self;

    private ITopicWatcher Self => LazyInitializer.EnsureInitialized(ref _self, () => grains.CreateObjectReference<ITopicWatcher>(this));

    /// <summary>Watches and reads everything again, as happens by itself every few seconds.</summary>
    public Task RenewAll()
    {
        string[] topics;
        lock (_lock)
            topics = [.. _byTopic.Keys];
        return Parallel.ForEachAsync(topics, (topic, _) => new(Renew(topic)));
    }

    Task ITopicWatcher.Changed(string topic) => Refresh(topic);

    /// <summary>Ends when the listener has been sent what lies there now.</summary>
    internal async Task Listen(Connection connection, int id, Watch wanted)
    {
        Stop(connection, id);
        var listeners = connection.State<Listeners>();
        if (listeners.Count >= Limits.ListenersPerLink)
            throw RefusedException.Failed("This link has too many listeners.");
        var watch = (listeners[id] = Join(connection, id, wanted)).Watch;
        // In this order, so that no change falls between the two.
        await Attempt(watch.Place.Topic, topic => Grain(topic).Watch(Self));
        await watch.Refresh(storage);
    }

    internal void Stop(Connection connection, int id)
    {
        if (connection.State<Listeners>().Remove(id, out var listener))
            Leave(listener);
    }

    internal void StopAll(Connection connection)
    {
        foreach (var id in connection.State<Listeners>().Keys.ToArray())
            Stop(connection, id);
    }

    /// <summary>Never fails: what is committed must not be answered as a failure.</summary>
    internal Task Tell(IEnumerable<string> topics) =>
        Task.WhenAll(topics.Distinct().Select(name => Attempt(name, topic => Grain(topic).Tell())));

    protected override async Task ExecuteAsync(CancellationToken stopping)
    {
        using var timer = new PeriodicTimer(RenewalPeriod);
        while (await timer.WaitForNextTickAsync(stopping))
            await RenewAll();
    }

    private async Task Renew(string name)
    {
        await Attempt(name, topic => Grain(topic).Watch(Self));
        await Attempt(name, Refresh);
    }

    private Task Refresh(string topic)
    {
        Watch[] watches;
        lock (_lock)
            watches = [.. _byTopic.GetValueOrDefault(topic) ?? []];
        return Task.WhenAll(watches.Select(watch => watch.Refresh(storage)));
    }

    private Listener Join(Connection connection, int id, Watch wanted)
    {
        lock (_lock)
        {
            if (!_byTopic.TryGetValue(wanted.Place.Topic, out var watches))
                _byTopic.Add(wanted.Place.Topic, watches = []);
            if (watches.Find(known => known.Question == wanted.Question) is not { } watch)
                watches.Add(watch = wanted);
            var listener = new Listener(connection, id, watch);
            watch.Add(listener);
            return listener;
        }
    }

    private void Leave(Listener listener)
    {
        var watch = listener.Watch;
        lock (_lock)
        {
            watch.Remove(listener);
            var watches = _byTopic[watch.Place.Topic];
            if (watch.IsDeserted && watches.Remove(watch) && watches.Count == 0)
                _byTopic.Remove(watch.Place.Topic);
        }
    }

    private ITopic Grain(string topic) => grains.GetGrain<ITopic>(topic);

    /// <summary>For what the next renewal makes up for.</summary>
    private async Task Attempt(string topic, Func<string, Task> step)
    {
        try
        {
            await step(topic);
        }
        catch (Exception failure)
        {
            // Only the first step: the rest of a path may be a secret, such as a door code.
            log.LogWarning("News of {Kind} will be late: {Failure}", topic.Split('/')[0], failure.GetType().Name);
        }
    }

    /// <summary>One connection's, by their ids. Only its own requests touch it, and they never overlap.</summary>
    private sealed class Listeners : Dictionary<int, Listener>;
}
