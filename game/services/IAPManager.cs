/*
 * Answers as a store that is not initialised and knows no prices, while its static helper still
 * records delivered transaction keys.
 */
namespace Quarnby;

[Pending]
public sealed class IAPManager : Manager<IAPManager>
{
    public bool IsInitialized => false;

    public string? GetLocalizedPriceByProductId(string productId) => null;

    /// <summary>
    /// Leaves the list as it was.
    /// </summary>
    public static void AppendDeviceDeliveredTransactionKeys(List<string> target) { }

    public static bool TryAddDeliveredTransactionKey(List<string>? ring, string key)
    {
        // False means that nothing was added. Adding "a" twice to an empty list answers true, then
        // false.
        if (ring is null || string.IsNullOrEmpty(key) || ring.Contains(key)) return false;
        ring.Add(key);
        return true;
    }
}
