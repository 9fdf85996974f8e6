namespace Quarnby;

[Pending]
public sealed class MissionManager : Manager<MissionManager>
{
    /// <summary>It has built its missions, for which it reads the document itself.</summary>
    public bool IsInitialized => false;

    public object? TrackedMission => null;

    public event Action? OnSystemActivated
    {
        add { }
        remove { }
    }

    public MissionSaveData GetSaveData() => new();
}
