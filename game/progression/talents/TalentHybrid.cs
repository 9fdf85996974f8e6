namespace Quarnby;

/// <summary>A bond that works by itself while both professions have enough points spent.</summary>
public sealed record TalentHybrid(string id, ProfessionType a, ProfessionType b, string nameRu, string descRu, bool implemented = true)
{
    public string NameKey { get; } = $"talent_hy_{id}_name";
    public string DescKey { get; } = $"talent_hy_{id}_desc";
}
