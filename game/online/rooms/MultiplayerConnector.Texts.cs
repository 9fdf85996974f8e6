namespace Quarnby;

// How everything online speaks to the player, and of other players.
public sealed partial class MultiplayerConnector
{
    public const int MaxNickLength = 24;
    public const string UnknownNick = "???";

    /// <summary>What another player typed, cut to one short line that can't open a tag. Empty stays empty.</summary>
    public static string SanitizeText(string? text) => DisplayNameSanitizer.Clean(text, MaxNickLength).Replace('<', '‹').Replace('>', '›');

    public static string SanitizeNick(string? nick, string unknown = UnknownNick) =>
        SanitizeText(nick) is { Length: > 0 } clean ? clean : unknown;

    public static string NickOf(int actor) => SanitizeNick(Rooms.GetPlayer(actor)?.Nickname);

    /// <summary>On the HUD, or else in the news.</summary>
    public static void ShowToast(string? message) => Tell(message, isAsked: true);

    /// <summary>The same for what others did, or what came by itself: it waits its turn.</summary>
    public static void Announce(string? message) => Tell(message, isAsked: false);

    private static void Tell(string? message, bool isAsked)
    {
        if (string.IsNullOrEmpty(message))
            return;
        if (HudHintToastUI.Instance is { } toast)
            toast.Tell(message, isAsked);
        else
            NewsFeedManager.Instance?.Post(NewsCategory.Rival, NewsImportance.Low, Loc.GetOr("mp_news_title", "Мультиплеер"), message);
    }
}
