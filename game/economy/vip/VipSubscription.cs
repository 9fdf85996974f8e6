namespace Quarnby;

/// <summary>What the store said of the subscription.</summary>
/// <param name="ExpiryUnix">0 when it named no date.</param>
internal readonly record struct VipSubscription(bool IsFound, long ExpiryUnix, bool IsCancelled)
{
    private const string ExpiryKey = "Vip_ExpiryUnix",
        CancelledKey = "Vip_Cancelled";

    public bool IsValid => IsFound && (ExpiryUnix == 0 || ExpiryUnix > GameClock.UtcNowUnix);

    public static VipSubscription Read() =>
        long.TryParse(Prefs.GetText(ExpiryKey), out var expiry) ? new(true, expiry, Prefs.GetInt(CancelledKey) != 0) : default;

    public void Write()
    {
        Prefs.SetText(ExpiryKey, IsFound ? $"{ExpiryUnix}" : "");
        Prefs.SetInt(CancelledKey, IsCancelled ? 1 : 0);
        Prefs.Flush();
    }
}
