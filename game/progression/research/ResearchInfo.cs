using static Quarnby.ResearchLabManager;

namespace Quarnby;

/// <summary>Turns an entry of the lab into words, pictures and a place in the world.</summary>
public static class ResearchInfo
{
    public static string Money(long amount) => Dollars.Of(amount);

    public static string Gems(int amount) => Loc.GetOr("research_gems_amount", "{0} слитков", amount);

    public static string Clock(long totalSeconds) => TimeText.Clock(totalSeconds);

    /// <summary>As at the refinery, but a whole number of hours stands alone.</summary>
    public static string Duration(float seconds) =>
        Math.DivRem(RefineryEconomy.WholeMinutes(seconds), 60) is (> 0 and var hours, 0)
            ? Loc.GetOr("research3_time_h", "{0} ч", hours)
            : RefineryEconomy.Duration(seconds);

    public static string TimeOf(ResearchLabManager lab, int entryIndex) =>
        lab.IsEntryInstant(entryIndex) ? Loc.GetOr("research3_instant", "Сразу") : Duration(lab.GetEntryDurationSeconds(entryIndex));

    /// <summary>In the currency that the entry is sold for.</summary>
    public static string PriceOf(ResearchLabManager lab, int entryIndex) =>
        lab.IsEntryForGems(entryIndex) ? Gems(lab.GetEntryGemsCost(entryIndex)) : Money(lab.GetEntryCost(entryIndex));

    /// <summary>What the wallet lacks of that price; 0 when it has enough.</summary>
    public static int ShortfallOf(ResearchLabManager lab, int entryIndex) =>
        PlayerWallet.Instance is not { } wallet ? 0
        : lab.IsEntryForGems(entryIndex) ? Math.Max(0, lab.GetEntryGemsCost(entryIndex) - wallet.Gems)
        : Math.Max(0, lab.GetEntryCost(entryIndex) - wallet.Money);

    public static string Lacking(int money) => Loc.GetOr("research3_hint_lack", "Не хватает {0}", Money(money));

    /// <summary>Why the entry can't wait behind the running one; none when it can.</summary>
    public static string? QueueRefusal(ResearchLabManager lab, int entryIndex) =>
        lab.CanEnqueue(entryIndex, out var reason) ? null
        : lab.QueueCapacity < 1 ? Loc.GetOr("research3_hint_busy", "Лаборатория занята: «{0}». Дождись или ускорь.", lab.ActiveTitle)
        : reason;

    public static string KindName(ResearchEntry? entry) =>
        entry switch
        {
            null => "",
            { project: not null } => Loc.GetOr("research3_kind_product", "Продукт НПЗ"),
            { recipe: { } recipe } => Loc.GetOr("research3_kind_recipe", "Рецепт: {0}", RecipeCatalog.TierName(recipe.tier)),
            { unlock.kind: ResearchUnlockKind.Workstation } => Loc.GetOr("research3_kind_station", "Станок"),
            { unlock.kind: ResearchUnlockKind.Building } => Loc.GetOr("research3_kind_line", "Линия минизавода"),
            { unlock: not null } => Loc.GetOr("research3_kind_permit", "Разрешение"),
            _ => Loc.GetOr("research3_kind_root", "Допуск"),
        };

    public static Color KindColor(ResearchEntry? entry, Color fallback) =>
        entry?.recipe is { } recipe ? WorkstationRecipePanelUI.TierColor(recipe.tier) : fallback;

    public static string BranchName(ResearchEntry? entry) =>
        entry is null ? ""
        : entry.kind == EntryKind.Permit ? Loc.GetOr("research3_lab_title", "ЛАБОРАТОРИЯ")
        : IsLegendaryNode(entry) ? Loc.GetOr("research_tree_branch_legend", "Легендарные · {0}", ProfessionUtil.LocalizedName(entry.branch))
        : Loc.GetOr("research_tree_branch", "Ветка: {0}", ProfessionUtil.LocalizedName(entry.branch));

    public static Sprite? Icon(ResearchEntry? entry) =>
        entry?.recipe is { } recipe ? RecipeIcons.For(recipe)
        : TryGetEntryIcon(entry, out var resource) ? RecipeIcons.ForResource(resource)
        : null;

    public static string OpensText(ResearchEntry? entry) =>
        entry switch
        {
            null => "",
            { project: { } project } => ProductText(project.target),
            { recipe: { } recipe } => Loc.GetOr(
                "research3_opens_recipe",
                "{0}\nЛиния «{1}» минизавода.",
                RecipeCatalog.FormatFormula(recipe),
                MiniFactoryLineUtil.LocalizedName(recipe.line)
            ),
            { unlock: { } unlock } => UnlockText(unlock),
            _ => Loc.GetOr("research3_opens_root", "Все ветки дерева: учёный берётся за исследования."),
        };

