namespace Quarnby;

public static class ProfessionUtil
{
    public static string Id(ProfessionType type) =>
        type switch
        {
            ProfessionType.Mine => "mine",
            ProfessionType.Wood => "wood",
            ProfessionType.Farm => "farm",
            _ => "oil",
        };

    public static string LocKey(ProfessionType type) => "profession_" + Id(type);

    public static string RuName(ProfessionType type) =>
        type switch
        {
            ProfessionType.Mine => "Шахтёр",
            ProfessionType.Wood => "Лесоруб",
            ProfessionType.Farm => "Фермер",
            _ => "Нефтяник",
        };

    public static string LocalizedName(ProfessionType type) => Loc.GetOr(LocKey(type), RuName(type));

    public static Color ColorOf(ProfessionType type) =>
        type switch
        {
            ProfessionType.Oil => new(0.94f, 0.54f, 0.24f),
            ProfessionType.Mine => new(0.56f, 0.67f, 0.86f),
            ProfessionType.Wood => new(0.38f, 0.73f, 0.42f),
            ProfessionType.Farm => new(0.89f, 0.74f, 0.31f),
            _ => Theme.Gold,
        };

    public static bool IsValid(ProfessionType type) => type is >= ProfessionType.Oil and <= ProfessionType.Farm;

    /// <summary>Whose work yields the resource; false, with the oilman, when it is nobody's.</summary>
    public static bool TryFromResource(ResourceType resource, out ProfessionType profession)
    {
        var found =
            RecipeCatalog.FindProducer(resource)?.profession
            ?? resource switch
            {
                ResourceType.Oil => ProfessionType.Oil,
                _ when ResourceTypeUtil.IsRefineryProduct(resource) => ProfessionType.Oil,
                ResourceType.Stone or ResourceType.Metal or ResourceType.Boulder or ResourceType.Ore => ProfessionType.Mine,
                ResourceType.Wood or ResourceType.Log => ProfessionType.Wood,
                _ => default(ProfessionType?),
            };
        profession = found ?? ProfessionType.Oil;
        return found is not null;
    }
}
