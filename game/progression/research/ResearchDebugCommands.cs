namespace Quarnby;

public sealed class ResearchDebugCommands : Component
{
    private const string Category = "🎓 Профессии";

    protected override void Started()
    {
        if (ResearchLabManager.Instance is not { } lab || DebugManager.Instance is not { } console)
            return;
        console.RegisterCommand(
            Category,
            new(
                "Древо исследований: открыть",
                static () => ResearchLabPanelUI.Instance?.Open(),
                "Окно лаборатории: дерево из допуска, продуктов НПЗ, анлоков и рецептов",
                () => Progress(lab)
            )
        );
        console.RegisterCommand(
            Category,
            new(
                "Древо: открыть все узлы",
                lab.DebugResearchAll,
                "Продукты НПЗ, станки, линии минизавода и все рецепты — без денег и таймеров (допуск учёного не трогает)"
            )
        );
        console.RegisterCommand(
            Category,
            new(
                "Лаборатория: завершить идущее исследование",
                lab.DebugCompleteActive,
                "Таймер в ноль; следующее из очереди стартует сразу",
                () => lab.IsResearching ? $"Идёт: {lab.ActiveTitle}, осталось {lab.RemainingSeconds} с" : "Ничего не идёт"
            )
        );
    }

    private static string Progress(ResearchLabManager lab)
    {
        lab.GetProgress(-1, out var done, out var total);
        return $"Изучено {done}/{total}, очередь {lab.QueueCount}/{lab.QueueCapacity}";
    }
}
