namespace Quarnby;

public enum WorkplaceZoneType
{
    Admin = 0,
    Driver = 1,
}
