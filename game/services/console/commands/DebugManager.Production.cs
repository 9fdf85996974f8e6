/*
 * Offers shortcuts through research, recipe learning, the mini factory and the harvesting tools.
 * The row builders are static: simple actions are lambdas that call a manager directly, and those
 * with several steps have methods below. Where a manager is absent these actions do nothing and
 * log nothing, while the status readers name the missing manager. Factory lines and tool slots are
 * walked from the two arrays at the top.
 */
namespace Quarnby;

// Research, recipes, the factory and tools.
public sealed partial class DebugManager
{
    /// <summary>
    /// Ids sent one by one to SystemUnlockManager. They must match the ids it knows, and a further
    /// line needs its id here to be opened by the command.
    /// </summary>
    private static readonly string[] FactoryLines = ["forge", "joinery", "petrochem", "asphalt_plant"];
    /// <summary>
    /// The slots that UpgradeTools walks. GetToolsStatus and RestoreBasicTools name the axe and
    /// pickaxe themselves, so a new slot has to be added there as well.
    /// </summary>
    private static readonly HarvestToolKind[] ToolSlots = [HarvestToolKind.Axe, HarvestToolKind.Pickaxe];

    /// <summary>
    /// The panel is taken from Instance, or else from a search that includes inactive objects, so
    /// it can be opened even if it is hidden and has no Instance set. The recipe status takes its
    /// total from the catalogue's count and thus follows the catalogue when it changes.
    /// </summary>
    private static DebugCommand[] ResearchCommands() =>
        [
            new(
                "Древо исследований: открыть",
                static () => (ResearchLabPanelUI.Instance ?? Scenes.Find<ResearchLabPanelUI>(evenInactive: true))?.Open(),
                "Окно лаборатории: дерево из допуска, продуктов НПЗ, анлоков и рецептов",
                GetResearchStatus
            ),
            new(
                "Древо: открыть все узлы",
                static () => ResearchLabManager.Instance?.DebugResearchAll(),
                "Продукты НПЗ, станки, линии минизавода и все рецепты — без денег и таймеров (допуск учёного не трогает)"
            ),
            new(
                "Лаборатория: завершить идущее исследование",
                static () => ResearchLabManager.Instance?.DebugCompleteActive(),
                "Таймер в ноль; следующее из очереди стартует сразу",
                static () =>
                    ResearchLabManager.Instance is { IsResearching: true } lab
                        ? $"Идёт: {lab.ActiveTitle}, осталось {lab.RemainingSeconds} с"
                        : "Ничего не идёт"
            ),
            new(
                "Рецепты: изучить все",
                static () => RecipeBookManager.Instance?.DebugLearnAll(),
                "Все 30 рецептов каталога — изучены (уровни профессий не трогает)",
                static () =>
                    RecipeBookManager.Instance is { } book
                        ? $"Изучено {book.LearnedCount}/{RecipeCatalog.Recipes.Count}"
                        : "RecipeBookManager нет в сцене"
            ),
            new(
                "Рецепты: сбросить",
                static () => RecipeBookManager.Instance?.DebugClear(),
                "Изученные рецепты — в ноль (узлы дерева снова закрыты)"
            ),
            new(
                "Исследовать линии минизавода",
                ResearchFactoryLines,
                "Кузница, столярная, химия, асфальт — анлоки лаборатории (все линии минизавода открыты)"
            ),
            new(
                "Минизавод: открыть панель",
                static () => MiniFactoryPanelUI.Open(MiniFactoryController.Instance),
                "MiniFactoryPanelUI без терминала",
                GetFactoryStatus
            ),
            new(
                "Минизавод: +20 каждого сырья",
                static () => MiniFactoryController.Instance?.DebugAddAllInputs(20),
                "Все ингредиенты рецептов на склад завода (в пределах ёмкости)"
            ),
        ];

    private static DebugCommand[] ToolCommands() =>
        [
            new(
                "Инструменты: открыть (инвентарь)",
                static () => PlayerInventoryPanelUI.Instance?.OpenTools(),
                "Инвентарь с выбранным слотом инструмента: прочность, починка",
                GetToolsStatus
            ),
            new(
                "Инструменты: выдать стартовые (по разрешениям)",
                static () => ToolManager.Instance?.DebugResetStarters(),
                "Сброс флагов «выдано» и выдача обычного топора/кирки по купленным разрешениям (в пустой слот)"
            ),
            new(
                "Инструменты: класс выше (оба слота)",
                UpgradeTools,
                "Пустой слот → обычный → стальной → техника: как ковка улучшения на минизаводе"
            ),
            new(
                "Инструменты: вернуть обычные",
                RestoreBasicTools,
                "Оба слота — обычный топор и кирка с полной прочностью (в обход правил ковки)"
            ),
            new(
                "Инструменты: сломать оба",
                static () => ToolManager.Instance?.DebugBreakAll(),
                "Прочность в ноль — проверка ×0.5, значка у кнопки действия и починки"
            ),
        ];

    private static void ResearchFactoryLines()
    {
        foreach (var line in FactoryLines)
            SystemUnlockManager.Instance?.NotifyResearchUnlocked(line);
    }

    /// <summary>
    /// Raises each slot by one step on its own. With an empty axe slot and a basic pickaxe, one
    /// call gives the basic axe and the next pickaxe; a second call then moves the axe up too.
    /// </summary>
    private static void UpgradeTools()
    {
        if (ToolManager.Instance is not { } tools)
            return;
        foreach (var kind in ToolSlots)
            if ((tools.GetTool(kind) is { } tool ? ToolCatalog.Next(tool.def) : ToolCatalog.Basic(kind)) is { } better)
                tools.AddTool(better.id, GrantSource);
    }

    /// <summary>
    /// Sets the tools by id whatever the slots hold now, so it can also lower a better tool, unlike
    /// UpgradeTools, which only moves up.
    /// </summary>
    private static void RestoreBasicTools()
    {
        ToolManager.Instance?.DebugSetTool("axe");
        ToolManager.Instance?.DebugSetTool("pickaxe");
    }

    private static string GetResearchStatus()
    {
        if (ResearchLabManager.Instance is not { } lab)
            return "ResearchLabManager нет в сцене";
        // Fills both counts through its out parameters, so it has to run before the text is put
        // together.
        lab.GetProgress(-1, out var done, out var total);
        return $"Изучено {done}/{total}, в очереди {lab.QueueCount}/{lab.QueueCapacity}";
    }

    private static string GetFactoryStatus() =>
        MiniFactoryController.Instance is { } factory
            ? $"Сырьё {factory.InputTotal}/{factory.InputCapacity}, деталей {factory.PartsTotal}, готово {factory.OutputTotal}, заданий {factory.Jobs.Count}"
            : "MiniFactoryController нет в сцене (Professions → 7)";

    /// <summary>
    /// Tells two kinds of absence apart: no manager gives a sentence, an empty slot only a dash. A
    /// basic axe with 40 of 100 durability left would read "axe 40/100".
    /// </summary>
    private static string GetToolsStatus()
    {
        return ToolManager.Instance is { } tools
            ? $"Топор: {Wear(tools.GetTool(HarvestToolKind.Axe))}, кирка: {Wear(tools.GetTool(HarvestToolKind.Pickaxe))}"
            : "ToolManager нет в сцене (Professions → 1)";

        static string Wear(ToolManager.ToolInstance? tool) => tool is null ? "—" : $"{tool.def.id} {tool.durability}/{tool.MaxDurability}";
    }
}
