namespace Quarnby;

[Pending]
public sealed class ResearchLabManager : Manager<ResearchLabManager>, ISaved<ResearchSaveData>
{
    public int ResearchedProductsCount => 0;

    public bool IsResearching => false;

    public event Action? OnStateChanged
    {
        add { }
        remove { }
    }

    public static event Action<ResourceType>? OnResourceUnlocked
    {
        add { }
        remove { }
    }

    public long PipelineRemainingSeconds => 0;
    public string PipelineLastTitle => "";

    public static bool IsUnlockResearchedStatic(string? unlockId) =>
        string.IsNullOrEmpty(unlockId) || (SystemUnlockManager.Instance?.IsUnlocked(unlockId) ?? true);

    public bool IsResourceResearched(ResourceType type) => false;

    public void LoadFromSave(ResearchSaveData? record) { }

    public ResearchSaveData GetSaveData() => new();
}
