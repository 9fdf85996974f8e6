namespace Quarnby;

public enum StaffType
{
    Landman = 0,
    Driver = 1,
    Financier = 2,
    SalesManager = 3,
}
