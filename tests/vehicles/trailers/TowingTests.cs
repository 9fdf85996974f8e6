/*
 * Drives vehicle and trailer pairs with fed keys and measures how far they bend, tip, drift or
 * jump. Each test creates a DrivenVehicle and calls BackInto, which spawns a trailer behind it,
 * reverses until the two couple and holds Space before returning the trailer. From there the test
 * drives on and mostly reads Bend, the yaw between the two in degrees. A key fed down stays down
 * until it is fed up, so the order of FeedKey calls and runs shapes the drive.
 */
using Quarnby.Content;
using static Quarnby.Tests.DrivenVehicle;

namespace Quarnby.Tests;

/// <summary>How vehicle and trailer drive together, on a wide plain.</summary>
public class TowingTests
{
    /// <summary>
    /// BackInto fails for a pair that does not couple, so the trucks come with trailer_plane and
    /// trailer_long and the tractor with the farm trailers.
    /// </summary>
    public static TheoryData<string, string> Rigs =>
        new()
        {
            { "truck_man", "trailer_plane" },
            { "truck_man", "trailer_long" },
            { "truck_mack", "trailer_plane" },
            { "truck_mack", "trailer_long" },
            { "tractor_farm", "trailer_farm" },
            { "tractor_farm", "trailer_farm_long" },
        };

    [Theory]
    [MemberData(nameof(Rigs))]
    public void A_swerve_at_speed_dies_away_and_full_braking_keeps_the_line(string vehicle, string model)
    {
        using var truck = new DrivenVehicle(vehicle);
        var trailer = BackInto(truck, model);
        // The target stays 5 below the vehicle's maximum so that it can be reached: a maximum of
        // 60 gives 55, one of 120 is capped at 80.
        var kmh = MathF.Min(80, truck.Car.Engine!.maximumSpeed - 5);
        Assert.InRange(HoldUntil(Key.W, () => truck.Car.speed > kmh), 1, 40);
        foreach (var key in (Key[])[Key.A, Key.D])
        {
            Input.FeedKey(key, down: true);
            truck.Cruise(kmh, 0.7f);
            Input.FeedKey(key, down: false);
        }
        // Proves that the swerve did bend the rig; otherwise the later check for a small angle
        // could pass on a trailer that was never disturbed.
        Assert.True(Bend(truck, trailer) > 0.5f);
        truck.Cruise(kmh, 3);
        // After 3 seconds to settle, the angle is checked during the run, so a swing that happens
        // to be at zero when the run ends is still caught.
        truck.Cruise(kmh, 5, () => Assert.InRange(Bend(truck, trailer), 0, 0.5f));

        Assert.InRange(HoldUntil(Key.S, () => truck.Car.speed < 1), 0.5f, 8);
        Assert.InRange(Bend(truck, trailer), 0, 5);
    }

    [Theory]
    [MemberData(nameof(Rigs))]
    public void It_takes_a_bend_of_twelve_metres_and_straightens_out(string vehicle, string model)
    {
        using var truck = new DrivenVehicle(vehicle);
        var trailer = BackInto(truck, model);
        var centre = truck.Node.ToWorld(new(12, 0, 0));
        // The turn is added up in small steps because the difference to the starting heading alone
        // would wrap at 180 degrees, just where the loop has to stop.
        var (turned, heading) = (0f, truck.Node.Angles.Y);
        for (var seconds = 0f; turned < 180; seconds += 0.02f)
        {
            var radius = Maths.FlatDistance(truck.Node.Position, centre);
            var outward = Vector3.Dot(truck.Node.Forward, Vector3.Normalize(truck.Node.Position - centre));
            // The term outward runs from -1, straight at the centre, to 1, straight away from it,
            // and so steers ahead of the error. At radius 11.8 and outward 0.1 the sum is 12.1 and
            // D goes down; at 12.2 and -0.1 it is 11.9 and D comes up.
            Input.FeedKey(Key.D, radius + (outward * 3) > 12);
            truck.Cruise(15, 0.02f);
            turned += Maths.DeltaAngle(heading, truck.Node.Angles.Y);
            heading = truck.Node.Angles.Y;
            Assert.InRange(radius, 10.5f, 13);
            Assert.True(seconds < 20 && trailer.Node.Up.Y > 0.99f && Bend(truck, trailer) < 60);
        }
        var last = trailer.trailerWheels[^1];
        // The last wheel has to steer to the negative side in this bend, by at least 3 degrees
        // behind the trucks, while behind the tractor it may stay at 0.
        Assert.InRange(-last.wheelCollider!.SteerAngle, vehicle == "tractor_farm" ? 0 : 3, last.maxSteerAngle);
        Input.FeedKey(Key.D, down: false);
        truck.Cruise(25, 8);
        Assert.Equal(0, last.wheelCollider.SteerAngle, 1f);
        Assert.InRange(Bend(truck, trailer), 0, 3);
    }

