namespace Quarnby;

/// <summary>Marks where a trailer hangs on a vehicle's ghost.</summary>
public sealed class GhostHitch : Component;
