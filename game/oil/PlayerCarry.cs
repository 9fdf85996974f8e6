namespace Quarnby;

[Pending]
public sealed class PlayerCarry : Component;
