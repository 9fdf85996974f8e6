namespace Quarnby;

/// <summary>A skill: up to <c>cap</c> ranks, each worth <c>perPoint</c> in the unit of its effect.</summary>
public sealed record TalentNode(
    string id,
    ProfessionType profession,
    TalentEffect effect,
    int cap,
    float perPoint,
    string nameRu,
    string descRu,
    bool implemented = true
)
{
    public string NameKey { get; } = $"talent_{id}_name";
    public string DescKey { get; } = $"talent_{id}_desc";

    public float ValueAt(int points) =>
        effect != TalentEffect.HarvestYieldThreshold ? perPoint * points
        : points >= cap ? 1
        : 0;
}
