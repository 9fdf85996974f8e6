namespace Quarnby;

/// <summary>The place of one barrel.</summary>
public sealed class WarehouseSlotUI : Widget
{
    public Node emptyStateRoot = null!,
        filledStateRoot = null!,
        selectionHighlight = null!;
    public Button button = null!;

    private Action<int>? _onClickCallback;
    private int _slotIndex;

    protected override void Prepare() => Listen(button.Clicked, () => _onClickCallback?.Invoke(_slotIndex));

    public void Setup(bool hasBarrel, bool isSelected, Action<int>? onClick, int index)
    {
        (_onClickCallback, _slotIndex) = (onClick, index);
        emptyStateRoot.IsActive = !hasBarrel;
        filledStateRoot.IsActive = hasBarrel;
        selectionHighlight.IsActive = isSelected;
    }
}
