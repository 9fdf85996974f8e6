namespace Quarnby.Server;

/// <summary>What the gate vouches for about a player who asks for a seat.</summary>
/// <param name="IsUser">The link has signed in.</param>
/// <param name="EarlierActor">Who the player was the last time, also in an earlier room of this name; else 0.</param>
[GenerateSerializer, Immutable]
internal sealed record Applicant(Addressee Addressee, string InstallationId, string Version, bool IsUser, int EarlierActor);
