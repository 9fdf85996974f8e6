namespace Quarnby;

/// <summary>The chosen server and the state of the link, in the player's words.</summary>
public static class LinkTexts
{
    private const int LongestHost = 24;

    public static string Choice =>
        ServerLink.Address is { Host: var host } ? Shorten(host)
        : ServerLink.IsOwnServer ? ThisComputer
        : Loc.GetOr("server_choice_none", "Без сервера");

    public static string Status =>
        (ServerLink.Status, ServerLink.IsOwnServer) switch
        {
            (LinkStatus.NoServer, false) => Loc.GetOr("server_status_none", "Игра в одиночку: сервер не задан"),
            (LinkStatus.Connecting or LinkStatus.Up, true) => Loc.GetOr("server_status_own", "Сервер на этом компьютере"),
            (_, true) => Loc.GetOr("server_status_own_down", "Игра в одиночку: свой сервер не запущен"),
            (LinkStatus.Connecting, _) => WithHost(Loc.GetOr("server_status_connecting", "Подключение к {0}…")),
            (LinkStatus.Up, _) => WithHost(Loc.GetOr("server_status_up", "Подключено к {0}")),
            (LinkStatus.Full, _) => WithHost(Loc.GetOr("server_status_full", "Сервер {0} заполнен")),
            (LinkStatus.OtherVersion, _) => WithHost(Loc.GetOr("server_status_version", "У сервера {0} другая версия")),
            _ => WithHost(Loc.GetOr("server_status_unreachable", "Сервер {0} недоступен")),
        };

    public static Color StatusColor =>
        ServerLink.Status switch
        {
            LinkStatus.Up => Theme.Good,
            LinkStatus.NoServer or LinkStatus.Connecting => Theme.TextOff,
            _ => Theme.Warning,
        };

    private static string ThisComputer => Loc.GetOr("server_choice_own", "Этот компьютер");

    /// <param name="place">See <see cref="ServerLink.Place"/>.</param>
    public static string NameOf(string place) =>
        ServerLink.HostAt(place) is { Length: > 0 } host ? Shorten(host)
        : place == ServerLink.PlaceOf(ServerLink.ThisComputer) ? ThisComputer
        : Loc.GetOr("server_other_computer", "Другой компьютер");

    private static string Shorten(string host) => host.Length > LongestHost ? host[..LongestHost] + "…" : host;

    private static string WithHost(string format) => string.Format(format, Choice);
}
