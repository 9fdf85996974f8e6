namespace Quarnby.Server;

/// <summary>What the gate vouches for about a player who asks for a seat.</summary>
[GenerateSerializer, Immutable]
public sealed record Applicant(Addressee Addressee, string InstallationId, string Version);
