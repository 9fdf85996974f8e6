namespace Quarnby;

[Pending]
public sealed class MailInboxPanelUI : Component
{
    public static MailInboxPanelUI? Instance => null;
    public bool IsOpen => false;

    public static void Show() { }

    public static void OpenAtLetter(string key) { }
}
