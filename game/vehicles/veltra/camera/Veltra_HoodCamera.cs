namespace Quarnby;

/// <summary>On a vehicle: the driver's view looks from here.</summary>
[Pending]
public sealed class Veltra_HoodCamera : Component;
