/*
 * Lays out the bag's window, its HUD button and its entry in the strip. Panel makes the component
 * first, then the left column of tool slots, cells and held item, and the right side with the
 * details; the helpers that take ui write their controls to its fields as they go. Two places are
 * shared: Details lies with NothingChosen, and the held item with the hint. Both of a pair are
 * built at once, and ui keeps a handle on each so that one can be shown.
 */
using static Quarnby.Content.Elements;
using static Quarnby.Content.PaperParts;

namespace Quarnby.Content;

/// <summary>The bag's window, and the ways to it.</summary>
internal static class InventoryLayout
{
    /// <summary>
    /// Five cells, four gaps and the scroll bar: 5 × 136 + 4 × 12 + 20 = 748. The 5 is written
    /// again as the grid's column count in Panel, so change them together.
    /// </summary>
    private const float Width = 1340,
        Height = 820,
        CellWidth = 136,
        CellHeight = 154,
        CellGap = 12,
        ScrollBarRoom = 20,
        LeftWidth = (5 * CellWidth) + (4 * CellGap) + ScrollBarRoom;

    [JoinsButtonRow(70)]
    public static Rectangle HudButton()
    {
        var ui = new Node("Bag").Add<InventoryHudButton>();
        var badge = CountBadge(out ui.badgeText).Hidden();
        var cap = KeyCap("").At(Anchor.BottomRight, -8, -14);
        cap.Get<Image>()!.Color = Theme.TabOff;
        ui.badgeRoot = badge.Node;
        ui.button = IconButton("bag", style: ButtonStyle.Glass)
            .Holding(badge, cap)
            .Named("BagButton")
            .At(Anchor.Centre)
            .PressedBy(Key.I, Key.None, cap);
        return ui.Node.Rect.Size(56, 56).Holding(ui.button).With(static (HudNewcomer part) => part.id = FtueNeedHints.HudBag);
    }

