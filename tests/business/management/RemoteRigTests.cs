/*
 * Checks what can be done to a rig from afar and which problems the attention list reports. Each
 * test starts from its own new game with an office built in it, and hires staff only where it
 * needs them, so the refusal without a landman can be seen too.
 */
using Quarnby.Staging;
using static Quarnby.Tests.StaffSetup;
using Kind = Quarnby.ManagementAttention.Kind;

namespace Quarnby.Tests;

public sealed class RemoteRigTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    public RemoteRigTests() => BuildOffice(_stage);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Without_a_landman_nothing_is_done_from_afar()
    {
        FirstRig.AddFuel(1);
        // The second call runs only because the first returns false, so one assertion covers both
        // refusals.
        Assert.False(RigRemoteActions.Start(FirstRig) || RigRemoteActions.RefuelToFull(FirstRig, 58));
        Assert.Equal(Loc.Get("mgmt_need_landman_short"), Toast);
    }

    /// <summary>
    /// Filling from 59.7 to 100 takes 40.3 units, which at 58 each is 2337.4, paid as 2338. With
    /// 1000 only 17 whole units can be bought, for 986, and 57 doesn't buy even one.
    /// </summary>
    [Theory]
    [InlineData(5000, 2338, 100)]
    [InlineData(1000, 986, 76.7f)]
    [InlineData(57, 0, 59.7f)]
    public void A_landman_buys_as_much_fuel_as_the_money_allows(int money, int paid, float fuel)
    {
        Hire("landman_01");
        FirstRig.maxFuel = 100;
        FirstRig.AddFuel(59.7f - FirstRig.CurrentFuel);
        Wallet.SetMoney(money);
        Assert.Equal(paid > 0, RigRemoteActions.RefuelToFull(FirstRig, 58));
        Assert.Equal(paid, money - Wallet.Money);
        Assert.Equal(fuel, FirstRig.CurrentFuel, 0.01f);
    }

    [Fact]
    public void Problems_are_listed_in_order_and_go_when_they_are_mended()
    {
        var driver = Hire("driver_01");
        driver.salaryDebt = true;
        FillPad(_stage);
        Warehouse.AddResource(ResourceType.Wood, Warehouse.FreeSpace);
        Assert.Equal([Kind.NoLandman, Kind.SalaryDebt, Kind.DriverNoVehicle, Kind.RigStopped, Kind.WarehouseFull], Problems());

        Hire("landman_01");
        Payday();
        Assert.True(Staff.AssignDriverToVehicle(driver, AddVehicle()) && RigRemoteActions.Start(FirstRig));
        Warehouse.TrySpendResource(ResourceType.Wood, 1);
        // The pad was full before, but a stopped rig was listed only as stopped; once it runs, the
        // full pad shows.
        Assert.Equal([Kind.RigPadFull], Problems());

        ContractManager.Instance!.AddOrders(2);
        Assert.True(RigRemoteActions.SendToWarehouse(FirstRig));
        Assert.Equal(Loc.Get("mgmt_rig_sent", 1, driver.staffName, "05:00"), Toast);
        Assert.Empty(Problems());
    }

    private static Kind[] Problems()
    {
        List<ManagementAttention.Item> items = [];
        ManagementAttention.Collect(items);
        return [.. items.Select(static item => item.Kind)];
    }
}
