namespace Quarnby;

[Pending]
public sealed class MailInboxPanelUI : Component
{
    public static void Show() { }

    public static void OpenAtLetter(string key) { }
}
