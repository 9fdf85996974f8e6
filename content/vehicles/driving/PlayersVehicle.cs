namespace Quarnby.Content;

/// <summary>A vehicle with a door for the player, a seat and a steering wheel for their hands.</summary>
internal static class PlayersVehicle
{
    /// <summary>From the driver's soles to the cushion, to the top of a helmet, and from the seat to the wheel that the arms reach.</summary>
    private const float SeatHeight = 0.43f,
        SittingHeight = 1.5f,
        ArmLength = 0.48f;
    private const float DoorReach = 1.5f,
        DoorHeight = 2.5f;

    public static Node Make(VehicleModel model, VehicleSetup setup)
    {
        var vehicle = VehicleTemplate.Make(model, setup);
        var wheel = vehicle.Find("SteeringWheel")!.Add<SteeringWheelController>();
        var seat = new Node("DriversPlace", vehicle) { LocalPosition = SeatIn(model) };
        var car = vehicle.Add<CarEnterExit>(c =>
        {
            (c.seatPoint, c.exitPoint, c.steeringWheel) = (seat, vehicle.Find("ExitPoint"), wheel);
            c.hidePlayerInCar = false;
        });
        vehicle.Add<Veltra_CharacterController>(static c =>
        {
            c.driverReversingParameter = "Reversing";
            c.driverShiftingGearParameter = "Shifting";
            c.driverDangerParameter = "Danger";
        });
        vehicle.Add<VehicleRadio>(static radio => (radio.tracks, radio.volume, radio.minDistance) = (RadioStations.Tracks(), 1, 2));
        CabinDials.AddTo(vehicle, model, setup);
        PassengerSeats.AddTo(vehicle, seat.LocalPosition);
        AddDoors(vehicle, model, car);
        AddFuelFlap(vehicle, model);
        CompanyDecals.PutOnDoors(vehicle.Find("Shell")!, model);
        if (model.Coupling is { } coupling)
            Hitches.AddTo(vehicle, coupling);
        return vehicle;
    }

    /// <summary>Where the soles are: deeper under a low roof, and nearer to a wheel that is far away.</summary>
    private static Vector3 SeatIn(VehicleModel model) =>
        new(
            model.Seat.X,
            MathF.Min(model.Seat.Y - SeatHeight, model.Solids.Max(static s => s.Max.Y) - SittingHeight),
            MathF.Max(model.Seat.Z, model.SteeringWheelAt.Z - ArmLength)
        );

    /// <summary>All around, for nobody should have to look for the door.</summary>
    private static void AddDoors(Node vehicle, VehicleModel model, CarEnterExit car)
    {
        var side = model.Solids.Max(static s => s.Max.X) + DoorReach;
        var (rear, front) = (model.Solids.Min(static s => s.Min.Z) - DoorReach, model.Solids.Max(static s => s.Max.Z) + DoorReach);
        var zone = new Node("Doors", vehicle) { Layer = Layers.IgnoreRaycast };
        zone.Add<BoxCollider>(box =>
        {
            box.IsTrigger = true;
            box.Fit(new(new(-side, -0.5f, rear), new(side, DoorHeight, front)));
        });
        zone.Add<CarEnterZone>(z => z.car = car);
    }

    /// <summary>On the right side behind the cabin, away from where one loads.</summary>
    private static void AddFuelFlap(Node vehicle, VehicleModel model)
    {
        var behindSeat = model.Seat.Z - 1;
        var side = model
            .Solids.Where(s => s.Min.Z < behindSeat && s.Max.Z > behindSeat)
            .Select(static s => s.Max.X)
            .DefaultIfEmpty(1)
            .Max();
        var flap = new Node("FuelFlap", vehicle) { LocalPosition = new(side, 0.9f, behindSeat) };
        flap.AddSphereTrigger(0.5f);
        flap.Add<CanisterCarRefuel>();
    }
}
