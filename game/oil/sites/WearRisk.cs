namespace Quarnby;

public enum WearRisk
{
    Low = 0,
    Medium = 1,
    High = 2,
}
