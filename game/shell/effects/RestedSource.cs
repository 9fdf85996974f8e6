namespace Quarnby;

/// <summary>Where the player slept. Saves hold the numbers.</summary>
public enum RestedSource
{
    None = 0,
    Motel = 1,
    Apartment = 2,
}
