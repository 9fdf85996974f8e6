namespace Quarnby;

public enum ContractStatus
{
    Available = 0,
    Active = 1,
    Completed = 2,
    Failed = 3,
    Claimed = 4,
}
