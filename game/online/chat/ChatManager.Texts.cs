namespace Quarnby;

// Names and texts of players, as chat, mail, flats and news show them.
public sealed partial class ChatManager
{
    public const int MaxNameLength = 40;
    public const int ReplySnippetMaxLength = 60;
    public const string UnknownName = "???";

    private const int LongestShownText = 200;

    /// <summary>For a player without a name. It stays the same on this device.</summary>
    public static string DeviceNickname
    {
        get
        {
            var word = ArabicTextShaper.Unshape(Loc.GetOr("mp_default_nick", "Кварнби"));
            return $"{word}-{1000 + (Fnv.Hash(DeviceFacts.Id) % 9000)}".Cut(MaxNameLength);
        }
    }

    public static string ResolveNickname() =>
        DisplayNameSanitizer.Clean(SaveManager.Instance?.CurrentData?.playerName, MaxNameLength) is { Length: > 0 } name
            ? name
            : DeviceNickname;

    /// <summary>Another player's name on one line, short, censored, and never empty.</summary>
    public static string ShowName(string? name) =>
        DisplayNameSanitizer.Clean(name, MaxNameLength) is { Length: > 0 } clean ? ChatProfanityFilter.Censor(clean) : UnknownName;

    /// <summary>For a player's words in a text that reads tags.</summary>
    public static string EscapeRichText(string? text) => text?.Replace('<', '‹') ?? "";

    /// <summary>How a text begins, on one line.</summary>
    public static string MakeReplySnippet(string? text)
    {
        var line = (text ?? "").Replace('\n', ' ').Replace('\r', ' ').Trim();
        return line.Length <= ReplySnippetMaxLength ? line : line.Cut(ReplySnippetMaxLength - 1).TrimEnd() + "…";
    }
}
