/*
 * Offers each vehicle as a named resource, made from a model and a setup of its driving values.
 * The player's vehicles go through PlayersVehicle.Make and the city cars through
 * VehicleTemplate.Make. Car and Heavy are shared setups: a with expression copies one and replaces
 * only the values it names, so a change to either reaches the vehicles that do not set that value
 * themselves.
 */
namespace Quarnby.Content;

/// <summary>All vehicles that can be driven, ready to be copied into a scene.</summary>
internal static class VehicleTemplates
{
    /// <summary>
    /// The leading numbers are mass, torque and top speed.
    /// </summary>
    private static readonly VehicleSetup Car = new(1250, 150, 165) { CentreOfMass = 0.5f };
    private static readonly VehicleSetup Heavy = new(9000, 2100, 105)
    {
        IsDiesel = true, Gears = [6.2f, 3.9f, 2.5f, 1.65f, 1.2f, 0.9f], CentreOfMass = 1.05f, FrontShare = 0.42f,
        SteerAngle = 38, SteerSpeed = 0.7f, Sag = 0.1f, Travel = 0.24f, TankLiters = 300, Thirst = 60,
    };

    [Resource("vehicles/pickup")]
    private static Node Pickup() => PlayersVehicle.Make(PickupModel.Vehicle, new(1850, 230, 150));

    /// <summary>
    /// The resource name speaks of a bus, but the model is the flatbed. Whoever loads it uses the
    /// name, so keep it.
    /// </summary>
    [Resource("vehicles/bus_02")]
    private static Node Flatbed() => PlayersVehicle.Make(FlatbedModel.Vehicle, new(4600, 430, 115)
    {
        Gears = [5, 2.9f, 1.8f, 1.25f, 0.95f], CentreOfMass = 0.9f, FrontShare = 0.48f, SteerSpeed = 0.75f, Sag = 0.1f, TankLiters = 90, Thirst = 35,
    });

    [Resource("vehicles/truck_tank")]
    private static Node Tanker()
    {
        // Heavier than the other two that build on Heavy, with a higher centre of mass, but it
        // keeps their top speed of 105.
        var tanker = PlayersVehicle.Make(TankerModel.Vehicle, Heavy with { Mass = 12_000, Torque = 2400, CentreOfMass = 1.25f, FrontShare = 0.35f });
        // The inlet is a child of the tanker, so it moves along with it.
        tanker.Add<VehicleOilTank>(tank => tank.inletPoint = new("Inlet", tanker) { LocalPosition = TankerModel.Inlet });
        return tanker;
    }

    [Resource("vehicles/truck_mack")]
    private static Node LongNoseTractor() => PlayersVehicle.Make(TractorModel.Vehicle, Heavy);

    [Resource("vehicles/truck_man")]
    private static Node FlatNoseTractor() => PlayersVehicle.Make(FlatNoseTractorModel.Vehicle, Heavy with { Mass = 7800 });

    [Resource("vehicles/car-hatchback")]
    private static Node Hatchback() => VehicleTemplate.Make(CityCarModel.Hatchback, Car with { Mass = 1050, Torque = 125 });

    /// <summary>
    /// Takes Car unchanged, so an edit there shows here in full.
    /// </summary>
    [Resource("vehicles/car-saloon")]
    private static Node Saloon() => VehicleTemplate.Make(CityCarModel.Saloon, Car);

    [Resource("vehicles/car-estate")]
    private static Node Estate() => VehicleTemplate.Make(CityCarModel.Estate, Car with { Mass = 1350 });

    [Resource("vehicles/car-van")]
    private static Node Van() => VehicleTemplate.Make(CityCarModel.Van, Car with { Mass = 1900, Torque = 210, TopSpeed = 145, CentreOfMass = 0.72f });

    [Resource("vehicles/car-bus")]
    private static Node SmallBus() => VehicleTemplate.Make(CityCarModel.SmallBus, Car with { Mass = 3100, Torque = 300, TopSpeed = 120, CentreOfMass = 0.85f });
}
