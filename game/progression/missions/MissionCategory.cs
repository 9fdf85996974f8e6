namespace Quarnby;

/// <summary>A run of story missions within a group: a claim leads on to the next of the same run.</summary>
public enum MissionCategory
{
    None = 0,
    Level = 1,
    Capital = 2,
    Company = 3,
    Garage = 4,
    Contracts = 5,
    City = 6,
    Research = 7,
    Crafting = 8,
}
