/*
 * Turns the state of the BuildingSlot on the same node into a prompt, an icon and an action.
 * Interact opens the construction panel for an empty slot, asks about a speed-up during
 * construction, and opens the window that belongs to a built kind. Windows come from the fields of
 * this component or else from the scene, and Found logs a warning when there is neither.
 */
namespace Quarnby;

/// <summary>The one action at a slot: build, speed up, or open the building's window.</summary>
public sealed class BuildingSlotInteractable : Interactable
{
    /// <summary>
    /// Matched by FormatBuiltPrompt, which swaps this fixed text for the localized one.
    /// </summary>
    public const string LegacyOpenFormat = "Открыть {0}";

    /// <summary>None: the scene's. So for the four windows below.</summary>
    public BuildingPanelUI? buildingPanel;
    public ResourceWarehousePanelUI? warehousePanel;
    public MarketPanelUI? marketPanel;
    public ManagementPanelUI? managementPanel;
    public RefineryPanelUI? refineryPanel;

    /// <summary>A format or the key of one, for the building's name.</summary>
    public string builtPromptFormat = "{0}";
    public bool useBuildingIconSprite;

    private BuildingSlot? _slot;

    /// <summary>
    /// An empty slot names its building only if it takes a single kind that the catalog knows.
    /// Without a slot the prompt is that of an empty one.
    /// </summary>
    public override string PromptText =>
        _slot switch
        {
            { IsBuilt: true } => FormatBuiltPrompt(BuildingName),
            { IsBuilding: true } => Loc.GetOr(
                "build_prompt_speedup",
                "Ускорить: {0} ({1:P0})",
                BuildingName,
                Percents.ToWhole(_slot.ConstructionProgress)
            ),
            _ => AllowedBuilding is { } data
                ? Loc.Get("build_prompt_empty_named", Loc.Get(data.displayName))
                : Loc.Get("build_prompt_empty"),
        };

    public override InteractionIcon PromptIcon =>
        _slot switch
        {
            { IsBuilt: true } => IconOf(_slot.BuildingType),
            { IsBuilding: true } => InteractionIcon.InProgress,
            _ => InteractionIcon.Build,
        };

    /// <summary>
    /// Null leaves PromptIcon as the only icon given: when the option is off, before the building
    /// stands, or when it has no icon.
    /// </summary>
    public override Sprite? PromptIconSprite => useBuildingIconSprite && _slot is { IsBuilt: true } ? _slot.BuildingData?.icon : null;

    /// <summary>A machine has its own points.</summary>
    public override bool IsAvailable => _slot is not { IsBuilt: true } || !IsMachine(_slot.BuildingType);

    private string BuildingName => _slot?.BuildingData is { } data ? Loc.Get(data.displayName) : Loc.Get("build_building");

    /// <summary>
    /// Null when the slot takes any kind, when there is no manager, or when the catalog lacks the
    /// kind. OpenConstruction tells these apart for its warning.
    /// </summary>
    private BuildingData? AllowedBuilding =>
        _slot is { AllowedBuildingType: not BuildingType.None and var type } ? ConstructionManager.Instance?.GetBuildingData(type) : null;

    protected override void Created() => _slot = Get<BuildingSlot>();

    public override void Interact(PlayerInteraction player)
    {
        // Without a BuildingSlot on the node there is nothing to act on.
        if (_slot is not { } slot)
            return;
        if (slot.IsEmpty)
            OpenConstruction(slot);
        else if (slot.IsBuilding)
            slot.TrySpeedUpWithGems();
        else if (slot.BuildingData is { } data)
            OpenWindow(data);
        else
            Warn("No BuildingData for built slot!");
    }

    /// <summary>
    /// Machines are left out of IsAvailable once built, so this list decides which built slots
    /// can't be used here. The icons share it.
    /// </summary>
    private static bool IsMachine(BuildingType type) => type is BuildingType.Sawmill or BuildingType.StoneCrusher or BuildingType.Smelter;

