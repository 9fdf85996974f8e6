namespace Quarnby;

[Pending]
public sealed class MailboxManager : Manager<MailboxManager>
{
    public sealed class Letter
    {
        public string f = "",
            n = "",
            t = "",
            key = "";

        public int SenderUnit => 0;
    }

    public event Action<Letter>? OnLetterAdded
    {
        add { }
        remove { }
    }

    public event Action? OnHistoryCleared
    {
        add { }
        remove { }
    }

    public event Action? OnFilterChanged
    {
        add { }
        remove { }
    }

    public event Action<int>? OnUnreadChanged
    {
        add { }
        remove { }
    }

    public bool IsAvailable => false;
    public int UnreadCount => 0;
    public IReadOnlyList<Letter> Letters => [];
    public string MyUid => "";

    public bool IsBlocked(string? uid) => false;
}
