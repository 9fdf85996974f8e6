namespace Quarnby;

/// <summary>Saved as its number.</summary>
public enum ContractStatus
{
    Available = 0,
    Active = 1,

    /// <summary>Only older saves have it: a contract is paid as soon as its goal is reached.</summary>
    Completed = 2,

    /// <summary>Abandoned by the player.</summary>
    Failed = 3,
    Claimed = 4,
}
