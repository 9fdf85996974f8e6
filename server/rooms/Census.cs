using Microsoft.Extensions.Hosting;

namespace Quarnby.Server;

/// <summary>How many players are in the rooms: exactly for this server, and as of a few seconds ago for the others.</summary>
internal sealed class Census(IGrainFactory grains, ILogger<Census> log) : BackgroundService
{
    private readonly Guid _server = Guid.NewGuid();
    private int _here;
    private volatile int _elsewhere;

    public int Players => Volatile.Read(ref _here) + _elsewhere;

    public void Add(int players) => Interlocked.Add(ref _here, players);

    protected override async Task ExecuteAsync(CancellationToken stopping)
    {
        using var beat = new PeriodicTimer(Heartbeat.Interval);
        while (await beat.WaitForNextTickAsync(stopping))
            try
            {
                _elsewhere = await grains.GetGrain<ICensusGrain>(0).Exchange(_server, Volatile.Read(ref _here));
            }
            catch (Exception failure)
            {
                log.LogWarning("The other servers' players could not be counted: {Reason}", failure.Message);
            }
    }
}
