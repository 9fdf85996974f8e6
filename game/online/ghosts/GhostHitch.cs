namespace Quarnby;

/// <summary>Marks where a trailer hangs on a vehicle's ghost.</summary>
[Pending]
public sealed class GhostHitch : Component;
