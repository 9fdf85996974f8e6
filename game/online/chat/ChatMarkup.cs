namespace Quarnby;

/// <summary>The chat's lines with colour in them. Whatever a player has typed goes in without its tags.</summary>
public static class ChatMarkup
{
    private static string You => Loc.GetOr("chat_you", "Ты");

    public static string Name(string name, Color color) => Tinted($"<b>{ChatManager.EscapeRichText(name)}</b>", color);

    /// <summary>Whom a reply answers, as the player with this id reads it.</summary>
    public static (string Name, Color Color) Addressee(ChatManager.ChatMessage reply, string myUid) =>
        reply.IsReplyTo(myUid) ? (You, ChatColors.Self) : (ChatManager.ShowName(reply.rn), ChatColors.Of(reply.ru));

    /// <summary>Author, addressee and text in one line.</summary>
    public static string Line(ChatManager.ChatMessage message, ChatManager chat)
    {
        var (isOwn, isVip) = (chat.IsOwn(message), message.IsVip && VipBadge.Visible);
        var color =
            isOwn ? ChatColors.Self
            : isVip ? VipBadge.Gold
            : ChatColors.Of(message.u);
        var name = ChatManager.EscapeRichText(message.ShownName);
        var head = Tinted(isOwn ? Loc.GetOr("chat_widget_you", "Ты:") : $"{name}:", color);
        if (message.IsReply)
        {
            var addressee = Addressee(message, chat.MyUid);
            head = $"{Tinted(isOwn ? You : name, color)} {Tinted($"→ {ChatManager.EscapeRichText(addressee.Name)}:", addressee.Color)}";
        }
        var text = ChatManager.EscapeRichText(message.ShownText);
        var said =
            isVip && !isOwn ? $"<color=#{VipBadge.GoldTextHex}>{text}</color>"
            : message.u.Length > 0 ? Tinted(text, ChatColors.Lighter(color))
            : text;
        return Loc.Line($"{(isVip ? VipBadge.RichPrefix : "")}{head} {said}");
    }

    private static string Tinted(string text, Color color) => $"<color=#{ChatColors.Hex(color)}>{text}</color>";
}
