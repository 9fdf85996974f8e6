/*
 * Shows one skin as a card and passes taps on it to its owner. Setup fills in the picture, name
 * and frame, keeps the callback, and ends by calling ApplyState and clearing the selection.
 * ApplyState can be called again alone when only ownership, price or balance has changed.
 * SetSelected works apart from both and touches only the border and the button's colour.
 */
namespace Quarnby;

/// <summary>The card of one skin: its picture, name and rarity, and its price or that it is owned.</summary>
public sealed class SkinCardUI : Widget
{
    /// <summary>
    /// Kept in the order of SkinPriceType, because State.Of casts one to the other by number: Free
    /// becomes None, and Gems (2) stays Gems.
    /// </summary>
    public enum PriceKind
    {
        None,
        Money,
        Gems,
        Iap,
    }

    public readonly record struct State(bool owned, bool equipped, bool locked, string? priceText, PriceKind priceKind)
    {
        /// <summary>The price is shown in red.</summary>
        public bool cannotPay { get; init; }

        /// <summary>
        /// Locked is simply the opposite of owned here. cannotPay stays false unless the caller
        /// adds it using "with", as the wardrobe does.
        /// </summary>
        public static State Of(SkinData skin, bool owned, bool equipped) =>
            new(owned, equipped, !owned, PriceOnCard(skin), (PriceKind)skin.priceType);

        /// <summary>Beside the coin stands the number alone.</summary>
        private static string PriceOnCard(SkinData skin) =>
            skin.priceType == SkinPriceType.Gems ? ResourceCostChipUI.Grouped(skin.gemPrice) : SkinOffer.PriceOf(skin);
    }

    public Button button = null!;
    public Image rarityFrame = null!;
    public Image icon = null!;
    public Label nameText = null!;
    public Node priceRoot = null!;
    public Label priceText = null!;
    public Node coinIcon = null!;
    public Node ownedMark = null!;
    public Node equippedMark = null!;
    public Node lockOverlay = null!;
    public Node selectionBorder = null!;

    public Color normalColor = new(0.12f, 0.15f, 0.2f);
    public Color selectedColor = new(0.18f, 0.28f, 0.45f);
    public bool tintFrameByRarity = true;

    private Action<SkinData>? _onClick;

    public SkinData? Data { get; private set; }
    public State CurrentState { get; private set; }
    public bool IsSelected { get; private set; }

    protected override void Prepare()
    {
        Listen(button.Clicked, Choose);
        selectionBorder.IsActive = IsSelected;
    }

    public static Color RarityColor(LootRarity rarity) =>
        Color.Hex(
            rarity switch
            {
                LootRarity.Rare => "#3E8EE0",
                LootRarity.Epic => "#A15BE8",
                LootRarity.Legendary => "#F2B134",
                LootRarity.Contraband => "#E04A3E",
                _ => "#8A94A3",
            }
        );

    /// <summary>Colours the ground that a figure is shown on: bright behind the head, dark below.</summary>
    public static void Tint(Image ground, LootRarity rarity)
    {
        // The upper colour goes 15% of the way to the ink and the lower one 70%, so the rarity
        // stays readable at the top.
        ground.Color = Color.Lerp(RarityColor(rarity), Theme.Ink, 0.15f);
        ground.LowerColor = Color.Lerp(RarityColor(rarity), Theme.Ink, 0.7f);
    }

    public void Setup(SkinData? data, State state, Action<SkinData>? onClick)
    {
        (Data, _onClick) = (data, onClick);
        icon.Sprite = data?.icon;
        // A skin without a picture switches the image off instead of leaving an empty one on.
        icon.IsEnabled = icon.Sprite is not null;
        nameText.Text = data?.LocalizedName ?? "";
        // One long word rather shrinks than breaks.
        nameText.Wraps = nameText.Text.Contains(' ') || nameText.Text.Contains('-');
        if (tintFrameByRarity)
            Tint(rarityFrame, data?.rarity ?? LootRarity.Common);
        ApplyState(state);
        // A card that is set up anew loses its selection, so the owner has to select after Setup,
        // not before.
        SetSelected(false);
    }

    public void ApplyState(State state)
    {
        CurrentState = state;
        // A locked skin can still have no price to show: SkinOffer gives an empty text for a store
        // skin when there is no store.
        priceRoot.IsActive = state.locked && !string.IsNullOrEmpty(state.priceText);
        // Reads back the line above, so the coin can't appear without a price; the order of the
        // two matters.
        coinIcon.IsActive = priceRoot.IsActive && state.priceKind == PriceKind.Gems;
        priceText.Show(state.priceText ?? "", state.cannotPay ? Theme.CannotPay : Theme.Gold);
        lockOverlay.IsActive = state.locked;
        // An equipped skin is usually owned too, so this mark gives way to the equipped one and
        // the two never show together.
        ownedMark.IsActive = state is { owned: true, equipped: false };
        equippedMark.IsActive = state.equipped;
    }

    public void SetSelected(bool selected)
    {
        IsSelected = selectionBorder.IsActive = selected;
        button.BaseColor = selected ? selectedColor : normalColor;
    }

    private void Choose()
    {
        // A card set up without a skin ignores the tap.
        if (Data is { } skin)
            _onClick?.Invoke(skin);
    }
}
