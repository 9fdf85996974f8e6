namespace Quarnby;

[Pending]
public sealed class FtueManager : Manager<FtueManager>
{
    public bool IsLegacyCompletion => false;

    public const int FtueVersion = 6;

    public static event Action? OnStepChanged
    {
        add { }
        remove { }
    }

    /// <summary>The guide is done with its core steps.</summary>
    public static event Action? OnCoreCompleted
    {
        add { }
        remove { }
    }

    public float ElapsedSeconds => 0;
    public int SkipFloorIndex => 0;
    public bool IsCorePhaseActive => false;
    public bool IsCorePhaseCompleted => true;

    public Node? RegistrationPoint => null;

    /// <summary>A game that has never had missions is invited to them, as the end of the guide will do.</summary>
    protected override void Started()
    {
        if (SaveManager.Instance?.CurrentData is { ftueCompleted: false, missions.layoutVersion: 0 })
            MissionHudWidget.RequestMissionsInvite();
    }

    public int GetCurrentStepIndex() => 0;

    public bool IsFtueCompleted() => true;

    public void SetElapsedFromSave(float seconds) { }

    public void SetSkipFloorFromSave(int stepIndex, int ftueVersion) { }

    public void SetStepFromSave(int stepIndex, bool completed, int ftueVersion) { }
}
