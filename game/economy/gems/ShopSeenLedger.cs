namespace Quarnby;

/// <summary>The products that the player has seen in the shop on this device; the others get a dot.</summary>
public static class ShopSeenLedger
{
    public const string SeenKey = "ShopSeenProducts_v1";
    public const string InitKey = "ShopSeenInit_v1";
    public const char Separator = ',';

    private static HashSet<string>? s_seen;
    private static bool s_dirty,
        s_initPending;

    /// <summary>The shop had its first look, at which nothing counts as new.</summary>
    public static bool IsInitialized => s_initPending || Prefs.GetInt(InitKey) == 1;

    private static HashSet<string> Seen => s_seen ??= [.. Prefs.GetText(SeenKey).Split(Separator, StringSplitOptions.RemoveEmptyEntries)];

    [AtStart(StartStage.Earliest)]
    private static void Reset() => (s_seen, s_dirty, s_initPending) = (null, false, false);

    public static void MarkInitialized()
    {
        if (!IsInitialized)
            (s_initPending, s_dirty) = (true, true);
    }

    public static bool IsSeen(string? productKey) => string.IsNullOrEmpty(productKey) || Seen.Contains(productKey);

    public static void MarkSeen(string? productKey)
    {
        if (!string.IsNullOrEmpty(productKey) && !productKey.Contains(Separator))
            s_dirty |= Seen.Add(productKey);
    }

    /// <summary>Nothing is kept until this is called.</summary>
    public static void Flush()
    {
        if (!s_dirty)
            return;
        Prefs.SetText(SeenKey, string.Join(Separator, Seen));
        if (s_initPending)
            Prefs.SetInt(InitKey, 1);
        (s_dirty, s_initPending) = (false, false);
        Prefs.Flush();
    }
}
