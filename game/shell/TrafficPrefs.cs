/*
 * Hands a fixed density of 3 to the city traffic; Apply changes nothing until that is initialised.
 */
namespace Quarnby;

[Pending]
public static class TrafficPrefs
{
    private const int DefaultDensity = 3;

    public static int Density => DefaultDensity;

    public static void Apply()
    {
        if (CityTraffic.Instance is { IsInitialized: true } traffic) traffic.Density = Density;
    }
}
