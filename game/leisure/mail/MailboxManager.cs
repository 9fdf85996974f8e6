namespace Quarnby;

[Pending]
public sealed class MailboxManager : Manager<MailboxManager>
{
    public event Action<int>? OnUnreadChanged
    {
        add { }
        remove { }
    }

    public int UnreadCount => 0;
}
