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
            (LinkStatus.Connecting, _) => Loc.GetOr("server_status_connecting", "Подключение к {0}…", Choice),
            (LinkStatus.Up, _) => Loc.GetOr("server_status_up", "Подключено к {0}", Choice),
            (LinkStatus.Full, _) => Loc.GetOr("server_status_full", "Сервер {0} заполнен", Choice),
            (LinkStatus.OtherVersion, _) => Loc.GetOr("server_status_version", "У сервера {0} другая версия", Choice),
            (LinkStatus.OtherCertificate, _) => Loc.GetOr("server_status_certificate", "У сервера {0} другой сертификат", Choice),
            (LinkStatus.IncompleteAddress, _) => Loc.GetOr("server_status_incomplete", "Адрес сервера {0} неполный", Choice),
            _ => Loc.GetOr("server_status_unreachable", "Сервер {0} недоступен", Choice),
        };

    /// <summary>What to do about a link to another computer that doesn't come about.</summary>
    public static string Help =>
        ServerLink.Status switch
        {
            LinkStatus.Unreachable => Loc.GetOr(
                "server_help_unreachable",
                "По этому адресу никто не отвечает. Проверьте часть до # и спросите хозяина, запущен ли сервер и открыт ли его порт."
            ),
            LinkStatus.OtherCertificate => Loc.GetOr(
                "server_help_certificate",
                "У этого сервера не тот сертификат, что в адресе: его создали заново, или он чужой. Попросите у хозяина новый адрес."
            ),
            LinkStatus.IncompleteAddress => IncompleteAddress,
            _ => Status,
        };

    public static string IncompleteAddress =>
        Loc.GetOr("server_help_incomplete", "Адрес неполный. Скопируйте его целиком: вместе с # и 64 знаками после него.");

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
}
