/*
 * Builds both text keys of a milestone option from its id, at construction.
 */
namespace Quarnby;

public sealed record TalentMilestoneOption(string id, string nameRu, string descRu, bool implemented = true)
{
    public string NameKey { get; } = $"talent_ms_{id}_name";
    public string DescKey { get; } = $"talent_ms_{id}_desc";
}
