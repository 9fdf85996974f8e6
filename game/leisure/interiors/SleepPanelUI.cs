/*
 * Lets the player choose a number of hours and passes it to SleepManager. Show checks whether
 * sleep is allowed, Open picks a first value, and the slider and presets change it through Choose.
 * Every change, and each game minute while the window is open, ends in Redraw, which derives all
 * the texts from _hours, Cap and the clock. Sleep closes the window and starts the sleep.
 */
namespace Quarnby;

/// <summary>Asks how long to sleep, and tells what those hours will bring.</summary>
public sealed partial class SleepPanelUI : WindowPanel<SleepPanelUI>
{
    private const int Day = 24;

    /// <summary>The hours at which the presets wake.</summary>
    public static readonly int[] PresetHours = [6, 12, 18, 0];

    public Label nowText = null!;
    public Label wakeText = null!;
    public Label wakeDayText = null!;
    public Label hoursText = null!;
    public Label infoText = null!;
    public Slider hoursSlider = null!;
    public Button[] presetButtons = null!;
    public Button sleepButton = null!;
    public Button cancelButton = null!;

    private bool _force;
    /// <summary>
    /// The hours wished for, which may exceed Cap. Redraw cuts a copy and keeps this one, so that
    /// it can tell when a booking makes the sleep shorter.
    /// </summary>
    private int _hours = 8;

    /// <summary>
    /// Never above 24, even if SleepManager allows more. A forced sleep ignores the booking;
    /// without a manager the cap is 24.
    /// </summary>
    private int Cap => Math.Min(Day, (_force ? SleepManager.Instance?.MaxHours : SleepManager.Instance?.MaxHoursNow) ?? Day);

    protected override void Prepare()
    {
        Listen(cancelButton.Clicked, Close);
        Listen(sleepButton.Clicked, Sleep);
        Listen(hoursSlider.Confirmed, sleepButton.Click);
        Listen(hoursSlider.ValueChanged, hours => Choose(Maths.Round(hours)));
        // Pairs by position and stops at the shorter list, so a layout with fewer buttons leaves
        // the last hours unused.
        foreach (var (button, hour) in presetButtons.Zip(PresetHours))
            Listen(button.Clicked, () => ChooseUntil(hour));
    }

    /// <summary>
    /// The wake-up time and the rest of a booking shift as the clock runs, even if the player
    /// touches nothing.
    /// </summary>
    protected override void ListenWhileOpen(Subscriptions events) => events.Listen(GameTimeManager.Instance?.OnMinutePassed, MinutePassed);

    public static void Show(bool force)
    {
        // Refuses has already shown the reason in a toast when it returns true, so nothing more is
        // said here.
        if (force || !SleepManager.Refuses())
            Ensure()?.Open(force);
    }

    public void Open(bool force)
    {
        _force = force;
        ShowWindow();
        var untilMorning = GameTimeManager.Instance?.HoursUntil(SleepManager.Instance?.DefaultWakeHour ?? PresetHours[0]);
        // Cut to Cap at once, unlike a preset, so the window doesn't open with a warning about the
        // booking.
        Choose(Math.Min(untilMorning ?? 8, Cap));
        StartKeysAt(hoursSlider);
    }

    private void ChooseUntil(int hour)
    {
        if (GameTimeManager.Instance is { } clock)
            Choose(clock.HoursUntil(hour));
    }

    private void Choose(int hours)
    {
        _hours = hours;
        Redraw();
    }

    private void Sleep()
    {
        // Closed first, so the window doesn't stay open during the sleep. StartSleep checks the
        // permission again and clamps the hours to the limit of that moment.
        Close();
        SleepManager.Instance?.StartSleep(_hours, _force);
    }

    private void MinutePassed(int minute) => Redraw();

    private void Redraw()
    {
        if (GameTimeManager.Instance is not { } clock)
            return;
        // A preset may reach beyond the booking: only what will be slept is promised.
        var hours = Math.Min(_hours, Cap);
        // May pass 24: at 22 with 8 hours it is 30, shown as 06:00 on the following day.
        var wake = clock.CurrentHour + hours;
        (hoursSlider.Min, hoursSlider.Max) = (1, Cap);
        // A reported change would go to Choose and replace the wish in _hours with the cut value.
        hoursSlider.SetSilently(hours);
        nowText.Text = Loc.GetOr("sleep_now_fmt", "Сейчас: {0}", clock.FormattedTime);
        wakeText.Text = SleepTexts.FullHour(wake % Day);
        wakeDayText.Text = Loc.GetOr("sleep_wake_fmt", "Проснуться: {0}", SleepTexts.Day(clock.CurrentDay + (wake / Day)));
        hoursText.Text = Loc.GetOr("sleep_hours_fmt", "{0} ч", hours);
        infoText.Text = string.Join(
            " · ",
            new[] { AboutBonus(hours), AboutBuildings(hours), AboutBooking(isShort: hours < _hours) }.OfType<string>()
        );
    }

    /// <summary>
    /// Null where no bonus applies. A forced sleep outside both flat and motel is described with
    /// the motel's duration.
    /// </summary>
    private string? AboutBonus(int hours)
    {
        var source = (RestedSource)SleepManager.CurrentSourceCode;
        if (source == RestedSource.None && !_force)
            return null;
        if (hours < RestedBuffManager.MinSleepHours)
            return Loc.GetOr("sleep_info_need_fmt", "Для баффа нужно ≥ {0} ч сна", RestedBuffManager.MinSleepHours);
        var minutes =
            source == RestedSource.Apartment
                ? RestedBuffManager.DurationMinutesFor(source, ApartmentManager.Instance?.ComfortStars ?? 0)
                : RestedBuffManager.DurationMinutesFor(RestedSource.Motel, 0);
        return Loc.GetOr("sleep_info_rested_fmt", "Бафф «Выспался» на {0} мин", minutes);
    }

    /// <summary>
    /// Counts sites that finish within the sleep: 8 hours cover 480 minutes, so one with 480 left
    /// counts and one with 481 doesn't. Null for none, or without a manager.
    /// </summary>
    private static string? AboutBuildings(int hours) =>
        ConstructionManager.Instance?.RegisteredSlots.Count(slot => slot.IsBuilding && slot.RemainingMinutes <= hours * 60)
            is > 0
                and var count
            ? Loc.GetOr("sleep_info_builds_fmt", "Достроится: {0}", count)
            : null;

    /// <summary>
    /// With 330 minutes booked and 8 hours wished, the sleep is cut to 5 and the line takes the
    /// warning colour.
    /// </summary>
    private static string? AboutBooking(bool isShort)
    {
        if (!MotelSession.IsInside || MotelManager.Instance is not { } motel)
            return null;
        var left = Loc.GetOr("sleep_max_booking_fmt", "Бронь: ещё {0} ч", motel.HoursLeft);
        return isShort ? $"<color=#{Theme.Warning.ToHex()}>{left}</color>" : left;
    }
}
