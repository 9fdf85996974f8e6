namespace Quarnby;

/// <summary>How far the player is with one mission.</summary>
public sealed class MissionRuntime(MissionData data)
{
    public MissionData Data { get; } = data;
    public MissionStatus Status { get; set; }
    public int CurrentProgress { get; set; }
    public bool IsTracked { get; set; }

    public bool IsPassive => Data.isPassive;
    public bool IsObjectiveComplete => CurrentProgress >= Data.targetAmount;
    public bool CanProgress => Status == MissionStatus.Active && !IsObjectiveComplete;
    public float Progress01 => Data.targetAmount < 1 ? 1 : (float)CurrentProgress / Data.targetAmount;
    public string ProgressText => MissionSteps.FormatMainProgress(this);

    /// <summary>True when this reached the target.</summary>
    public bool AddProgress(int amount)
    {
        if (!CanProgress)
            return false;
        CurrentProgress = (int)Math.Min((long)CurrentProgress + amount, Data.targetAmount);
        return IsObjectiveComplete;
    }

    /// <summary>It may go down, too. True when this reached the target.</summary>
    public bool SetProgress(int value)
    {
        if (Status != MissionStatus.Active)
            return false;
        var wasBelow = !IsObjectiveComplete;
        CurrentProgress = Math.Min(value, Data.targetAmount);
        return wasBelow && IsObjectiveComplete;
    }

    public void ResetProgress() => (Status, CurrentProgress, IsTracked) = (MissionStatus.Active, 0, false);
}
