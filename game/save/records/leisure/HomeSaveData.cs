namespace Quarnby;

/// <summary>The rested bonus, sleep and the motel; edited in place.</summary>
public sealed class HomeSaveData
{
    public float restedSecondsLeft;
    public float restedTotalSeconds;
    public int restedSource; // RestedSource: None 0, Motel 1, Apartment 2
    public int restedStars;
    public long lastSleepUnix;
    public int sleepsTotal;
    public int motelBookingsTotal;
    public long lastHomeSpawnUnix;
}
