namespace Quarnby;

public enum ResearchIndustry
{
    Oil = 0,
    Mining = 1,
    Heavy = 2,
    Forestry = 3,
    Agriculture = 4,
    Food = 5,
    Light = 6,
}
