/*
 * Lays out the form on which the player names a company, picks a logo and pays. Panel creates the
 * CompanyRegistrationPanelUI component first, and the helpers then build controls and store them
 * in its fields, so that the component can drive them. The controls are stacked into one sheet,
 * with the letter keys beside it. Order matters within Panel, because some pieces read fields that
 * earlier ones have filled.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The registration form: a sheet of paper, on which a stamp lands.</summary>
internal static class RegistrationLayout
{
    /// <summary>
    /// Six logo cells with five gaps of 12 take 6 * 120 + 60 = 780, which is Width less the sheet's
    /// padding of 40 on both sides. NameField takes off the same 80, so a new padding or cell size
    /// has to be carried through in these places.
    /// </summary>
    private const float Width = 860,
        Cell = 120;

    private static readonly Color StampInk = Color.Hex("#2A4FA8").WithAlpha(0.85f);

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("CompanyRegistration").Add<CompanyRegistrationPanelUI>();
        var (title, close) = (Amount("", 38, Theme.Ink), IconButton("cross", style: ButtonStyle.Accent).Named("Close"));
        // The number is an identifier, not an amount, so its digits are not split into groups.
        ui.registrationNumberText = Text("", 20, Theme.Ink2, FontWeight.SemiBold).But(static text => text.GroupsDigits = false);
        ui.logoSlots = new(LogoCell());
        ui.feeText = Text("", 24, Theme.Ink, FontWeight.SemiBold);
        ui.playerMoneyText = Text("", 20, Theme.Ink2);
        ui.signButton = PayButton(ButtonStyle.Go, "edit", out ui.signButtonText).Named("Sign");
        ui.payWithGemsButton = PayButton(ButtonStyle.Gold, "ingot", out ui.payWithGemsButtonText).Named("PayWithGems");
        ui.messagePanel = ToastMessage();
        ui.stamp = Stamp();
        // NameField runs while these arguments are evaluated, and it sets ui.companyNameInput as a
        // side effect. The grid holds just the template of logoSlots.
        var sheet = Column(
                18,
                Row(16, Icon("company", 52, Theme.Ink), Column(2, title, ui.registrationNumberText).Grow(), close),
                Picture(100, 3, Theme.Ink),
                NameField(ui),
                Words("company_choose_logo", 20, Theme.Ink2),
                Grid(6, Cell, Cell, 12, ui.logoSlots.Template),
                Picture(100, 1, Theme.Ink2),
                Column(4, ui.feeText, ui.playerMoneyText),
                Row(16, ui.payWithGemsButton.Grow(), ui.signButton.Grow()),
                ui.stamp
            )
            .Padded(40)
            .Width(Width)
            .On(Theme.Page, Theme.Corners.KeyCap, static paper => paper.Shadow = Theme.WindowShadow);
        // This must follow the sheet: before NameField has run, companyNameInput is not yet set
        // and the keys would have no field to write to.
        ui.letterKeys = LetterKeysLayout.For(ui.companyNameInput, padding: 24).OnWindow().Named("LetterKeys");
        var desk = Row(20, sheet, ui.letterKeys).At(Anchor.Centre).Named("Window");
        return ui.Around(Framed(desk.Softly(), title, close).Dimming().Holding(ui.messagePanel));
    }

    /// <summary>
    /// Makes the input, stores it on the panel and returns it for the sheet. Its background, label
    /// and placeholder are recoloured for paper, and digit grouping is off so that figures in a
    /// company's name stay as typed.
    /// </summary>
    private static TextInput NameField(CompanyRegistrationPanelUI ui)
    {
        var field = ui.companyNameInput = TextInput("company_enter_name", Width - 80).Named("CompanyName").Height(72);
        var ground = field.Get<Image>()!;
        (ground.Color, ground.BorderColor) = (Theme.PaperCard, Theme.Ink2);
        field.Label!.Color = Theme.Ink;
        field.Label.FontSize = 28;
        field.Label.GroupsDigits = false;
        field.Placeholder!.Color = Theme.Ink2;
        return field;
    }

    private static Button PayButton(ButtonStyle style, string icon, out Label text) =>
        Button(style, 80, Icon(icon, 30, Theme.Ink), Text("", 22, Theme.Ink, FontWeight.SemiBold).Out(out text));

    /// <summary>
    /// Builds the template cell. The logo is inset by 12 and the frame's border is 5 wide, so in a
    /// cell of 120 the logo gets 96 by 96 and the selection border does not touch it.
    /// </summary>
    private static CompanyLogoSlotUI LogoCell()
    {
        var logo = Picture(0, 0).Named("LogoImage").Fill(12);
        var frame = Picture(0, 0, Color.Clear, Theme.Corners.Button)
            .Named("SelectionBorder")
            .Fill()
            .But(static image => image.BorderWidth = 5);
        var tile = Area(logo, frame).Named("Logo").On(Theme.PaperCard, Theme.Corners.Button);
        // The tile's Image is looked up here, so the call to On that gives the tile its ground
        // must come before.
        return tile.Add<CompanyLogoSlotUI>(cell =>
        {
            (cell.logoImage, cell.backgroundImage, cell.selectionBorder) = (logo, tile.Get<Image>()!, frame);
            cell.normalBackground = Theme.PaperCard;
            cell.hoverBackground = Theme.Idle;
            cell.selectedBackground = Color.Hex("#DCEBC8");
            cell.selectionBorderColor = Theme.InkGood;
            // The cell has its own colours for normal, hover and selected, so the button's tints
            // are switched off to keep them from mixing.
            cell.button = tile.Add<Button>(static button => button.Tints = Tints.None);
        });
    }

    /// <summary>
    /// Two rings and a tick, tilted by 14 and pinned to the sheet's bottom right corner. It starts
    /// hidden, and the panel component holds it in ui.stamp to bring it out.
    /// </summary>
    private static Rectangle Stamp()
    {
        var stamp = Area(RingOf(200, 7), RingOf(168, 3), Icon("check", 110, StampInk).At(Anchor.Centre))
            .Size(200, 200)
            .Named("Stamp")
            .At(Anchor.BottomRight, 60, 110)
            .Hidden();
        stamp.Angle = 14;
        return stamp;

        // A transparent fill with fully round corners leaves just the border, which makes a circle
        // of the given thickness.
        static Image RingOf(float size, float line) =>
            Picture(size, size, Color.Clear, Theme.Corners.Round)
                .At(Anchor.Centre)
                .But(ring => (ring.BorderWidth, ring.BorderColor) = (line, StampInk));
    }
}
