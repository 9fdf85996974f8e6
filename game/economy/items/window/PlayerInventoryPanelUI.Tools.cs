/*
 * Keeps the tool side of the selection and its two actions, repair and the way to the next tier's
 * recipe. SelectTool stores the kind and calls Refresh, which redraws the belt and, through
 * RefreshDetails, ShowToolDetails. That method also looks up the next tier's recipe and its lock
 * and leaves them in fields, which OpenNextTierRecipe reads when the button is clicked. Money and
 * warehouse events redraw just the details.
 */
namespace Quarnby;

// The tool belt. For a tool, the use button repairs and the hold button leads to the recipe of a better one.
public sealed partial class PlayerInventoryPanelUI
{
    /// <summary>A double click must not pay twice.</summary>
    private const float RepairTapLock = 0.6f;

    public Node toolBeltRoot = null!;

    /// <summary>In the order of <see cref="HarvestToolKind"/>.</summary>
    public InventoryToolSlotUI[] toolSlots = null!;

    /// <summary>
    /// Null when no tool is chosen. It and _selectedIndex are never both set: choosing one clears
    /// the other.
    /// </summary>
    private HarvestToolKind? _selectedKind;
    private double _repairLockedUntil;
    private WorkstationRecipe? _nextTierRecipe;
    private MiniFactoryController.LockKind _nextTierLock;

    private static ToolManager? Tools => ToolManager.Instance;

    /// <summary>On a broken tool, else on one that the player has.</summary>
    public void OpenTools()
    {
        var owned = toolSlots.Select(static slot => Tools?.GetTool(slot.Kind)).OfType<ToolManager.ToolInstance>();
        // False sorts before true, so broken tools come first, and the stable sort keeps belt
        // order among equals. A sound axe and a broken pickaxe open on the pickaxe; with no tools
        // at all it is the axe.
        OpenTools(owned.OrderBy(static tool => !tool.IsBroken).FirstOrDefault()?.def.kind ?? HarvestToolKind.Axe);
    }

    public void OpenTools(HarvestToolKind kind)
    {
        // Open clears the selection, so it must come before SelectTool. Without a tool manager
        // nothing gets selected, and the keys stay where Open put them.
        Open();
        SelectTool(kind, toggle: false);
        // The keys start at the repair button if the tool needs it, else at the tool's own place.
        // The cast index works only while toolSlots follows the enum's order.
        if (_selectedKind is not null)
            StartKeysAt(useButton.Node.IsActive ? useButton : toolSlots[(int)kind].button);
    }

    public void OnToolSlotClicked(HarvestToolKind kind) => SelectTool(kind, toggle: true);

    public void SelectTool(HarvestToolKind kind, bool toggle)
    {
        // With the axe chosen, a call without toggle changes nothing, while a click, which
        // toggles, ends the selection.
        if (Tools is null || (_selectedKind == kind && !toggle))
            return;
        (_selectedIndex, _selectedKind) = (-1, _selectedKind == kind ? null : kind);
        // The details must be filled and active before PlaySelection fades them in.
        Refresh();
        if (_selectedKind is not null)
            PlaySelection(toolSlots[(int)kind]);
    }

    private void OnMoneyChanged(int money) => RefreshDetails();

    private void OnWarehouseChanged(ResourceType type, int amount)
    {
        // Grease matters for each tool's repair and details row, fuel only if the chosen tool
        // burns that very type; other resources cause no redraw.
        if (
            _selectedKind is { } kind
            && (type == ResourceType.Grease || (Tools?.GetTool(kind)?.def is { UsesFuel: true } def && type == def.fuel))
        )
            RefreshDetails();
    }

    private void RefreshBelt()
    {
        toolBeltRoot.IsActive = Tools is not null;
        foreach (var slot in toolSlots)
        {
            // A null tool is passed on as well, so the place is drawn as missing and not left with
            // its old look.
            slot.Refresh(Tools?.GetTool(slot.Kind));
            slot.SetSelected(slot.Kind == _selectedKind);
        }
    }

