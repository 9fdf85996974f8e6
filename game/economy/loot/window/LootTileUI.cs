/*
 * Shows one loot item as a tile with picture, name and rarity colours. Set stores the item and
 * rarity and then puts each visual state back to its default, so a reused tile carries nothing
 * over. The other setters may be called afterwards, and they read the stored values for their
 * colours and for the emote mark.
 */
namespace Quarnby;

/// <summary>An item on the reel, on a card or in the collection.</summary>
public sealed class LootTileUI : Widget
{
    private const float Sheen = 0.3f,
        SelectionWidth = 4;

    public static readonly Color BgNormal = Color.Hex("#23252B"),
        BgHighlight = Color.Hex("#2A2C34"),
        BgSelected = Color.Hex("#3A3D46");

    public Image background = null!;
    public Image icon = null!;
    public Image stripe = null!;
    public Image frame = null!;
    public Label label = null!;

    /// <summary>Tells the picture of an emote from that of a skin.</summary>
    public Node emoteMark = null!;
    public Node? faceDownRoot;
    public Node? duplicateBadge;
    public Button? button;

    public LootItemDef? Item { get; private set; }
    public LootRarity Rarity { get; private set; }
    public Button? Button => button;

    /// <summary>One listener, which a tile that is used again just replaces.</summary>
    public Action? Pressed { get; set; }

    /// <summary>
    /// The handler reads Pressed at the moment of the click, so replacing the action needs no new
    /// subscription, and a null action does nothing.
    /// </summary>
    protected override void Prepare() => Listen(button?.Clicked, () => Pressed?.Invoke());

    public void Set(LootItemDef? item, LootRarity rarity)
    {
        (Item, Rarity) = (item, rarity);
        stripe.Color = LootRarityUtil.GetColor(rarity);
        icon.ShowOrHide(LootGrantService.ResolveIcon(item));
        label.Text = LootGrantService.ResolveName(item);
        // These resets need Item and Rarity, so they come after the assignment above. A caller
        // that wants a tile dimmed, face down or marked must say so after Set.
        SetDimmed(false);
        SetFaceDown(false);
        SetDuplicate(false);
        SetHighlight(false);
    }

    public void SetFaceDown(bool down)
    {
        faceDownRoot?.IsActive = down;
        icon.Node.IsActive = stripe.Node.IsActive = label.Node.IsActive = frame.Node.IsActive = !down;
        // The mark needs both a tile that is face up and an emote, so turning the tile back over
        // restores it only for emotes.
        emoteMark.IsActive = !down && Item?.kind == LootItemKind.Emote;
    }

    public void SetDuplicate(bool duplicate) => duplicateBadge?.IsActive = duplicate;

    /// <summary>
    /// Shares the background and its frame with SetSelected, so the later call wins, and switching
    /// either off clears both looks.
    /// </summary>
    public void SetHighlight(bool on) => Mark(on, BgHighlight, LootRarityUtil.GetColor(Rarity));

    public void SetSelected(bool selected) => Mark(selected, BgSelected, Theme.Gold);

    public void SetDimmed(bool dimmed)
    {
        var color = LootRarityUtil.GetColor(Rarity);
        icon.Color = Color.White.WithAlpha(dimmed ? 0.3f : 1);
        // Only the opacity changes, so the label keeps the colour it was given elsewhere.
        label.Color = label.Color.WithAlpha(dimmed ? 0.55f : 1);
        frame.BorderColor = color.WithAlpha(dimmed ? 0.35f : 1);
        (frame.Color, frame.LowerColor) = (color.WithAlpha(0), color.WithAlpha(dimmed ? 0 : Sheen));
    }

    private void Mark(bool on, Color ground, Color around)
    {
        background.Color = on ? ground : BgNormal;
        (background.FrameWidth, background.FrameColor) = (on ? SelectionWidth : 0, around);
    }
}