    public static string ProductText(ResourceType product) =>
        RefineryOf(product) is { } refinery
        && refinery.GetLine(product) is { } line
        && (RefineryEconomy.BatchValue(refinery, line), RefineryEconomy.ValueRatio(refinery, line))
            is (> 0 and var value, > 0 and var ratio)
            ? Loc.GetOr(
                "research3_opens_product",
                "Новая линия НПЗ. Партия — {0}: это ×{1} к продаже той же нефти сырьём.",
                Money(value),
                ratio.ToString("0.0")
            )
            : Loc.GetOr("research3_opens_product_plain", "Новая линия на НПЗ: нефть перерабатывается в этот продукт.");

    public static string StationName(ResourceType output) =>
        output switch
        {
            ResourceType.Metal => Loc.GetOr("bld_smelter", "Плавильня"),
            ResourceType.Stone => Loc.GetOr("bld_crusher", "Дробилка"),
            ResourceType.Wood => Loc.GetOr("bld_sawmill", "Пилорама"),
            _ => ResourceWarehouse.NameOf(output),
        };

    public static int CountLineRecipes(MiniFactoryLine line) =>
        RecipeCatalog.Recipes.Count(recipe => recipe.available && recipe.line == line && !ResearchTree.IsLegendaryRecipe(recipe.id));

    /// <summary>Up to <paramref name="max"/> pictures of what the entry opens.</summary>
    /// <returns>How many there are in all.</returns>
    public static int CollectOpensIcons(ResearchEntry? entry, List<Sprite> buffer, int max)
    {
        buffer.Clear();
        var total = 0;
        if (ResearchCatalog.TryGetLine(entry?.unlock, out var line))
        {
            foreach (var recipe in RecipeCatalog.BaseMaterials.Concat(RecipeCatalog.Recipes))
                if (recipe.available && recipe.line == line)
                    AddIcon(RecipeIcons.For(recipe), buffer, max, ref total);
        }
        else if (entry?.unlock is { kind: ResearchUnlockKind.Workstation } station)
            AddIcon(RecipeIcons.ForResource(station.workstationOutput), buffer, max, ref total);
        else
            AddIcon(Icon(entry), buffer, max, ref total);
        return total;
    }

    /// <summary>Where the result is used.</summary>
    public static Node? FindUseTarget(ResearchEntry? entry) =>
        entry switch
        {
            { project: { } project } => (RefineryOf(project.target) ?? RefineryController.All.FirstOrDefault())?.Node,
            { recipe: not null } or { unlock.kind: ResearchUnlockKind.Building } => MiniFactoryController.Instance?.Terminal,
            { unlock: { kind: ResearchUnlockKind.Workstation } station } => WorkstationOf(station.workstationOutput)?.Node,
            { unlock: { } permit } => HarvestZoneController.All.FirstOrDefault(zone => zone.PermitUnlockId == permit.unlockId)?.Node,
            _ => null,
        };

    private static void AddIcon(Sprite? sprite, List<Sprite> buffer, int max, ref int total)
    {
        if (sprite is not null && ++total <= max)
            buffer.Add(sprite);
    }

    private static string UnlockText(ResearchUnlock unlock) =>
        unlock.kind switch
        {
            ResearchUnlockKind.Workstation => Loc.GetOr(
                "research3_opens_station",
                "Станок «{0}» начнёт принимать сырьё.",
                StationName(unlock.workstationOutput)
            ),
            ResearchUnlockKind.Permit => Loc.GetOr("research3_opens_permit", "Доступ в зону добычи — навсегда. Добывай сколько нужно."),
            _ when ResearchCatalog.TryGetLine(unlock, out var line) => Loc.GetOr(
                "research3_opens_line",
                "Линия «{0}» минизавода. Её рецепты ({1}) исследуются дальше по дереву.",
                MiniFactoryLineUtil.LocalizedName(line),
                CountLineRecipes(line)
            ),
            _ => ResearchCatalog.Desc(unlock),
        };

    private static RefineryController? RefineryOf(ResourceType product) =>
        RefineryController.All.FirstOrDefault(refinery => refinery.GetLine(product) is not null);

    private static WorkstationController? WorkstationOf(ResourceType output) =>
        WorkstationController.All.FirstOrDefault(station =>
            station.recipeCatalog.Any(recipe => recipe is { IsItemOutput: false } && recipe.outputResource == output)
        );
}
