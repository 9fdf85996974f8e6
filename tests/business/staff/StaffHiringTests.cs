/*
 * Covers who can be hired, at what cost and at which desk, in a fresh game for each test.
 * BuildOffice gives three seats unless more are bought, and several tests count on that number.
 * Hires go straight through the staff manager or through the hire panel, and the outcome is read
 * from the wallet, the desks and the toast.
 */
using Quarnby.Staging;
using static Quarnby.Tests.StaffSetup;

namespace Quarnby.Tests;

public sealed class StaffHiringTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static OfficeInterior Interior => Scenes.Find<OfficeInterior>()!;
    private static HireStaffPanelUI Panel => HireStaffPanelUI.Instance!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_hire_needs_a_seat_and_a_role_that_is_free()
    {
        Wallet.SetMoney(1_000_000);
        Assert.False(Staff.CanHireAnyDriver());
        BuildOffice(_stage);
        var landman = Hire("landman_01");
        // A seat is still free here, so the refusal comes from the landman's role being taken.
        // Below, two drivers fill the three seats, and the third driver fails for want of one.
        Assert.False(Staff.TryHire(Candidate("landman_02")));
        Hire("driver_01");
        Hire("driver_02");
        Assert.False(Staff.TryHire(Candidate("driver_03")));
        Assert.True(_stage.Sees("3/3"));

        Staff.FireStaff(landman);
        // The same candidate hired again gets a new staffId: it names the hire, while candidateId
        // names the person.
        Assert.NotEqual(landman.staffId, Hire("landman_01").staffId);
    }

    [Fact]
    public void A_businessman_pays_15_percent_less_for_a_hire()
    {
        BuildOffice(_stage);
        Assert.True(CharacterBonusManager.Instance!.SetCharacterById("businessman"));
        // Both are read before the hire, since the wallet changes with it. An asking price of
        // 10,000 would take 8,500.
        var (money, asked) = (Wallet.Money, Candidate("landman_01").hireCost);
        Hire("landman_01");
        Assert.Equal(asked * 85 / 100, money - Wallet.Money);
    }

    [Fact]
    public void Each_level_of_the_office_seats_exactly_one_more()
    {
        BuildOffice(_stage);
        Warehouse.AddResource(ResourceType.Wood, 20);
        Warehouse.AddResource(ResourceType.Stone, 20);
        Assert.True(BuildingLevelManager.Instance!.TryUpgradeBuilding(BuildingType.Office, out var error), error);
        // Count hires as it goes: TryHireDriver runs for each candidate and returns false once the
        // seats are gone. Three seats plus one for the new level make 4.
        Assert.Equal(4, Staff.DriverCandidates.Count(Staff.TryHireDriver));
        Assert.Equal(4, Interior.Workplaces.Count(static desk => desk.IsOccupied));
    }

    [Fact]
    public void Everyone_is_back_at_the_same_desk_after_a_restart()
    {
        // Nine bought seats on top of three make 12, after which no more are sold.
        BuildOffice(_stage, boughtSeats: 9);
        Assert.False(Office.TryPurchaseWorkplace());
        Hire("driver_01");
        Hire("financier_01");
        var before = Seating();
        // Desks are listed in their own order, so the financier comes first although he was hired
        // second.
        Assert.Equal(["financier_01", "driver_01", null], before[..3]);

        _stage.Restart();
        _stage.Run(0.1);
        Assert.Equal(before, Seating());
        Assert.Equal((2, 12), (Office.UsedSlots, Office.TotalSlots));
        Assert.NotNull(Interior.Node.FindDeep("Worker_Lida Fenwar"));

        static string?[] Seating() => [.. Interior.Workplaces.Select(static desk => desk.AssignedStaff?.candidateId)];
    }

    [Fact]
    public void The_player_walks_into_the_office()
    {
        BuildOffice(_stage);
        var (room, player) = (Interior.Node, PlayerInteraction.Local!.Node);
        player.Position = room.ToWorld(new(0, 0.2f, 10));
        _stage.Run(0.3);
        _stage.WalkTo(room.Position.X, room.Position.Z);
        Assert.InRange(Vector3.Distance(player.Position, room.Position), 0, 1.5f);
    }

    [Fact]
    public void A_full_office_sells_a_seat_and_a_card_names_the_money_that_is_lacking()
    {
        BuildOffice(_stage);
        Assert.Equal(3, Staff.DriverCandidates.Count(Staff.TryHireDriver));
        var price = Staff.GetAdjustedHireCost(Candidate("landman_01").hireCost);
        // One short of a seat and a hire together: the seat can be paid for, then price - 1 is
        // left and the hire fails. Adding 1 below makes it succeed and leaves 0.
        Wallet.SetMoney(Office.WorkplaceCost + price - 1);
        var wasClosedFirst = false;
        // Records whether the panel had already closed when the callback ran.
        Panel.OpenForLandman(() => wasClosedFirst = !Panel.IsOpen);
        _stage.Run(0.3);
        _stage.Tap("BuySeat");
        _stage.Press(Key.Enter);
        Assert.False(Staff.HasLandman);
        Assert.Equal(Loc.Get("mgmt_hire_no_money", $"{price:N0}"), Toast);

        Wallet.AddMoney(1);
        Assert.Equal(Panel.slots[0].affordableColor, Panel.slots[0].HireButton.BaseColor);
        _stage.Tap(Panel.slots[0].hireButtonText!.Text);
        Assert.Equal((true, true, 0), (Staff.HasLandman, wasClosedFirst, Wallet.Money));
    }

    [Fact]
    public void A_driver_behind_a_closed_gate_is_shown_but_not_for_hire()
    {
        BuildOffice(_stage);
        Panel.OpenForDriver();
        var card = Panel.slots[^1];
        Assert.False(card.HireButton.IsUsable);
        card.lockButton!.Click();
        Assert.Equal((0, SystemUnlockManager.GetLockReason(SystemUnlockManager.CityStaff)), (Staff.Drivers.Count, Toast));

        SystemUnlockManager.Instance!.DebugUnlock(SystemUnlockManager.CityStaff);
        Hire("driver_city");
    }

    [Fact]
    public void Who_asks_for_less_by_now_costs_no_more_in_an_older_game()
    {
        var financier = Staff.FinancierCandidates[0];
        Staff.LoadFromSave(
            new()
            {
                allStaff =
                [
                    new()
                    {
                        // The candidate now asks for less than the saved 1000, and the lower
                        // salary applies.
                        staffType = StaffType.Financier,
                        candidateId = financier.candidateId,
                        baseSalaryPerDay = 1000,
                    },
                ],
            }
        );
        Assert.Equal(financier.salaryPerDay, Staff.GetActualSalary(Staff.Financier!));
    }

    [Fact]
    public void Candidates_are_told_apart_and_no_parked_driver_makes_money()
    {
        var all = Enum.GetValues<StaffType>().SelectMany(Staff.GetAvailableCandidates).ToList();
        Assert.Distinct(all.Select(static candidate => candidate.candidateId));
        Assert.All(all, static candidate => Assert.True(Loc.Has(candidate.description) && Loc.Has(candidate.bonusDescription)));
        // The largest cut is the strictest case, as it makes drivers cheapest. At 35 percent a
        // driver on 900 a day costs 585, so an income of 500 stays below that.
        var cut = Staff
            .FinancierCandidates.Where(static f => f.bonusType == FinancierBonusType.SalaryDiscount)
            .Max(static f => f.bonusValue);
        Assert.All(Staff.DriverCandidates, driver => Assert.True(driver.passiveIncomePerDay < driver.salaryPerDay * (1 - (cut / 100))));
    }
}
