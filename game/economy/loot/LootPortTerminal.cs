namespace Quarnby;

/// <summary>The window of the customs booth: the only way to the containers.</summary>
public sealed class LootPortTerminal : Interactable
{
    public static LootPortTerminal? Instance { get; private set; }

    public override string PromptText => Loc.GetOr("loot_port_prompt", "Контейнеры");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.OpenContainers);
    public override bool IsAvailable => LootPanelUI.Instance is not null && LootManager.Instance?.DefaultContainer is not null;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => Instance = null;

    protected override void Activated() => Instance ??= this;

    protected override void Deactivated()
    {
        if (Instance == this)
            Instance = null;
    }

    public override void Interact(PlayerInteraction player)
    {
        if (LootPanelUI.Instance is not { } window)
            Log.Warning("[LootPortTerminal] В сцене нет LootPanelUI — собери панель тулом (Quarnby → Loot → 3).");
        else if (!window.IsOpen)
            window.Open();
    }
}
