namespace Quarnby.Bench;

// Time and ways. Who works on spends the time of each way, so that rigs and machines go on meanwhile. For others, what is skipped counts
// as played and moves the game's clock, so that wages fall due. The calendar, and the rigs as far as they work alone, catch up with it at
// the next break.
internal partial class CareerPlayer
{
    protected const double LongFrame = 1 / 3.0;

    /// <summary>Metres a second, as the crow flies.</summary>
    private const double DrivingSpeed = 10,
        WalkingSpeed = 4;
    protected const float VehicleRoom = 12;

    /// <summary>Metres behind the middle of a vehicle that its trailer takes.</summary>
    private const float TrailerRoom = 13;
    private const double HandgripSeconds = 1.5,
        WindowSeconds = 10;

    private double _secondsOwedToClock,
        _secondsOwedToCalendar;

    protected static PlayerInteraction Player => PlayerInteraction.Local!;
    protected static PlayerCarry Hands => Player.Carry!;

    protected virtual void Skip(double seconds)
    {
        if (worksOn)
        {
            Wait(seconds);
            return;
        }
        diary.Pass(seconds);
        _secondsOwedToClock += seconds;
        _secondsOwedToCalendar += seconds;
        for (; _secondsOwedToClock >= GameTimeManager.REAL_SECONDS_PER_HOUR; _secondsOwedToClock -= GameTimeManager.REAL_SECONDS_PER_HOUR)
            GameTimeManager.Instance!.SkipHours(1, notifyDays: true);
    }

    protected virtual void Wait(double seconds = LongFrame)
    {
        for (; seconds > 0; seconds -= LongFrame)
        {
            stage.Run(LongFrame, LongFrame);
            diary.Pass(LongFrame);
        }
    }

    protected void WaitFor(Func<bool> holds, double within, string what)
    {
        for (var left = within; left > 0 && !holds(); left -= LongFrame)
            Wait();
        Must(holds(), $"see within {within:0} s that {what}");
    }

    /// <summary>Quits, comes back and takes what the rigs have earned.</summary>
    protected void StayAway(double seconds)
    {
        var away = TimeSpan.FromSeconds(seconds + 1);
        stage.Restart(away + TimeSpan.FromSeconds(_secondsOwedToCalendar));
        _secondsOwedToCalendar = 0;
        diary.Away += away;
        diary.WatchWallet();
        ConfirmClock();
        diary.Count("restarts");
        Wait(1);
        CollectOfflineIncome();
        CloseWindows();
        NoteNewLeague();
    }

    /// <summary>Doubled while there are videos for it.</summary>
    protected void CollectOfflineIncome()
    {
        const RewardedPointId Video = RewardedPointId.OfflineDouble;
        if (OfflineIncomeManager.Instance!.PendingMoney < 1)
            return;
        var doubled = RewardedPointsManager.Instance!.GetRemainingToday(Video) > 0;
        if (doubled)
            RewardedPointsManager.CountUse(Video);
        OfflineIncomeManager.Instance.Collect(doubled);
    }

    /// <summary>As a server on the web does for whoever has a connection. Daily chips wait for it.</summary>
    protected void ConfirmClock()
    {
        GameClock.AskForDate = _ => Task.FromResult<string?>($"{stage.Now:r}");
        GameClock.RequestSync();
        WaitFor(static () => GameClock.IsVerified, 5, "the clock is confirmed");
    }

    protected void CloseWindows()
    {
        foreach (var panel in Scenes.FindAll<WindowPanel>().Where(static panel => panel.IsOpen).ToList())
            panel.Close();
        Wait();
    }

    protected void Tap(string button)
    {
        stage.Run(0.6);
        stage.Tap(button);
        Skip(WindowSeconds);
        Wait();
    }

    protected void WalkTo(Vector3 place)
    {
        Skip(Maths.FlatDistance(Player.Node.Position, place) / WalkingSpeed);
        Player.Node.Position = place + new Vector3(0, 0.2f, 0);
    }

    protected void Use(Interactable thing)
    {
        Must(thing.IsAvailable, $"use {thing.Node.Name}");
        thing.Interact(Player);
        Skip(HandgripSeconds);
    }

    /// <summary>Lengthwise: across it, a long truck would stand in the wall.</summary>
    protected void DriveInto(Component bay) => DriveInto(bay, Truck);

    protected void DriveInto(Component bay, Node vehicle)
    {
        var runsSideways = bay.Node.Get<BoxCollider>() is { Size: var size } && size.X > size.Z;
        Drive(vehicle, bay.Node.Position, bay.Node.Rotation * Maths.Yaw(runsSideways ? 90 : 0));
    }

    protected void DriveTo(string placeId) => DriveTo(WorldMap.Plan.PlaceOf(placeId).Stop.Position, Quaternion.Identity);

    protected void DriveUpTo(Node thing, float distance = 8) => DriveTo(thing.ToWorld(new(0, 0, distance)), thing.Rotation * Maths.Yaw(90));

    protected void DriveTo(Vector3 place, Quaternion heading) => Drive(Truck, place, heading);

    /// <summary>Two vehicles in one place would fly apart, so his other ones and their trailers go home.</summary>
    private static void ClearPlace(Vector3 place, Node truck)
    {
        foreach (var other in Garage.GetAllVehicles())
            if (other != truck && Maths.FlatDistance(other.Position, place) < VehicleRoom)
                Garage.MakeRoomFor(other);
        var trailers = TrailerManager.Instance!.SpawnedTrailers;
        foreach (var left in trailers.Where(one => !one.IsAttached && Maths.FlatDistance(one.Node.Position, place) < VehicleRoom))
        {
            TrailerParkingZone.Instance!.GetSpawnPose(trailers, out var bay, out var heading);
            left.PutAtRest(bay, heading);
        }
    }

    /// <summary>Never into the slope: a truck that falls through the ground is fetched to some road.</summary>
    protected virtual void Drive(Node truck, Vector3 place, Quaternion heading)
    {
        place.Y = Math.Max(place.Y, Content.Land.On(place.X, place.Z).Y);
        ClearPlace(place, truck);
        Skip(Maths.FlatDistance(truck.Position, place) / DrivingSpeed);
        PutDown(truck, place, heading);
        Player.Node.Position = place + Vector3.Transform(new Vector3(-2.5f, 0.2f, 0), heading);
        Wait(1);
    }

    /// <summary>With its trailer straight behind it, whichever way round there is room for both: they would fly out of a wall.</summary>
    protected static void PutDown(Node vehicle, Vector3 place, Quaternion heading)
    {
        var car = vehicle.Get<Veltra_CarController>()!;
        var trailer = car.ConnectedTrailer?.Get<GameTrailer>();
        if (trailer is not null && !HasRoomBehind(place, heading))
            heading *= Maths.Yaw(180);
        Veltra.Transport(car, place + new Vector3(0, 0.3f, 0), heading);
        trailer?.SnapBehind(car);
    }

    private static bool HasRoomBehind(Vector3 place, Quaternion heading)
    {
        var (centre, size, found) = (new Vector3(0, 2, -TrailerRoom / 2), new Vector3(2.6f, 2, TrailerRoom), new List<Collider>());
        Physics.OverlapBox(place + Vector3.Transform(centre, heading), size, heading, found);
        return !found.Exists(static collider => collider is not TerrainCollider && collider.Body is null);
    }
}
