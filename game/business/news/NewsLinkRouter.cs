namespace Quarnby;

/// <summary>Follows the link of a news item. Each operation says whether something was opened.</summary>
public static class NewsLinkRouter
{
    public const string ChatPrefix = "chat:";
    public const string MailPrefix = "mail:";

    public static string? ChatMessage(string? key) => string.IsNullOrEmpty(key) ? null : ChatPrefix + key;

    public static string? MailLetter(string? key) => string.IsNullOrEmpty(key) ? null : MailPrefix + key;

    public static bool TryOpen(NewsItem? item)
    {
        if (item is not { HasLink: true, link: var link })
            return false;
        if (link.StartsWith(ChatPrefix, StringComparison.Ordinal))
            return OpenChat(link[ChatPrefix.Length..]);
        if (link.StartsWith(MailPrefix, StringComparison.Ordinal))
            return OpenMail(link[MailPrefix.Length..]);
        Log.Warning($"[NewsLinkRouter] Неизвестный тип ссылки: «{link}»");
        return false;
    }

    public static bool OpenChat(string? messageKey)
    {
        if (string.IsNullOrEmpty(messageKey))
            return false;
        if ((ChatPanelUI.Instance ?? Scenes.Find<ChatPanelUI>(evenInactive: true)) is not { } chat)
        {
            Log.Warning("[NewsLinkRouter] ChatPanelUI нет в сцене — переход в чат невозможен.");
            return false;
        }
        NewsFeedPanelUI.Instance?.Close();
        chat.OpenAtMessage(messageKey);
        return true;
    }

    public static bool OpenMail(string? letterKey)
    {
        if (string.IsNullOrEmpty(letterKey))
            return false;
        if (MailboxManager.Instance is null)
        {
            Log.Warning("[NewsLinkRouter] MailboxManager нет — переход к письму невозможен.");
            return false;
        }
        NewsFeedPanelUI.Instance?.Close();
        MailInboxPanelUI.OpenAtLetter(letterKey);
        return true;
    }
}
