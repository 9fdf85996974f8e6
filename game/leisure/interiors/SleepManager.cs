namespace Quarnby;

/// <summary>Lets whole hours pass in the player's own bed or in a booked motel room. A sleep that has begun runs to its end.</summary>
public sealed class SleepManager : Manager<SleepManager>
{
    public const int LongestSleep = 168;

    public int maxHours = 24;
    public int defaultWakeHour = 6;

    /// <summary>Off, or every sleep of four seconds would bring a day's income and salaries.</summary>
    public bool notifyDayEvents;
    public float sleepSeconds = 2.6f;

    /// <summary>Hours slept and the hour of waking.</summary>
    public Signal<int, int> OnSlept { get; } = new();

    public bool IsSleeping { get; private set; }
    public int LastSleepHours { get; private set; }

    /// <summary>A <see cref="RestedSource"/>, set before <see cref="OnSlept"/> is raised.</summary>
    public int LastSleepSource { get; private set; }
    public int DefaultWakeHour => defaultWakeHour;
    public int MaxHours => Math.Clamp(maxHours, 1, LongestSleep);

    /// <summary>In a motel room nobody sleeps beyond the booking.</summary>
    public int MaxHoursNow =>
        MotelSession.IsInside && MotelManager.Instance is { } motel ? Math.Clamp(motel.MinutesLeft / 60, 1, MaxHours) : MaxHours;

    public static int CurrentSourceCode =>
        (int)(
            MotelSession.IsInside ? RestedSource.Motel
            : ApartmentSession.IsOwner ? RestedSource.Apartment
            : RestedSource.None
        );

    private static SleepDeny InMotel =>
        MotelManager.Instance is not { IsBooked: true } motel || motel.Room != MotelSession.Room ? SleepDeny.NotBooked
        : motel.MinutesLeft < 60 ? SleepDeny.BookingEnds
        : SleepDeny.None;

    private static SleepDeny AtHome =>
        ApartmentDecorManager.Instance is not { IsApplied: true, IsBusy: false } decor
        || FurnitureEditController.Instance is { IsActive: true }
            ? SleepDeny.Busy
        : decor.HasFunction(FurnitureFunction.Bed) ? SleepDeny.None
        : SleepDeny.NoBed;

    public static bool CanSleepHere(out SleepDeny reason)
    {
        reason =
            Instance is null || GameTimeManager.Instance is null ? SleepDeny.NoClock
            : Instance.IsSleeping || ApartmentInteriorLoader.Instance is { IsBusy: true } ? SleepDeny.Busy
            : MotelSession.IsInside ? InMotel
            : ApartmentSession.IsOwner ? AtHome
            : SleepDeny.NotHome;
        return reason == SleepDeny.None;
    }

    public static string DenyText(SleepDeny reason) =>
        reason switch
        {
            SleepDeny.NotHome => Loc.GetOr("sleep_not_home", "Спать можно только у себя дома"),
            SleepDeny.NoBed => Loc.GetOr("sleep_no_bed", "Нужна кровать — поставьте её в режиме «Обустроить»"),
            SleepDeny.Busy or SleepDeny.NoClock => Loc.GetOr("sleep_busy", "Сейчас нельзя спать"),
            SleepDeny.NotBooked => Loc.GetOr("sleep_not_booked", "Бронь комнаты истекла — снимите комнату на ресепшн"),
            SleepDeny.BookingEnds => Loc.GetOr("sleep_booking_short", "Бронь заканчивается — спать уже некогда"),
            _ => "",
        };

    /// <summary>True, with the reason in a toast, where the player may not sleep now.</summary>
    public static bool Refuses()
    {
        if (CanSleepHere(out var reason))
            return false;
        HudHintToastUI.Instance?.Show(DenyText(reason));
        return true;
    }

    /// <param name="force">Anywhere, and whatever a booking says.</param>
    public bool StartSleep(int hours, bool force)
    {
        if (IsSleeping || (!force && Refuses()) || GameTimeManager.Instance is not { } clock)
            return false;
        Run(Sleep(clock, Math.Clamp(hours, 1, force ? MaxHours : MaxHoursNow)));
        return true;
    }

    private IEnumerator<Wait> Sleep(GameTimeManager clock, int hours)
    {
        IsSleeping = true;
        var (source, overlay) = (CurrentSourceCode, SleepOverlayUI.Ensure());
        var startHour = HoursPassed(clock);
        if (overlay is not null)
        {
            using var lying = LyingInBed.Begin();
            yield return Wait.For(overlay.Play(clock.CurrentDay, clock.CurrentHour, hours, sleepSeconds));
        }
        // The clock runs on behind the overlay: an hour that began meanwhile is one of those slept.
        if (hours - (HoursPassed(clock) - startHour) is > 0 and var left)
            clock.SkipHours(left, notifyDayEvents);
        var wakeHour = clock.CurrentHour;
        Record((RestedSource)source);
        if (overlay.Live is not null)
            yield return Wait.For(overlay!.FadeOut());
        (IsSleeping, LastSleepHours, LastSleepSource) = (false, hours, source);
        HudHintToastUI.Instance?.Show(Loc.GetOr("sleep_result_fmt", "Вы проспали {0} ч · {1}", hours, clock.FormattedTime));
        AnalyticsManager.Instance?.LogCustomEvent("sleep", AnalyticsParam.Of("hours", hours), AnalyticsParam.Of("source", source));
        OnSlept.Raise(hours, wakeHour);
    }

    private static int HoursPassed(GameTimeManager clock) => clock.TotalMinutesPassed / 60;

    private static void Record(RestedSource source)
    {
        if (SaveManager.Instance is not { CurrentData: { } data } saves)
            return;
        var now = GameClock.UtcNowUnix;
        if (source == RestedSource.Apartment && data.apartment is { } flat)
            (flat.lastSleepUnix, flat.sleepCount) = (now, flat.sleepCount + 1);
        data.home.lastSleepUnix = now;
        if (source != RestedSource.None)
            data.home.sleepsTotal++;
        saves.QuickSave();
    }
}
