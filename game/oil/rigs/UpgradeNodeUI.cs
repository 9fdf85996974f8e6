namespace Quarnby;

/// <summary>One level of an upgrade branch on the rig panel.</summary>
[Authored]
public sealed class UpgradeNodeUI
{
    public Button? button;
    public Image? ground,
        icon;

    /// <summary>Leads here from the level before.</summary>
    public Image? link;
    public Node? lockOverlay,
        selectionFrame;

    /// <summary>What the level gives, and what it takes.</summary>
    public Label? valueText,
        costText;
    public Sprite? availableSprite,
        lockedSprite,
        purchasedSprite;
}
