namespace Quarnby;

// The sources that draw through the renderer. Any call into one may register, shut down or dispose again.
public sealed partial class KelvaneRenderer
{
    private readonly List<IKelvaneRegistration> _registrations = [];
    private bool _refreshingRegistrations,
        _registrationShutdownInProgress;

    public void TrackRegistration(IKelvaneRegistration tracker)
    {
        if (!_registrations.Contains(tracker))
            _registrations.Add(tracker);
    }

    public void UntrackRegistration(IKelvaneRegistration tracker) => _registrations.Remove(tracker);

    public void RuntimeRefresh() => RefreshAllRegistrations();

    /// <summary>Has every source give back what it holds and register again.</summary>
    public void RefreshAllRegistrations()
    {
        if (_initialized && !IsGone)
            Refresh(startAnew: false);
    }

    /// <summary>The same, and between the two the renderer begins from nothing, with the settings as they are now.</summary>
    public void Reinitialize()
    {
        ObjectDisposedException.ThrowIf(IsGone, this);
        Refresh(startAnew: true);
    }

    private void Refresh(bool startAnew)
    {
        if (_refreshingRegistrations)
            return;
        _refreshingRegistrations = true;
        try
        {
            var stopped = ShutdownRegistrationsForRefresh();
            if (startAnew && !IsGone)
            {
                Cleanup();
                ClearRegistry();
                _chunkCompactionDirty = _poolCompactionDirty = _protoCompactionDirty = false;
                _compactionCooldown = 0;
                Initialize();
            }
            RestoreRegistrations(stopped);
        }
        finally
        {
            _refreshingRegistrations = false;
        }
    }

    /// <summary>Answers those that it has stopped, in the order of their registration, with the version that they have now.</summary>
    private List<(IKelvaneRegistration Tracker, uint Version)> ShutdownRegistrationsForRefresh()
    {
        var all = _registrations.ConvertAll(static tracker => (tracker, tracker.RegistrationVersion));
        var stopped = new List<(IKelvaneRegistration, uint)>();
        _registrationShutdownInProgress = true;
        try
        {
            for (var i = all.Count - 1; i >= 0 && !IsGone; i--)
            {
                var (tracker, version) = all[i];
                if (!tracker.IsRegistered || tracker.RegistrationVersion != version)
                    continue;
                tracker.Shutdown();
                if (!tracker.IsRegistered && tracker.RegistrationVersion == version + 1)
                    stopped.Add((tracker, version + 1));
            }
        }
        finally
        {
            _registrationShutdownInProgress = false;
        }
        stopped.Reverse();
        return stopped;
    }

    private void RestoreRegistrations(List<(IKelvaneRegistration Tracker, uint Version)> stopped)
    {
        foreach (var (tracker, version) in stopped)
            if (!IsGone && !tracker.IsRegistered && tracker.RegistrationVersion == version)
                tracker.Initialize();
    }

    private void ShutdownAllRegistrations()
    {
        foreach (var tracker in Enumerable.Reverse(_registrations.ToArray()))
            tracker.Shutdown();
    }
}
