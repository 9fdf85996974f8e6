namespace Quarnby;

[Pending]
public sealed class ContractRuntime
{
    public ContractStatus Status => ContractStatus.Available;
}
