namespace Quarnby;

/// <summary>On a vehicle: the view along its wheels looks from here, the way this node looks.</summary>
[Pending]
public sealed class Veltra_WheelCamera : Component;
