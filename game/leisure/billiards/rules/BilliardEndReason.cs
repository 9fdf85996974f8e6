namespace Quarnby;

public enum BilliardEndReason : byte
{
    None,
    PottedEight,

    /// <summary>The eight went down before the shooter's group was cleared.</summary>
    EightEarly,
    EightWithFoul,
    Forfeit,
    OpponentLeft,
}
