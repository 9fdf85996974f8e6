/*
 * Checks WheelCollider on whole vehicles: pulling away, braking, slopes, kerbs, moving or
 * vanishing ground and bad input. A test typically lays the ground, makes a car or truck and lets
 * its springs settle for some frames. It then uses Drive or sets a velocity, runs more frames and
 * judges position, tilt, wheel loads or sleep. A frame counts as 0.02 s, so 50 make a second. Many
 * expected values come from plain mechanics with g = 9.81.
 */
namespace Quarnby.Tests;

public class WheelTests
{
    private static Node Ground(Run run, float tilt = 0)
    {
        var ground = run.Scene.Add("ground");
        // Turns about the origin, which lies in the top face, so a vehicle set down there meets
        // the slope at any tilt.
        ground.Rotation = Maths.FromAngles(tilt, 0, 0);
        ground.Add<BoxCollider>(b => b.Fit(new(new(-500, -1, -500), new(500, 0, 500))));
        return ground;
    }

    private static TestVehicle Make(Run run, bool truck, Vector3 position = default, Quaternion? rotation = null) =>
        truck ? TestVehicle.Truck(run, position, rotation) : TestVehicle.Car(run, position, rotation);

    /// <summary>
    /// A wheel in the air carries nothing, so the sum over the wheels is the weight that rests on
    /// them.
    /// </summary>
    private static float Load(WheelCollider wheel) => wheel.GetGroundHit(out var hit) ? hit.Force : 0;

    [Theory]
    [InlineData(false, 1000, 100, 6.9, 8.5)]
    [InlineData(true, 7000, 60, 5.4, 7.5)]
    public void It_speeds_up_by_its_torque_and_brakes_straight(bool truck, float torque, float kmh, double least, double most)
    {
        using var run = new Run();
        Ground(run);
        var vehicle = Make(run, truck);
        Run.Frames(100);
        Assert.Equal(vehicle.Body.Mass * 9.81f, vehicle.Wheels.Sum(Load), vehicle.Body.Mass * 0.05f);

        var seconds = 0.0;
        // The bound of 20 s ends the loop for a vehicle that doesn't reach the speed; the range
        // below then fails.
        for (vehicle.Drive(torque); vehicle.Speed < kmh && seconds < 20; seconds += 0.02)
            Run.Frames(1);
        Assert.InRange(seconds, least, most);
        Assert.True(vehicle.Wheels.All(w => w.Rpm > 0));

        // Locked tyres hold half the load: v² / (2 × 0.5 g).
        var from = vehicle.Node.Position;
        vehicle.Drive(brake: truck ? 40_000 : 5000);
        Run.Frames(400);
        var way = vehicle.Node.Position - from;
        // This is v² / g: 100 km/h are 27.8 m/s and give 78.7 m, 60 km/h give 28.3 m.
        Assert.Equal(kmh / 3.6 * kmh / 3.6 / 9.81, way.Z, 4.0);
        Assert.Equal(0, way.X, 0.01f);
        Assert.True(vehicle.Body.IsAsleep);

        // Even a tiny torque has to wake a sleeping body, or a parked vehicle would not pull away.
        vehicle.Drive(0.01f);
        Run.Frames(2);
        Assert.False(vehicle.Body.IsAsleep);
    }

    [Fact]
    public void Put_elsewhere_from_a_slope_it_is_not_thrown_into_the_air()
    {
        using var run = new Run();
        var slope = run.Scene.Add("slope");
        slope.Rotation = Maths.FromAngles(-6, 0, 0);
        slope.Add<BoxCollider>(static b => b.Fit(new(new(-10, -1, -10), new(10, 0, 10))));
        run.Scene.Add("floor").Add<BoxCollider>(static b => b.Fit(new(new(-10, -1, 60), new(10, 0, 80))));
        var car = Make(run, truck: false, rotation: slope.Rotation);
        car.Drive(brake: 5000);
        Run.Frames(50);
        // From a slope of 6° the car comes to a level floor, 0.3 above it. Nothing left over from
        // the old place may push it higher than it was put, and a throw could be short, so the
        // loop looks at each frame.
        car.Body.Teleport(new(0, 0.3f, 70), Quaternion.Identity);
        for (var i = 0; i < 50; i++)
        {
            Run.Frames(1);
            Assert.InRange(car.Node.Position.Y, -0.3f, 0.31f);
        }
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(false, 37)]
    [InlineData(true, 0)]
    [InlineData(true, 90)]
    public void Parked_on_a_slope_it_stays_even_while_awake_and_rolls_when_let_go(bool truck, float heading)
    {
        using var run = new Run();
        var tilt = MathF.Atan(0.15f) * Maths.ToDegrees;
        Ground(run, tilt);
        // First the heading, then the tilt: the vehicle turns on the level and is then laid flat
        // onto the slope.
        var vehicle = Make(run, truck, rotation: Maths.Then(Maths.Yaw(heading), Maths.FromAngles(tilt, 0, 0)));
        vehicle.Drive(brake: truck ? 40_000 : 5000);
        Run.Frames(100);
        var parked = vehicle.Node.Position;
        for (var i = 0; i < 1000; i++)
        {
            // Woken in each frame, it can't hold its place by sleeping: the tyres have to hold it
            // for 20 s to within half a millimetre.
            vehicle.Body.Wake();
            Run.Frames(1);
        }
        Assert.Equal(0, Vector3.Distance(parked, vehicle.Node.Position), 0.0005f);
        // Forces applied in each frame that fade with the speed must not keep it from falling
        // asleep.
        for (var i = 0; i < 200; i++)
        {
            // As drag and driving aids do at a standstill.
            vehicle.Body.AddForce(-vehicle.Body.Velocity * 50);
            vehicle.Body.AngularVelocity *= 0.95f;
            Run.Frames(1);
        }
        Assert.True(vehicle.Body.IsAsleep);
        vehicle.Drive();
        Run.Frames(100);
        // A slope of 0.15 has a sine of 0.148, so two seconds of free rolling give 2 × 9.81 ×
        // 0.148 ≈ 2.9 m/s straight down and 2.3 at 37°. At 90° the wheels stand across the slope
        // and can't roll.
        Assert.Equal(heading == 90 ? 0 : 2 * 9.81 * 0.148 * MathF.Cos(heading * Maths.ToRadians), vehicle.Body.Velocity.Length(), 0.5);
    }

