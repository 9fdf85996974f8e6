using Quarnby.Staging;

namespace Quarnby.Bench;

// His vehicles, and the ways on which the card may change its mind.
internal sealed partial class Follower
{
    private const double MetresASecond = 40;

    /// <summary>Between two looks at the card.</summary>
    private const float Leg = 150;

    private static GameTrailer? TrailerFor(Node vehicle) =>
        TrailerManager.Instance!.SpawnedTrailers.FirstOrDefault(trailer =>
            !trailer.IsAttached && CanTow(vehicle, trailer) && trailer.AttachTo(ControllerOf(vehicle))
        );

    private static bool CanTow(Node vehicle, GameTrailer trailer) =>
        GarageVehicleInfo.GetData(vehicle) is { isTractor: true } tractor
        && TrailerManager.Instance!.GetTrailerData(trailer.TrailerDataId)?.hitchClass == tractor.hitchClass;

    private static Veltra_CarController ControllerOf(Node vehicle) => vehicle.Get<Veltra_CarController>()!;

    /// <summary>With a plus behind its name, it tows a trailer.</summary>
    private void TakeOver(string vehicle)
    {
        if (Garage.FindVehicleData(vehicle.TrimEnd('+')) is not { } model)
            return;
        if (!Garage.HasFreeSpot)
            Garage.LoadSlotsFromSave(Garage.PurchasedSlots + 1);
        GetIn(Garage.SpawnIAPVehicleToGarage(model) ?? throw new StageException($"The garage has no room for {vehicle}."));
        if (!vehicle.EndsWith('+'))
            return;
        var trailer = TrailerManager.Instance!.GetCatalog().Where(one => one.hitchClass == model.hitchClass).MaxBy(static one => one.price);
        TrailerManager.Instance.GrantTrailer(trailer, "to follow with");
        Wait(3 * Glance);
        TrailerFor(Truck);
        Wait(Glance);
        Must(LocalPlayerRig.GetConnectedTrailer() is not null, "tow a trailer");
    }

    /// <summary>And out again, which is enough to have it.</summary>
    private void GetIn(Node vehicle)
    {
        CarEnterExit.CurrentDrivenCar?.ExitCar();
        TakeWheel(vehicle);
        CarEnterExit.CurrentDrivenCar?.ExitCar();
    }

    /// <summary>It may still roll.</summary>
    private void TakeWheel(Node vehicle)
    {
        WaitFor(
            () =>
            {
                vehicle.Get<CarEnterExit>()!.EnterCar();
                return CarEnterExit.CurrentDrivenCar?.Node == vehicle;
            },
            10,
            $"he gets into {vehicle.Name}"
        );
        Wait(Glance);
    }

    private void DriveToPin()
    {
        Must(Pin is not null, "see on the map where to go");
        DriveUpTo(Pin!);
    }

    /// <summary>Where there is room for a trailer, too.</summary>
    private void DriveToStopAt(Node thing)
    {
        var stop = WorldMap.Plan.Places.MinBy(place => Maths.FlatDistance(place.Position, thing.Position))!.Stop;
        DriveTo(stop.Position, stop.Rotation);
    }

    /// <summary>By road and at the wheel, so that he sees what the card says meanwhile.</summary>
    protected override void Drive(Node truck, Vector3 place, Quaternion heading)
    {
        var (last, load) = (truck.Position, UnitsAboard);
        if (Maths.FlatDistance(last, place) > Leg)
        {
            TakeWheel(truck);
            foreach (var point in Stage.PointsByRoad(last, place).ToList())
                if (Maths.FlatDistance(last, point) is > Leg and var way && Maths.FlatDistance(point, place) > SamePlace)
                {
                    Veltra.Transport(ControllerOf(truck), Content.Land.On(point.X, point.Z) + new Vector3(0, 0.4f, 0), Quaternion.Identity);
                    last = point;
                    Wait(way / MetresASecond);
                    if (_order is not null && Said != _order)
                        throw new TurnedException();
                }
        }
        base.Drive(truck, place, heading);
        CarEnterExit.CurrentDrivenCar?.ExitCar();
        if (UnitsAboard < load)
            Suspect("goods vanish", $"on the way, {load - UnitsAboard} of {load}");
    }
}
