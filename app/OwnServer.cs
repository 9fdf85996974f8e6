using Quarnby.Engine;
using Quarnby.Wire;

namespace Quarnby.App;

/// <summary>This computer's server: started when the game first asks for it, and again should it have ended.</summary>
internal sealed class OwnServer : IDisposable
{
    private const string Folder = "server";

    private ServerProcess? _process;

    public Task<ServerAddress?> Find()
    {
        if (_process is not { IsRunning: true })
        {
            _process?.Dispose();
            _process = new(Path.Combine(AppContext.BaseDirectory, Folder), DataFolder.PathOf(Folder));
        }
        return _process.Address;
    }

    public void Dispose() => _process?.Dispose();
}
