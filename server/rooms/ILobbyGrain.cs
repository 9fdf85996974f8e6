namespace Quarnby.Server;

/// <summary>The list of a lobby's visible rooms. It keeps nothing that the rooms wouldn't tell it again within seconds.</summary>
internal interface ILobbyGrain : IGrainWithStringKey
{
    /// <param name="hasUser">Somebody in it has signed in.</param>
    /// <param name="endsAt">For an empty room, by the server's clock.</param>
    Task Report(Carried<RoomsListed> rooms, bool hasUser, DateTime? endsAt);

    /// <summary>A few rooms with a free seat, the fullest first.</summary>
    Task<string[]> Suggest();

    /// <summary>Ends when the watcher's link has the whole list in its queue. Changes follow.</summary>
    Task Watch(Addressee watcher);

    Task<Verdict> Drain(Guid ticket);

    Task Leave(Guid ticket);
}
