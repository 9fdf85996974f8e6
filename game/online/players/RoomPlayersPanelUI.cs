namespace Quarnby;

/// <summary>The players of the room, the local one first.</summary>
public sealed partial class RoomPlayersPanelUI : WindowPanel<RoomPlayersPanelUI>
{
    private const float RefreshPeriod = 0.25f;

    public RowList<RoomPlayerRowUI> rows = null!;
    public Label emptyText = null!;

    private RefreshTimer _refresh;
    private Shown<(int Count, int Limit)> _title;

    public Label titleText => window.title;

    protected override void Frame()
    {
        if (IsOpen && _refresh.IsDue(RefreshPeriod))
            Refresh();
    }

    /// <param name="hostCanvas">Takes a plain list when the scene has none of its own.</param>
    public static void Toggle(Canvas? hostCanvas)
    {
        if ((Instance ?? Spawn(hostCanvas)) is { } list)
            list.Toggle(list.Open);
    }

    public void Open()
    {
        ShowWindow();
        // The language may have changed.
        _title = default;
        rows.Clear();
        Refresh();
    }

    public void Refresh()
    {
        var players = Rooms.InRoom ? Rooms.Others.OrderBy(static player => player.ActorNumber).Prepend(Rooms.LocalPlayer!) : [];
        rows.Show(players, static (row, player) => row.Show(player));
        var (count, limit) = (rows.Count, MultiplayerConnector.Instance?.RoomMaxPlayers ?? 0);
        if (!_title.Changes((count, limit)))
            return;
        titleText.Text = Loc.GetOr("players_panel_title", "Игроки в мире {0}/{1}", count, limit);
        emptyText.ShowOrHide(
            count switch
            {
                0 => Loc.GetOr("players_offline", "Вы не в онлайн-мире"),
                1 => Loc.GetOr("players_empty", "В мире пока никого нет"),
                _ => null,
            }
        );
    }
}
