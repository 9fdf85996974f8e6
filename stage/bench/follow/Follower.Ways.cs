using Quarnby.Staging;

namespace Quarnby.Bench;

// His vehicles, and the ways on which the card may change its mind.
internal sealed partial class Follower
{
    private const double MetresASecond = 40;

    /// <summary>Between two looks at the card.</summary>
    private const float Leg = 150;

    /// <summary>Without those that drivers have.</summary>
    private static IEnumerable<Node> OwnVehicles => Garage.GetAllVehicles().Where(static one => Staff.GetDriverOfVehicle(one) is null);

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
        Hitch(TrailerManager.Instance.GrantTrailer(trailer, "to follow with")!);
    }

    private static bool CanTow(Node vehicle, GameTrailer trailer) => TrailerManager.Instance!.CanTow(vehicle, trailer);

    /// <summary>Where it stands, with what can tow it. He lets go the one that he has.</summary>
    private void Hitch(GameTrailer trailer)
    {
        if (!CanTow(Truck, trailer))
        {
            var tractor = OwnVehicles.FirstOrDefault(one => CanTow(one, trailer));
            Must(tractor is not null, "tow the trailer with anything that he has");
            GetIn(tractor!);
        }
        LocalPlayerRig.GetConnectedTrailer()?.DetachTrailer();
        Wait(Glance);
        DriveTo(trailer.Node.ToWorld(new(0, 0, VehicleRoom + 2)), trailer.Node.Rotation);
        PutDown(Truck, trailer.Node.ToWorld(new(0, 0, 8)), trailer.Node.Rotation);
        Must(trailer.AttachTo(Truck.Get<Veltra_CarController>()), "hitch the trailer");
        Wait(Glance);
    }

    /// <summary>And out again, which is enough to have it.</summary>
    private void GetIn(Node vehicle)
    {
        CarEnterExit.CurrentDrivenCar?.ExitCar();
        TakeWheel(vehicle);
        CarEnterExit.CurrentDrivenCar?.ExitCar();
    }

    private void TakeWheel(Node vehicle)
    {
        if (CarEnterExit.CurrentDrivenCar?.Node == vehicle)
            return;
        WaitFor(() => vehicle.Get<Body>()!.Velocity.Length() < 1, 10, $"{vehicle.Name} stands still");
        vehicle.Get<CarEnterExit>()!.EnterCar();
        Must(CarEnterExit.CurrentDrivenCar?.Node == vehicle, $"get into {vehicle.Name}");
        Wait(Glance);
    }

    private void DriveToPin()
    {
        Must(Pin is not null, "see on the map where to go");
        DriveUpTo(Pin!);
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
                    PutDown(truck, Content.Land.On(point.X, point.Z), Maths.Yaw(Maths.HeadingOf(point - last)));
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
