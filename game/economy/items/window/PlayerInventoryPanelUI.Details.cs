/*
 * Fills the details area for the selection and carries out its buttons. RefreshDetails picks tool,
 * item or the empty hint; the same buttons serve tools and items, so each click handler looks at
 * _selectedKind first and only then at the slot. Item actions go to the bag by _selectedIndex, and
 * their results decide whether the window closes, saves or shows a message.
 */
namespace Quarnby;

// The chosen item, and what can be done with it.
public sealed partial class PlayerInventoryPanelUI
{
    private static readonly Color BrokenChipColor = Color.Hex("#F4D9D4");

    public AlphaGroup detailsCanvasGroup = null!;
    public Node detailsEmptyRoot = null!;
    public Image detailIcon = null!,
        detailCategoryChip = null!,
        useButtonIcon = null!;
    public Label detailNameText = null!,
        detailCategoryText = null!,
        detailEffectText = null!,
        detailDescriptionText = null!,
        useButtonText = null!,
        holdButtonText = null!;
    public InventoryDetailRow[] detailRows = null!;
    public Button useButton = null!,
        holdButton = null!,
        deleteButton = null!,
        dropOneButton = null!,
        dropAllButton = null!;

    public Node detailsRoot => detailsCanvasGroup.Node;

    private void RefreshDetails()
    {
        // Without a tool manager no tool can stay chosen; this also makes the Tools! below hold.
        if (Tools is null)
            _selectedKind = null;
        detailsRoot.IsActive = _selectedKind is not null || SelectedStack is not null;
        detailsEmptyRoot.IsActive = !detailsRoot.IsActive;
        if (_selectedKind is { } kind)
            ShowToolDetails(Tools!, kind);
        else if (SelectedStack is var (item, count))
            ShowItemDetails(item, count);
    }

    private void ShowItemDetails(ItemData item, int count)
    {
        item.ShowOn(detailIcon);
        detailNameText.Text = item.DisplayName;
        ShowChip(item.CategoryLabel, isBroken: false);
        detailEffectText.ShowOrHide(item.EffectLine);
        detailDescriptionText.Text = item.Description;
        // Show also switches a row on again, which is needed after a missing tool has hidden them
        // all.
        detailRows[0].Show(Loc.GetOr("inv_count_label", "Количество:"), $"{count}");
        detailRows[1].Show(Loc.GetOr("inv_weight_one_label", "Вес одного:"), WeightText(item.SafeWeightKg));
        detailRows[2].Show(Loc.GetOr("inv_weight_total_label", "Общий вес:"), WeightText(item.SafeWeightKg * count));

        useButton.Show(item.canUse);
        // The button is shared with repair, which may have left it not ready for lack of money.
        useButton.IsReady = true;
        useButtonText.Text = item.UseLabel;
        ShowUseIcon(item.icon);
        // The button stays visible with full hands but can't be pressed. Bag can't be null here,
        // since the item was just read from it.
        holdButton.Show(item.canHold, canPress: Bag!.HeldItem is null);
        holdButtonText.Text = Loc.GetOr("inv_btn_hold", "Взять в руки");
        deleteButton.Show(true);
        dropOneButton.Show(item.canDrop);
        // For a single piece the button would do the same as dropping one, so it needs a count of
        // 2 or more.
        dropAllButton.Show(item.canDrop && count > 1);
    }

    private void ShowChip(string text, bool isBroken)
    {
        detailCategoryText.Show(text, isBroken ? InventoryToolSlotUI.BrokenColor : Theme.Ink2);
        detailCategoryChip.Color = isBroken ? BrokenChipColor : Theme.Page;
    }

    private void ShowUseIcon(Sprite? icon) => (useButtonIcon.Sprite, useButtonIcon.Node.IsActive) = (icon, icon is not null);

    private void OnUseClicked()
    {
        if (_selectedKind is { } kind)
            Repair(kind);
        else if (SelectedStack is var (item, _))
            Use(item);
    }

    private void Use(ItemData item)
    {
        // The slot is used before Close, which sets _selectedIndex to -1. On failure the bag's own
        // reason comes first, then the effect's, then the general text.
        if (ClickIf(Bag!.TryUseFromSlot(_selectedIndex)))
            Close();
        else
            Toast(
                Bag.LastUseDeclineMessage ?? item.useEffect?.LastDeclineMessage ?? Loc.GetOr("inv_use_failed", "Сейчас нельзя использовать")
            );
    }

    private void OnHoldClicked()
    {
        // With a tool chosen _selectedIndex is -1, so the bag must not be asked.
        if (_selectedKind is not null)
            OpenNextTierRecipe();
        else if (ClickIf(Bag?.TryHoldFromSlot(_selectedIndex)))
            Close();
    }

    /// <summary>
    /// Takes one piece per click. Without a bag the comparison of null with 0 is false, so there is
    /// no sound.
    /// </summary>
    private void OnDeleteClicked() => ClickIf(Bag?.DeleteFromSlot(_selectedIndex, 1) > 0);

    private void OnDropOneClicked() => Drop(1);

    /// <summary>
    /// int.MaxValue stands for the whole stack, so no count has to be read here.
    /// </summary>
    private void OnDropAllClicked() => Drop(int.MaxValue);

    private void Drop(int amount)
    {
        // Unlike use and hold, a drop leaves the window open, so several can follow one another;
        // each success asks for a save.
        if (ClickIf(Bag?.TryDropFromSlot(_selectedIndex, amount)))
            PlayerInventory.SaveSoon();
        // In a vehicle the bag has said why.
        else if (!PlayerConsumeAnimator.IsInVehicle)
            Toast(Loc.GetOr("inv_drop_failed", "Нельзя выбросить"));
    }
}
