namespace Quarnby;

/// <summary>One line of a city-hall order.</summary>
public sealed class CityOrderPositionSaveData
{
    public string? goodId;
    public int required;
    public int delivered;
}
