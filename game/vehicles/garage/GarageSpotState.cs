namespace Quarnby;

/// <summary>How a parking spot stands with the player. Of the closed ones only the first can be bought.</summary>
public enum GarageSpotState
{
    Occupied,
    Free,
    Buyable,
    Locked,
}
