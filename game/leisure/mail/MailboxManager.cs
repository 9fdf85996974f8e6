namespace Quarnby;

[Pending]
public sealed class MailboxManager : Manager<MailboxManager>
{
    public event Action<int>? OnUnreadChanged
    {
        add { }
        remove { }
    }

    public bool IsAvailable => false;
    public int UnreadCount => 0;
}
