namespace Quarnby.Server;

/// <summary>Adds up the players of all servers. There is one, with the key 0.</summary>
internal interface ICensusGrain : IGrainWithIntegerKey
{
    /// <summary>Takes one server's count, and answers that of all the others.</summary>
    Task<int> Exchange(Guid server, int players);
}
