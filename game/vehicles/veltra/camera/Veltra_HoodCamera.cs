namespace Quarnby;

[Pending]
public sealed class Veltra_HoodCamera : Component;
