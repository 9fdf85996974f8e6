/*
 * Draws one cell from values that its owner pushes in, and reports clicks by index. Setup gives
 * the index and the click handler; SetLocked, Refresh, SetSelected and SetLockedOffer then each
 * set their own part of the look. A reused cell therefore needs all of them again, or it keeps
 * parts of the slot it showed before.
 */
namespace Quarnby;

/// <summary>A cell of the bag: an item, nothing, or the card of a slot that isn't open yet.</summary>
public sealed class InventorySlotUI : Widget
{
    private static readonly Color LockedCardColor = Color.Hex("#C6C9CE"),
        OfferCardColor = Color.Hex("#F6E7B8");

    public Button button = null!;
    public Image iconImage = null!,
        backgroundImage = null!,
        lockedImage = null!;
    public Label nameText = null!,
        countText = null!,
        lockedOfferText = null!;
    public Node selectedFrame = null!,
        countBadgeRoot = null!,
        lockedGemIcon = null!,
        lockedLockIcon = null!;

    private Action<int>? _onClicked;

    public int Index { get; private set; } = -1;
    /// <summary>
    /// No separate flag is kept: the locked picture's own active state is the answer, so SetLocked
    /// can't get out of step with it.
    /// </summary>
    public bool IsLocked => lockedImage.Node.IsActive;

    /// <summary>
    /// The handler is looked up at the click, so Setup may come later or replace it; before Setup a
    /// click does nothing.
    /// </summary>
    protected override void Prepare() => Listen(button.Clicked, () => _onClicked?.Invoke(Index));

    public void Setup(int index, Action<int> onClicked) => (Index, _onClicked) = (index, onClicked);

    public void Refresh(ItemData? item, int count)
    {
        // A count of zero or less empties the cell even if an item is passed, so one null check
        // drives all that follows.
        item = count > 0 ? item : null;
        iconImage.IsEnabled = backgroundImage.IsEnabled = countBadgeRoot.IsActive = item is not null;
        nameText.ShowOrHide(item?.DisplayName);
        if (item is null)
            return;
        item.ShowOn(iconImage);
        countText.Text = Loc.GetOr("inv_slot_count_fmt", "x{0}", count);
    }

    public void SetSelected(bool selected) => selectedFrame.IsActive = selected;

    public void SetLocked(bool locked) => lockedImage.Node.IsActive = locked;

    /// <summary>A price goes before a level; without either it is just closed.</summary>
    public void SetLockedOffer(int gemsPrice, int unlockLevel)
    {
        // Price 50 and level 7 give the gem and the price; price 0 and level 7 give the lock and
        // the level.
        var isForSale = gemsPrice > 0;
        (lockedGemIcon.IsActive, lockedLockIcon.IsActive) = (isForSale, !isForSale);
        lockedImage.Color = isForSale ? OfferCardColor : LockedCardColor;
        lockedOfferText.Text =
            isForSale ? Loc.GetOr("inv_slot_buy_label", "{0} сл.", gemsPrice)
            : unlockLevel > 0 ? Loc.GetOr("inv_slot_level_label", "Ур. {0}", unlockLevel)
            : Loc.GetOr("inv_slot_locked", "Закрыто");
    }
}
