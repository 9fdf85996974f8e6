namespace Quarnby;

[Pending]
public sealed class MailComposePanelUI : Component
{
    public static void Show(string uid, string nick, int unit) { }
}
