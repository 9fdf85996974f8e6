/*
 * Shows one material as held/needed and colours the text and background by whether it is enough.
 * Setup fixes the material and the need, and Refresh may then be called as often as the stock
 * changes.
 */
namespace Quarnby;

/// <summary>How much of a material the player has and a building needs.</summary>
public sealed class BuildingRequirementRowUI : Widget
{
    private static readonly Color ShortGround = new(0.5f, 0.2f, 0.2f, 0.3f),
        EnoughGround = new(0.2f, 0.5f, 0.2f, 0.3f);

    public Image resourceIcon = null!,
        backgroundImage = null!;
    public Label resourceNameText = null!,
        amountText = null!;
    public Color enoughColor = Color.White,
        notEnoughColor = new(1, 0.4f, 0.4f);

    private ResourceType _resourceType;
    private int _requiredAmount;

    /// <summary>
    /// Read from the warehouse each time, so Refresh needs no amount passed in. Without a warehouse
    /// it is 0.
    /// </summary>
    private int Held => ResourceWarehouse.Instance?.GetAmount(_resourceType) ?? 0;

    public void Setup(ResourceData? data, int requiredAmount)
    {
        // Null data hides the row and leaves the previous material and need in the fields.
        Node.IsActive = data is not null;
        if (data is null)
            return;
        (_resourceType, _requiredAmount) = (data.resourceType, requiredAmount);
        resourceIcon.ShowResource(data.resourceType);
        resourceNameText.Text = Loc.Get(data.displayName);
        // Comes after the two fields are set, since it reads both.
        Refresh();
    }

    /// <summary>
    /// An exact match is enough: 20/20 passes, 19/20 doesn't.
    /// </summary>
    public bool HasEnough() => Held >= _requiredAmount;

    public void Refresh()
    {
        amountText.Show($"{Held}/{_requiredAmount}", HasEnough() ? enoughColor : notEnoughColor);
        backgroundImage.Color = HasEnough() ? EnoughGround : ShortGround;
    }
}
