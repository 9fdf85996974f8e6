/*
 * Shows one furniture piece as a clickable card. Bind and BindPlaced both go through Show for the
 * picture, name and rarity, then set the price line and badge for their own case. The button is
 * listened to once, in Prepare, and calls whatever _onClick holds, so a card can be bound
 * repeatedly without old handlers piling up.
 */
using static Quarnby.PartyUiBuild;

namespace Quarnby;

/// <summary>A piece in the catalog, in the storage or in the flat.</summary>
public sealed class FurnitureCardUI : Widget
{
    public Button button = null!;
    public Image icon = null!;
    public Image rarityBar = null!;
    public Label nameText = null!;
    public Label priceText = null!;
    public Label badgeText = null!;
    /// <summary>
    /// Null in the plain form, which builds neither this nor sizeText; Show then leaves the line
    /// out.
    /// </summary>
    public Label? comfortText;
    public Label? sizeText;
    public Color affordColor = Gold;
    public Color noAffordColor = new(0.95f, 0.45f, 0.4f);
    public Color ownedColor = new(0.45f, 0.9f, 0.55f);
    public Color placedColor = TextSub;

    private Action? _onClick;

    public FurnitureItemData? Item { get; private set; }

    /// <summary>
    /// Needs button to be set by the time it runs.
    /// </summary>
    protected override void Prepare() => Listen(button.Clicked, () => _onClick?.Invoke());

    /// <summary>The plain form.</summary>
    public static FurnitureCardUI Build(Node parent, float width, float height)
    {
        var node = CreateImage("Card", parent, CardColor, raycast: true).Size(width, height).Node;
        var card = node.Add<FurnitureCardUI>();
        card.button = node.Add<Button>();
        // At the panel's 190×240 the icon gets 160×124.8.
        card.icon = Plain.Icon(node).At(Anchor.Top, 0, 10).Size(width - 30, height * 0.52f);
        card.nameText = Plain.Text("Name", node, 22, TextMain, Anchor.Centre).At(Anchor.Bottom, 0, 46).Size(width - 16, 30);
        card.priceText = Plain.Text("Price", node, 22, Gold, Anchor.Centre).At(Anchor.Bottom, 0, 14).Size(width - 16, 30);
        card.badgeText = Plain.Text("Badge", node, 20, card.ownedColor, Anchor.TopRight).At(Anchor.TopRight, 8, 6).Size(90, 26);
        card.rarityBar = Plain.Plate("Rarity", node, Color.White);
        BottomStrip(card.rarityBar.Rect, 6);
        return card;
    }

    /// <summary>
    /// Owned pieces show their stock instead of a price, so canAfford matters only when owned is 0
    /// or less.
    /// </summary>
    public void Bind(FurnitureItemData item, int owned, bool canAfford, Action<FurnitureItemData> onClick)
    {
        Show(item, () => onClick(item));
        if (owned > 0)
        {
            priceText.Text = Loc.GetOr("furn_card_owned_fmt", "На складе ×{0}", owned);
            priceText.Color = ownedColor;
            badgeText.Text = $"×{owned}";
        }
        else
        {
            priceText.Text = FurnitureTexts.Price(item);
            priceText.Color = canAfford ? affordColor : noAffordColor;
            badgeText.Text = "";
        }
    }

    /// <summary>
    /// The slot is kept in the click handler, so the card must be bound again when slots shift.
    /// </summary>
    public void BindPlaced(FurnitureItemData item, int slot, Action<int> onClickSlot)
    {
        Show(item, () => onClickSlot(slot));
        priceText.Text = FurnitureTexts.Category(item.category);
        priceText.Color = placedColor;
        badgeText.Text = "";
    }

    private void Show(FurnitureItemData item, Action onClick)
    {
        (Item, _onClick) = (item, onClick);
        icon.ShowOrHide(item.icon?.Invoke());
        nameText.Text = item.DisplayName;
        comfortText?.Text = Loc.Line($"+{item.comfort}");
        // The footprint is shown unturned, whatever the rotation of a placed piece.
        sizeText?.Text = Loc.Line($"{item.footprintW}×{item.footprintD}");
        // Rarities without an arm share a faint white bar.
        rarityBar.Color = item.rarity switch
        {
            LootRarity.Rare => new(0.35f, 0.6f, 0.95f),
            LootRarity.Epic => new(0.7f, 0.4f, 0.95f),
            LootRarity.Legendary => Gold,
            LootRarity.Contraband => new(0.9f, 0.3f, 0.3f),
            _ => Color.White.WithAlpha(0.35f),
        };
    }
}
