namespace Quarnby;

public enum ResearchUnlockKind
{
    /// <summary>A harvest permit.</summary>
    Permit = 0,

    /// <summary>A workstation begins to take raw material.</summary>
    Workstation = 1,

    /// <summary>A line of the mini factory.</summary>
    Building = 2,
}
