/*
 * Shows one catalog building as a row with icon, name and price, and hands it to the callback from
 * Setup when clicked. The row doesn't mark itself as selected: the owner of the list calls
 * SetSelected.
 */
namespace Quarnby;

/// <summary>A building in the catalog of the construction panel.</summary>
public sealed class BuildingListItemUI : Widget
{
    public Button button = null!;
    public Image iconImage = null!,
        backgroundImage = null!;
    public Label nameText = null!,
        costPreviewText = null!;
    public Node selectedIndicator = null!;
    public Color normalColor = Color.White,
        selectedColor = new(0.3f, 0.6f, 0.9f),
        canAffordColor = Color.White,
        cannotAffordColor = new(0.7f, 0.7f, 0.7f);

    private Action<BuildingData>? _onSelected;

    public BuildingData? BuildingData { get; private set; }

    /// <summary>
    /// Attached once, and the callback and building are read at the click, so a row set up again
    /// reports its latest building. Setup hides a row without data, which is why BuildingData is
    /// taken as present.
    /// </summary>
    protected override void Prepare() => Listen(button.Clicked, () => _onSelected?.Invoke(BuildingData!));

    public void Setup(BuildingData? data, Action<BuildingData> onSelected)
    {
        (BuildingData, _onSelected) = (data, onSelected);
        // Set both ways, so a row hidden for lack of data comes back when it gets a building.
        Node.IsActive = data is not null;
        if (data is null)
            return;
        iconImage.ShowOrHide(data.icon);
        iconImage.Color = data.CanAfford() ? canAffordColor : cannotAffordColor;
        nameText.Text = Loc.Get(data.displayName);
        costPreviewText.Text = $"${data.moneyCost}";
        // Clears the highlight that a reused row may still carry.
        SetSelected(false);
    }

    public void SetSelected(bool isSelected)
    {
        selectedIndicator.IsActive = isSelected;
        backgroundImage.Color = isSelected ? selectedColor : normalColor;
    }
}
