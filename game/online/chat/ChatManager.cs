namespace Quarnby;

[Pending]
public sealed class ChatManager : Manager<ChatManager>
{
    public sealed class ChatMessage
    {
        public string? u;
        public string? t;
        public long ts;
    }

    public event Action<ChatMessage>? OnMessageAdded
    {
        add { }
        remove { }
    }

    public string MyUid => "";

    public static string ResolveNickname() => MultiplayerConnector.ResolveNickname();

    public bool IsBlocked(string? uid) => false;

    public bool TrySend(string? text, out string? reason)
    {
        reason = null;
        return false;
    }
}
