/*
 * Shows one class as a card and reports a click with the index it was given. Setup fills the card
 * and leaves it unselected and without touching the price; UpdateSaveIndicator, SetPrice and
 * SetSelected then each change one side of it. The background colour goes through Tint, where
 * selection wins over hover.
 */
namespace Quarnby;

/// <summary>The card of one class in the main menu.</summary>
public sealed class CharacterSlotUI : Widget, IHearsHover
{
    public Button button = null!;
    public Image backgroundImage = null!;
    public Node selectionBorder = null!;
    public Image characterIcon = null!;
    public Label nameText = null!;
    public Label bonusesText = null!;
    public Node priceRoot = null!;
    public Label priceText = null!;
    public Node priceCoinIcon = null!;
    public Node saveIndicator = null!;
    public Label saveInfoText = null!;

    public Color normalColor = new(0.15f, 0.15f, 0.2f, 1);
    public Color selectedColor = new(0.2f, 0.3f, 0.5f, 1);
    public Color hoverColor = new(0.18f, 0.18f, 0.25f, 1);

    private int _index;
    private Action<int>? _onSelected;
    private bool _isSelected;

    public bool HasSave { get; private set; }

    /// <summary>
    /// The callback and the index are read at the click, so Setup can run again without a second
    /// listener, and a click before it does nothing.
    /// </summary>
    protected override void Prepare() => Listen(button.Clicked, () => _onSelected?.Invoke(_index));

    public void Setup(CharacterData character, SlotMetaEntry? save, Action<int> onSelected, int index)
    {
        (_onSelected, _index) = (onSelected, index);
        // The class's icon only fills an empty place; a sprite that is already there stays, also
        // through later calls.
        characterIcon.Sprite ??= character.icon;
        characterIcon.Node.IsActive = characterIcon.Sprite is not null;
        nameText.Text = character.LocalizedName;
        bonusesText.Text = CharacterBonusFormatter.FormatBonusListShort(character.bonuses);
        UpdateSaveIndicator(save);
        SetSelected(false);
    }

    public void UpdateSaveIndicator(SlotMetaEntry? save)
    {
        saveIndicator.IsActive = HasSave = save is { exists: true };
        // The day shown is one more than the days played, so a save with 0 played is on day 1.
        saveInfoText.Text = HasSave ? Loc.Get("char_slot_info", save!.gameDaysPlayed + 1, save.money) : "";
    }

    public void SetPrice(string text, bool showCoinIcon, bool visible)
    {
        // Hides the whole price. Empty text hides the label alone, and the coin icon goes by its
        // own flag.
        priceRoot.IsActive = visible;
        (priceText.Text, priceText.Node.IsActive) = (text, text.Length > 0);
        priceCoinIcon.IsActive = showCoinIcon;
    }

    public void SetSelected(bool isSelected)
    {
        // The flag must be set before Tint, which picks the colour from it.
        selectionBorder.IsActive = _isSelected = isSelected;
        Tint(normalColor);
    }

    void IHearsHover.HoverBegan(PointerEvent pointer) => Tint(hoverColor);

    void IHearsHover.HoverEnded(PointerEvent pointer) => Tint(normalColor);

    private void Tint(Color unlessSelected) => backgroundImage.Color = _isSelected ? selectedColor : unlessSelected;
}
