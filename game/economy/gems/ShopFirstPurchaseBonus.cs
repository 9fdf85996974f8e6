namespace Quarnby;

/// <summary>The first purchase of each pack of gems brings more. A marker among the save's bundles says that it was made.</summary>
public static class ShopFirstPurchaseBonus
{
    public const string MarkerPrefix = "first_x2:";

    private static List<string>? s_menuSnapshot;

    public static int Multiplier => Math.Max(1, GameBalanceConfig.Instance.firstPurchaseGemsMultiplier);
    public static bool Enabled => Multiplier > 1;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_menuSnapshot = null;

    public static string? MarkerFor(string? productId) => string.IsNullOrEmpty(productId) ? null : MarkerPrefix + productId;

    public static int Apply(int amount) => (int)Math.Min((long)amount * Multiplier, int.MaxValue);

    /// <summary>The markers of the save, for a menu that hasn't loaded it.</summary>
    public static void SetMenuSnapshot(List<string>? markers) => s_menuSnapshot = markers;

    public static bool IsAvailable(string? productId) =>
        Unused(productId, LoadedDocument?.purchasedIapBundles ?? s_menuSnapshot ?? []) is not null;

    /// <summary>The marker to record for a delivery into the running game; none when there is no bonus.</summary>
    public static string? ResolveGameMarker(string? productId) => Unused(productId, SaveManager.Instance?.CurrentData?.purchasedIapBundles);

    /// <summary>The same for a delivery from the menu into the saved slot.</summary>
    public static string? ResolveMenuMarker(string? productId) =>
        SaveManager.Instance is { IsGameplaySceneActive: false } saves
            ? Unused(productId, (LoadedDocument ?? saves.PeekSlotData(SaveManager.MainSlotId))?.purchasedIapBundles)
            : null;

    private static SaveData? LoadedDocument =>
        SaveManager.Instance is { } saves && (saves.IsGameplaySceneActive || saves.HasLoadedSlotData) ? saves.CurrentData : null;

    private static string? Unused(string? productId, List<string>? recorded) =>
        Enabled && MarkerFor(productId) is { } marker && recorded?.Contains(marker) == false ? marker : null;
}
