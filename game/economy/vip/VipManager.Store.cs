namespace Quarnby;

// What it asks the store, and what the store tells it.
public sealed partial class VipManager
{
    private const string PurchaseAtKey = "Vip_PurchaseStartedUnix",
        PurchaseSourceKey = "Vip_PurchaseSource";
    private const float CheckSeconds = 600,
        RetrySeconds = 5,
        ConfirmSeconds = 60,
        RestoreSeconds = 20,
        AfterPurchaseSeconds = 5,
        AfterOwnedSeconds = 1;
    private const long InitiatedSeconds = 3600;

    private double _nextCheckAt;
    private double? _doubtedSince;
    private Action<RestoreOutcome>? _restoreDone;
    private double _restoreEndsAt;

    public enum RestoreOutcome
    {
        Found,
        NotFound,
        Unavailable,
    }

    public static bool IsRestoring => Instance?._restoreDone is not null;

    public static void Purchase(string source)
    {
        if (!CanPurchase || IsStoreBackedActive)
            return;
        Prefs.SetText(PurchaseAtKey, $"{GameClock.UtcNowUnix}");
        Prefs.SetText(PurchaseSourceKey, source);
        Prefs.Flush();
        IAPManager.Instance?.PurchaseFrom(source, ConfiguredProductId);
    }

    /// <summary>The perks stay until the date that was paid for.</summary>
    public static void CancelRenewal()
    {
        IAPManager.Instance?.billing.CancelRenewal(ConfiguredProductId);
        Instance?.CheckIn(0);
    }

    /// <summary>Asks the store now, and always answers, once.</summary>
    public static void Restore(Action<RestoreOutcome> done)
    {
        if (Instance is not { _restoreDone: null } vip)
        {
            done(RestoreOutcome.Unavailable);
            return;
        }
        (vip._restoreDone, vip._restoreEndsAt) = (done, Time.RealNow + RestoreSeconds);
        if (!AskStore("restore"))
            vip.EndRestore(RestoreOutcome.Unavailable);
    }

    /// <summary>From any thread.</summary>
    public static void OnStoreAnswer(bool found, long expiryUnix, bool cancelled, string origin) =>
        OnMainThread(vip => vip.TakeAnswer(found ? new(true, Math.Max(0, expiryUnix), cancelled) : default, origin));

    /// <summary>From any thread. The status stays as it is.</summary>
    public static void OnStoreNoAnswer(string origin) =>
        OnMainThread(vip =>
        {
            Log.Info($"[VipManager] No answer from the store ({origin}).");
            vip.EndRestore(RestoreOutcome.Unavailable);
        });

    /// <param name="initiated">The player has just bought it; otherwise the store repeats an old purchase.</param>
    /// <returns>The welcome gems that were given.</returns>
    public static int OnStorePurchaseDelivered(long expiryUnix, bool cancelled, bool wasLivePurchase, out bool initiated)
    {
        initiated =
            wasLivePurchase
            || (long.TryParse(Prefs.GetText(PurchaseAtKey), out var at) && GameClock.UtcNowUnix - at is >= 0 and <= InitiatedSeconds);
        if (Instance is not { } vip)
            return 0;
        vip.Commit(new(true, Math.Max(expiryUnix, ExpiryUnix), cancelled));
        var gems = IsStoreBackedActive ? VipWelcomeGems.Grant() : 0;
        if (!initiated)
            return gems;
        TrackStart(gems);
        ForgetPurchase();
        vip.CheckIn(AfterPurchaseSeconds);
        return gems;
    }

    public static void OnStorePurchaseFailed(bool alreadyOwned, bool definitive)
    {
        if (alreadyOwned)
            Instance?.CheckIn(AfterOwnedSeconds);
        if (definitive)
            ForgetPurchase();
    }

    private static void OnMainThread(Action<VipManager> step)
    {
        if (!MainThread.IsCurrent)
            MainThread.Post(() => OnMainThread(step));
        else if (Instance is { } vip)
            step(vip);
    }

    private static void ForgetPurchase()
    {
        Prefs.Delete(PurchaseAtKey);
        Prefs.Delete(PurchaseSourceKey);
        Prefs.Flush();
    }

    private static bool AskStore(string reason) => IAPManager.Instance?.RequestSubscriptionStatusFetch(reason) ?? false;

    private void CheckIn(float seconds) => _nextCheckAt = Math.Min(_nextCheckAt, Time.RealNow + seconds);

    private void AskStoreWhenDue()
    {
        if (_restoreDone is not null && Time.RealNow >= _restoreEndsAt)
            EndRestore(RestoreOutcome.Unavailable);
        if (Time.RealNow < _nextCheckAt)
            return;
        _nextCheckAt = Time.RealNow + CheckSeconds;
        if (!AskStore("schedule"))
            CheckIn(RetrySeconds);
    }

    private void TakeAnswer(VipSubscription answer, string origin)
    {
        // A store that has only just connected may know of no purchase at all.
        if (!answer.IsFound && _subscription.IsValid && Time.RealNow - (_doubtedSince ??= Time.RealNow) < ConfirmSeconds)
        {
            Log.Info($"[VipManager] The store knows no subscription ({origin}); asking again.");
            CheckIn(ConfirmSeconds);
        }
        else
            Commit(answer);
        EndRestore(answer.IsValid ? RestoreOutcome.Found : RestoreOutcome.NotFound);
    }

    private void EndRestore(RestoreOutcome outcome)
    {
        var done = _restoreDone;
        _restoreDone = null;
        done.Raise(outcome);
    }
}
