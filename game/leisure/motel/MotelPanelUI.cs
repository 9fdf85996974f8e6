using System.Globalization;

namespace Quarnby;

/// <summary>The reception's board of rooms: one is chosen and rented here, and then entered.</summary>
public sealed class MotelPanelUI : WindowPanel<MotelPanelUI>
{
    public Label infoText = null!;
    public Label statusText = null!;
    public Label hintText = null!;
    public RowList<MotelRoomCellUI> cells = null!;
    public Button leaveButton = null!;
    public Button actionButton = null!;
    public Label actionLabel = null!;

    private MotelZone? _zone;

    /// <summary>0 is none.</summary>
    private int _selected;

    protected override void Prepare()
    {
        Listen(leaveButton.Clicked, Close);
        Listen(actionButton.Clicked, OnAction);
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(MotelManager.Instance?.OnChanged, Redraw);
        events.Listen(PlayerWallet.Instance?.OnMoneyChanged, MoneyChanged);

        void MoneyChanged(int _) => Redraw();
    }

    public static void Show(MotelZone? zone, int preselect)
    {
        if (zone.Live is { } motel)
            Instance?.Open(motel, preselect);
    }

    public static string FormatMoney(long amount) => amount.ToString("N0", CultureInfo.InvariantCulture);

    public void Open(MotelZone zone, int preselect)
    {
        if (MotelManager.Instance is not { } motel)
            return;
        _zone = zone;
        _selected =
            motel.IsBooked ? motel.Room
            : zone.GetDoor(preselect) is not null && !motel.IsRoomTakenByOther(preselect) ? preselect
            : 0;
        ShowWindow();
        Redraw();
        StartKeysAt(actionButton.IsUsable ? actionButton : cells.FirstOrDefault(cell => !motel.IsRoomTakenByOther(cell.Room))?.button);
    }

    public void OnCell(MotelRoomCellUI cell)
    {
        if (MotelManager.Instance is not { } motel || (motel.IsBooked && cell.Room == motel.Room))
            return;
        if (motel.IsBooked)
            Tell(MotelManager.DenyText(MotelManager.BookResult.AlreadyBooked));
        else if (motel.IsRoomTakenByOther(cell.Room))
            Tell(motel.WhoLivesIn(cell.Room));
        else
            Select(cell.Room);
    }

    public void Redraw()
    {
        if (_zone.Live is not { } zone || MotelManager.Instance is not { } motel)
            return;
        window.title.Text = zone.DisplayName;
        infoText.Text = Loc.GetOr("motel_panel_info_fmt", "Номер на {0} ч · ${1}", motel.BookingHours, FormatMoney(motel.Price));
        statusText.Text =
            motel.IsBooked ? Loc.GetOr("motel_panel_mine_fmt", "Ваша комната №{0} · до {1}", motel.Room, motel.BookedUntilLabel)
            : _selected < 1 ? Loc.GetOr("motel_panel_none", "Выберите свободную комнату")
            : Loc.GetOr("motel_panel_selected_fmt", "Выбрана комната №{0}", _selected);
        hintText.Text = ApartmentManager.Instance is { HasApartment: true }
            ? Loc.GetOr("motel_has_apartment_hint", "У вас есть квартира, но переночевать можно и здесь")
            : Loc.GetOr("motel_panel_hint_rested_fmt", "Сон от {0} ч даёт бафф «Выспался»", RestedBuffManager.MinSleepHours);
        cells.Show(
            zone.Doors.Select(static door => door.RoomNumber),
            (cell, room) =>
                cell.Show(room, motel.IsBooked && room == motel.Room, !motel.IsBooked && room == _selected, motel.OccupantNick(room))
        );
        (actionLabel.Text, actionButton.IsInteractable) = ActionFor(motel);
    }

    private (string Text, bool CanBePressed) ActionFor(MotelManager motel)
    {
        if (motel.IsBooked)
            return (Loc.GetOr("motel_btn_enter", "Войти в номер"), true);
        if (_selected < 1)
            return (Loc.GetOr("motel_btn_book", "Снять"), false);
        if (motel.IsRoomTakenByOther(_selected))
            return (Loc.GetOr("motel_btn_taken", "Занято"), false);
        if (motel.Price - PlayerWallet.Instance?.Money is > 0 and { } missing)
            return (Loc.GetOr("motel_btn_book_nomoney_fmt", "Не хватает ${0}", FormatMoney(missing)), false);
        return (Loc.GetOr("motel_btn_book_fmt", "Снять №{0} за ${1}", _selected, FormatMoney(motel.Price)), true);
    }

    private void Select(int room)
    {
        _selected = room;
        Redraw();
        if (actionButton.IsUsable)
            StartKeysAt(actionButton);
    }

    private void OnAction()
    {
        if (MotelManager.Instance is not { } motel)
            return;
        if (motel.IsBooked)
        {
            Close();
            motel.EnterRoom();
        }
        else if (motel.TryBook(_selected, free: false) is not MotelManager.BookResult.Ok and var refusal)
            Tell(MotelManager.DenyText(refusal));
    }

    private static void Tell(string text) => HudHintToastUI.Instance?.Show(text);
}
