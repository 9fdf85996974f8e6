using static Quarnby.FtueManager.Step;

namespace Quarnby;

// The save hands over the time, the skip floor and the step, in this order.
public sealed partial class FtueManager
{
    /// <summary>The layout of <see cref="Step"/>; written with every save.</summary>
    public const int FtueVersion = 6;

    private const int FirstRewardedVersion = 5;

    private float _elapsedFromSave;
    private double _sessionStartAt;

    /// <summary>Played since the guide began, over all runs of the game; it goes on after the guide's end.</summary>
    public float ElapsedSeconds => _elapsedFromSave + (_ftueStarted ? (float)Math.Max(0, Time.RealNow - _sessionStartAt) : 0);
    public int SecondsSinceStart => Maths.Round(ElapsedSeconds);
    public int SkipFloorIndex => (int)_skipFloor;

    /// <summary>An older guide was finished, which paid by itself what the missions of the first day pay now.</summary>
    public bool IsLegacyCompletion { get; private set; }

    public static Step MapLegacyStep(int legacyIndex, int version) =>
        version switch
        {
            5 => legacyIndex switch
            {
                0 or 1 => ToCar,
                2 => ToFuelStation,
                3 => Refuel,
                4 => ToRig,
                5 => OpenRig,
                6 => LoadBarrels,
                7 => ToRefinery,
                8 => Sell,
                9 => Handoff,
                _ => Done,
            },
            // The fourth layout had one more step on the way to the rig than those before it.
            4 when legacyIndex >= 7 => MapLegacyStep(legacyIndex - 1, 3),
            _ => legacyIndex switch
            {
                <= 2 => ToCar,
                3 => ToFuelStation,
                4 => Refuel,
                <= 6 => ToRig,
                <= 9 => OpenRig,
                <= 11 => LoadBarrels,
                12 => ToRefinery,
                13 => Sell,
                _ => Done,
            },
        };

    public void SetElapsedFromSave(float seconds) => _elapsedFromSave = Math.Max(0, seconds);

    public void SetSkipFloorFromSave(int stepIndex, int ftueVersion) => _skipFloor = ftueVersion < FtueVersion ? Intro : StepAt(stepIndex);

    /// <summary>Neither saves nor plays a camera shot.</summary>
    public void SetStepFromSave(int stepIndex, bool completed, int ftueVersion)
    {
        _ftueStarted = _firstInputTracked = true;
        _sessionStartAt = _stepEnteredAt = Time.RealNow;
        var step =
            completed ? Done
            : ftueVersion < FtueVersion ? MapLegacyStep(stepIndex, ftueVersion)
            : StepAt(stepIndex);
        if (step == Done && !completed)
            Prefs.SetInt(PrefsCompletedOnce, 1);
        if (step == Done)
            RestoreCompletion(ftueVersion);
        else
            RestoreStep(step == Intro ? WalkToPoint : step);
        OnStepChanged.Raise();
    }

    private static Step StepAt(int index) => (Step)Math.Clamp(index, (int)Intro, (int)Done);

    private void RestoreCompletion(int ftueVersion)
    {
        (_step, IsLegacyCompletion) = (Done, ftueVersion < FirstRewardedVersion);
        Unsubscribe();
        HideTaskAndMarker();
    }

    private void RestoreStep(Step step)
    {
        _step = step;
        Subscribe();
        FtueAnalytics.SyncStepProperty((int)step);
        Run(ShowRestoredStep());
    }

    /// <summary>The player, the vehicles and their loads are restored after the guide.</summary>
    private IEnumerator<Wait> ShowRestoredStep()
    {
        yield return Wait.Frames(2);
        if (!IsWatching)
            yield break;
        RefreshStepUI();
        if (!IsDriveStep)
            yield break;
        _watch.IsDriveOnFoot = _watch.ReturnCarLinePending = false;
        CheckDriveOnFoot();
    }
}
