using static Quarnby.PartyUiBuild;

namespace Quarnby;

// The plain form, for a scene without the layout.
public sealed partial class PartyHudColumnUI
{
    private static readonly Vector2 AnchoredPosition = new(30, 452);

    /// <summary>The scene's column, or else a plain one. None without a HUD to put it on.</summary>
    public static PartyHudColumnUI? Ensure() =>
        Instance ?? Plain.OnHud<PartyHudColumnUI>("PartyHudColumn", static ui => ui.BuildFallback());

    private void BuildFallback()
    {
        var teal = PartyManager.PartyColor;
        visualRoot = CreateRect("Visual", Node.Rect.Fill().Node).Place(AnchoredPosition.X, AnchoredPosition.Y, ColumnWidth, 290);
        var list = MakeVerticalList(visualRoot, RowSpacing, 0).Add<Mask>().Node;

        var header = CreateImage("Header", list, Color.Black.WithAlpha(0.35f), raycast: true).Height(HeaderHeight);
        openButton = header.Add<Button>(static button => button.Tints = Tints.None);
        titleText = Plain.Text("Title", header.Node, 26, teal).AsHeading().Place(10, 0, 165, HeaderHeight);
        leaderText = Plain.Text("Leader", header.Node, 20, TextSub, Anchor.Right).Place(160, 0, 155, HeaderHeight);

        rows = new(PlainMember(Plain.Plate("Row", list, HudRowColor).Height(RowHeight).Node, RowHeight, ColumnWidth - 8));
        emptySlotButton = Plain.Button("EmptySlot", list, teal.WithAlpha(0.1f), 22, out var slotText).Height(RowHeight);
        slotText.Saying("party_hud_invite_slot").Color = teal;

        orderRoot = Plain.Plate("OrderLine", list, HudRowColor).Height(OrderLineHeight).Node;
        orderText = Plain.Text("Text", orderRoot, 20, teal).AsHeading().Place(10, 2, 235, 28);
        orderCountText = Plain.Text("Count", orderRoot, 20, teal, Anchor.Right).Place(245, 2, 70, 28);
        orderFill = Plain.FillOf(Plain.Plate("Bar", orderRoot, BarTrack).Place(10, 30, 305, 8), "Fill", teal);
    }

    /// <summary>Fills a line up to <paramref name="right"/>, in the proportions of its height.</summary>
    internal static PartyMemberRowUI PlainMember(Node line, float height, float right)
    {
        var (row, half, left) = (line.Add<PartyMemberRowUI>(), height / 2, height + 8);
        var (nameSize, infoSize) = height > RowHeight ? (30, 23) : (24, 19);
        row.frame = CreateAvatar("Avatar", line, height - 6, PartyManager.PartyColor, out row.portrait).Place(6, 3, height - 6, height - 6);
        row.nameText = Plain.Text("Name", line, nameSize, TextMain).Bold().Place(left, 0, right - left - 32, half);
        row.arrow = CreateImage("Arrow", line, PartyManager.PartyColor, raycast: false, PartyUiSprites.Arrow).Place(left, half + 6, 18, 18);
        (row.arrow.Rect.Pivot, row.arrow.Rect.Position) = (new(0.5f), row.arrow.Rect.Position + new Vector2(9, -9));
        row.infoText = Plain.Text("Info", line, infoSize, TextSub).Place(left + 24, half, right - left - 56, 30);
        row.micIcon = CreateImage("Mic", line, MicIdle, raycast: false, PartyUiSprites.Mic ?? PartyUiSprites.Circle)
            .Place(right - 24, half - 12, 24, 24);
        return row;
    }
}
