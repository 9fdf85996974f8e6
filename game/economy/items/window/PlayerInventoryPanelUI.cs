/*
 * Holds the one selection of the window, a slot in _selectedIndex or a tool in _selectedKind, and
 * draws everything from it and the bag. Clicks change the selection or ask the bag to act. Changes
 * of bag, hands, tools or language call Refresh, which redraws cells, belt, details and hands in
 * that order. Refresh does nothing while the window is closed, so Open shows the window first.
 */
namespace Quarnby;

/// <summary>The bag's window: tool belt and slots, the details of the one thing that is chosen, and what is in the hands.</summary>
public sealed partial class PlayerInventoryPanelUI : WindowPanel<PlayerInventoryPanelUI>
{
    private const float DoubleClickSeconds = 0.35f;

    public Label capacityText = null!,
        weightText = null!;
    public RowList<InventorySlotUI> cells = null!;

    /// <summary>Locked cards make up the number.</summary>
    public int minVisibleSlots = 15;
    public Node hintRoot = null!,
        heldRoot = null!;
    public Image heldIcon = null!;
    public Label heldNameText = null!;
    public Button stowHeldButton = null!;

    /// <summary>
    /// -1 means that no slot is chosen.
    /// </summary>
    private int _selectedIndex = -1;
    private double _selectedAt;

    private static PlayerInventory? Bag => PlayerInventory.Instance;

    /// <summary>
    /// Read from the bag at each use and not stored, so a stack that has been used up gives null at
    /// once. No bag, no selection and an empty slot give null too.
    /// </summary>
    private (ItemData Item, int Count)? SelectedStack =>
        Bag is { } bag && bag.TryGetSlot(_selectedIndex, out var item, out var count) && item is not null ? (item, count) : null;

    protected override void Prepare()
    {
        Listen(useButton.Clicked, OnUseClicked);
        Listen(holdButton.Clicked, OnHoldClicked);
        Listen(deleteButton.Clicked, OnDeleteClicked);
        Listen(dropOneButton.Clicked, OnDropOneClicked);
        Listen(dropAllButton.Clicked, OnDropAllClicked);
        Listen(stowHeldButton.Clicked, OnStowHeldClicked);
        // The places get their handler once, while cells get theirs at each redraw, since their
        // number can grow.
        foreach (var slot in toolSlots)
            slot.Bind(OnToolSlotClicked);
    }

    public void Open()
    {
        ShowWindow();
        ClearSelection();
        Refresh();
        // The keys come last, because Refresh is what fills the cells on the first opening.
        StartKeysAt(cells.Count > 0 ? cells[0].button : null);
    }

    public void Toggle() => Toggle(Open);

    public override void Close()
    {
        ClearSelection();
        base.Close();
    }

    /// <summary>An empty slot, the chosen one or −1 end the selection; a locked one is offered or explained.</summary>
    public void SelectSlot(int index)
    {
        if (Bag is { } bag && index >= bag.SlotCount)
        {
            OfferLockedSlot(bag, index);
            return;
        }
        // Must be read before ClearSelection overwrites the index. Clicking slot 4 while 4 is
        // chosen gives -1 and so ends the selection.
        var isNew = index != _selectedIndex;
        ClearSelection();
        (_selectedIndex, _selectedAt) = (isNew ? index : -1, Time.RealNow);
        Refresh();
        // Nothing is played for an ended selection or an empty slot, and cells[index] is not
        // touched for an index of -1.
        if (SelectedStack is not null)
            PlaySelection(cells[index]);
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(Bag?.OnInventoryChanged, Refresh);
        events.Listen(Bag?.OnHeldItemChanged, Refresh);
        events.Listen(Tools?.OnToolsChanged, Refresh);
        events.Listen(ResourceWarehouse.Instance?.OnResourceChanged, OnWarehouseChanged);
        events.Listen(PlayerWallet.Instance?.OnMoneyChanged, OnMoneyChanged);
        events.Listen(LocalizationManager.OnLanguageChanged, Refresh);
    }

    /// <summary>A double click, or Enter on the chosen cell, uses its item.</summary>
    private void OnCellClicked(int index)
    {
        // If the first click selects at 10.0 s, a second at 10.3 s uses the item; at 10.5 s it
        // ends the selection, unless the cell is the one selected in the interface.
        var isInsistent = Interface.Selected == cells[index].button || Time.RealNow - _selectedAt < DoubleClickSeconds;
        // An item that can't be used falls through to SelectSlot, so a double click on it selects
        // and then deselects.
        if (index == _selectedIndex && isInsistent && SelectedStack is { Item.canUse: true })
            OnUseClicked();
        else
            SelectSlot(index);
    }

    private void ClearSelection() => (_selectedIndex, _selectedKind) = (-1, null);

