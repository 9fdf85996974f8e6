using static Quarnby.ResearchIndustry;
using static Quarnby.ResearchTree;
using static Quarnby.ResearchUnlockKind;

namespace Quarnby;

/// <summary>The permits, workstations and factory lines that research opens, and what research costs.</summary>
public static class ResearchCatalog
{
    public const int IndustryCount = 7;

    private const ResourceType None = ResourceType.Oil;

    // A row: id, industry, kind, the unlock and the product that come first, icon, output, minutes, released, title, description.
    // csharpier-ignore
    public static readonly ResearchUnlock[] Unlocks =
    [
        new(Petrochem, Oil, Building, null, None, ResourceType.Gasoline, None, 20, true,
            "Нефтехимия", "Линия «Химия» минизавода: пластик из бензина, удобрение и свечи из мазута, смазка из масел."),
        new(AsphaltPlant, Oil, Building, Quarry, ResourceType.Bitumen, ResourceType.Bitumen, None, 25, true,
            "Асфальтобетонный завод", "Линия «Асфальт» минизавода: асфальт из битума и камня — уровни «Дорог»; бетонные блоки."),
        new(Quarry, Mining, Permit, null, None, ResourceType.Boulder, None, 0, true,
            "Добыча камня", "Разрешение на карьер: валуны киркой, сколько нужно."),
        new(Mine, Mining, Permit, null, None, ResourceType.Ore, None, 0, true,
            "Добыча железной руды", "Разрешение на рудник: руда киркой, шанс самородка."),
        new(Sawmill, Heavy, Workstation, Logging, None, ResourceType.Wood, ResourceType.Wood, 5, true,
            "Производство досок", "Пилорама принимает брёвна: 1 бревно → 5 досок."),
        new(Crusher, Heavy, Workstation, Quarry, None, ResourceType.Stone, ResourceType.Stone, 8, true,
            "Производство камня", "Дробилка принимает валуны: 1 валун → 5 камня."),
        new(Smelter, Heavy, Workstation, Mine, None, ResourceType.Metal, ResourceType.Metal, 15, true,
            "Производство металла", "Плавильня принимает руду: 1 руда → 5 металла."),
        new(Forge, Heavy, Building, Smelter, None, ResourceType.Metal, None, 20, true,
            "Кузница", "Линия «Кузница» минизавода: трубы, гвозди, шестерни, сталь, двигатель и техника из металла."),
        new(Logging, Forestry, Permit, null, None, ResourceType.Log, None, 0, true,
            "Добыча дерева", "Разрешение на лес: брёвна топором, сколько нужно."),
        new(Joinery, Forestry, Building, Sawmill, None, ResourceType.Wood, None, 20, true,
            "Столярная мастерская", "Линия «Столярная» минизавода: мебель, рукояти, рамы и срубы из досок."),
    ];

    private static readonly Dictionary<string, ResearchUnlock> s_byId = Unlocks.ToDictionary(static unlock => unlock.unlockId);

    private static GameBalanceConfig Balance => GameBalanceConfig.Instance;

    public static ResearchUnlock? Get(string? unlockId) => unlockId is null ? null : s_byId.GetValueOrDefault(unlockId);

    public static bool IsKnownUnlockId(string? unlockId) => Get(unlockId) is not null;

    public static bool IsPermitId(string? unlockId) => Get(unlockId) is { kind: Permit };

    public static ResearchUnlock? RequiredForWorkstationOutput(ResourceType output)
    {
        foreach (var unlock in Unlocks)
            if (unlock.kind == Workstation && unlock.workstationOutput == output)
                return unlock;
        return null;
    }

    public static ResearchUnlock? RequiredForLine(MiniFactoryLine line) => Get(MiniFactoryLineUtil.UnlockId(line));

    public static bool IsLineResearched(MiniFactoryLine line) => MiniFactoryLineUtil.IsResearched(line);

    public static bool TryGetLine(ResearchUnlock? unlock, out MiniFactoryLine line)
    {
        for (line = 0; unlock is { kind: Building } && MiniFactoryLineUtil.IsValid(line); line++)
            if (MiniFactoryLineUtil.UnlockId(line) == unlock.unlockId)
                return true;
        line = 0;
        return false;
    }

    public static int GetCost(ResearchUnlock? unlock) =>
        unlock?.unlockId switch
        {
            Sawmill => Balance.researchCostHeavyWood,
            Crusher => Balance.researchCostHeavyStone,
            Smelter => Balance.researchCostHeavyMetal,
            Petrochem => Balance.researchCostPetrochem,
            AsphaltPlant => Balance.researchCostAsphaltPlant,
            Forge => Balance.researchCostForge,
            Joinery => Balance.researchCostJoinery,
            Logging => Balance.lumberPermitCost,
            Quarry => Balance.quarryPermitCost,
            Mine => Balance.minePermitCost,
            _ => 0,
        };

    public static int GetRecipeCost(RecipeTier tier) =>
        tier switch
        {
            RecipeTier.Simple => Balance.researchRecipeCostSimple,
            RecipeTier.Craft => Balance.researchRecipeCostCraft,
            RecipeTier.Master => Balance.researchRecipeCostMaster,
            _ => Balance.researchRecipeCostLegendary,
        };

    public static float GetRecipeMinutes(RecipeTier tier) =>
        tier switch
        {
            RecipeTier.Simple => Balance.researchRecipeMinutesSimple,
            RecipeTier.Craft => Balance.researchRecipeMinutesCraft,
            RecipeTier.Master => Balance.researchRecipeMinutesMaster,
            _ => Balance.researchRecipeMinutesLegendary,
        };

    public static string Title(ResearchUnlock? unlock) => unlock is null ? "" : Loc.GetOr(unlock.TitleKey, unlock.titleRu);

    public static string Desc(ResearchUnlock? unlock) => unlock is null ? "" : Loc.GetOr(unlock.DescKey, unlock.descRu);

    public static string IndustryKey(ResearchIndustry industry) => IndustryText(industry).Key;

    public static string IndustryRu(ResearchIndustry industry) => IndustryText(industry).Russian;

    public static string IndustryName(ResearchIndustry industry) => Loc.GetOr(IndustryKey(industry), IndustryRu(industry));

    private static (string Key, string Russian) IndustryText(ResearchIndustry industry) =>
        industry switch
        {
            Oil => ("research_ind_oil", "Нефтяная промышленность"),
            Mining => ("research_ind_mining", "Горнодобывающая промышленность"),
            Heavy => ("research_ind_heavy", "Тяжёлая промышленность"),
            Forestry => ("research_ind_forestry", "Лесная промышленность"),
            Agriculture => ("research_ind_agriculture", "Сельское хозяйство"),
            Food => ("research_ind_food", "Пищевая промышленность"),
            _ => ("research_ind_light", "Лёгкая промышленность"),
        };
}