    [Theory]
    [MemberData(nameof(Rigs))]
    public void On_a_hill_the_vehicle_holds_both_without_a_pedal(string vehicle, string model)
    {
        using var truck = new DrivenVehicle(vehicle, tilt: -6);
        BackInto(truck, model);
        Run(2);
        // Taken after 2 seconds of settling, so only creep in the following 10 counts, at most 2
        // centimetres.
        var place = truck.Node.Position;
        Run(10);
        Assert.Equal(0, Vector3.Distance(place, truck.Node.Position), 0.02f);
    }

    [Theory]
    [MemberData(nameof(Rigs))]
    public void Folded_up_in_a_crash_it_unfolds_without_throwing_anything_into_the_air(string vehicle, string model)
    {
        using var truck = new DrivenVehicle(vehicle);
        var trailer = BackInto(truck, model);
        var (hitch, fold) = (trailer.TrailerConnectionPoint.Position, Maths.Yaw(150));
        // Position and rotation turn by the same 150 degrees about the connection point, which
        // therefore stays at the hitch while the trailer folds against the vehicle.
        trailer.Node.Position = hitch + Vector3.Transform(trailer.Node.Position - hitch, fold);
        trailer.Node.Rotation = fold * trailer.Node.Rotation;
        for (var seconds = 0f; seconds < 5; seconds += 0.02f)
        {
            Run(0.02f);
            Assert.InRange(MathF.Max(truck.Body.Velocity.Y, trailer.Rigid.Velocity.Y), -1, 1);
        }
        Assert.InRange(Bend(truck, trailer), 0, 100);
    }

    [Theory]
    [MemberData(nameof(Rigs))]
    public void Backed_with_the_wheel_held_over_it_folds_up_to_its_stop_without_a_jolt(string vehicle, string model)
    {
        using var truck = new DrivenVehicle(vehicle);
        var trailer = BackInto(truck, model);
        Input.FeedKey(Key.A, down: true);
        Input.FeedKey(Key.S, down: true);
        for (var seconds = 0f; seconds < 12; seconds += 0.02f)
        {
            Run(0.02f);
            Assert.True(MathF.Min(truck.Node.Up.Y, trailer.Node.Up.Y) > 0.98f);
        }
        Assert.InRange(Bend(truck, trailer), 80, 90);
        Input.FeedKey(Key.A, down: false);
        Input.FeedKey(Key.S, down: false);
        Hold(Key.W, 8);
        Assert.InRange(Bend(truck, trailer), 0, 5);
    }

    [Theory]
    [MemberData(nameof(Rigs))]
    public void Let_go_on_a_slope_it_stands_on_its_legs_while_the_vehicle_drives_off(string vehicle, string model)
    {
        using var truck = new DrivenVehicle(vehicle, tilt: -4);
        var trailer = BackInto(truck, model);
        Hold(Key.Space, 2);
        Hold(Key.T, 0.1f);
        var place = trailer.Node.Position;
        Hold(Key.W, 4);
        Run(3);
        Assert.Null(truck.Car.ConnectedTrailer);
        Assert.InRange(Vector3.Distance(place, trailer.Node.Position), 0, 0.3f);
        Assert.True(trailer.Rigid.IsAsleep && trailer.legs!.IsActive);
        Assert.Equal(-4, Maths.DeltaAngle(0, trailer.Node.Angles.X), 1.5f);
    }

