namespace Quarnby;

[Pending]
public static class IAPManager
{
    public static void AppendDeviceDeliveredTransactionKeys(List<string> target) { }

    public static bool TryAddDeliveredTransactionKey(List<string>? ring, string key)
    {
        if (ring is null || string.IsNullOrEmpty(key) || ring.Contains(key)) return false;
        ring.Add(key);
        return true;
    }
}
