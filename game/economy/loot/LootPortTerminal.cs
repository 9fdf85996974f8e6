namespace Quarnby;

[Pending]
public sealed class LootPortTerminal : Manager<LootPortTerminal>;
