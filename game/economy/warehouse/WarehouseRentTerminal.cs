namespace Quarnby;

/// <summary>The counter at the big warehouse, where sections are rented.</summary>
public sealed class WarehouseRentTerminal : Interactable
{
    private static readonly List<WarehouseRentTerminal> All = new(2);

    /// <summary>None: the scene's.</summary>
    public ResourceWarehousePanelUI? warehousePanel;
    public Node? mapMarkerTarget;

    public static bool Exists => All.Count > 0;

    public Node MarkerTarget => mapMarkerTarget.Live ?? Node;
    public override string PromptText => Loc.GetOr("build_prompt_open", "Открыть: {0}", Loc.GetOr("wh_big_name", "Большой склад"));
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.OpenResourceWarehouse);
    public override bool IsAvailable => SystemUnlockManager.Instance?.IsUnlocked(SystemUnlockManager.ResourceWarehouseApp) ?? true;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => All.Clear();

    protected override void Activated() => All.Add(this);

    protected override void Deactivated() => All.Remove(this);

    public static WarehouseRentTerminal? FindNearest(Vector3 from) =>
        All.MinBy(terminal => Vector3.DistanceSquared(terminal.Node.Position, from));

    public override void Interact(PlayerInteraction player)
    {
        if ((warehousePanel.Live ?? ResourceWarehousePanelUI.Instance) is { } panel)
            panel.OpenRent();
        else
            Log.Warning("[WarehouseRentTerminal] В сцене нет ResourceWarehousePanelUI.", this);
    }
}
