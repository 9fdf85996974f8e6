namespace Quarnby;

/// <summary>One level of an upgrade branch on the rig panel.</summary>
[Authored]
public sealed class UpgradeNodeUI
{
    public Button button = null!;
    public Image ground = null!;
    public Image icon = null!;

    /// <summary>Leads here from the level before.</summary>
    public Image link = null!;
    public Node? lockOverlay;
    public Node selectionFrame = null!;

    /// <summary>What the level gives, and what it takes.</summary>
    public Label valueText = null!;
    public Label costText = null!;

    /// <summary>Wood, stone and metal, below the price in money.</summary>
    public ResourceCostChipUI[] materialChips = [];
    public Sprite? availableSprite,
        lockedSprite,
        purchasedSprite;
}
