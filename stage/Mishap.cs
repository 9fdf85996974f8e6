namespace Quarnby.Staging;

/// <summary>What may happen to one of two players, or to their server, while they have something under way.</summary>
public enum Mishap
{
    None,
    SendingLags,
    HearingLags,
    Stalls,
    IsCut,
    IsKilled,
    Quits,
    ServerRestarts,

    /// <summary>In the middle of a frame, between two files.</summary>
    LosesPower,
}
