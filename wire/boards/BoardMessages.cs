namespace Quarnby.Wire;

// On the boards a player is an installation; nobody needs to sign in.

[Message(500), MessagePackObject]
public sealed record SetPlayerName([property: Key(0)] string Name) : IRequest<Done>
{
    public bool IsWellFormed() => Limits.IsStorable(Name, Limits.PlayerNameLength);
}

/// <summary>Kept, with its metadata, only if it is better than the player's best.</summary>
[Message(501), MessagePackObject]
public sealed record AddScore([property: Key(0)] string Board, [property: Key(1)] double Score, [property: Key(2)] string Metadata)
    : IRequest<Done>
{
    public bool IsWellFormed() => double.IsFinite(Score) && Limits.IsStorable(Metadata, Limits.ScoreMetadataLength);
}

[Message(502), MessagePackObject]
public sealed record GetScores([property: Key(0)] string Board, [property: Key(1)] int Offset, [property: Key(2)] int Limit)
    : IRequest<ScorePage>
{
    public bool IsWellFormed() => Offset >= 0 && Limit is >= 1 and <= Limits.ScoresPerPage;
}

/// <param name="Total">How many are on the whole board.</param>
/// <param name="Entries">The best first.</param>
[Message(503), MessagePackObject]
public sealed record ScorePage([property: Key(0)] int Total, [property: Key(1)] ScoreEntry[] Entries) : IMessage;

/// <summary>Fails for a player who has no score there.</summary>
[Message(504), MessagePackObject]
public sealed record GetOwnScore([property: Key(0)] string Board) : IRequest<ScoreEntry>;

/// <param name="Rank">Counts from 0. Of equal scores the earlier leads.</param>
[Message(505), MessagePackObject]
public sealed record ScoreEntry(
    [property: Key(0)] string PlayerId,
    [property: Key(1)] string PlayerName,
    [property: Key(2)] int Rank,
    [property: Key(3)] double Score,
    [property: Key(4)] string Metadata
) : IMessage;
