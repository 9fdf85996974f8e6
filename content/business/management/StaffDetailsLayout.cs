/*
 * Builds the window about one employee. Panel makes the ManagementStaffDetailsUI, and Facts,
 * Actions and Confirmation each build one block of the page and store its controls on that
 * component. The blocks are stacked with a flexible space after the facts, which keeps the buttons
 * at the bottom.
 */
using static Quarnby.Content.Elements;
using static Quarnby.Content.ManagementPaper;

namespace Quarnby.Content;

internal static class StaffDetailsLayout
{
    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Panel()
    {
        var ui = new Node("StaffDetails").Add<ManagementStaffDetailsUI>();
        (ui.readyColor, ui.busyColor, ui.idleColor) = (Theme.InkGood, InkBusy, Theme.InkWarning);
        // Actions and Confirmation are both on the page from the start, and neither is hidden
        // here. Their nodes go to actionsRoot and fireConfirmRoot, so the component can decide
        // which one is seen.
        var page = Column(12, Facts(ui), Space(), Actions(ui), Confirmation(ui)).Padded(24).On(Theme.Page);
        var window = Window("person", "staff_employee", page, 760, 560);
        // The window needs a title key to be built, but the title is then written by the rules, so
        // its translation must be off or it could overwrite the text.
        Untranslated(window.title);
        return ui.Around(window);
    }

    private static Row Facts(ManagementStaffDetailsUI ui)
    {
        ui.defaultPortrait = Icons.Get("person");
        (ui.roleText, ui.salaryText) = (Name(26), Text("", 20, Theme.Ink));
        ui.bonusText = Text("", 20, Theme.InkGood).Wrapping(2);
        ui.statusText = Status(20);
        // The debt warning has fixed, translated words, so the component gets its node to show or
        // hide and not a label to write.
        var debt = Words("mgmt_details_debt", 18, Theme.InkBad, FontWeight.SemiBold).Wrapping(3);
        ui.debtRoot = debt.Node;
        var facts = Column(6, ui.roleText, ui.bonusText, ui.salaryText, ui.statusText, debt);
        return Row(24, Portrait(224, out ui.portraitImage), facts.Width(0).Grow()).Padded(16).OnPaper();
    }

    /// <summary>
    /// The buttons grow from their natural width, so a longer label keeps a larger share of the
    /// row.
    /// </summary>
    private static Row Actions(ManagementStaffDetailsUI ui)
    {
        ui.assignVehicleButton = Action("GiveVehicle", "mgmt_assign_vehicle", "truck", height: 72);
        ui.unassignVehicleButton = Action("TakeVehicle", "mgmt_unassign_vehicle", "truck", height: 72).Quiet();
        ui.fireButton = Button(ButtonStyle.Danger, "mgmt_fire").Named("Fire");
        var row = Row(16, ui.assignVehicleButton.Grow(), ui.unassignVehicleButton.Grow(), ui.fireButton.Grow());
        ui.actionsRoot = row.Node;
        return row;
    }

    /// <summary>
    /// Firing takes two buttons: fireButton in Actions, and this separate one, named ConfirmFire,
    /// which carries the same words. Both are styled as dangerous, while the way back is quiet.
    /// </summary>
    private static Column Confirmation(ManagementStaffDetailsUI ui)
    {
        ui.fireConfirmText = Status(20).Wrapping(2).Centred();
        ui.fireConfirmNoButton = Action("Keep", "mgmt_cancel", null, height: 72).Quiet();
        ui.fireConfirmYesButton = Button(ButtonStyle.Danger, "mgmt_fire").Named("ConfirmFire");
        var question = Column(10, ui.fireConfirmText, Row(16, ui.fireConfirmNoButton.Grow(), ui.fireConfirmYesButton.Grow()));
        ui.fireConfirmRoot = question.Node;
        return question;
    }
}
