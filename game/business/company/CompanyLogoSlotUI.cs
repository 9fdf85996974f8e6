/*
 * Shows one logo as a cell that can be chosen. Setup fills it and keeps the click handler;
 * selection and hover are kept apart and meet in SetSelected, which paints the cell. A click
 * selects nothing by itself: the handler's owner has to call SetSelected on the cells.
 */
namespace Quarnby;

/// <summary>A logo to choose on the registration form.</summary>
public sealed class CompanyLogoSlotUI : Widget, IShowsState
{
    public Image logoImage = null!,
        backgroundImage = null!,
        selectionBorder = null!;
    public Button button = null!;
    public Color normalBackground = new(0.2f, 0.2f, 0.2f),
        selectedBackground = new(0.3f, 0.5f, 0.3f),
        hoverBackground = new(0.25f, 0.25f, 0.25f),
        selectionBorderColor = new(1, 0.8f, 0);

    private Action? _onClick;
    private bool _isSelected,
        _isHovered;

    protected override void Prepare() => Listen(button.Clicked, () => _onClick?.Invoke());

    public void Setup(CompanyLogo logo, bool selected, Action onClick)
    {
        _onClick = onClick;
        logoImage.ShowOrHide(logo.icon);
        if (logo.icon is null)
            Log.Warning($"[CompanyLogoSlotUI] Логотип '{logo.displayName}' не имеет иконки!");
        SetSelected(selected);
    }

    public void SetSelected(bool selected)
    {
        _isSelected = selected;
        selectionBorder.Node.IsActive = selected;
        selectionBorder.BorderColor = selectionBorderColor;
        // Selection wins over hover, so a chosen cell doesn't change under the pointer.
        backgroundImage.Color =
            selected ? selectedBackground
            : _isHovered ? hoverBackground
            : normalBackground;
    }

    void IShowsState.Show(ControlState state)
    {
        // States other than normal and disabled, pressing included, count as hover.
        _isHovered = state is not (ControlState.Normal or ControlState.Disabled);
        // Repaints with the selection unchanged.
        SetSelected(_isSelected);
    }
}
