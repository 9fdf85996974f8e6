namespace Quarnby;

/// <summary>
/// Stands in for a phone's notifications: one that falls due makes the minimised window ask for attention, and coming back
/// counts as opening it. They end with the game.
/// </summary>
public sealed class WindowNotifications : Component, INotificationService
{
    private readonly List<Notification> _scheduled = [];
    private Notification? _lastDue;

    public IReadOnlyList<Notification> Scheduled => _scheduled;

    /// <summary>A desktop asks nobody. A test may take it away, and answer the request.</summary>
    public NotificationPermission Permission { get; set; } = NotificationPermission.Allowed;

    /// <summary>For tests: what <see cref="GetLastOpened"/> throws.</summary>
    public Exception? Failure { get; set; }

    protected override void Frame()
    {
        for (var i = _scheduled.Count - 1; i >= 0; i--)
        {
            if (_scheduled[i].FireTime > Time.DeviceClock())
                continue;
            if (Permission == NotificationPermission.Allowed)
                Fire(_scheduled[i]);
            _scheduled.RemoveAt(i);
        }
    }

    public void RegisterChannel(string id, string name, string description) { }

    public void Schedule(Notification notification)
    {
        Cancel(notification.Id);
        _scheduled.Add(notification);
    }

    public void Cancel(int id) => _scheduled.RemoveAll(notification => notification.Id == id);

    public void CancelAll() => _scheduled.Clear();

    public Notification? GetLastOpened() => Failure is null ? _lastDue : throw Failure;

    public void RequestPermission()
    {
        if (Permission == NotificationPermission.NotRequested)
            Permission = NotificationPermission.RequestPending;
    }

    private void Fire(Notification notification)
    {
        _lastDue = notification;
        GameWindow.AskForAttention();
    }
}
