namespace Quarnby;

[Pending]
public sealed class Veltra_Limiter : Veltra_Component;
