namespace Quarnby;

[Pending]
public sealed class Veltra_UIManager : Component;