    private void OfferLockedSlot(PlayerInventory bag, int index)
    {
        if (!IsOpen)
            return;
        var level = bag.NextLevelSlotLevel;
        // A slot that can be bought goes first, whichever locked card was clicked. Otherwise, with
        // 12 open slots and the next at level 5, card 12 is told that it opens at 5, and card 13
        // that the next one does.
        if (bag.CanBuyGemSlot(out _))
            bag.RequestBuyGemSlot(OnGemSlotDone);
        else if (level <= 0)
            Toast(Loc.GetOr("inv_slot_locked_hint", "Ячейка пока закрыта"));
        else if (index == bag.SlotCount)
            Toast(Loc.GetOr("inv_slot_level_hint", "Ячейка откроется на уровне {0}", level));
        else
            Toast(Loc.GetOr("inv_slot_next_level_hint", "Следующая ячейка — на уровне {0}", level));
    }

    private void OnGemSlotDone(GemSkipOutcome outcome)
    {
        // The answer may come after the window was closed, and then nothing is shown. Outcomes
        // other than these two are passed over in silence.
        if (IsOpen && outcome == GemSkipOutcome.Unavailable)
            Toast(Loc.GetOr("inv_slot_unavailable", "Ячейка уже недоступна — слитки возвращены"));
        else if (IsOpen && outcome == GemSkipOutcome.Applied)
            Toast(Loc.GetOr("inv_slot_bought", "Новая ячейка! Ячеек: {0}", Bag!.SlotCount));
    }

    private void Refresh()
    {
        if (!IsOpen || Bag is not { } bag)
            return;
        // Drops a choice whose slot is empty or has become so. It comes before the cells are
        // drawn, so that frame and details agree.
        if (SelectedStack is null)
            _selectedIndex = -1;
        // With 12 open slots and a minimum of 15 there are cells 0 to 14, the last three locked;
        // with 20 open slots there are 20 cells and no locked card.
        cells.Show(Enumerable.Range(0, Math.Max(minVisibleSlots, bag.SlotCount)), (cell, index) => ShowCell(bag, cell, index));
        capacityText.Text = Loc.GetOr("inv_capacity_value", "{0}/{1}", bag.UsedSlotCount, bag.SlotCount);
        weightText.Text = WeightText(bag.TotalWeightKg);
        RefreshBelt();
        RefreshDetails();
        RefreshHeld(bag);
    }

    private void ShowCell(PlayerInventory bag, InventorySlotUI cell, int index)
    {
        cell.Setup(index, OnCellClicked);
        // A false result marks the card as locked; an open slot without an item is drawn as empty.
        cell.SetLocked(!bag.TryGetSlot(index, out var item, out var count));
        cell.Refresh(item, count);
        cell.SetSelected(index == _selectedIndex);
        // Only the first locked card names a price or level. The zeros also wipe an offer that the
        // cell may have shown before.
        if (index != bag.SlotCount)
            cell.SetLockedOffer(0, 0);
        else
            cell.SetLockedOffer(bag.CanBuyGemSlot(out var price) ? price : 0, bag.NextLevelSlotLevel);
    }

    private void RefreshHeld(PlayerInventory bag)
    {
        (heldRoot.IsActive, hintRoot.IsActive) = (bag.HeldItem is not null, bag.HeldItem is null);
        if (bag.HeldItem is not { } item)
            return;
        item.ShowOn(heldIcon);
        heldNameText.Text = Loc.GetOr("inv_held", "В руках: {0}", item.DisplayName);
        // Putting the item away needs room in the bag for one piece.
        stowHeldButton.IsInteractable = bag.CanAdd(item, 1);
    }

    private void OnStowHeldClicked() => ClickIf(Bag?.TryStowHeldItem());

    private void PlaySelection(Component chosen)
    {
        detailsCanvasGroup.FadeTo(1, 0.15f, from: 0.35f);
        chosen.Node.Rect.Punch(0.05f, 0.2f);
    }

    /// <summary>
    /// Negative weights show as 0, and at most one decimal is kept: 2.34 becomes 2.3 and 2.0
    /// becomes 2.
    /// </summary>
    private static string WeightText(float kilograms) => Loc.GetOr("inv_weight_kg_fmt", "{0} кг", $"{MathF.Max(0, kilograms):0.#}");

    private static void Toast(string? text) => HudHintToastUI.Instance?.Show(text);

    /// <summary>
    /// Makes the click sound only for an action that worked, and passes the result on as a plain
    /// bool. Null, as from a missing bag, counts as failure.
    /// </summary>
    private static bool ClickIf(bool? hasWorked)
    {
        if (hasWorked == true)
            GameSfx.Play2D("ui_click", 0.8f);
        return hasWorked == true;
    }
}
