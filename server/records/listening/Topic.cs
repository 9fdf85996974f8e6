using Orleans.Concurrency;
using Orleans.Placement;

namespace Quarnby.Server;

[Reentrant, PreferLocalPlacement]
internal sealed class Topic : Grain, ITopic
{
    private readonly HashSet<ITopicWatcher> _watchers = [];

    public Task Watch(ITopicWatcher watcher)
    {
        _watchers.Add(watcher);
        return Task.CompletedTask;
    }

    public Task Tell() => Task.WhenAll(_watchers.ToArray().Select(TellOrForget));

    private async Task TellOrForget(ITopicWatcher watcher)
    {
        try
        {
            await watcher.Changed(this.GetPrimaryKeyString());
        }
        catch (Exception)
        {
            // Dead, or else it will soon watch again and read what it missed.
            _watchers.Remove(watcher);
        }
    }
}
