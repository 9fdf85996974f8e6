namespace Quarnby.Server;

/// <summary>One room of one version, in memory only. It lives on the silo of the player who first asks for it.</summary>
internal interface IRoomGrain : IGrainWithStringKey
{
    /// <summary>Ends when the newcomer's link has the room in its queue, and tells his number.</summary>
    Task<(Verdict Verdict, int Actor)> Join(Applicant applicant, Carried<JoinRoom> request);

    /// <summary>Takes what a player says in the room.</summary>
    Task<Verdict> Hear(Guid ticket, Carried<IMessage> message);

    /// <summary>Ends when that player's link has all that the room has sent it.</summary>
    Task<Verdict> Drain(Guid ticket);

    /// <summary>Likewise, for the last time.</summary>
    Task Leave(Guid ticket);
}
