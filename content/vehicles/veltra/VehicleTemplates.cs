namespace Quarnby.Content;

/// <summary>All vehicles that can be driven, ready to be copied into a scene.</summary>
internal static class VehicleTemplates
{
    private static readonly VehicleSetup Car = new(1250, 150, 165) { CentreOfMass = 0.5f };
    private static readonly VehicleSetup Lorry = new(4600, 430, 115)
    {
        Gears = [5, 2.9f, 1.8f, 1.25f, 0.95f],
        CentreOfMass = 0.9f,
        FrontShare = 0.48f,
        SteerSpeed = 0.75f,
        Sag = 0.1f,
        TankLiters = 90,
        Thirst = 35,
    };
    private static readonly VehicleSetup Heavy = new(9000, 2100, 105)
    {
        IsDiesel = true,
        Gears = [6.2f, 3.9f, 2.5f, 1.65f, 1.2f, 0.9f],
        CentreOfMass = 1.05f,
        FrontShare = 0.42f,
        SteerAngle = 38,
        SteerSpeed = 0.7f,
        Sag = 0.1f,
        Travel = 0.24f,
        TankLiters = 300,
        Thirst = 60,
    };

    [Resource("vehicles/pickup")]
    private static Node Pickup() => PlayersVehicle.Make(PickupModel.Vehicle, new(1850, 230, 150));

    [Resource("vehicles/bus_02")]
    private static Node Flatbed() => PlayersVehicle.Make(FlatbedModel.Vehicle, Lorry);

    [Resource("vehicles/van_town")]
    private static Node TownVan() =>
        PlayersVehicle.Make(
            VanModel.Vehicle,
            new(1900, 240, 140)
            {
                CentreOfMass = 0.7f,
                TankLiters = 70,
                Thirst = 22,
            }
        );

    [Resource("vehicles/jeep")]
    private static Node Jeep() =>
        PlayersVehicle.Make(
            JeepModel.Vehicle,
            new(1600, 260, 130)
            {
                Gears = [4.2f, 2.5f, 1.6f, 1.1f, 0.85f],
                CentreOfMass = 0.62f,
                Travel = 0.3f,
                Sag = 0.14f,
                SteerAngle = 40,
            }
        );

    [Resource("vehicles/sport_pickup")]
    private static Node SportsPickup() =>
        PlayersVehicle.Make(
            SportsPickupModel.Vehicle,
            new(1450, 480, 235)
            {
                Gears = [4.6f, 2.8f, 1.9f, 1.35f, 1, 0.72f],
                CentreOfMass = 0.42f,
                FrontShare = 0.5f,
                SteerSpeed = 1.1f,
                Sag = 0.07f,
                Travel = 0.15f,
                Thirst = 45,
                HasNitrous = true,
            }
        );

    [Resource("vehicles/classic_pickup")]
    private static Node ClassicPickup() =>
        PlayersVehicle.Make(
            ClassicPickupModel.Vehicle,
            new(1950, 380, 175)
            {
                CentreOfMass = 0.6f,
                TankLiters = 80,
                Thirst = 34,
            }
        );

    [Resource("vehicles/truck_box")]
    private static Node BoxTruck() =>
        PlayersVehicle.Make(
            BoxTruckModel.Vehicle,
            Lorry with
            {
                Mass = 5600,
                Torque = 560,
                TopSpeed = 110,
                CentreOfMass = 1.05f,
                TankLiters = 120,
            }
        );

    [Resource("vehicles/truck_stake")]
    private static Node StakeTruck() =>
        PlayersVehicle.Make(
            StakeTruckModel.Vehicle,
            Heavy with
            {
                Mass = 9800,
                Torque = 2300,
                TopSpeed = 100,
                CentreOfMass = 1.1f,
                FrontShare = 0.38f,
            }
        );

    [Resource("vehicles/truck_city")]
    private static Node CityTruck() =>
        Beacons.AddTo(
            PlayersVehicle.Make(
                CityTruckModel.Vehicle,
                Heavy with
                {
                    Mass = 9400,
                    Torque = 2600,
                    TopSpeed = 115,
                    CentreOfMass = 0.95f,
                    FrontShare = 0.38f,
                    TankLiters = 350,
                }
            ),
            CityTruckModel.Beacon
        );

    [Resource("vehicles/tractor_farm")]
    private static Node FarmTractor() =>
        PlayersVehicle.Make(
            FarmTractorModel.Vehicle,
            new(3400, 620, 45)
            {
                IsDiesel = true,
                Gears = [6.5f, 4.2f, 2.8f, 1.9f, 1.3f],
                CentreOfMass = 0.75f,
                FrontShare = 0.4f,
                SteerAngle = 45,
                Sag = 0.05f,
                Travel = 0.1f,
                TankLiters = 110,
                Thirst = 18,
            }
        );

    [Resource("vehicles/truck_tank_small")]
    private static Node SmallTanker() =>
        WithTank(
            PlayersVehicle.Make(
                SmallTankerModel.Vehicle,
                Lorry with
                {
                    Mass = 6200,
                    Torque = 600,
                    TopSpeed = 105,
                    CentreOfMass = 1.1f,
                    TankLiters = 120,
                }
            ),
            15,
            SmallTankerModel.Inlet
        );

    [Resource("vehicles/truck_tank")]
    private static Node Tanker() =>
        WithTank(
            PlayersVehicle.Make(TankerModel.Vehicle, Heavy with { Mass = 12_000, Torque = 2400, CentreOfMass = 1.25f, FrontShare = 0.35f }),
            30,
            TankerModel.Inlet
        );

    [Resource("vehicles/truck_mack")]
    private static Node LongNoseTractor() => PlayersVehicle.Make(TractorModel.Vehicle, Heavy);

    [Resource("vehicles/truck_man")]
    private static Node FlatNoseTractor() => PlayersVehicle.Make(FlatNoseTractorModel.Vehicle, Heavy with { Mass = 7800 });

    [Resource("vehicles/car-hatchback")]
    private static Node Hatchback() => VehicleTemplate.Make(CityCarModel.Hatchback, Car with { Mass = 1050, Torque = 125 });

    [Resource("vehicles/car-saloon")]
    private static Node Saloon() => VehicleTemplate.Make(CityCarModel.Saloon, Car);

    [Resource("vehicles/car-estate")]
    private static Node Estate() => VehicleTemplate.Make(CityCarModel.Estate, Car with { Mass = 1350 });

    [Resource("vehicles/car-van")]
    private static Node Van() =>
        VehicleTemplate.Make(CityCarModel.Van, Car with { Mass = 1900, Torque = 210, TopSpeed = 145, CentreOfMass = 0.72f });

    [Resource("vehicles/car-bus")]
    private static Node SmallBus() =>
        VehicleTemplate.Make(CityCarModel.SmallBus, Car with { Mass = 3100, Torque = 300, TopSpeed = 120, CentreOfMass = 0.85f });

    private static Node WithTank(Node tanker, int units, Vector3 inlet)
    {
        tanker.Add<VehicleOilTank>(tank => (tank.capacityUnits, tank.inletPoint) = (units, new("Inlet", tanker) { LocalPosition = inlet }));
        return tanker;
    }
}
