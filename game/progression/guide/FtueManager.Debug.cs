/*
 * Lets the console read the step and skip, finish or restart the guide. The commands that change
 * it call MarkBegun first, and finishing or restarting also clears windows, shots and speech from
 * the screen.
 */
namespace Quarnby;

// For the console.
public sealed partial class FtueManager
{
    public string DebugGetCurrentStepName() => _step.ToString();

    public int DebugGetCurrentStepIndex() => (int)_step;

    public int DebugGetTotalSteps() => (int)Step.Done + 1;

    public void DebugSkipStep()
    {
        MarkBegun();
        SkipCurrentStep();
    }

    public void DebugCompleteFtue()
    {
        MarkBegun();
        CloseAllPopupsAndCameras();
        CompleteCore(logComplete: true, showFinal: true, skippedAll: false);
    }

    public void DebugResetFtue()
    {
        CloseAllPopupsAndCameras();
        FtueAnalytics.DebugResetOnceFlags();
        (_currentRig, _ftueStarted, _elapsedFromSave) = (null, false, 0);
        // The skip floor goes back together with the step, so nothing of the earlier run holds it
        // up.
        _step = _skipFloor = Step.Intro;
        MarkBegun();
        LogFunnel(Step.WalkToPoint);
        SetStep(Step.WalkToPoint, fresh: true);
    }
}
