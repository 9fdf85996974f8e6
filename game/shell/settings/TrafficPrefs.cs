namespace Quarnby;

/// <summary>How many cars drive through the city, 0 to 3.</summary>
public static class TrafficPrefs
{
    public const int MinDensity = 0,
        MaxDensity = 3,
        DefaultDensity = 3;

    /// <summary>Devices that stored their density before this version start anew.</summary>
    private const int DefaultsVersion = 3;
    private const string DensityKey = "settings.trafficDensity",
        VersionKey = "settings.trafficDensity.defaultsVersion";

    private static bool s_isLoaded;
    private static int s_density;

    public static int Density
    {
        get
        {
            if (!s_isLoaded)
                Load();
            return s_density;
        }
        set
        {
            if (!s_isLoaded)
                Load();
            s_density = Math.Clamp(value, MinDensity, MaxDensity);
        }
    }

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_isLoaded = false;

    public static void Load()
    {
        s_isLoaded = true;
        Density = Prefs.GetInt(DensityKey, DefaultDensity);
        if (Prefs.GetInt(VersionKey, 1) >= DefaultsVersion)
            return;
        Density = DefaultDensity;
        Save();
    }

    public static void Save()
    {
        Prefs.SetInt(DensityKey, Density);
        Prefs.SetInt(VersionKey, DefaultsVersion);
        Prefs.Flush();
    }

    public static void ResetToDefaults() => Density = DefaultDensity;

    /// <summary>Does nothing as long as the traffic isn't ready.</summary>
    public static void Apply()
    {
        if (CityTraffic.Instance is { IsInitialized: true } traffic)
            traffic.Density = Density;
    }
}
