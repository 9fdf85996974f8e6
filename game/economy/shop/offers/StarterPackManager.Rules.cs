/*
 * Works out how the offer stands in a save and what a purchase adds to the bundle, in static
 * methods that need no manager. GetSnapshot derives the phase from the stored start, the clock and
 * the balance config. NotePurchaseStarted keeps the time of an order in Prefs, where
 * ResolveDelivery looks for it if the window has since expired. NotifyPurchased then drops that
 * time, reports the purchase and leaves the delivery for TryConsumeLastDelivery.
 */
using System.Globalization;
using static Quarnby.StarterOfferPhase;

namespace Quarnby;

// How the offer stands in any save, and what a purchase brings. The menu asks this too, where there is no manager.
public sealed partial class StarterPackManager
{
    public const string ModeHard = "hard";
    public const string ModeSoft = "soft";
    public const long PurchaseIntentTtlSeconds = 72 * Hour;
    private const int Hour = 3600;

    /// <summary>
    /// Holds one delivery only; a newer one replaces it even if it wasn't consumed.
    /// </summary>
    private static (string? ProductId, StarterOfferDelivery Delivery) s_lastDelivery;

    /// <summary>
    /// Zero or negative hours in the config switch the offer off: snapshots are then default and no
    /// window starts.
    /// </summary>
    public static bool IsMechanicEnabled => WindowHours > 0;

    private static float WindowHours => GameBalanceConfig.Instance.starterPackWindowHours;
    private static bool IsForVeterans => GameBalanceConfig.Instance.starterOfferForVeterans;

    /// <summary>
    /// 48 hours give 172800. While the offer is on the result is at least 1: 0.0001 hours are 0.36
    /// seconds, which round to 0 and are raised to 1, so the end stays after the start.
    /// </summary>
    public static long WindowSeconds() => IsMechanicEnabled ? Math.Max(1, (long)Math.Round((double)WindowHours * Hour)) : 0;

    public static int WindowHoursRounded() => (int)MathF.Round(WindowHours);

    public static StarterOfferSnapshot GetSnapshot(BundlePackData? bundle) =>
        bundle is { IsStarterOffer: true } ? GetSnapshot(bundle, ResolveSaveData()) : default;

    public static StarterOfferSnapshot GetSnapshot(BundlePackData? bundle, SaveData? data)
    {
        if (bundle is not { IsStarterOffer: true } || !IsMechanicEnabled)
            return default;
        // Tested before the window, so an owned one-time bundle counts as Purchased even if its
        // window would still be open. This snapshot has no start or end.
        if (bundle.oneTimePurchase && data is not null && data.purchasedIapBundles.Contains(bundle.iapProductId))
            return new(Purchased);
        var start = data?.starterOffer.startUnix ?? 0;
        // No window yet. A save with the guide done gets Disabled unless veterans are let in,
        // because a load won't open a window for it. Otherwise the bonus already counts, so a
        // purchase before the window brings it too. Null data also ends here, as NotStarted.
        if (start <= 0)
            return data is { ftueCompleted: true } && !IsForVeterans ? default : new(NotStarted, bonusActive: bundle.HasWindowBonus);
        // The end isn't stored but computed from the config, so a change of the window's hours
        // also moves windows that are already running. The end second itself counts as Expired.
        var end = start + WindowSeconds();
        return GameClock.UtcNowUnix >= end
            ? new(Expired, start, end, hidden: bundle.IsHardStarterOffer)
            : new(Open, start, end, bonusActive: bundle.HasWindowBonus);
    }

    /// <summary>
    /// In the menu no save is live, so the main slot is peeked at. In a gameplay scene whose data
    /// isn't there yet the result stays null.
    /// </summary>
    public static SaveData? ResolveSaveData() =>
        SaveManager.Instance is { CurrentData: null, IsGameplaySceneActive: false } saves
            ? saves.PeekSlotData(SaveManager.MainSlotId)
            : SaveManager.Instance?.CurrentData;

    public static bool IsPurchasable(BundlePackData? bundle) => IAPManager.Instance?.IsProductAvailable(bundle?.iapProductId) ?? false;

    /// <summary>Rounded up; −1 while the window isn't open.</summary>
    public static int HoursLeft(StarterOfferSnapshot snapshot) =>
        snapshot.phase == Open ? (int)((snapshot.RemainingSeconds + Hour - 1) / Hour) : -1;

    public static string ModeName(BundlePackData? bundle) => bundle is { IsHardStarterOffer: true } ? ModeHard : ModeSoft;

