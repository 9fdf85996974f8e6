/*
 * Checks what staff cost and bring in: paydays, debts, drivers' income and the bonuses of landmen,
 * financiers and sales managers. Bonuses are compared with a figure taken before the hire, and
 * some again after a restart and a dismissal, to show that they are neither lost nor applied
 * twice. The constructor builds an office with three seats.
 */
using Quarnby.Staging;
using static Quarnby.Tests.StaffSetup;

namespace Quarnby.Tests;

public sealed class StaffPayrollTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    public StaffPayrollTests() => BuildOffice(_stage);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Who_misses_two_paydays_in_a_row_leaves()
    {
        var (first, second, third) = (Hire("driver_01"), Hire("driver_02"), Hire("driver_03"));
        // 900 covers the first driver only, so the other two fall into debt.
        Wallet.SetMoney(900);
        Payday();
        _stage.Run(0.2);
        Assert.Equal((false, true, true), (first.salaryDebt, second.salaryDebt, third.salaryDebt));
        Assert.Single(NewsFeedManager.Instance!.Items, item => item.body.StartsWith(second.staffName + " "));

        _stage.Restart();
        // The debts outlast the restart. One pay of 800 clears the second driver's, with no
        // arrears on top; the third misses his second payday and leaves.
        Wallet.SetMoney(900 + 800);
        Payday();
        _stage.Run(0.2);
        Assert.Equal([first.staffId, second.staffId], Staff.AllStaff.Select(static staff => staff.staffId));
        Assert.DoesNotContain(Staff.AllStaff, static staff => staff.salaryDebt);
        Assert.Equal((0, 1), (Wallet.Money, Office.FreeSlots));
        Assert.Single(NewsFeedManager.Instance!.Items, item => item.title == Loc.Get("news_crisis_staff_quit_title", third.staffName));
    }

    [Fact]
    public void Only_a_driver_who_stood_ready_all_day_brings_income_and_it_comes_before_the_salaries()
    {
        var driver = HireReadyDriver("driver_01");
        // 400 is too little for the salary of 900 until the income of 500 is added.
        Wallet.SetMoney(900 - 500);
        Payday();
        Assert.Equal((0, false), (Wallet.Money, driver.salaryDebt));

        // One run within a day, and one overnight.
        Wallet.SetMoney(10_000);
        SendOut();
        Staff.CompleteDelivery(driver);
        Payday();
        SendOut();
        Payday();
        Staff.CompleteDelivery(driver);
        Payday();
        // None of the three paydays brings income: he had driven that day, was still away, or had
        // only just come back. So 3 × 900 goes out and nothing comes in.
        Assert.Equal(10_000 - (3 * 900), Wallet.Money);
        Assert.Equal(500, Staff.GetTotalPassiveIncomePerDay());

        void SendOut()
        {
            FillPad(_stage);
            Assert.True(Staff.TryStartDelivery(FirstRig, out _));
        }
    }

    [Theory]
    [InlineData("landman_01", "barrel time", 1 / 1.15f)]
    [InlineData("landman_02", "oil price", 1.10f)]
    [InlineData("financier_06", "oil price", 1.08f)]
    [InlineData("financier_05", "building level", 0.8f)]
    [InlineData("financier_02", "garage spot", 0.9f)]
    [InlineData("financier_04", "salary", 0.65f)]
    public void A_bonus_holds_from_the_hire_over_a_restart_until_the_dismissal(string id, string what, float factor)
    {
        var usual = Measure(what);
        Hire(id);
        // A ratio makes the usual value cancel out: financier_04 turns 1000 into 650, which gives
        // 0.65.
        Assert.Equal(factor, Measure(what) / usual, 0.005f);
        _stage.Restart();
        var boosted = Measure(what);
        Staff.FireStaff(Staff.AllStaff[0]);
        Assert.Equal(factor, boosted / Measure(what), 0.005f);
    }

    [Fact]
    public void A_financier_cuts_every_salary_but_his_own()
    {
        var (driver, financier) = (Hire("driver_01"), Hire("financier_04"));
        // For driver_01 that is 585 out of 900, plus the financier's salary uncut.
        Assert.Equal(Maths.Round(0.65f * driver.baseSalaryPerDay) + financier.baseSalaryPerDay, Staff.GetTotalDailySalaries());
    }

    [Fact]
    public void A_landman_s_two_rigs_count_once()
    {
        // Brings the ranking up to date first, so that a later update doesn't shift the rig limit
        // between the readings.
        LeaderboardManager.Instance!.ForceUpdate();
        var usual = OilRigLimitManager.Instance!.MaxRigCount;
        Hire("landman_03");
        Assert.Equal(usual + 2, OilRigLimitManager.Instance.MaxRigCount);
        _stage.Restart();
        // Still 2 more, not 4: loading the save must not add the bonus again.
        Assert.Equal(usual + 2, OilRigLimitManager.Instance!.MaxRigCount);
        Staff.FireStaff(Staff.Landman);
        Assert.Equal(usual, OilRigLimitManager.Instance.MaxRigCount);
    }

    [Theory]
    [InlineData(15_000, 52)]
    [InlineData(100_000, 58)]
    public void A_sales_manager_grows_with_the_premiums_of_the_deals_he_won(int premium, float chance)
    {
        Hire("sales_01");
        Staff.RegisterSalesDealResult(success: true, premium);
        Staff.RegisterSalesDealResult(success: false, premium);
        // One win in two deals gives 50 percent, whatever the premium.
        Assert.Equal((chance, 50), (Staff.GetSalesManagerChance(isGood: false), Staff.GetSalesManagerSuccessRatePercent()));
    }

    private static float Measure(string what)
    {
        GarageManager.Instance!.GetNextSlotInfo(out var spotPrice, out _, out _, out _, out _);
        // The oil price is taken relative to its base, and "salary" falls to the last arm.
        return what switch
        {
            "barrel time" => FirstRig.CurrentProductionInterval,
            "oil price" => (float)OilPriceManager.Instance!.GetCurrentPricePerUnit() / OilPriceManager.Instance.GetBasePricePerUnit(),
            "building level" => BuildingLevelManager.Instance!.GetBuildingUpgradeCost(BuildingType.Office),
            "garage spot" => spotPrice,
            _ => Staff.GetCandidateSalary(1000),
        };
    }
}
