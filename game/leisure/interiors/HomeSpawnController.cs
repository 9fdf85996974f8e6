/*
 * Decides after a save has loaded whether the owner of a flat was away long enough to be greeted
 * as one who slept at home. Started hands the data to Consider, at once if a slot is already
 * active and again after later loads. Consider starts Decide, which waits some frames, asks
 * ShouldWakeUpAtHome and on a yes calls GrantWakeUp. A refusal leaves the next load free to try
 * again, while a grant sets WokeUpAtHome and ends the tries of this instance.
 */
namespace Quarnby;

/// <summary>Who owns a flat and was away for hours has slept there: he is greeted and rested, once, wherever the save puts him.</summary>
public sealed class HomeSpawnController : Manager<HomeSpawnController>
{
    public int waitFrames = 4;

    /// <summary>
    /// True from Consider until the wait in Decide is over; a load in that time starts no second
    /// decision.
    /// </summary>
    private bool _isDeciding;

    public bool WokeUpAtHome { get; private set; }

    protected override void Started()
    {
        Listen(SaveManager.Instance?.OnAfterLoad, Consider);
        if (SaveManager.Instance is { IsSlotActive: true, CurrentData: { } data })
            Consider(data);
    }

    private void Consider(SaveData data)
    {
        if (_isDeciding || WokeUpAtHome)
            return;
        _isDeciding = true;
        Run(Decide(data));
    }

    private IEnumerator<Wait> Decide(SaveData data)
    {
        // At least one frame passes, even with waitFrames at 0 or below.
        yield return Wait.Frames(Math.Max(1, waitFrames));
        _isDeciding = false;
        // The manager can't be null here: a yes needs one with HasApartment, and no frame passes
        // in between.
        if (ShouldWakeUpAtHome(data, out _))
            GrantWakeUp(data, ApartmentManager.Instance!);
    }

    /// <summary>
    /// The first obstacle that applies becomes the reason; null means yes. With
    /// homeSpawnOfflineHours at 4 the threshold is 14400 seconds: 14399 away is refused as 239 min
    /// &lt; 240 min, 14400 is enough.
    /// </summary>
    public static bool ShouldWakeUpAtHome(SaveData data, out string? why)
    {
        var secondsAway = SaveManager.Instance?.SecondsAway ?? -1;
        var hours = GameBalanceConfig.Instance.homeSpawnOfflineHours;
        var threshold = (long)(hours * 3600);
        why =
            hours <= 0 ? "выключено в конфиге"
            : !data.ftueCompleted ? "FTUE не пройден"
            : GameIntroFTUE.Instance?.IsIntroCompleted() == false ? "интро"
            : FtueManager.Instance is { IsFtueActive: true } ? "туториал активен"
            : ApartmentManager.Instance is not { HasApartment: true } ? "квартиры нет"
            : secondsAway < 0 ? "простой неизвестен"
            : secondsAway < threshold ? $"простой {secondsAway / 60} мин < {threshold / 60} мин"
            : null;
        return why is null;
    }

    private void GrantWakeUp(SaveData data, ApartmentManager flat)
    {
        WokeUpAtHome = true;
        RestedBuffManager.Instance?.Grant(RestedSource.Apartment, flat.ComfortStars, showToast: false);
        HudHintToastUI.Instance?.ShowNext(Greeting(flat.ComfortStars));
        data.home.lastHomeSpawnUnix = GameClock.UtcNowUnix;
        AnalyticsManager.Instance?.LogCustomEvent("home_spawn", AnalyticsParam.Of("unit", flat.Unit));
    }

    private static string Greeting(int stars) =>
        RestedBuffManager.Instance is null
            ? Loc.GetOr("home_wake_fmt", "Доброе утро! День {0} — вы проснулись дома", GameTimeManager.Instance?.CurrentDay ?? 0)
            : Loc.GetOr(
                "home_wake_rested_fmt",
                "Доброе утро! Вы выспались дома: {0} на {1} мин",
                RestedBuffManager.BonusSummary(),
                RestedBuffManager.DurationMinutesFor(RestedSource.Apartment, stars)
            );
}
