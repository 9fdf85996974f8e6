using static Quarnby.DebugManager;

namespace Quarnby;

/// <summary>Lets the developer's console book, enter and sleep without money or a way to go.</summary>
public sealed class MotelDebugCommands : Component
{
    public const string Category = "🏨 Мотель",
        RestedCategory = "😴 Выспался";

    protected override void Started()
    {
        if (DebugManager.Instance is not { } console || MotelManager.Instance is not { } motel)
            return;
        foreach (var command in ForBooking(motel))
            console.RegisterCommand(Category, command);
        foreach (var command in ForBonus())
            console.RegisterCommand(RestedCategory, command);
    }

    private static DebugCommand[] ForBooking(MotelManager motel) =>
        [
            new(
                "Снять первую свободную (бесплатно)",
                () => Tell(BookFirstFree(motel)),
                "TryBook(первая не занятая соседями, free: true) — без списания денег",
                () => BookingStatus(motel)
            ),
            new(
                "Истечь бронь сейчас",
                () => Expire(motel),
                "Release(expired: true): комната освобождается, тост, свойство mr снимается",
                () => BookingStatus(motel)
            ),
            new(
                "Войти в номер",
                () => motel.EnterRoom(),
                "ApartmentInteriorLoader.EnterMotel — аддитивная сцена комнаты",
                static () => MotelSession.IsInside ? $"В номере {MotelSession.Room}" : "На улице"
            ),
            new(
                "Обновить занятость соседями",
                () => RefreshOccupancy(motel),
                "Заново читает свойство mr у игроков комнаты",
                () => OccupancyStatus(motel)
            ),
        ];

    private static DebugCommand[] ForBonus() =>
        [
            new("Выдать бафф (мотель)", GrantMotelBonus, "Grant(Motel): базовая длительность из конфига", BonusStatus),
            new(
                "Выдать бафф (квартира ★5)",
                static () => RestedBuffManager.Instance?.Grant(RestedSource.Apartment, 5, showToast: true),
                "Grant(Apartment, 5 звёзд): база + 5 × минут за звезду",
                BonusStatus
            ),
            new(
                "Снять бафф",
                static () => RestedBuffManager.Instance?.Clear(showToast: true),
                "Clear(): бафф снимается, HUD прячется",
                BonusStatus
            ),
            new(
                "Панель сна (без кровати)",
                static () => SleepPanelUI.Show(force: true),
                "SleepPanelUI.Show(force) — сон где угодно; источник баффа = где стоите (мотель/квартира/нигде)",
                static () => $"Источник сейчас: {SleepManager.CurrentSourceCode} (1 мотель, 2 квартира, 0 улица — без баффа)"
            ),
        ];

    private static string BookFirstFree(MotelManager motel)
    {
        if (MotelZone.Instance is not { } zone)
            return "Мотеля нет в сцене";
        if (zone.Doors.FirstOrDefault(door => !motel.IsRoomTakenByOther(door.RoomNumber)) is not { RoomNumber: var room })
            return "Свободных комнат нет";
        var result = motel.TryBook(room, free: true);
        return result == MotelManager.BookResult.Ok ? $"Снята комната {room}" : MotelManager.DenyText(result);
    }

    private static void Expire(MotelManager motel)
    {
        if (motel.IsBooked)
            motel.Expire();
        else
            Tell("Брони нет");
    }

    private static void RefreshOccupancy(MotelManager motel)
    {
        motel.RefreshOccupancy();
        Tell("Занятость обновлена");
    }

    private static void GrantMotelBonus()
    {
        if (RestedBuffManager.Instance is { } rested)
            rested.Grant(RestedSource.Motel, 0, showToast: true);
        else
            Tell("RestedBuffManager нет");
    }

    private static string BookingStatus(MotelManager motel) =>
        motel.IsBooked
            ? $"Комната {motel.Room} до {motel.BookedUntilLabel} (осталось {motel.MinutesLeft} мин)"
            : $"Брони нет · ${motel.Price} за {motel.BookingHours} ч";

    private static string OccupancyStatus(MotelManager motel) =>
        MotelZone.Instance is { } zone
            ? $"Комнат {zone.RoomCount}, занято соседями {zone.Doors.Count(door => motel.IsRoomTakenByOther(door.RoomNumber))}"
            : "Мотеля нет";

    private static string BonusStatus() =>
        RestedBuffManager.Instance switch
        {
            null => "RestedBuffManager нет",
            { IsActive: false } => "Нет баффа",
            var rested => $"Активен: {rested.MinutesLeft} мин ({rested.Source}, ★{rested.Stars})",
        };

    private static void Tell(string text) => HudHintToastUI.Instance?.Show(text);
}
