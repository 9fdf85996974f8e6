namespace Quarnby;

public enum ProfessionType
{
    Oil = 0,
    Mine = 1,
    Wood = 2,
    Farm = 3,
}