    public static string PhaseName(StarterOfferPhase phase) =>
        phase switch
        {
            NotStarted => "pre",
            Open => "window",
            Expired => "late",
            Purchased => "dup",
            _ => "off",
        };

    /// <summary>A purchase begun in the window keeps its bonus, also when the store delivers it after the end.</summary>
    public static void NotePurchaseStarted(BundlePackData? bundle)
    {
        // An active bonus implies a bundle, since GetSnapshot gives default for null; hence the
        // use of bundle! below.
        if (!GetSnapshot(bundle).bonusActive)
            return;
        Prefs.Keep(IntentKey(bundle!), GameClock.UtcNowUnix.ToString(CultureInfo.InvariantCulture));
    }

    public static void NotePurchaseAbandoned(BundlePackData? bundle)
    {
        if (bundle is not null)
            Forget(IntentKey(bundle));
    }

    /// <summary>
    /// Must run before the bundle enters purchasedIapBundles. Afterwards a one-time bundle is in
    /// the phase Purchased, and its bonus would be lost.
    /// </summary>
    public static StarterOfferDelivery ResolveDelivery(BundlePackData? bundle)
    {
        if (bundle is not { IsStarterOffer: true })
            return default;
        var data = ResolveSaveData();
        var snapshot = GetSnapshot(bundle, data);
        // After the end the bonus depends on when the order was begun: one from 71 hours ago still
        // brings it, one from 73 hours ago doesn't.
        var bonus = snapshot.bonusActive || (snapshot.phase == Expired && bundle.HasWindowBonus && HasFreshIntent(bundle));
        return new()
        {
            isOffer = true,
            bonus = bonus,
            money = bonus ? bundle.windowBonusMoney : 0,
            gems = bonus ? bundle.windowBonusGems : 0,
            orders = bonus ? bundle.windowBonusOrders : 0,
            phase = snapshot.phase,
            startUnix = snapshot.startUnix,
            veteran = data?.starterOffer.startedOnLoad ?? false,
        };
    }

    /// <param name="isSaved">Else the store may have to deliver it again, and the bonus is owed then too.</param>
    public static void NotifyPurchased(BundlePackData? bundle, StarterOfferDelivery delivery, string source, bool live, bool isSaved = true)
    {
        if (bundle is null)
            return;
        s_lastDelivery = (bundle.iapProductId, delivery);
        if (isSaved)
            Forget(IntentKey(bundle));
        // Whole hours since the start, rounded down: 7199 seconds give 1. It is −1 if no window
        // had begun, and 0 if the start lies ahead of the clock.
        var hours = delivery.startUnix < 1 ? -1 : Math.Max(0, (GameClock.UtcNowUnix - delivery.startUnix) / Hour);
        var phase = PhaseName(delivery.phase);
        MonetizationAnalytics.TrackStarterOfferPurchase(phase, delivery.bonus, hours, ModeName(bundle), delivery.veteran, live, source);
        var bonus = delivery.bonus ? $"бонус +${delivery.money} +{delivery.gems} слитков +{delivery.orders} орд." : "без бонуса";
        Log.Info($"[StarterPackManager] Пак '{bundle.iapProductId}' выдан: фаза {phase}, {bonus}, live={live}.");
        Instance?.RefreshState(force: true);
    }

    /// <summary>Each delivery is told once.</summary>
    public static bool TryConsumeLastDelivery(string? productId, out StarterOfferDelivery delivery)
    {
        delivery = default;
        if (string.IsNullOrEmpty(productId) || productId != s_lastDelivery.ProductId)
            return false;
        (delivery, s_lastDelivery) = (s_lastDelivery.Delivery, default);
        return true;
    }

    private static string IntentKey(BundlePackData bundle) => "StarterOffer_Intent_" + bundle.iapProductId;

    /// <summary>
    /// A missing or unreadable entry fails to parse and counts as no order.
    /// </summary>
    private static bool HasFreshIntent(BundlePackData bundle) =>
        long.TryParse(Prefs.GetText(IntentKey(bundle)), CultureInfo.InvariantCulture, out var begun)
        && begun > 0
        && GameClock.UtcNowUnix - begun <= PurchaseIntentTtlSeconds;

    private static void Forget(string prefsKey)
    {
        // Spares the flush when there is nothing to delete.
        if (!Prefs.Has(prefsKey))
            return;
        Prefs.Delete(prefsKey);
        Prefs.Flush();
    }
}
