namespace Quarnby.Wire;

public enum JoinMode : byte
{
    /// <summary>The fullest room of the lobby that has a free seat.</summary>
    Random,
    Join,
    Create,
    JoinOrCreate,
}
