namespace Quarnby;

public enum UpgradeBranch
{
    None = 0,
    Speed = 1,
    Storage = 2,
    Fuel = 3,
}
