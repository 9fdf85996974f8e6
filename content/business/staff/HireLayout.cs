/*
 * Builds the hiring window, the staff counter among the HUD buttons and the card for one
 * candidate. Nothing here fills in candidates: the methods lay out empty labels and buttons and
 * hand them to the UI components, which own them from then on. Panel makes its pool of slots from
 * a single Card and puts the pool's template into the grid.
 */
using static Quarnby.Content.Elements;
using static Quarnby.Content.StaffPaper;
using static Quarnby.Content.VehiclePaper;

namespace Quarnby.Content;

internal static class HireLayout
{
    /// <summary>
    /// The card height also sets the window's low height, so a change to it moves both.
    /// </summary>
    private const float CardWidth = 380,
        CardHeight = 404,
        PortraitHeight = 140;

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Panel()
    {
        // Set first because the grid below reads cardsInRow. The low height comes to 404 + 148 =
        // 552, against 968 for the full one.
        var ui = new Node("HireStaffPanel").Add<HireStaffPanelUI>();
        (ui.cardsInRow, ui.lowHeight, ui.fullHeight) = (4, CardHeight + 148, 968);
        // The pool must exist before the list, which takes its template from it.
        ui.slots = new(Card());
        ui.candidatesContainer = List(Grid(ui.cardsInRow, CardWidth, CardHeight, 16, ui.slots.Template));
        ui.noCandidatesText = Text("", 26, Theme.Ink);
        ui.noCandidatesActionButton = PaperButton("BuySeat", "plus", out ui.noCandidatesActionText, ButtonStyle.Go, 72);
        var empty = EmptyState("office", ui.noCandidatesText, ui.noCandidatesActionButton);
        ui.noCandidatesRoot = empty.Node;
        ui.subtitleText = Text("", 22, Theme.Text2OverWorld);
        var seats = Row(0, ui.subtitleText).Padded(new(12, 0));
        var window = Window("people_team", "mgmt_hire_driver", Page(ui.candidatesContainer, empty), header: [seats, MoneyOwned()]);
        return ui.Around(window);
    }

    /// <summary>
    /// The parts are made as locals first, since the component can only be given the button once it
    /// is built around them.
    /// </summary>
    [JoinsButtonRow(60)]
    private static Button SeatCounter()
    {
        var (icon, count) = (Icon("people_team", 28), Amount("", 20));
        var button = Pressable(Row(8, icon, count).Padded(new(14, 0)).Height(56).Named("StaffSeats"), ButtonStyle.Glass);
        return button
            .With((StaffHudWidget ui) => (ui.widgetButton, ui.staffIcon, ui.staffCountText) = (button, icon, count))
            .With(static (HudNewcomer part) => part.id = FtueNeedHints.HintHudStaff);
    }

    /// <summary>
    /// Serves as the template, so its texts stay empty and both colour pairs are stored for the
    /// component to choose from.
    /// </summary>
    private static StaffCandidateSlotUI Card()
    {
        var card = new Node("Candidate").Add<StaffCandidateSlotUI>();
        card.group = card.Add<AlphaGroup>();
        (card.affordableColor, card.unaffordableColor) = (Theme.Go, Theme.Idle);
        (card.affordableLabelColor, card.unaffordableLabelColor) = (Theme.Ink, Theme.InkBad);
        card.nameText = Text("", 26, Theme.Ink, FontWeight.Bold);
        card.descriptionText = Text("", 17, Theme.Ink2).Wrapping(2);
        card.bonusText = Text("", 19, Theme.InkGood, FontWeight.SemiBold).Wrapping(2);
        card.extraText = Text("", 19, Theme.InkGood, FontWeight.SemiBold);
        card.salaryText = Text("", 19, Theme.Ink);
        card.hireButton = PaperButton("Hire", null, out card.hireButtonText, ButtonStyle.Go, 56);
        card.lockText = Text("", 18, Theme.Ink).Wrapping(2);
        // As high as the hire button, 56, so that one can take the other's place without shifting
        // the facts above.
        var gate = Row(10, Icon("lock", 28, Theme.Ink), card.lockText.Grow()).Padded(new(12, 0)).Height(56).Named("Locked");
        // Starts hidden, so a fresh card shows the hire button alone.
        card.lockButton = Pressable(gate, ButtonStyle.Neutral).Hidden();
        var facts = Column(2, card.nameText, card.descriptionText, Space(), card.bonusText, card.extraText, card.salaryText);
        var lower = Column(10, facts.Grow(), card.hireButton, gate).Padded(new(18, 8, 18, 14));
        // The picture is 132 high in a band of 140 and stands on its lower edge, which leaves 8 of
        // the ground above the head.
        var photo = Portrait(PortraitHeight - 8, out card.portrait).Height(PortraitHeight);
        card.Node.Rect.Holding(Paper(Column(0, photo, lower.Grow()).Fill()).Fill());
        return card;
    }
}
