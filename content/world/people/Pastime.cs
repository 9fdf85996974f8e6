namespace Quarnby.Content;

public enum Pastime
{
    Wait,
    Sit,

    /// <summary>One of two: while one speaks, the other listens.</summary>
    TalkFirst,
    TalkSecond,
    Stroll,

    /// <summary>Takes a crate to the other end and comes back without it.</summary>
    Carry,
}
