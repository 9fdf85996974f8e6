/*
 * Registers two console commands at start, one that adds 20 units of each accepted input and one
 * that opens the factory's panel and shows its stock and job counts as a status.
 */
namespace Quarnby;

public sealed class MiniFactoryDebugCommands : Component
{
    private const string Category = "🎓 Профессии";

    protected override void Started()
    {
        // Both must exist by now: if either is missing, no command is registered, and it isn't
        // tried again.
        if (MiniFactoryController.Instance is not { } factory || DebugManager.Instance is not { } console)
            return;
        console.RegisterCommand(Category, new("Минизавод: +20 каждого сырья", () => factory.DebugAddAllInputs(20)));
        console.RegisterCommand(
            Category,
            new("Минизавод: открыть панель", () => MiniFactoryPanelUI.Open(factory), StatusGetter: () => Status(factory))
        );
    }

    private static string Status(MiniFactoryController factory) =>
        $"Сырьё {factory.InputTotal}/{factory.InputCapacity}, деталей {factory.PartsTotal}, готово {factory.OutputTotal}, заданий {factory.Jobs.Count}";
}