    [Theory]
    [InlineData(false, 20)]
    [InlineData(false, 60)]
    [InlineData(true, 60)]
    public void It_takes_a_kerb_and_a_drop_on_its_springs(bool truck, float kmh)
    {
        using var run = new Run();
        Ground(run);
        run.Scene.Add("kerb").Add<BoxCollider>(b => b.Fit(new(new(-20, 0, 20), new(20, 0.15f, 30))));
        var vehicle = Make(run, truck, new(0, 3, 0));
        Run.Frames(200);
        Assert.InRange(vehicle.Node.Position.Y, -0.1f, 0.1f);
        vehicle.Body.Velocity = new(0, 0, kmh / 3.6f);
        var (greatest, tilt) = (0f, 0f);
        for (var i = 0; i < 300; i++)
        {
            Run.Frames(1);
            greatest = MathF.Max(greatest, vehicle.Wheels.Max(Load));
            // Rounding can lift Up.Y just over 1, where Acos gives NaN, and that would then stick
            // in the maximum.
            tilt = MathF.Max(tilt, MathF.Acos(MathF.Min(1, vehicle.Node.Up.Y)) * Maths.ToDegrees);
        }
        Assert.InRange(greatest / (vehicle.Body.Mass * 9.81f), 0.3f, 2);
        // The lower bound shows that it did go over the kerb.
        Assert.InRange(tilt, 0.5f, 6);
        Assert.Equal(0, vehicle.Node.Position.X, 0.05f);
        Assert.True(vehicle.Node.Position.Z > 20);
    }

    [Fact]
    public void A_steering_angle_that_is_no_number_stops_the_wheels_but_not_the_world()
    {
        using var run = new Run();
        using var log = new CaughtLog();
        Ground(run);
        var car = TestVehicle.Car(run);
        Run.Frames(50);
        car.Wheels[0].SteerAngle = float.NaN;
        car.Wheels[1].MotorTorque = float.NaN;
        Run.Frames(10);
        // Two errors after ten frames: as many as there are bad wheels, not one for each frame.
        Assert.Equal(2, log.Errors.Count);
        // Wheel 1 keeps its NaN torque, and the car still has to stand at its usual height.
        car.Wheels[0].SteerAngle = 0;
        Run.Frames(100);
        Assert.Equal(0, car.Node.Position.Y, 0.02f);
    }

    [Fact]
    public void Slips_have_the_signs_that_driving_aids_need()
    {
        using var run = new Run();
        Ground(run);
        var car = TestVehicle.Car(run);
        Run.Frames(50);
        car.Drive(3000);
        Run.Frames(25);
        // Positive when the wheel turns faster than the ground passes beneath it.
        Assert.True(car.Wheels[3].GetGroundHit(out var hit) && hit.ForwardSlip > 0.3f);
        car.Drive();
        // Sliding to the right has to give a positive sideways slip, along an axis that points
        // right.
        car.Body.Velocity = new(3, 0, 10);
        Run.Frames(1);
        Assert.True(car.Wheels[0].GetGroundHit(out hit) && hit.SidewaysSlip > 0.1f);
        Assert.Equal(1, hit.Sideways.X, 0.01f);

        // To the right when steered to the right.
        car.Body.Teleport(Vector3.Zero, Quaternion.Identity);
        car.Body.Velocity = new(0, 0, 10);
        car.Drive(steer: 10);
        Run.Frames(50);
        Assert.InRange(car.Node.Angles.Y, 10, 90);
    }

