/*
 * Shows the tool for the harvest node that the local player has in focus, and opens the inventory
 * at that tool on a click. Frame finds the node, asks ToolManager for the tool of its zone, then
 * shows, hides or redraws the plate. It skips this while the node and ToolManager.Version stay the
 * same and the recheck time has not come. Redraw stores the kind in _shownKind, which both the
 * click and KindOnShow use.
 */
namespace Quarnby;

/// <summary>A plate above the item button: the tool that would work on the tree or rock in focus, and how worn it is.</summary>
public sealed partial class ToolHudIndicatorUI : Widget
{
    private const float LowDurability = 0.5f;
    private const float RecheckSeconds = 0.5f;

    public AlphaGroup group = null!;
    public Button button = null!;
    public Image background = null!;
    public Image iconImage = null!;
    public Label label = null!;
    public Image durabilityFill = null!;
    public Color plateColor = new(0.10f, 0.13f, 0.18f, 0.85f);
    public Color brokenPlateColor = new(0.71f, 0.28f, 0.23f, 0.95f);
    public Color goodColor = Theme.Good;
    public Color lowColor = Color.Hex("#F0C050");

    public bool IsVisible { get; private set; }

    private HarvestableNode? _lastNode;
    private int _lastVersion = -1;
    private int _drawnVersion = -1;
    private double _nextRecheck;
    private HarvestToolKind _shownKind;

    /// <summary>While there is one, the bag's key and button lead to that tool.</summary>
    public static HarvestToolKind? KindOnShow =>
        InteractionUI.Instance?.ShownItemButton?.Node.GetInChildren<ToolHudIndicatorUI>() is { IsVisible: true } plate
            ? plate._shownKind
            : null;

    protected override void Prepare() => Listen(button.Clicked, OpenTools);

    /// <summary>
    /// Version counts up from 0, so a _lastVersion of -1 can't match it and the next Frame does a
    /// full lookup.
    /// </summary>
    protected override void Activated()
    {
        SetVisible(false);
        (_lastNode, _lastVersion) = (null, -1);
    }

    protected override void Frame()
    {
        var node = PlayerInteraction.Local is { IsSearchActive: true } player ? player.CurrentItem as HarvestableNode : null;
        // The timed recheck catches what doesn't raise Version, such as a zone whose permit was
        // granted while its node stayed in focus.
        if (node == _lastNode && ToolManager.Version == _lastVersion && Time.RealNow < _nextRecheck)
            return;
        (_lastNode, _lastVersion, _nextRecheck) = (node, ToolManager.Version, Time.RealNow + RecheckSeconds);
        var tool = node?.Zone is { HasPermit: true } zone ? ToolManager.Instance?.GetTool(zone.toolKind) : null;
        if (IsVisible != tool is not null)
            SetVisible(tool is not null);
        // Hiding puts _drawnVersion back to -1, so a plate that returns is redrawn even if no tool
        // has changed meanwhile.
        if (tool is not null && (_drawnVersion != ToolManager.Version || _shownKind != tool.def.kind))
            Redraw(tool);
    }

    public void SetVisible(bool visible)
    {
        // The plate is hidden by alpha and input flags alone, so Frame keeps running and can bring
        // it back.
        group.Alpha = visible ? 1 : 0;
        IsVisible = group.IsInteractable = group.CatchesTaps = visible;
        if (!visible)
            _drawnVersion = -1;
    }

    private void Redraw(ToolManager.ToolInstance tool)
    {
        (_drawnVersion, _shownKind) = (ToolManager.Version, tool.def.kind);
        // Without the cast this would be integer division, giving 0 for a worn tool. 30 of 120
        // gives 0.25, which is under LowDurability and so takes lowColor; exactly half still takes
        // goodColor.
        var share = tool.MaxDurability < 1 ? 0 : Maths.Clamp01((float)tool.durability / tool.MaxDurability);
        background.Color = tool.IsBroken ? brokenPlateColor : plateColor;
        iconImage.Sprite = RecipeIcons.ForTool(tool.def.id);
        iconImage.IsEnabled = iconImage.Sprite is not null;
        label.Text = tool.IsBroken ? Loc.GetOr("tool_hud_broken", "Сломан · починить") : $"{tool.durability}/{tool.MaxDurability}";
        PartyUiBuild.SetBarFill(durabilityFill, share);
        durabilityFill.Color = share < LowDurability ? lowColor : goodColor;
    }

    private void OpenTools()
    {
        if (PlayerInventoryPanelUI.Instance is not { } inventory)
            return;
        GameSfx.Play2D("ui_click", 0.8f);
        inventory.OpenTools(_shownKind);
    }
}
