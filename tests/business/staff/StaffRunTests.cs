/*
 * Follows drivers' runs from the rig to the warehouse, and the pairing of drivers with vehicles
 * that runs depend on. A run needs a hired driver with a vehicle, barrels on the pad and room in
 * the warehouse, so tests set these up before TryStartDelivery. Several compare the barrels at the
 * rig plus the stored oil before and after, to show that none are lost or doubled. Time away,
 * passed to Restart or Kill, lets a run end while the game is closed.
 */
using Quarnby.Staging;
using static Quarnby.Tests.StaffSetup;

namespace Quarnby.Tests;

public sealed class StaffRunTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    public StaffRunTests() => BuildOffice(_stage);

    private static VehicleConditionManager Conditions => VehicleConditionManager.Instance!;

    public void Dispose() => _stage.Dispose();

    /// <summary>Killed before the run is saved, the barrels lie at the rig again; after it, they are on their way.</summary>
    [Theory]
    [InlineData(0.1)]
    [InlineData(4)]
    public void A_driver_hired_in_the_garage_by_gamepad_brings_the_barrels_once_whenever_the_game_is_killed(double seconds)
    {
        AddVehicle();
        ContractManager.Instance!.AddOrders(10);
        FillPad(_stage);
        var barrels = FirstRig.BarrelsAround + StoredOil;
        var garage = Scenes.Find<GaragePanelUI>(evenInactive: true)!;
        garage.Open();
        _stage.Run(0.3);
        _stage.Tap("Vehicle_P2");
        _stage.Tap("AssignDriver");
        // Hire a driver; the first card; that driver.
        for (var i = 0; i < 3; i++)
        {
            _stage.Run(0.3);
            _stage.Press(Key.GamepadSouth);
        }
        Assert.True(Assert.Single(Staff.Drivers).IsDriverAssigned);
        garage.Close();
        // Fixes a state with the driver hired but no run begun; a kill after 0.1 seconds falls
        // back to it.
        SaveManager.Instance!.QuickSave();
        var orders = ContractManager.Instance!.Orders;

        Scenes.Find<OilRigPanelUI>(evenInactive: true)!.Open(FirstRig);
        _stage.Run(0.5);
        _stage.Tap("Send");
        Assert.True(Staff.Drivers[0].isOnDelivery);
        _stage.Run(seconds);
        // Six minutes outlast the run, so it is due by the time the game is back.
        _stage.Kill(away: TimeSpan.FromMinutes(6));
        _stage.Run(1.5);
        Assert.Equal(barrels, FirstRig.BarrelsAround + StoredOil);
        // After 4 seconds the start had been saved: the rig is empty and two orders are used.
        // After 0.1 it hadn't, so barrels and orders are as before.
        Assert.Equal(seconds > 3 ? (0, orders - 2) : (barrels, orders), (FirstRig.BarrelsAround, ContractManager.Instance!.Orders));

        // A second kill shows that the same delivery isn't brought in again from the save.
        _stage.Kill();
        _stage.Run(1.5);
        Assert.Equal((barrels, false), (FirstRig.BarrelsAround + StoredOil, Staff.Drivers[0].isOnDelivery));
    }

    [Fact]
    public void Runs_into_a_nearly_full_warehouse_take_only_what_will_fit()
    {
        HireReadyDriver("driver_01");
        var faster = HireReadyDriver("driver_11");
        FillPad(_stage);
        var barrels = FirstRig.BarrelsAround + StoredOil;
        // Leaves room for two, so only two barrels are loaded. Of the two ready drivers, the
        // quicker one is sent.
        Warehouse.AddResource(ResourceType.Wood, Warehouse.FreeSpace - 2);
        Assert.True(Staff.TryStartDelivery(FirstRig, out _));
        Assert.Equal((2, 200), (faster.deliveryBarrels, faster.deliveryEndUnixSec - faster.deliveryStartUnixSec));

        var orders = ContractManager.Instance!.Orders;
        // The two barrels on the road already claim the last room, so the other driver is refused
        // and no order is spent.
        Assert.False(Staff.TryStartDelivery(FirstRig, out var error));
        Assert.Equal((Loc.Get("staff_err_wh_full"), orders), (error, ContractManager.Instance!.Orders));
        // 240 seconds away cover the run of 200.
        _stage.Restart(away: TimeSpan.FromMinutes(4));
        _stage.Run(1.5);
        Assert.Equal((barrels, true), (FirstRig.BarrelsAround + StoredOil, Warehouse.IsFull));
    }

    [Fact]
    public void Better_roads_shorten_a_run()
    {
        var driver = HireReadyDriver("driver_01");
        FillPad(_stage);
        RoadManager.Instance!.DebugSetLevel(5);
        Assert.True(Staff.TryStartDelivery(FirstRig, out _));
        // Five percent a level makes 25 at level 5, so 300 seconds become 225.
        Assert.Equal(225, driver.DeliverySecondsLeft);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_dismissal_or_another_truck_brings_the_run_in_and_wears_the_one_that_drove(bool isFired)
    {
        var driver = HireReadyDriver("driver_01");
        // Kept now, since the driver loses or changes his vehicle below.
        var truck = driver.assignedVehicleId;
        FillPad(_stage);
        var barrels = FirstRig.BarrelsAround + StoredOil;
        Assert.True(Staff.TryStartDelivery(FirstRig, out _));
        if (isFired)
            Staff.FireStaff(driver);
        else
            Assert.True(Staff.AssignDriverToVehicle(driver, AddVehicle()));
        // The barrels are in the store at once, without waiting for the run's end.
        Assert.Equal(barrels, StoredOil);
        Assert.Null(Staff.GetDriverForVehicle(truck));
        Assert.True(Conditions.GetCondition(truck) < 1);
    }

    [Fact]
    public void The_reason_why_nobody_can_go_is_the_one_to_mend_first()
    {
        Assert.Equal(StaffManager.DeliveryDriverBlock.NoDrivers, Staff.GetDeliveryDriverBlock());
        var idle = Hire("driver_02");
        Assert.Equal((StaffManager.DeliveryDriverBlock.NoVehicle, true), (Staff.GetDeliveryDriverBlock(), Staff.DriverNeedsVehicle));
        HireReadyDriver("driver_01");
        FillPad(_stage);
        Assert.True(Staff.TryStartDelivery(FirstRig, out _));
        // One driver is idle without a vehicle, but with the other on the road AllBusy comes
        // before NoVehicle.
        Assert.Equal(StaffManager.DeliveryDriverBlock.AllBusy, Staff.GetDeliveryDriverBlock());
        Assert.True(Staff.AssignDriverToVehicle(idle, AddVehicle()));
        Conditions.SetCondition(idle.assignedVehicleId, 0.1f);
        // The first driver is still out, so a vehicle worn down to 0.1 in turn comes before
        // AllBusy.
        Assert.Equal(StaffManager.DeliveryDriverBlock.VehicleBroken, Staff.GetDeliveryDriverBlock());
    }

    [Fact]
    public void The_vehicle_picker_leaves_out_the_player_s_own_a_tanker_and_another_driver_s()
    {
        HireReadyDriver("driver_01");
        AddVehicle("truck_tank_small");
        // The worn van is the one vehicle left to choose: at 0.15 it is still listed, but with a
        // warning.
        var (driver, worn) = (Hire("driver_02"), AddVehicle("van_town"));
        Conditions.SetCondition(worn, 0.15f);
        var picker = VehiclePickerPopupUI.Instance!;
        picker.Open(driver, onAssigned: null, onDealerRequested: null);
        _stage.Run(0.3);
        Assert.True(Assert.Single(picker.rows).warningText.Node.IsActive);
        _stage.Press(Key.GamepadSouth);
        Assert.Equal((worn, false), (driver.assignedVehicleId, picker.IsOpen));

        var garage = GarageManager.Instance!;
        Assert.True(garage.TrySellVehicle(garage.GetVehicleById(worn), out _, out _));
        Assert.False(driver.IsDriverAssigned);
        picker.Open(driver, onAssigned: null, onDealerRequested: null);
        _stage.Run(0.3);
        Assert.True(_stage.Sees(Loc.Get("mgmt_vehicle_pick_empty")) && _stage.Sees(Loc.Get("mgmt_vehicle_pick_kept")));
    }

    [Fact]
    public void A_driver_who_leaves_unpaid_while_his_vehicle_is_chosen_gets_none()
    {
        var (driver, truck) = (Hire("driver_01"), AddVehicle());
        VehiclePickerPopupUI.Instance!.Open(driver, onAssigned: null, onDealerRequested: null);
        Wallet.SetMoney(0);
        Payday();
        Payday();
        Assert.False(VehiclePickerPopupUI.Instance.IsOpen);
        // The truck is free, so it is the departed driver that makes this fail.
        Assert.False(Staff.AssignDriverToVehicle(driver, truck));
    }

    /// <summary>An old save names only the vehicle's model.</summary>
    [Theory]
    [InlineData(true, false, "staff_notice_player_vehicle_switched")]
    [InlineData(true, true, "staff_notice_player_vehicle_switched")]
    [InlineData(false, false, "staff_notice_driver_unassigned_player_vehicle")]
    public void A_save_that_gave_away_the_player_s_vehicle_leaves_him_one(bool hasSpare, bool isOld, string notice)
    {
        if (hasSpare)
            AddVehicle();
        var vehicle = GarageManager.Instance!.GetActiveVehicleId()!;
        // Written straight to the field, to put the driver on the player's vehicle as such a save
        // would. The old form keeps only the part of the id before the separator.
        Hire("driver_01").assignedVehicleId = isOld ? vehicle.Split(VehicleIdentity.Separator)[0] : vehicle;
        _stage.Restart();
        _stage.RunUntil(() => Toast == Loc.Get(notice, "Misha Dobren"), within: 4);
        Assert.Null(Staff.GetDriverOfVehicle(GarageManager.Instance!.ActiveVehicle));
        // With a spare, player and driver both end up with a vehicle; without one, the driver
        // gives his up.
        Assert.Equal(hasSpare, Staff.Drivers[0].IsDriverAssigned);
    }
}
