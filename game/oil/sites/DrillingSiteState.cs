namespace Quarnby;

public enum DrillingSiteState
{
    Empty = 0,
    Scouted = 1,
    LandOwned = 2,
    Building = 3,
    Built = 4,
}
