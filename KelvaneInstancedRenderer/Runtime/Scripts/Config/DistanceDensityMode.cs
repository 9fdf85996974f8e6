namespace Quarnby;

public enum DistanceDensityMode
{
    ScreenSize,
    RawDistance,
}
