/*
 * Tries the hire panel and the staff row in their list form, put together here from bare widgets.
 * ListPanel replaces the stage's own hire panel with one that has selectable lines and a details
 * pane, and Wire fills the fields left empty. The constructor builds the office, so seats are free
 * before a test hires.
 */
using Quarnby.Content;
using Quarnby.Staging;
using static Quarnby.Content.Elements;
using static Quarnby.Tests.StaffSetup;

namespace Quarnby.Tests;

/// <summary>The forms in lines, which the game's layouts don't use.</summary>
public sealed class StaffListsTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    public StaffListsTests() => BuildOffice(_stage);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void In_a_list_a_line_selects_and_one_button_hires_or_says_why_not()
    {
        var panel = ListPanel();
        var details = panel.selectedInfoRoot!;
        Wallet.SetMoney(20_000);
        panel.OpenForDriver();
        Assert.Equal(Loc.Get("staff_hire_for", $"{15_000:N0}"), details.hireButtonText.Text);

        panel.slots[^1].slotButton!.Click();
        Assert.Equal((panel.slots[^1].LockReason, false), (details.hireButtonText.Text, details.hireButton.IsInteractable));
        // The second driver costs 22,000, so 20,000 isn't enough; the 2,000 added below makes it
        // exact and leaves 0.
        panel.slots[1].slotButton!.Click();
        Assert.Equal(Loc.Get("staff_not_enough_money"), details.hireButtonText.Text);

        Wallet.AddMoney(2_000);
        Assert.Empty(Staff.Drivers);
        details.hireButton.Click();
        Assert.Equal(("driver_02", 0, false), (Assert.Single(Staff.Drivers).candidateId, Wallet.Money, panel.IsOpen));
    }

    [Fact]
    public void An_employee_s_line_shows_the_financier_s_cut_and_fires_at_once()
    {
        Hire("financier_01");
        var row = new Node("Employee").Add<ManagementStaffRowUI>();
        Wire(row);
        row.Node.SetParent(HireStaffPanelUI.Instance!.Node.Parent, keepPlace: false);
        row.Setup(Hire("driver_01"));
        // The financier's 20 percent cut turns 900 into 720; he is hired before the row is set up.
        Assert.Equal(Loc.Get("staff_salary_discounted", 900, 720), row.salaryText.Text);
        row.fireButton.Click();
        Assert.Empty(Staff.Drivers);
    }

    private HireStaffPanelUI ListPanel()
    {
        var canvas = HireStaffPanelUI.Instance!.Node.Parent;
        HireStaffPanelUI.Instance.Node.Destroy();
        // Lets the destroyed panel go before a new one takes its place.
        _stage.RunFrames(1);

        var line = Wire(new Node("Line").Add<StaffCandidateSlotUI>());
        // The line's own node carries the button, so the line itself is what gets clicked.
        line.slotButton = line.Add<Button>();
        var ui = new Node("HireList").Add<HireStaffPanelUI>();
        ui.slots = new(line);
        ui.candidatesContainer = Scrolling(Column(4, line));
        ui.selectedInfoRoot = Wire(new Node("Details").Add<SelectedCandidateUI>());
        ui.noCandidatesRoot = new("Empty", ui.Node);
        ui.Around(Window("people_team", "mgmt_hire_driver", Row(8, ui.candidatesContainer, ui.selectedInfoRoot)));
        // Wire comes last so that it fills only what wasn't set above.
        Wire(ui).Node.SetParent(canvas, keepPlace: false);
        _stage.RunFrames(1);
        return ui;
    }

    /// <summary>Gives a widget a bare child for each that it still lacks.</summary>
    private static T Wire<T>(T widget)
        where T : Widget
    {
        // The names are copied to a list first, because the loop sets the very fields that the
        // search looks at.
        foreach (var name in Wiring.MissingIn(widget).ToList())
        {
            // GetField finds public fields only; for another name it gives null, and the next use
            // throws.
            var field = typeof(T).GetField(name)!;
            var child = new Node(name, widget.Node);
            field.SetValue(
                widget,
                field.FieldType.Name switch
                {
                    nameof(Label) => child.Add<Label>(),
                    nameof(Button) => child.Add<Button>(),
                    nameof(Image) => child.Add<Image>(),
                    _ => (object)child.Add<AlphaGroup>(),
                }
            );
        }
        return widget;
    }
}
