namespace Quarnby;

[Pending]
public sealed class Veltra_WheelCamera : Component;