    /// <summary>
    /// Refers to the HUD button by its name, so "BagButton" must stay the same here and in
    /// HudButton.
    /// </summary>
    [JoinsStrip(StripPlace.Bag)]
    public static StripEntry InStrip() => StripEntry.ForHudButton("bag", "inv_title", "BagButton");

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("Inventory").Add<PlayerInventoryPanelUI>();
        ui.toolSlots = [ToolSlot(HarvestToolKind.Axe), ToolSlot(HarvestToolKind.Pickaxe)];
        // Cell runs once: its result becomes the template of ui.cells, and that template is what
        // the grid is given, so the number of cells is not set here.
        ui.cells = new(Cell());
        // The padding leaves the scroll bar's 20 free here too, so that the slots end where the
        // cells below them end: 748 - 20 = 728, which is five cells and four gaps.
        var belt = Row(CellGap, ui.toolSlots).Padded(new(0, 0, ScrollBarRoom, 0));
        ui.toolBeltRoot = belt.Node;
        var grid = Scrolling(Grid(5, CellWidth, CellHeight, CellGap, ui.cells.Template));
        var left = Column(CellGap, belt, grid.Grow(), HeldStrip(ui)).Width(LeftWidth);
        var right = Area(Details(ui).Fill(), NothingChosen(ui).Fill()).Width(500).Grow().OnPaper();
        var page = Row(0, left, right).But(static row => row.ExpandsHeight = true).Padded(20).Fill(new(24, 0, 24, 24));
        var body = Area(page.On(Theme.Page, Theme.Corners.Card));
        var (slots, weight) = (BalanceChip("box", out ui.capacityText), BalanceChip("weight", out ui.weightText));
        return ui.Around(Window("bag", "inv_title", body, Width, Height, slots, weight).ClosedBy(Key.I));
    }

    private static InventoryToolSlotUI ToolSlot(HarvestToolKind kind)
    {
        var slot = new Node("ToolSlot_" + kind).Add<InventoryToolSlotUI>(s => s.kind = kind);
        slot.iconImage = Portrait(52);
        slot.nameText = Ink(19, FontWeight.SemiBold);
        slot.valueText = Note(17);
        // The bar is needed twice: its node as the component's durabilityRoot, and the bar itself
        // to be placed in the row below.
        slot.durabilityRoot = Bar(8, Theme.InkGood, out slot.durabilityFill, Theme.Ink.WithAlpha(0.22f)).Out(out var bar).Node;
        var words = Column(2, slot.nameText, Row(10, slot.valueText, bar.Grow()));
        var face = Row(12, slot.iconImage, words.Grow()).Padded(new(10, 0, 16, 0)).Fill();
        // The slot's own node becomes the button, so the whole slot can be pressed. The frame
        // comes after the face and so lies over it.
        slot.button = Pressable(slot.Node.Rect.Size(300, 72).Grow().Holding(face, Frame(out slot.selectedFrame)), ButtonStyle.Go);
        slot.button.BaseColor = Theme.PaperCard;
        return slot;
    }

    private static InventorySlotUI Cell()
    {
        var cell = new Node("Cell").Add<InventorySlotUI>();
        cell.backgroundImage = Picture(0, 0, Theme.PaperCard, Theme.Corners.Button).Fill();
        cell.iconImage = Portrait(96).At(Anchor.Top, 0, 12);
        cell.nameText = Ink(16, FontWeight.SemiBold).Centred().Wrapping(2).Size(CellWidth - 8, 44).At(Anchor.Bottom, 0, 2);
        cell.nameText.LineHeight = 1.1f;
        // The ground of the count lets taps through; otherwise the corner under it would not press
        // the cell.
        var badge = Row(0, Amount("", 16).Out(out cell.countText))
            .Padded(new(8, 0))
            .Height(26)
            .On(Theme.TabOff, Theme.Corners.KeyCap, static ground => ground.CatchesTaps = false)
            .At(Anchor.TopRight, 8, 8);
        cell.countBadgeRoot = badge.Node;

        // Gem and padlock take nearly the same place, 32 and 40 from the top, and would overlap if
        // shown together. The component gets them as two nodes, so that it can show either.
        var (gem, padlock) = (Icon("ingot", 48).Named("Gem"), Icon("lock", 36, Theme.Ink2.WithAlpha(0.7f)).Named("Lock"));
        (cell.lockedGemIcon, cell.lockedLockIcon) = (gem.Node, padlock.Node);
        cell.lockedOfferText = Ink(18, FontWeight.SemiBold).Named("Offer").Centred().Size(CellWidth - 12, 28).At(Anchor.Bottom, 0, 26);
        cell.lockedImage = Picture(0, 0, corners: Theme.Corners.Button)
            .Named("LockedCard")
            .Fill()
            .Holding(gem.At(Anchor.Top, 0, 32), padlock.At(Anchor.Top, 0, 40), cell.lockedOfferText);

        // From back to front. The locked card comes after icon, name and count so that it covers
        // them, and the frame is last so that it can be seen on a locked cell too.
        cell.Node.Rect.Holding(cell.backgroundImage, cell.iconImage, cell.nameText, badge, cell.lockedImage, Frame(out cell.selectedFrame));
        cell.button = Pressable(cell, ButtonStyle.Neutral);
        cell.button.BaseColor = Theme.Ink.WithAlpha(0.08f);
        return cell;
    }

    private static Rectangle HeldStrip(PlayerInventoryPanelUI ui)
    {
        ui.heldIcon = Portrait(52);
        ui.heldNameText = Ink(20, FontWeight.SemiBold);
        ui.stowHeldButton = Button(ButtonStyle.Go, "inv_btn_stow", "bag", 52).Named("Stow");
        var held = Row(12, ui.heldIcon, ui.heldNameText.Grow(), ui.stowHeldButton).Padded(new(10, 0)).Fill(new(0, 0, ScrollBarRoom, 0));
        var hint = Row(12, Icon("hand", 28, Theme.Ink2), Words("inv_hands_free", 18, Theme.Ink2).Grow()).Padded(new(16, 0)).Fill();
        (ui.heldRoot, ui.hintRoot) = (held.OnPaper().Node, hint.Node);
        return Area(held, hint).Height(72);
    }

    private static Column Details(PlayerInventoryPanelUI ui)
    {
        ui.detailIcon = Portrait(120);
        ui.detailNameText = Ink(30, FontWeight.Bold).Wrapping(2);
        ui.detailCategoryText = Text("", 17, Theme.Ink2, FontWeight.SemiBold);
        var chip = Row(0, ui.detailCategoryText).Padded(new(14, 0)).Height(32).On(Theme.Page, Theme.Corners.Round);
        // The Image is the ground that On has just given the chip; without that call there would
        // be none to get.
        ui.detailCategoryChip = chip.Get<Image>()!;
        ui.detailEffectText = Text("", 20, Theme.InkGood, FontWeight.SemiBold).Wrapping(3);
        ui.detailDescriptionText = Note(19).Wrapping(9);
        ui.detailRows = [DetailRow(), DetailRow(), DetailRow()];

        ui.useButtonIcon = Portrait(44);
        ui.useButtonText = Ink(24, FontWeight.SemiBold);
        ui.useButton = Button(ButtonStyle.Go, 64, ui.useButtonIcon, ui.useButtonText).Named("Use");
        ui.holdButtonText = Ink(20, FontWeight.SemiBold);
        ui.holdButton = Plain(ui.holdButtonText).Named("Hold");
        ui.dropOneButton = Plain(Words("inv_btn_drop_one", 20, Theme.Ink, FontWeight.SemiBold)).Named("DropOne");
        ui.dropAllButton = Plain(Words("inv_btn_drop_all", 20, Theme.Ink, FontWeight.SemiBold)).Named("DropAll");
        // Has the same width and growth as Plain gives, so that it shares its row evenly with
        // Hold.
        ui.deleteButton = Button(ButtonStyle.Danger, 52, Icon("delete", 24), Words("inv_btn_delete", 20, weight: FontWeight.SemiBold))
            .Width(200)
            .Grow()
            .Named("Delete");

        var head = Row(16, ui.detailIcon, Column(8, ui.detailNameText, Row(0, chip)).Grow());
        // Space takes up the spare height, so the rows and buttons stay at the bottom when the
        // description is short. Holding adds the last two rows of buttons after the use button.
        var details = Column(8, head, ui.detailEffectText, ui.detailDescriptionText, Space(), Column(0, ui.detailRows), ui.useButton)
            .Holding(Row(8, ui.holdButton, ui.deleteButton), Row(8, ui.dropOneButton, ui.dropAllButton))
            .Padded(20);
        // The group sits on the whole column, so its alpha fades the buttons along with the texts.
        ui.detailsCanvasGroup = details.Add<AlphaGroup>();
        return details;
    }

    private static InventoryDetailRow DetailRow()
    {
        var (label, value) = (Note(), Ink(20, FontWeight.Bold));
        return Row(8, label.Grow(), value).Height(30).Add<InventoryDetailRow>(row => (row.label, row.value) = (label, value));
    }

    private static Column NothingChosen(PlayerInventoryPanelUI ui) =>
        Column(
                12,
                Row(0, Icon("bag", 88, Theme.Idle)).Aligned(Anchor.Centre),
                Words("inv_choose", 24, Theme.Ink, FontWeight.SemiBold).Centred().Wrapping(2),
                Words("inv_where_to_buy", 18, Theme.Ink2).Centred().Wrapping(4)
            )
            .Padded(48)
            .Aligned(Anchor.Centre)
            .But(column => ui.detailsEmptyRoot = column.Node);

    private static Button Plain(Label text) => Button(ButtonStyle.Go, 52, text).Width(200).Grow().Quiet();

    private static Image Portrait(float size) => Picture(size, size).But(static picture => picture.KeepsAspect = true);

    /// <summary>
    /// A clear picture with just a border, so that it can lie over a face without hiding it. It
    /// starts hidden; the image is returned to be placed, and its node goes to the component, which
    /// can show it without knowing the picture.
    /// </summary>
    private static Image Frame(out Node root)
    {
        var frame = Picture(0, 0, Color.Clear, Theme.Corners.Button).Named("Chosen").Fill().Hidden();
        (frame.BorderWidth, frame.BorderColor) = (4, Theme.Gold);
        root = frame.Node;
        return frame;
    }
}