    [Fact]
    public void Standing_on_a_transporter_it_comes_along_and_presses_it_down()
    {
        using var run = new Run();
        Ground(run);
        var transporter = TestVehicle.Truck(run);
        var car = TestVehicle.Car(run, new(0, 3.2f, 0));
        car.Drive(brake: 5000);
        transporter.Drive(brake: 40_000);
        Run.Frames(500);
        Assert.True(car.Body.IsAsleep);
        // The sum is about 191,300 N. The car's share of 14,715 N is well above the tolerance, so
        // a truck that didn't feel the car would fail.
        Assert.Equal((18_000 + 1500) * 9.81f, transporter.Wheels.Sum(Load), 5000f);
        // The car sleeps with its brakes on, so it has to come along when the ground beneath it
        // moves off.
        transporter.Drive(3000);
        Run.Frames(250);
        Assert.True(transporter.Node.Position.Z > 5);
        Assert.Equal(transporter.Node.Position.Z, car.Node.Position.Z, 0.3f);
    }

    [Fact]
    public void What_it_stands_on_may_vanish()
    {
        using var run = new Run();
        var below = run.Scene.Add("below");
        below.Position = new(0, -0.5f, 0);
        below.Add<BoxCollider>(static b => b.Size = new(6, 1, 8));
        below.Add<Body>(static b => b.IsKinematic = true);
        var car = TestVehicle.Car(run);
        Run.Frames(100);
        below.Destroy();
        Run.Frames(50);
        // One second of free fall is 9.81 / 2 ≈ 4.9 m, so the wheels must have let go of the
        // destroyed ground.
        Assert.InRange(car.Node.Position.Y, -8, -3);
    }

    [Fact]
    public void Barrels_are_driven_over_not_climbed()
    {
        using var run = new Run();
        Ground(run);
        var truck = TestVehicle.Truck(run);
        for (var i = 0; i < 6; i++)
        {
            var barrel = run.Scene.Add("barrel");
            barrel.Position = new(-1 + (i % 3), 0.45f, 12 + i);
            barrel.Add<CapsuleCollider>(c => (c.Radius, c.Height) = (0.29f, 0.88f));
            barrel.Add<Body>(b => b.Mass = 25);
        }
        Run.Frames(50);
        truck.Body.Velocity = new(0, 0, 8);
        var highest = 0f;
        for (var i = 0; i < 200; i++)
        {
            truck.Drive(3000);
            Run.Frames(1);
            highest = MathF.Max(highest, truck.Node.Position.Y);
        }
        Assert.True(truck.Node.Position.Z > 20);
        // A standing barrel is 0.88 high; staying under 0.4 means that the truck didn't mount one.
        Assert.InRange(highest, -0.2f, 0.4f);
    }

    [Theory]
    [InlineData(4, 25)]
    [InlineData(7, 25)]
    [InlineData(20, 40)]
    public void A_rear_wheel_that_cuts_a_corner_over_pallets_doesnt_topple_the_truck(float kmh, float steepest)
    {
        using var run = new Run();
        Ground(run);
        // Lies beneath the middle of the standing truck, on its left, so a rear wheel has yet to
        // meet the 0.6 high edge.
        run.Scene.Add("pallets").Add<BoxCollider>(b => b.Fit(new(new(-1.6f, 0, -0.6f), new(-0.4f, 0.6f, 0.6f))));
        var truck = TestVehicle.Truck(run);
        Run.Frames(50);
        truck.Body.Velocity = new(0, 0, kmh / 3.6f);
        var tilt = 0f;
        for (var i = 0; i < 400; i++)
        {
            // Holds the speed: torque comes back as soon as the edge slows the truck down.
            truck.Drive(truck.Speed < kmh ? 8000 : 0);
            Run.Frames(1);
            tilt = MathF.Max(tilt, MathF.Acos(MathF.Min(1, truck.Node.Up.Y)) * Maths.ToDegrees);
        }
        Assert.InRange(tilt, 0, steepest);
        Assert.True(truck.Node.Position.Z > 4, $"{truck.Node.Position}");
    }

    [Fact]
    public void A_copy_of_a_template_has_the_same_weight_and_wheels()
    {
        using var run = new Run();
        Ground(run);
        var template = new Node("cart");
        foreach (var (x, z) in ((float, float)[])[(-0.6f, 1), (0.6f, 1), (-0.6f, -1), (0.6f, -1)])
            new Node("wheel", template) { LocalPosition = new(x, 0.4f, z) }.Add<WheelCollider>(w =>
            {
                w.Radius = 0.25f;
                w.Spring = 20_000;
                w.Damper = 2000;
                w.MotorTorque = 40;
            });
        template.Add<Body>(b => (b.Mass, b.CentreOfMass) = (400, new(0, 0.3f, 0)));
        template.Add<BoxCollider>(b => b.Fit(new(new(-0.6f, 0.3f, -1.2f), new(0.6f, 0.9f, 1.2f))));
        var cart = template.Copy(position: new(0, 0.2f, 0)).Get<Body>()!;
        // 160 N·m on 0.25 m push 400 kg with 1.6 m/s², so these two seconds give at most 3.2 m/s,
        // the upper limit below.
        Run.Frames(100);
        Assert.Equal(400 * 9.81f, cart.Node.GetAllInChildren<WheelCollider>().Sum(Load), 100f);
        // 4 x 40 N·m on a radius of 0.25 m, less what the wheels take to turn.
        Assert.InRange(cart.Velocity.Z, 2.4f, 3.2f);
    }
}
