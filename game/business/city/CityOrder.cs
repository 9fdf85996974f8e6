namespace Quarnby;

[Pending]
public sealed class CityOrder;
