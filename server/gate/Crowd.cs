namespace Quarnby.Server;

/// <summary>All links that have greeted. No installation and no address can keep the others out by the number of its links.</summary>
internal sealed class Crowd(ServerOptions options)
{
    private readonly Lock _lock = new();

    // In the order of their coming.
    private readonly LinkedList<Connection> _links = [];

    /// <exception cref="WireException">The server is full.</exception>
    public void Enter(Connection newcomer)
    {
        lock (_lock)
        {
            _links.AddLast(newcomer);
            var own = _links.Where(link => link.InstallationId == newcomer.InstallationId && !link.IsClosing).ToList();
            if (own.Count > Limits.LinksPerInstallation)
                own[0].Close(Farewell.Unseated, "The same installation has newer links.");
            if (_links.Count(static link => !link.IsClosing) > options.MaxPlayers)
                MakeRoom();
        }
    }

    public void Leave(Connection link)
    {
        lock (_lock)
            _links.Remove(link);
    }

    /// <summary>A game signs in at once, so whoever stands about in numbers without having done so gives up a place.</summary>
    private void MakeRoom()
    {
        var idlers = _links.Where(static link => link.UserId is null && !link.IsClosing).GroupBy(static link => link.Address);
        if (idlers.MaxBy(static links => links.Count()) is not { } most || most.Count() <= Limits.LinksBeforeSignIn)
            throw new WireException(Farewell.Full, "The server is full.");
        most.First().Close(Farewell.Full, "The server is full.");
    }
}
