using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>Short cuts to a company with an office, employees and trucks.</summary>
public static class StaffSetup
{
    public static StaffManager Staff => StaffManager.Instance!;
    public static OfficeManager Office => OfficeManager.Instance!;
    public static PlayerWallet Wallet => PlayerWallet.Instance!;
    public static ResourceWarehouse Warehouse => ResourceWarehouse.Instance!;
    public static OilRigController FirstRig => OilRigController.All[0];
    public static int StoredOil => Warehouse.GetAmount(ResourceType.Oil);
    public static string Toast => HudHintToastUI.Instance!.messageText!.Text;

    public static void BuildOffice(Stage stage, int boughtSeats = 0)
    {
        var construction = ConstructionManager.Instance!;
        var slot = construction.GetSlotById("slot_office")!;
        Wallet.SetMoney(5_000_000);
        if (!slot.IsBuilt)
        {
            foreach (var material in (ResourceType[])[ResourceType.Wood, ResourceType.Stone, ResourceType.Metal])
                Warehouse.AddResource(material, Math.Max(0, 30 - Warehouse.GetAmount(material)));
            Assert.True(construction.StartConstruction(slot, construction.GetBuildingData(BuildingType.Office)));
            slot.ForceComplete();
        }
        while (Office.PurchasedSlots < boughtSeats)
            Assert.True(Office.TryPurchaseWorkplace());
        stage.Run(0.1);
    }

    public static StaffCandidate Candidate(string id) =>
        Enum.GetValues<StaffType>().SelectMany(Staff.GetAvailableCandidates).Single(candidate => candidate.candidateId == id);

    public static StaffData Hire(string id)
    {
        Assert.True(Staff.TryHire(Candidate(id)));
        return Staff.AllStaff[^1];
    }

    /// <summary>Parks one more vehicle and returns its id.</summary>
    public static string AddVehicle(string model = "bus_02")
    {
        var garage = GarageManager.Instance!;
        garage.LoadSlotsFromSave(garage.TotalSpots);
        return VehicleIdentity.IdOf(garage.SpawnIAPVehicleToGarage(garage.FindVehicleData(model)))!;
    }

    /// <summary>With a truck, and orders for some runs.</summary>
    public static StaffData HireReadyDriver(string id)
    {
        var driver = Hire(id);
        Assert.True(Staff.AssignDriverToVehicle(driver, AddVehicle()));
        ContractManager.Instance!.AddOrders(10);
        return driver;
    }

    /// <summary>Pumps until the pad is full, and stops the rig.</summary>
    public static void FillPad(Stage stage)
    {
        FirstRig.AddFuel(FirstRig.MaxFuel);
        Assert.True(FirstRig.TryStartProduction());
        var usual = FirstRig.speedSecondsPerBarrel;
        FirstRig.speedSecondsPerBarrel = [0.2f];
        stage.RunUntil(static () => FirstRig.IsStorageFull, within: 120);
        FirstRig.speedSecondsPerBarrel = usual;
        FirstRig.StopProduction();
    }

    public static void Payday() => GameTimeManager.Instance!.SkipHours(24, notifyDays: true);
}
