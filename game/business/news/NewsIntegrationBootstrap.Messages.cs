using Quarnby.Wire;

namespace Quarnby;

// Replies in the world chat, and letters. Each stream remembers the key of the newest that it has told of, so none is told twice.
public sealed partial class NewsIntegrationBootstrap
{
    private const string ChatReplyAccentHex = "#FFD94D",
        MailAccentHex = "#7FDCCD";
    private const int TimeDigits = PushKey.Length - PushKey.ChanceDigits;

    public float chatReplyToastCooldownSeconds = 20,
        mailToastCooldownSeconds = 20;
    public int chatReplyCatchUpMax = 5,
        mailCatchUpMax = 5;

    private bool _isChatPending,
        _isMailPending;
    private double _lastChatToastAt = -999,
        _lastMailToastAt = -999;

    /// <summary>By the clock that dates the keys.</summary>
    private static long NowMs => ServerLink.UnixMilliseconds;

    /// <summary>Sorts before all keys that are made from then on.</summary>
    private static string PushKeyPrefixForTime(long unixMs) => PushKey.Make(unixMs, new byte[PushKey.ChanceDigits])[..TimeDigits];

    /// <summary>A key from the future would move the watermark, and nothing would be told until then.</summary>
    private static bool IsPlausiblePushKey(string key) => PushKey.TimeOf(key) <= NowMs + Limits.PushKeyTolerance.TotalMilliseconds;

    private static bool IsNew(string key, string? watermark) => IsPlausiblePushKey(key) && string.CompareOrdinal(key, watermark) > 0;

    private static bool IsReplyToPlayer(ChatManager.ChatMessage message) =>
        ChatManager.Instance is { } chat && message.IsReplyTo(chat.MyUid) && message.u != chat.MyUid && !chat.IsBlocked(message.u);

    private void ListenToChat(Subscriptions events)
    {
        events.Listen(ChatManager.Instance?.OnMessageAdded, ChatMessageAdded);
        events.Listen(NewsFeedManager.Instance?.OnFeedReloaded, ChatChanged);
        ChatChanged();
    }

    private void ListenToMail(Subscriptions events)
    {
        var mailbox = MailboxManager.Instance;
        events.Listen(mailbox?.OnLetterAdded, LetterAdded);
        events.Listen(mailbox?.OnHistoryCleared, MailChanged);
        events.Listen(mailbox?.OnFilterChanged, MailChanged);
        events.Listen(ApartmentManager.Instance?.OnApartmentChanged, MailChanged);
        MailChanged();
    }

    private void ChatMessageAdded(ChatManager.ChatMessage message) => _isChatPending |= IsReplyToPlayer(message);

    private void ChatChanged() => _isChatPending = true;

    private void LetterAdded(MailboxManager.Letter letter) => MailChanged();

    private void MailChanged() => _isMailPending = true;

    /// <summary>
    /// A frame after the events: a history raises one for each of its messages. Without a link the server's time may not be known yet, and a
    /// watermark from a device whose clock is ahead would silence hours.
    /// </summary>
    private void CatchUpOnMessages(NewsFeedManager feed)
    {
        if (!ServerLink.IsUp)
            return;
        if (_isChatPending && ChatManager.Instance is { } chat)
            CatchUpOnChat(feed, chat);
        if (_isMailPending && MailboxManager.Instance is { } mailbox && ApartmentManager.Instance is { } flat)
            CatchUpOnMail(feed, mailbox, flat);
        (_isChatPending, _isMailPending) = (false, false);
    }

    private void CatchUpOnChat(NewsFeedManager feed, ChatManager chat)
    {
        if (feed.ChatReplyWatermark is null)
            feed.SetChatReplyWatermark(PushKeyPrefixForTime(NowMs));
        var fresh = chat.Messages.Where(message => IsReplyToPlayer(message) && IsNew(message.key, feed.ChatReplyWatermark)).ToList();
        fresh.ForEach(reply => feed.SetChatReplyWatermark(reply.key));
        if (ChatPanelUI.Instance is { IsOpen: true })
            return;
        foreach (var reply in fresh.TakeLast(Math.Max(1, chatReplyCatchUpMax)))
        {
            feed.Post(
                NewsCategory.Self,
                ImportanceOf(reply == fresh[^1], ref _lastChatToastAt, chatReplyToastCooldownSeconds),
                Loc.GetOr("news_chat_reply_title", "{0} отвечает вам в чате", SenderOf(reply.n)),
                Loc.GetOr("news_chat_reply_body", "«{0}» — нажмите, чтобы открыть", SnippetOf(reply.t)),
                "chat",
                ChatReplyAccentHex,
                link: NewsLinkRouter.ChatMessage(reply.key)
            );
        }
    }

    private void CatchUpOnMail(NewsFeedManager feed, MailboxManager mailbox, ApartmentManager flat)
    {
        if (flat.MailNewsWatermark.Length == 0)
            flat.MailNewsWatermark = PushKeyPrefixForTime(NowMs);
        var fresh = mailbox
            .Letters.Where(letter => letter.f != mailbox.MyUid && !mailbox.IsBlocked(letter.f) && IsNew(letter.key, flat.MailNewsWatermark))
            .ToList();
        if (fresh.Count == 0)
            return;
        flat.MailNewsWatermark = fresh[^1].key;
        if (MailInboxPanelUI.Instance is { IsOpen: true })
            return;
        foreach (var letter in fresh.TakeLast(Math.Max(1, mailCatchUpMax)))
        {
            feed.Post(
                NewsCategory.Self,
                ImportanceOf(letter == fresh[^1], ref _lastMailToastAt, mailToastCooldownSeconds),
                letter.ShownUnit < 1
                    ? Loc.GetOr("news_mail_title", "Письмо от {0}", SenderOf(letter.n))
                    : Loc.GetOr("news_mail_title_apt", "Письмо от {0} (кв. {1})", SenderOf(letter.n), letter.ShownUnit),
                Loc.GetOr("news_mail_body", "«{0}» — нажмите, чтобы открыть ящик", SnippetOf(letter.t)),
                "chat",
                MailAccentHex,
                link: NewsLinkRouter.MailLetter(letter.key)
            );
        }
    }

    /// <summary>Only the newest of a batch pops up, and not too soon after the last one.</summary>
    private static NewsImportance ImportanceOf(bool isNewest, ref double lastToastAt, float cooldownSeconds)
    {
        if (!isNewest || Time.RealNow - lastToastAt < cooldownSeconds)
            return NewsImportance.Normal;
        lastToastAt = Time.RealNow;
        return NewsImportance.High;
    }

    private static string SenderOf(string nickname) => ChatManager.EscapeRichText(ChatManager.ShowName(nickname));

    private static string SnippetOf(string text) =>
        ChatManager.EscapeRichText(ChatProfanityFilter.Censor(DisplayNameSanitizer.Clean(ChatManager.MakeReplySnippet(text), 0)));
}
