using Microsoft.Extensions.Hosting;

namespace Quarnby.Server;

/// <summary>Keeps the host from listening to the process's signals: whoever has started a server says when it ends.</summary>
internal sealed class NoLifetime : IHostLifetime
{
    public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

    public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
}
