namespace Quarnby;

/// <summary>What reminds the player while he is away.</summary>
public interface INotificationService
{
    NotificationPermission Permission { get; }

    void RegisterChannel(string id, string name, string description);

    /// <summary>Replaces an earlier one with the same id.</summary>
    void Schedule(Notification notification);

    void Cancel(int id);

    void CancelAll();

    /// <summary>The one that brought the player back last; it stays the answer until another does.</summary>
    Notification? GetLastOpened();

    /// <summary>The <see cref="Permission"/> is pending while the player is being asked.</summary>
    void RequestPermission();
}
