/*
 * Draws one resource's name, price, amount and picture, and passes clicks on with itself as the
 * argument. Setup resets the cell and shows 0; UpdateAmount then brings each new amount. The
 * picture is made late, at most once per Setup, and its own colour is kept so that dimming can be
 * undone.
 */
namespace Quarnby;

/// <summary>The cell of one resource in the warehouse's window. One of which the player holds none is dimmed.</summary>
public sealed class ResourceSlotUI : Widget
{
    private static readonly Color Dimmed = new(0.5f, 0.5f, 0.5f, 0.5f);

    public Image iconImage = null!;
    public Label nameText = null!,
        amountText = null!,
        priceText = null!;
    public Button button = null!;
    public Color emptyColor = Theme.Header,
        hasResourceColor = Theme.Neutral;

    private ResourceType _resourceType;
    private Color _iconColor = Color.White;
    /// <summary>
    /// Starts at a value no stock has, so the first UpdateAmount, even with 0, isn't taken for a
    /// repeat.
    /// </summary>
    private int _shownAmount = int.MinValue;
    private bool _hasPicture;

    public Signal<ResourceSlotUI> Clicked { get; } = new();

    public ResourceData? Data { get; private set; }

    protected override void Prepare() => Listen(button.Clicked, () => Clicked.Raise(this));

    /// <summary>A cell that is seen whatever is held.</summary>
    public void Setup(ResourceData? data)
    {
        Node.IsActive = data is not null;
        if (data is null)
            return;
        Setup(data.resourceType, data);
        // The other Setup leaves out the picture of a resource at 0 that isn't always visible;
        // this cell is seen anyway, so it is made here.
        ShowPicture();
    }

    public void Setup(ResourceType type, ResourceData? data)
    {
        (_resourceType, Data) = (type, data);
        (_shownAmount, _hasPicture) = (int.MinValue, false);
        priceText.Text = data is null ? "" : $"${data.basePrice}";
        ShowName();
        UpdateAmount(0);
    }

    public ResourceType GetResourceType() => _resourceType;

    public string GetDisplayName() =>
        Data is { displayName.Length: > 0 } ? Loc.Get(Data.displayName) : ResourceWarehouse.NameOf(_resourceType);

    /// <summary>In the language of the moment.</summary>
    public void ShowName() => nameText.Text = GetDisplayName();

    public void UpdateAmount(int amount)
    {
        if (amount == _shownAmount)
            return;
        _shownAmount = amount;
        // A picture takes its time, and most cells are never seen.
        if (_hasPicture || amount > 0 || ResourceCategoryUtil.AlwaysVisible(_resourceType))
            ShowPicture();
        amountText.Text = $"{amount:N0}";
        button.BaseColor = amount < 1 ? emptyColor : hasResourceColor;
    }

    private void ShowPicture()
    {
        if (!_hasPicture)
        {
            // ShowResource sets the image's colour, so that colour is stored before the line below
            // may replace it with Dimmed.
            iconImage.ShowResource(_resourceType);
            (_iconColor, _hasPicture) = (iconImage.Color, true);
        }
        iconImage.Color = _shownAmount < 1 ? Dimmed : _iconColor;
    }
}
