namespace Quarnby;

[Pending]
public sealed class ChatManager : Manager<ChatManager>
{
    public bool TrySend(string? text, out string? reason)
    {
        reason = null;
        return false;
    }
}