    private void ShowToolDetails(ToolManager tools, HarvestToolKind kind)
    {
        var tool = tools.GetTool(kind);
        InventoryToolSlotUI.ShowTool(kind, tool, detailIcon, detailNameText);
        foreach (var part in (ReadOnlySpan<Component>)[detailEffectText, deleteButton, dropOneButton, dropAllButton])
            part.Node.IsActive = false;
        // The tool may be null here, and both calls get it as it is.
        var (plan, next) = (tools.GetRepairPlan(tool), ToolCatalog.Next(tool?.def));
        // This also sets _nextTierLock, so it has to run before the hold button is shown below.
        var lockText = FindNextTierRecipe(next);
        ShowRepair(plan);
        // Only these two locks have a page that OpenNextTierRecipe can lead to, so with any other
        // lock, or none, the button is hidden.
        holdButton.Show(_nextTierLock is MiniFactoryController.LockKind.Research or MiniFactoryController.LockKind.Book);
        holdButtonText.Text = Loc.GetOr("inv_tool_btn_recipe", "К рецепту");
        if (tool is null)
        {
            ShowChip(InventoryToolSlotUI.NoneText, isBroken: false);
            detailDescriptionText.Text = ToolDescription.OfMissing(kind);
            foreach (var row in detailRows)
                row.Node.IsActive = false;
            return;
        }
        ShowChip(tool.IsBroken ? InventoryToolSlotUI.BrokenText : Loc.GetOr("inv_tool_state_ok", "Исправен"), tool.IsBroken);
        detailDescriptionText.Text = ToolDescription.Of(tools, tool, next, lockText);
        var grease = ResourceWarehouse.Instance?.GetAmount(ResourceType.Grease) ?? 0;
        detailRows[0].Show(Loc.GetOr("inv_tool_durability_label", "Прочность:"), $"{tool.durability}/{tool.MaxDurability}");
        detailRows[1].Show(Loc.GetOr("inv_tool_speed_label", "Скорость работы:"), $"×{tools.PreviewSpeedMult(tool):0.##}");
        detailRows[2].Show(Loc.GetOr("inv_tool_grease_label", "Смазка на складе:"), $"{grease}");
    }

    /// <summary>Answers what locks the recipe, if anything.</summary>
    private string? FindNextTierRecipe(ToolDef? next)
    {
        string? lockText = null;
        // Found by the tool that the recipe makes. It stays null without a next tier, a factory or
        // a matching recipe, and the lock is then None.
        _nextTierRecipe = next is null
            ? null
            : MiniFactoryController.Instance?.Recipes.FirstOrDefault(recipe => recipe.outputToolId == next.id);
        _nextTierLock = _nextTierRecipe is null
            ? MiniFactoryController.LockKind.None
            : MiniFactoryController.GetLockKind(_nextTierRecipe, out lockText);
        return lockText;
    }

    private void ShowRepair(ToolManager.RepairPlan plan)
    {
        useButton.Show(plan.Needed);
        // Without a wallet the answer is null, which counts as ready; only a plain false makes the
        // button not ready.
        useButton.IsReady = PlayerWallet.Instance?.CanAfford(CurrencyType.Soft, plan.moneyCost) != false;
        useButtonText.Text = plan.ByGrease
            ? Loc.GetOr("inv_tool_btn_repair_grease", "Починить · смазка ×{0}", plan.greaseUnits)
            : Loc.GetOr("inv_tool_btn_repair_money", "Починить · ${0:N0}", plan.moneyCost);
        ShowUseIcon(plan.ByGrease ? RecipeIcons.ForResource(ResourceType.Grease) : null);
    }

    private void Repair(HarvestToolKind kind)
    {
        // Real time is compared, and a tool that has gone since the last redraw ends the repair
        // quietly.
        if (Time.RealNow < _repairLockedUntil || Tools?.GetTool(kind) is not { } tool)
            return;
        // Only success starts the lock: after a repair at 10.0 s, clicks before 10.6 s are
        // ignored, while a failed one can be tried again at once. The message is shown in both
        // cases.
        if (ClickIf(Tools.TryRepair(tool, out var message)))
            _repairLockedUntil = Time.RealNow + RepairTapLock;
        Toast(message);
    }

    private void OpenNextTierRecipe()
    {
        // Only a refusal by the phone stops here; if there is no phone panel the result is null
        // and the way goes on.
        if (_nextTierRecipe is not { } recipe || PhonePanelUI.Instance?.TryOpenApp(PhonePanelUI.App.Research) == false)
            return;
        if (!ClickIf(ResearchLabPanelUI.Instance is not null))
            return;
        // Closing clears the selection but not the lock found earlier, so it can still choose the
        // page below: a book leads to the recipe itself, research to the unlock of its production
        // line.
        Close();
        if (_nextTierLock == MiniFactoryController.LockKind.Book)
            ResearchLabPanelUI.Instance!.OpenAtRecipe(recipe.bookRecipeId);
        else
            ResearchLabPanelUI.Instance!.OpenAt(MiniFactoryLineUtil.UnlockId(MiniFactoryController.LineOf(recipe)));
    }
}
