/*
 * Registers the company, puts up buildings and hires staff, each time securing the money through
 * Afford before the step that needs it. Build starts a site through BeginBuilding and waits until
 * it stands, while a caller of BeginBuilding alone gets the lot back at once. Drivers need a
 * vehicle before they can be sent, so SendDriver and HireAnotherDriver both go through Hire and
 * GiveVehicle. SpareVehicle decides which vehicle that may be.
 */
namespace Quarnby.Bench;

// The notary, the building lots and the staff.
internal partial class CareerPlayer
{
    protected static ConstructionManager Construction => ConstructionManager.Instance!;
    protected static StaffManager Staff => StaffManager.Instance!;

    private static BuildingSlot LotOf(BuildingType type) => Construction.RegisteredSlots.First(lot => lot.AllowedBuildingType == type);

    protected void Register()
    {
        Afford(CompanyManager.Instance!.RegistrationCost);
        var counter = Scenes.Find<CompanyRegistrationTrigger>()!;
        DriveUpTo(counter.Node);
        counter.OnOfferClicked();
        stage.Run(0.6);
        stage.Type("Steppe Oil");
        Tap("Sign");
        WaitFor(static () => !CompanyRegistrationPanelUI.Instance!.IsOpen, 15, "the notary has stamped the form");
    }

    private void Build(BuildingType type)
    {
        if (Construction.HasBuilding(type))
            return;
        var lot = BeginBuilding(type);
        // The minutes left become real seconds, and one game hour is added as a margin: with 90
        // minutes left, 150 are skipped. The short wait below then only confirms that the lot is
        // built.
        Skip((lot.RemainingMinutes * GameTimeManager.REAL_SECONDS_PER_MINUTE) + GameTimeManager.REAL_SECONDS_PER_HOUR);
        WaitFor(() => lot.IsBuilt, 5, $"the {type} stands");
    }

    protected BuildingSlot BeginBuilding(BuildingType type)
    {
        Afford(Construction.GetBuildingData(type)!.GetAdjustedMoneyCost());
        var building = Construction.GetBuildingData(type)!;
        // The materials are in stock before he drives to the lot, as StartConstruction is tried
        // just once.
        foreach (var (material, units) in building.GetResourceRequirements())
            Stock(material, units);
        var lot = LotOf(type);
        DriveUpTo(lot.Node, 5);
        Must(Construction.StartConstruction(lot, building), $"build the {type}");
        return lot;
    }

    protected void Hire(StaffType role)
    {
        if (OfficeManager.Instance is { CanHireMore: false } office)
            Must(office.TryPurchaseWorkplace(), "buy a workplace");
        Afford(Staff.GetAdjustedHireCost(Cheapest().hireCost));
        Must(Staff.TryHire(Cheapest()), $"hire a {role}");
        Skip(WindowSeconds);

        // Looks through the candidates anew at each call, so the one hired is the cheapest after
        // Afford has returned.
        StaffCandidate Cheapest() => Staff.GetAvailableCandidates(role).MinBy(static one => one.hireCost)!;
    }

    private void SendDriver()
    {
        // The order matters: a vehicle can only be given to a driver who is there, and the
        // delivery is for a driver who has one.
        if (Staff.Drivers.Count < 1)
            Hire(StaffType.Driver);
        if (SpareVehicle() is null)
            BuyModel(FirstTruck);
        GiveVehicle(Staff.Drivers[0]);
        Must(Staff.TryStartDelivery(WaitForBarrels(), out var refusal), "send the driver", refusal);
        LetPass(Staff.GetDeliveryDurationFor(Staff.Drivers[0]));
    }

    protected static void GiveVehicle(StaffData driver) =>
        Must(Staff.AssignDriverToVehicle(driver, VehicleIdentity.IdOf(SpareVehicle())), "give the driver a vehicle");

    /// <summary>
    /// Leaves out the truck he drives himself, vehicles that have a driver and those without room
    /// for cargo. Null means that none is left, so callers check or buy before GiveVehicle.
    /// </summary>
    protected static Node? SpareVehicle() =>
        Garage
            .GetAllVehicles()
            .Find(static vehicle =>
                vehicle != Truck && Staff.GetDriverOfVehicle(vehicle) is null && vehicle.GetInChildren<VehicleCargo>() is { Capacity: > 0 }
            );

    /// <summary>The one with whom the company may have more rigs.</summary>
    private static StaffCandidate? BetterLandman() =>
        Staff is { Landman.landmanBonusType: not LandmanBonusType.ExtraRigSlots }
            ? Staff.LandmanCandidates.FirstOrDefault(static one =>
                one.bonusType == LandmanBonusType.ExtraRigSlots && CanSpare(2 * Staff.GetAdjustedHireCost(one.hireCost))
            )
            : null;

    private void ReplaceLandman()
    {
        // Chosen before the old one is fired, because BetterLandman gives null when there is no
        // landman to compare with.
        var better = BetterLandman();
        Staff.FireStaff(Staff.Landman);
        Must(Staff.TryHire(better), "hire a better landman");
        Skip(WindowSeconds);
    }

    private static bool CanHaveAnotherDriver() =>
        Staff.Drivers is { Count: > 0 } drivers
        && drivers.All(static driver => driver.IsDriverAssigned)
        && OfficeManager.Instance!.CanHireMore
        && SpareVehicle() is not null
        && CanSpare(2 * Staff.GetAvailableCandidates(StaffType.Driver).Min(static one => one.hireCost));

    private void HireAnotherDriver()
    {
        Hire(StaffType.Driver);
        // Takes the last in the list for the one just hired, so it relies on new drivers being
        // added at the end.
        GiveVehicle(Staff.Drivers[^1]);
        diary.Reward();
    }
}
