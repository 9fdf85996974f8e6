namespace Quarnby;

/// <summary>An entry of the <see cref="ResearchCatalog"/>. In its resource fields crude stands for none.</summary>
public sealed class ResearchUnlock(
    string unlockId,
    ResearchIndustry industry,
    ResearchUnlockKind kind,
    string? requiresUnlockId,
    ResourceType requiresResource,
    ResourceType iconResource,
    ResourceType workstationOutput,
    float durationMinutes,
    bool available,
    string titleRu,
    string descRu
)
{
    /// <summary>Also the id of the gate that it opens.</summary>
    public readonly string unlockId = unlockId;
    public readonly ResearchIndustry industry = industry;
    public readonly ResearchUnlockKind kind = kind;

    /// <summary>Real minutes; 0 is granted at once.</summary>
    public readonly float durationMinutes = durationMinutes;
    public readonly string? requiresUnlockId = requiresUnlockId;
    public readonly ResourceType requiresResource = requiresResource;
    public readonly ResourceType iconResource = iconResource;
    public readonly ResourceType workstationOutput = workstationOutput;
    public readonly bool available = available;
    public readonly string titleRu = titleRu;
    public readonly string descRu = descRu;

    public string TitleKey { get; } = $"research_u_{unlockId}_title";
    public string DescKey { get; } = $"research_u_{unlockId}_desc";
    public bool HasIcon => iconResource != ResourceType.Oil;
    public bool RequiresResource => requiresResource != ResourceType.Oil;
}
