/*
 * Builds the tool indicator in code as a child of an item button. Attach returns the existing
 * indicator or creates the plate, and Build then fills it with background, icon, label, durability
 * bar and key cap. The parts are stored in fields of the class. The background comes first because
 * the others hang from it.
 */
using static Quarnby.PartyUiBuild;

namespace Quarnby;

// The plate makes itself, on whichever button it is given.
public sealed partial class ToolHudIndicatorUI
{
    private const float Width = 300,
        Height = 64;
    private const float OffsetX = 9,
        OffsetY = 10;
    /// <summary>
    /// The icon starts at 12 and is 46 wide, so it ends at 58 and leaves a gap of 10 before the
    /// text.
    /// </summary>
    private const float TextLeft = 68,
        TextRight = 14;

    /// <summary>The button's indicator, made if it has none, in the font of the given text.</summary>
    public static ToolHudIndicatorUI? Attach(Button? itemButton, Label? styleText)
    {
        if (itemButton.Live is not { } owner)
            return null;
        // Searches inactive nodes too, so a hidden indicator is found and repeated calls don't
        // stack a second one.
        if (owner.Node.GetInChildren<ToolHudIndicatorUI>(evenInactive: true) is { } existing)
            return existing;
        var plate = CreateRect("ToolIndicator", owner.Node);
        plate.Node.GetOrAdd<LayoutItem>().IsFree = true;
        (plate.AnchorMin, plate.AnchorMax, plate.Pivot) = (Vector2.UnitY, Vector2.UnitY, Vector2.Zero);
        (plate.Position, plate.ExtraSize) = (new(OffsetX, OffsetY), new(Width, Height));
        return plate.Node.Add<ToolHudIndicatorUI>(ui => ui.Build(plate.Node, styleText?.Font));
    }

    private void Build(Node plate, Font? font)
    {
        background = CreateImage("Visual", plate, plateColor, raycast: true);
        // Not on the plate itself: the item button fades its own children when it is switched off and on.
        group = background.Add<AlphaGroup>();
        background.Corners = Theme.Corners.Button;
        Stretch(background.Rect);
        button = background.Node.Add<Button>(static b => b.Tints = Tints.None);

        iconImage = CreateImage("Icon", background.Node, Color.White, raycast: false);
        iconImage.KeepsAspect = true;
        // Anchor and pivot share the middle of the left edge, so the position below is the icon's
        // gap from that edge.
        iconImage.Rect.AnchorMin = iconImage.Rect.AnchorMax = iconImage.Rect.Pivot = new(0, 0.5f);
        (iconImage.Rect.Position, iconImage.Rect.ExtraSize) = (new(12, 0), new(46));

        label = CreateText("Label", background.Node, 28, Color.White, Anchor.Left, font);
        (label.MinFontSize, label.Weight) = (14, FontWeight.SemiBold);
        // The lower inset of 22 keeps the label 4 above the durability bar, whose top lies at 18.
        Stretch(label.Rect, TextLeft, 22, -TextRight, -6);

        var track = CreateBar("Durability", background.Node, 8, goodColor, out durabilityFill);
        track.Color = Color.White.WithAlpha(0.22f);
        track.Corners = durabilityFill.Corners = Theme.Corners.Round;
        BottomStrip(track.Rect, 8);
        // Comes after BottomStrip to set the final place: from 10 to 18 above the lower edge, the
        // same height of 8, aligned with the label on both sides.
        track.Rect.SetOffsets(new(TextLeft, 10), new(-TextRight, 18));
        AddKeyCap(font);
    }

    private void AddKeyCap(Font? font)
    {
        var cap = CreateImage("KeyCap", background.Node, Theme.TabOff, raycast: false).Size(26, 26).At(Anchor.TopRight, -6, -10);
        (cap.Corners, cap.BorderWidth, cap.BorderColor) = (Theme.Corners.KeyCap, 1, Theme.Line);
        CreateText("Key", cap.Node, 16, Color.White, Anchor.Centre, font).Bold().Fill();
        // Bound as a hint only, with the cap drawn above as its picture.
        background.Add<ButtonKey>(k => (k.Key, k.IsHintOnly, k.Cap) = (Key.I, true, cap.Node));
    }
}
