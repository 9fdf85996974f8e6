namespace Quarnby;

// The gate: the menu may use the save only when its copy in the cloud has been looked at, or can't be.
public sealed partial class CharacterSelectBootstrap
{
    private const float SyncWatchdogSeconds = 30,
        PollSeconds = 0.3f;

    public float cloudSyncTimeout = 8;

    /// <summary>While a sign-in with the platform is done or under way.</summary>
    public float cloudSyncExtendedTimeout = 25;

    public Signal OnCloudSyncStarted { get; } = new();

    /// <summary>With the number of slots that the cloud has replaced. <see cref="OnSlotsReady"/> follows.</summary>
    public Signal<int> OnCloudSyncCompleted { get; } = new();
    public Signal OnSlotsReady { get; } = new();

    /// <summary>The gate won't open by itself: the player must sign in again, or go on without the cloud.</summary>
    public Signal OnCloudGateBlocked { get; } = new();

    /// <summary>The saved game was to be continued, and could not be read.</summary>
    public Signal OnSlotUnreadable { get; } = new();

    private bool _syncRunning;
    private Routine? _gate,
        _watchdog;

    public bool SlotsReady { get; private set; }
    public bool CloudSyncAttempted { get; private set; }

    /// <summary>A local save may be continued while the gate waits for a sign-in, but never during a download.</summary>
    public bool ContinueAllowed => SlotsReady || (!_syncRunning && HasSlotFiles);
    public bool CanWriteSaveFromMenu => SlotsReady && !_syncRunning;

    private static bool HasCloud => CloudAuthManager.Instance is not null && CloudAuthManager.IsCloudCompiledIn;
    private static bool CanCloudSync =>
        CloudAuthManager.Instance is { AllowCloudSaves: true } && SaveManager.Instance is not null && !GuestAccountLinker.IsResolvePending;
    private static bool PlatformAuthLikelyIncoming =>
        PlatformGameServices.IsAuthenticated || PlatformGamesManager.Instance is { IsSignInInProgress: true };

    /// <summary>Whoever has an account and no local save must not start from nothing before the cloud was asked.</summary>
    private bool ShouldHoldGateForCloud =>
        OnCloudGateBlocked.IsHeard && !PlayerAccountMode.IsGuest && HasCloud && SaveManager.Instance is not null && !HasSlotFiles;

    protected override void Started()
    {
        Listen(CloudAuthManager.Instance?.OnCloudSignedIn, SyncAfterLateSignIn);
        Listen(CloudAuthManager.Instance?.OnCloudSignInFailed, StopWaiting);
        _gate = Run(GateSteps());
        Run(PrepareGame());
    }

    public void RetryCloudSignIn()
    {
        PlatformGamesManager.Instance?.ManualSignIn();
        _gate?.Stop();
        _gate = Run(GateSteps());
    }

    public void ContinueWithoutCloud() => MarkSlotsReady();

    public void MarkSlotsReady()
    {
        SlotsReady = true;
        OnSlotsReady.Raise();
    }

    private IEnumerator<Wait> GateSteps()
    {
        var elapsed = 0f;
        while (!SlotsReady && HasCloud && !CanCloudSync && CloudAuthManager.Instance!.IsWorthWaitingFor)
        {
            // The player may take as long as he likes to choose an account.
            if (!PlayerAccountMode.IsUndecided)
            {
                if (elapsed >= (PlatformAuthLikelyIncoming ? cloudSyncExtendedTimeout : cloudSyncTimeout))
                    break;
                elapsed += PollSeconds;
            }
            yield return Wait.Seconds(PollSeconds);
        }
        if (SlotsReady)
            yield break;
        if (CanCloudSync)
            RunSync();
        else
            GoOnWithoutSignIn();
    }

    private void GoOnWithoutSignIn()
    {
        if (ShouldHoldGateForCloud)
            OnCloudGateBlocked.Raise();
        else
            MarkSlotsReady();
    }

    private void StopWaiting(string reason)
    {
        if (SlotsReady || _syncRunning)
            return;
        _gate?.Stop();
        GoOnWithoutSignIn();
    }

    private void SyncAfterLateSignIn(string userId)
    {
        if (CanCloudSync)
            RunSync();
    }

    private void RunSync()
    {
        if (_syncRunning || SaveManager.Instance is not { } save)
            return;
        _gate?.Stop();
        (_syncRunning, CloudSyncAttempted, SlotsReady) = (true, true, false);
        OnCloudSyncStarted.Raise();
        _watchdog?.Stop();
        _watchdog = Run(WatchdogSteps());
        save.SyncFromCloud(FinishSync);
    }

    private void FinishSync(int downloaded)
    {
        if (IsDestroyed)
            return;
        _syncRunning = false;
        _watchdog?.Stop();
        OnCloudSyncCompleted.Raise(downloaded);
        MarkSlotsReady();
    }

    private IEnumerator<Wait> WatchdogSteps()
    {
        yield return Wait.RealSeconds(SyncWatchdogSeconds);
        if (!_syncRunning || SlotsReady)
            yield break;
        Log.Warning($"[CharacterSelectBootstrap] The cloud sync did not finish within {SyncWatchdogSeconds} s; the menu opens without it");
        MarkSlotsReady();
    }
}
