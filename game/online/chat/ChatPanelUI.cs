namespace Quarnby;

[Pending]
public sealed class ChatPanelUI : Component
{
    public static ChatPanelUI? Instance => null;

    public void OpenAtMessage(string key) { }
}
