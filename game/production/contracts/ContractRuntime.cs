namespace Quarnby;

[Pending]
public sealed class ContractRuntime;