    [Fact]
    public void One_trailer_hangs_at_a_time_shows_the_lamps_and_is_free_when_its_vehicle_goes()
    {
        using var truck = new DrivenVehicle("truck_man");
        var first = BackInto(truck, "trailer_plane");
        var second = Spawn("trailer_farm", first.attacher!.Node.Position + new Vector3(0, 0, 30), Quaternion.Identity);
        Run(1.5f);
        // The vehicle already has a trailer, so this call must change neither the first coupling
        // nor the second trailer's empty carController.
        second.Get<GameTrailer>()!.SnapBehind(truck.Car);
        Run(0.1f);
        Assert.Same(first, truck.Car.ConnectedTrailer);
        Assert.Null(second.carController);
        second.Node.Destroy();

        var tail = first.Node.Find("Shell")!.Get<ModelRenderer>()!;
        Hold(Key.L, 0.5f);
        Assert.True(tail.Glow > 0.9f);

        // The pack goes in through the vehicle's cargo but lies on the trailer, which must still
        // have it once the vehicle is destroyed.
        Assert.True(truck.Node.GetInChildren<VehicleCargo>()!.TrySpawnPack(ResourceType.Oil));
        truck.Node.Destroy();
        Run(0.5f);
        Assert.True(first is { attached: false, carController: null, legs.IsActive: true } && tail.Glow == 0);
        Assert.True(first.Get<GameTrailer>() is { IsAttached: false, HasAnyCargo: true });
    }

    [Fact]
    public void Each_press_changes_the_view_of_vehicle_and_trailer()
    {
        using var truck = new DrivenVehicle("truck_man");
        BackInto(truck, "trailer_plane");
        var rig = truck.Node.Scene!.Add("rig");
        new Node("camera", rig).Add<Camera>();
        var camera = rig.Add<Veltra_Camera>(static c => c.useTopCameraMode = true);
        camera.SetTarget(truck.Car);
        Run(0.5f);
        for (var press = 0; press < 8; press++)
        {
            var before = camera.cameraMode;
            camera.ChangeCamera();
            Run(0.1f);
            Assert.NotEqual(before, camera.cameraMode);
        }
    }

    /// <summary>Reverses into a trailer that stands half a metre aside.</summary>
    private static Veltra_TrailerController BackInto(DrivenVehicle truck, string model)
    {
        // The pin's offset puts the pin itself 6 metres behind the vehicle's origin for each
        // model: a pin at Z 4 places the trailer at -10, and -10 + 4 is -6.
        var pin = TrailerCatalog.Models.First(m => m.Model.Name == model).Model.Pin;
        var trailer = Spawn(model, truck.Node.ToWorld(new(0.5f, 0.05f, -6 - pin.Z)), truck.Node.Rotation);
        Hold(Key.Space, 1.5f);
        // Less than 0.5 would mean that it coupled without being approached, and more than 9 that
        // the time of 10 was as good as used up.
        Assert.InRange(HoldUntil(Key.S, () => trailer.attached, longest: 10), 0.5f, 9);
        Hold(Key.Space, 2);
        var (hitch, eye) = (GameTrailer.FindHitch(truck.Car)!.Node.Position, trailer.TrailerConnectionPoint.Position);
        Assert.InRange(Vector3.Distance(hitch, eye), 0, 0.15f);
        return trailer;
    }

    private static Veltra_TrailerController Spawn(string model, Vector3 position, Quaternion rotation) =>
        Resources
            .Load<List<TrailerData>>("TrailerCatalog")!
            .Find(data => data.trailerId == model)!
            .trailerPrefab!.Copy(position: position, rotation: rotation)
            .Get<Veltra_TrailerController>()!;

    /// <summary>
    /// Takes the shorter way round, so yaws of 350 and 10 give 20, and drops the sign, so folds to
    /// either side read alike.
    /// </summary>
    private static float Bend(DrivenVehicle truck, Veltra_TrailerController trailer) =>
        MathF.Abs(Maths.DeltaAngle(truck.Node.Angles.Y, trailer.Node.Angles.Y));
}