    private static InteractionIcon IconOf(BuildingType type) =>
        type switch
        {
            BuildingType.Warehouse => InteractionIcon.OpenResourceWarehouse,
            BuildingType.Office => InteractionIcon.OpenOffice,
            BuildingType.Market => InteractionIcon.OpenMarket,
            BuildingType.Refinery => InteractionIcon.OpenRefinery,
            BuildingType.ResearchCenter => InteractionIcon.OpenResearch,
            _ => IsMachine(type) ? InteractionIcon.OpenWorkstation : InteractionIcon.OpenBuilding,
        };

    private string FormatBuiltPrompt(string name)
    {
        // Nothing to add around the name, so the lookups and the formatting are skipped.
        if (builtPromptFormat is "" or "{0}")
            return name;
        // Keys are tried before formats. A key has no placeholder, so string.Format would return
        // it unchanged and the player would see the key.
        if (Loc.Has(builtPromptFormat))
            return Loc.Get(builtPromptFormat, name);
        if (builtPromptFormat == LegacyOpenFormat)
            return Loc.GetOr("build_prompt_open", "Открыть: {0}", name);
        // A stray brace or a placeholder such as {1}, which has no argument here, throws. The
        // plain name is shown then, so a bad setting doesn't break the prompt.
        try
        {
            return string.Format(null, builtPromptFormat, name);
        }
        catch (FormatException)
        {
            return name;
        }
    }

    private void OpenConstruction(BuildingSlot slot)
    {
        // The panel set on this component wins over the scene's.
        if (Found(buildingPanel.Live ?? BuildingPanelUI.Instance, "BuildingPanelUI not assigned!") is not { } panel)
            return;
        if (AllowedBuilding is { } data)
        {
            panel.Open(slot, data);
            return;
        }
        // Getting here with a fixed kind means that its data couldn't be found. The warning says
        // whether the manager or the catalog entry is missing, and the panel opens with the whole
        // list.
        if (slot.AllowedBuildingType != BuildingType.None)
            Warn(
                ConstructionManager.Instance is null
                    ? "ConstructionManager.Instance is null — cannot resolve allowed building"
                    : $"Allowed building {slot.AllowedBuildingType} not found in catalog — fallback to list"
            );
        panel.Open(slot);
    }

    private void OpenWindow(BuildingData building)
    {
        switch (building.buildingType)
        {
            case BuildingType.Warehouse:
                Found(warehousePanel.Live ?? ResourceWarehousePanelUI.Instance, "ResourceWarehousePanelUI not assigned!")?.Open();
                break;
            case BuildingType.Office:
                Found(managementPanel.Live ?? ManagementPanelUI.Instance, "ManagementPanelUI not assigned!")?.Open();
                break;
            case BuildingType.Market:
                Found(marketPanel.Live ?? MarketPanelUI.Instance, "MarketPanelUI not assigned!")?.Open();
                break;
            case BuildingType.Refinery:
                OpenRefinery();
                break;
            case BuildingType.ResearchCenter:
                Found(ResearchLabPanelUI.Instance, "ResearchLabPanelUI not found in scene!")?.Open();
                break;
        }
    }

    private void OpenRefinery()
    {
        // Searches inactive objects too, so a window that is switched off is still found.
        var panel = Found(
            refineryPanel.Live ?? Scenes.FindAll<RefineryPanelUI>(evenInactive: true).FirstOrDefault(),
            "RefineryPanelUI not assigned!"
        );
        // The working refinery stands on lots of its own, beside its slot.
        var controller = Node.GetInChildren<RefineryController>(evenInactive: true) ?? RefineryController.All.FirstOrDefault();
        // Checked even when the window is missing, so both faults of the scene are logged by one
        // attempt.
        if (Found(controller, $"The built model of {Node.Name} holds no RefineryController!") is { } plant)
            panel?.Open(plant);
    }

    /// <summary>
    /// Hands the thing back, null or not, after logging a missing one, so callers can chain ?. or a
    /// pattern and need no warning of their own.
    /// </summary>
    private static T? Found<T>(T? thing, string complaint)
        where T : Component
    {
        if (thing is null)
            Warn(complaint);
        return thing;
    }

    private static void Warn(string text) => Log.Warning($"[BuildingSlotInteractable] {text}");
}
