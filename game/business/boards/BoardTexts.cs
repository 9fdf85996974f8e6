namespace Quarnby;

/// <summary>What a board says in place of its rows.</summary>
internal static class BoardTexts
{
    public static string Loading => Loc.GetOr("global_lb_loading", "Загрузка…");
    public static string Offline => Loc.GetOr("global_lb_offline", "Нет соединения с сервером.\nРейтинг доступен онлайн.");
    public static string Empty => Loc.GetOr("global_lb_empty", "Пока никого — стань первым кварнби!");
}
