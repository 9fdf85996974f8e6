namespace Quarnby;

[Pending]
public sealed class PartyOrderManager : Manager<PartyOrderManager>;
