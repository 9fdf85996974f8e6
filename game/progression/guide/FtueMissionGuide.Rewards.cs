/*
 * Claims completed first-day missions and praises the player for them. ClaimIfDayOne, called by
 * the mission event or by ClaimWhatWasLeft at the start, runs Claim as a coroutine; that takes the
 * reward, reports it, refreshes the stage and ends in Celebrate. Claims made before _quietUntil
 * are paid and reported but not celebrated.
 */
namespace Quarnby;

// The rewards of the first day are claimed for the player, so that the next mission follows at once.
public sealed partial class FtueMissionGuide
{
    /// <summary>What is found completed when the game starts is paid without a celebration.</summary>
    private const double QuietSeconds = 3;
    private const float ToastSeconds = 4.5f;

    /// <summary>
    /// Set in Started to the present time plus QuietSeconds: started at 10, a claim at 12 is silent
    /// and one at 13 is not.
    /// </summary>
    private double _quietUntil;
    /// <summary>
    /// Written by OnDeliveryCompleted and read by the delivery toast, which comes at least a frame
    /// later.
    /// </summary>
    private int _lastDeliveredBarrels;

    private static void Toast(string text) => HudHintToastUI.Instance?.ShowNext(text, ToastSeconds);

    /// <summary>The missions may start after the guide does.</summary>
    private IEnumerator<Wait> ClaimWhatWasLeft()
    {
        yield return Wait.Frame;
        foreach (var id in DayOneMissionIds)
            if (MissionManager.Instance?.GetMission(id) is { Status: MissionStatus.Completed } mission)
                ClaimIfDayOne(mission);
    }

    private void ClaimIfDayOne(MissionRuntime mission)
    {
        if (IsFtueMission(mission.Data.missionId))
            Run(Claim(mission));
    }

    private IEnumerator<Wait> Claim(MissionRuntime mission)
    {
        // Others have yet to hear what completed it.
        yield return Wait.Frame;
        // Looked up after the wait, since the manager may have gone in the meantime.
        if (MissionManager.Instance is not { } missions)
            yield break;
        // Whoever completed an older guide has the mission closed without reward, report or
        // praise.
        if (Core is { IsLegacyCompletion: true })
        {
            if (missions.ClaimWithoutReward(mission))
                Refresh();
            yield break;
        }
        if (!missions.TryClaimReward(mission))
            yield break;
        var id = mission.Data.missionId;
        FtueAnalytics.DayOneMissionDone(DayOneIndex(id), id, Core?.SecondsSinceStart ?? 0);
        // Comes before the pause and the praise, so the next stage doesn't wait for them.
        Refresh();
        if (Time.RealNow < _quietUntil)
            yield break;
        // The registration has a fanfare of its own.
        if (id == M2Company)
            yield return Wait.RealSeconds(0.6f);
        Celebrate(mission.Data);
    }

    /// <summary>
    /// M1Truck has no case here; GetPurchaseCelebrationText supplies the words for that purchase.
    /// </summary>
    private void Celebrate(MissionData mission)
    {
        switch (mission.missionId)
        {
            case M2Company:
                Praise(new("ftue6_guide_company", "Гляди-ка — настоящая компания! Построй офис на базе."));
                break;
            case M2Office:
                Toast(Loc.GetOr("ftue5_guide_office_built", "Офис построен! +${0}", $"{mission.reward?.money ?? 0:N0}"));
                break;
            case M3Landman:
                Praise(new("ftue6_guide_landman", "Толковый выбор, шеф! Теперь вышками можно рулить прямо с телефона."));
                break;
            case M3Driver:
                // The line below already speaks of the salary, so its hint is marked as shown, and
                // the staff hint is handed to Speak as what follows.
                FtueNeedHints.Instance?.MarkShown(FtueNeedHints.HintSalary);
                Praise(
                    new("ftue6_guide_driver", "Во, отличный кадр! Держи деньги к зарплате — и назначь машину."),
                    static () => FtueNeedHints.Instance?.Trigger(FtueNeedHints.HintHudStaff)
                );
                break;
            case M3Delivery:
                // Rides of this stage run under ftueDeliverySeconds, so the toast also names the
                // usual time, cut to whole seconds: 90.8 gives 90.
                var usual = JobTime.Of((int)StaffManager.Instance!.deliveryDurationSeconds);
                Toast(
                    Loc.GetOr("ftue5_guide_delivery_done", "Рейс завершён. Бочек на складе: +{0}.", _lastDeliveredBarrels)
                        + "\n"
                        + Loc.Get("ftue_delivery_usual", usual)
                );
                FtueNeedHints.Instance?.Trigger(FtueNeedHints.HintHudWarehouse);
                break;
            case M4Contract:
                Praise(
                    new("ftue6_guide_contract", "Приятно иметь с тобой дело, шеф! На ордерах ездят твои водители."),
                    static () => AppReviewManager.Instance?.TryRequestReview()
                );
                break;
        }
    }

    private static void Praise(FtueLine line, Action? afterwards = null)
    {
        GameSfx.Play2D("ftue_complete");
        line.Speak(afterwards);
    }
}
