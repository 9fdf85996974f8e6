namespace Quarnby;

/// <summary>The player's room at the motel, rented for some hours of the game's clock. A booking isn't saved: it ends with the run.</summary>
public sealed partial class MotelManager : Manager<MotelManager>
{
    private const int MinutesADay = 1440;

    public enum BookResult
    {
        Ok = 0,
        NoZone = 1,
        InvalidRoom = 2,
        AlreadyBooked = 3,
        RoomTaken = 4,
        NoMoney = 5,
        Busy = 6,
    }

    /// <summary>The booking, or who lives in the other rooms.</summary>
    public Signal OnChanged { get; } = new();

    /// <summary>With the room's number.</summary>
    public Signal<int> OnExpired { get; } = new();
    public static Signal<int> OnBooked { get; } = new();

    /// <summary>0 without a booking.</summary>
    public int Room { get; private set; }
    public int BookedUntilMinutes { get; private set; }
    public bool IsBooked => MinutesLeft > 0;
    public int MinutesLeft => Room < 1 ? 0 : Math.Max(0, BookedUntilMinutes - NowMinutes);
    public int HoursLeft => (MinutesLeft + 59) / 60;
    public int Price => Math.Max(0, GameBalanceConfig.Instance.motelRoomPrice);
    public int BookingHours => Math.Clamp(GameBalanceConfig.Instance.motelBookingHours, 1, 168);
    public static int NowMinutes => GameTimeManager.Instance?.TotalMinutesPassed ?? 0;

    /// <summary>With its day, unless that is today.</summary>
    public string BookedUntilLabel
    {
        get
        {
            if (Room < 1)
                return "";
            var (day, time) = ((BookedUntilMinutes / MinutesADay) + 1, $"{BookedUntilMinutes / 60 % 24:00}:{BookedUntilMinutes % 60:00}");
            return GameTimeManager.Instance is { } clock && clock.CurrentDay != day ? Loc.Line($"{time} · {SleepTexts.Day(day)}") : time;
        }
    }

    protected override void Started()
    {
        Listen(GameTimeManager.Instance?.OnMinutePassed, TimePassed);
        Listen(GameTimeManager.Instance?.OnTimeSkipped, TimePassed);
        ListenToOthers();
        RefreshOccupancy();

        void TimePassed(int _) => CheckExpiry();
    }

    protected override void Destroyed()
    {
        if (Room > 0)
            PublishRoomProp(0);
    }

    public static string DenyText(BookResult result) =>
        result switch
        {
            BookResult.NoZone or BookResult.InvalidRoom or BookResult.Busy => Loc.GetOr(
                "motel_book_err_busy",
                "Сейчас нельзя снять комнату"
            ),
            BookResult.AlreadyBooked => Loc.GetOr("motel_book_err_already", "У вас уже есть комната"),
            BookResult.RoomTaken => Loc.GetOr("motel_book_err_taken", "Эту комнату уже заняли"),
            BookResult.NoMoney => Loc.GetOr("motel_book_err_nomoney", "Не хватает денег"),
            _ => "",
        };

    /// <summary>A refusal changes nothing.</summary>
    public BookResult TryBook(int room, bool free)
    {
        if (Check(room) is not BookResult.Ok and var refusal)
            return refusal;
        if (!free && Price > 0 && PlayerWallet.Instance?.TrySpendMoney(Price) != true)
            return BookResult.NoMoney;
        (Room, BookedUntilMinutes) = (room, NowMinutes + (BookingHours * 60));
        PublishRoomProp(room);
        if (SaveManager.Instance?.CurrentData is { } data)
            data.home.motelBookingsTotal++;
        Report("motel_book", room);
        Tell(Loc.GetOr("motel_booked_fmt", "Комната {0} ваша до {1}", room, BookedUntilLabel));
        OnChanged.Raise();
        OnBooked.Raise(room);
        return BookResult.Ok;
    }

    /// <summary>Who is in the room may stay there, but not sleep.</summary>
    public void Release(bool expired)
    {
        var room = Room;
        if (room < 1)
            return;
        (Room, BookedUntilMinutes) = (0, 0);
        PublishRoomProp(0);
        if (expired)
        {
            HudHintToastUI.Instance?.ShowNext(Loc.GetOr("motel_expired_fmt", "Время брони вышло — комната {0} освобождена", room));
            Report("motel_expire", room);
        }
        OnChanged.Raise();
        if (expired)
            OnExpired.Raise(room);
    }

    public void Expire() => Release(expired: true);

    public void CheckExpiry()
    {
        if (!IsBooked)
            Expire();
    }

    public bool CanEnterRoom(out string? reason)
    {
        if (IsBooked && ApartmentInteriorLoader.Instance is { } loader)
            return loader.CanEnterMotel(MotelZone.Instance, Room, out reason);
        reason = IsBooked ? ApartmentInteriorLoader.NoMotelRoomText : ApartmentInteriorLoader.NotBookedText;
        return false;
    }

    public bool EnterRoom()
    {
        if (CanEnterRoom(out var reason))
            return ApartmentInteriorLoader.Instance!.EnterMotel(MotelZone.Instance, Room);
        Tell(reason);
        return false;
    }

    private BookResult Check(int room) =>
        MotelZone.Instance is not { } zone ? BookResult.NoZone
        : room < 1 || zone.GetDoor(room) is null ? BookResult.InvalidRoom
        : IsBooked ? BookResult.AlreadyBooked
        : IsRoomTakenByOther(room) ? BookResult.RoomTaken
        : ApartmentInteriorLoader.Instance is { IsBusy: true } or { IsInside: true } ? BookResult.Busy
        : BookResult.Ok;

    private static void Tell(string? text) => HudHintToastUI.Instance?.Show(text);

    private static void Report(string what, int room) => AnalyticsManager.Instance?.LogCustomEvent(what, AnalyticsParam.Of("room", room));
}
