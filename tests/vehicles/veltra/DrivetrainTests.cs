/*
 * Checks the engine, gearbox, driving aids, controls and wheels of a simulated vehicle. Most tests
 * build a DrivenVehicle, which arrives settled and with its engine running, then feed keys or call
 * the vehicle directly. Changes mostly take effect in later frames, so a short Run stands between
 * an action and its check. The two theories call static functions with plain numbers and need no
 * vehicle.
 */
namespace Quarnby.Tests;

public class DrivetrainTests
{
    [Fact]
    public void The_ABS_keeps_the_wheels_turning_under_full_braking()
    {
        var (aided, bare) = (SlipWhileBraking(switchesOff: false), SlipWhileBraking(switchesOff: true));
        Assert.True(aided < bare * 0.75f, $"{aided} with, {bare} without");

        static float SlipWhileBraking(bool switchesOff)
        {
            using var vehicle = new DrivenVehicle();
            var car = vehicle.Car;
            DrivenVehicle.HoldUntil(Key.W, () => car.speed > 70);
            // Clears the ABS for the bare run and leaves the vehicle's own setting alone for the
            // aided one.
            car.Stability!.ABS &= !switchesOff;
            var slips = new List<float>();
            DrivenVehicle.HoldUntil(
                Key.S,
                () =>
                {
                    // HoldUntil asks its condition before each frame, so the condition also
                    // gathers one slip per braked axle and frame, until the speed is below 15.
                    slips.AddRange(car.BrakedAxles.Select(a => MathF.Abs(a.leftWheelCollider!.ForwardSlip)));
                    return car.speed < 15;
                }
            );
            return slips.Average();
        }
    }

    [Fact]
    public void The_engine_starts_after_a_second_unless_somebody_stops_it()
    {
        using var vehicle = new DrivenVehicle();
        var engine = vehicle.Car.Engine!;
        // The vehicle comes with its engine running, so it has to be stopped before a start can be
        // observed.
        engine.StopEngine();
        engine.StartEngine();
        DrivenVehicle.Run(0.9f);
        Assert.True(engine is { engineStarting: true, engineRunning: false });
        // Now 1.1 seconds after the start, just past the second that starting takes.
        DrivenVehicle.Run(0.2f);
        Assert.True(engine is { engineStarting: false, engineRunning: true });

        engine.StopEngine();
        engine.StartEngine();
        // Stopping during the start must cancel it. After two seconds the engine would otherwise
        // be running.
        engine.StopEngine();
        DrivenVehicle.Run(2);
        Assert.False(engine.engineRunning);
        Assert.Equal(0, engine.engineRPM, 1f);
    }

    [Fact]
    public void The_engine_burns_fuel_by_load_and_stops_without_it()
    {
        using var vehicle = new DrivenVehicle();
        var tank = vehicle.Car.OtherAddonsManager!.FuelTank!;
        Assert.Equal(60, tank.CurrentFuelLiters, 0.01f);
        Assert.InRange(tank.currentLitersPerHour, 1.1f, 1.2f);

        Input.FeedKey(Key.W, down: true);
        DrivenVehicle.Run(3);
        Assert.InRange(tank.currentLitersPerHour, 10, 25);
        // At the 10 litres per hour or more measured above, this lasts about 0.36 seconds, well
        // within the two that follow.
        tank.SetFuelLiters(0.001f);
        DrivenVehicle.Run(2);
        Assert.Equal(0, tank.CurrentFuelLiters);
        Assert.False(vehicle.Car.engineRunning);

        vehicle.Car.StartEngine();
        DrivenVehicle.Run(0.1f);
        Assert.False(vehicle.Car.engineRunning);
        // The amount is held between 0 and the 60 litres of the tank. NaN is a case of its own,
        // since an ordinary clamp lets it through.
        foreach (var (liters, kept) in new[] { (-5f, 0f), (float.NaN, 0), (30, 30), (1000, 60) })
        {
            tank.SetFuelLiters(liters);
            Assert.Equal(kept, tank.CurrentFuelLiters);
        }
    }

    [Fact]
    public void Gears_change_one_at_a_time_and_reverse_only_at_a_crawl()
    {
        using var vehicle = new DrivenVehicle();
        var gearbox = vehicle.Car.Gearbox!;
        // Manual, so that no automatic change mixes with those asked for here.
        Veltra.SetAutomaticGear(vehicle.Car, TransmissionType.Manual);
        gearbox.ShiftUp();
        // Comes while the first change is under way and must be ignored, otherwise the gear would
        // end at 2.
        gearbox.ShiftUp();
        // The product is zero if the drive is cut or the gear is still 0. Either will do during a
        // change.
        Assert.Equal(0, gearbox.gearInput * gearbox.currentGear);
        DrivenVehicle.Run(0.5f);
        Assert.Equal(1, gearbox.currentGear);

        DrivenVehicle.HoldUntil(Key.W, () => vehicle.Car.speed > 25);
        // Refused above 25, granted below 5 further down.
        gearbox.ShiftReverse();
        DrivenVehicle.Run(0.5f);
        Assert.Equal(GearState.InForwardGear, gearbox.currentGearState);
        DrivenVehicle.HoldUntil(Key.Space, () => vehicle.Car.speed < 5);
        gearbox.ShiftReverse();
        DrivenVehicle.Run(0.5f);
        Assert.True(vehicle.Car is { reversingNow: true, direction: -1 });

        // The last gear ends at the top speed, the others where their ratio puts them.
        gearbox.gearRatios = [3, 1];
        // The target speeds follow the new ratios only after some frames. Ratio 3 against a last
        // ratio of 1 ends the first gear at a third of the top speed.
        DrivenVehicle.Run(0.1f);
        Assert.Equal([vehicle.Car.maximumSpeed / 3, vehicle.Car.maximumSpeed], gearbox.TargetSpeeds);
    }

    /// <summary>
    /// The left wheel turns at 300 and the right at 100. Open gives everything to the slower one,
    /// locked splits evenly, and limited slip at 80 moves only 0.1 away from even, a fifth of what
    /// open does.
    /// </summary>
    [Theory]
    [InlineData(DifferentialType.Open, 0, 1)]
    [InlineData(DifferentialType.Limited, 0.4, 0.6)]
    [InlineData(DifferentialType.FullLocked, 0.5, 0.5)]
    public void The_differential_favours_the_wheel_that_grips(DifferentialType type, float left, float right) =>
        Assert.Equal((left, right), Veltra_Differential.SharesOf(300, 100, type, limitedSlipRatio: 80));

    /// <summary>
    /// What lies beyond the dead zone is stretched back to the full range: (0.525 - 0.05) / 0.95 =
    /// 0.5. So the value grows from zero at the edge, and full deflection stays full, with its
    /// sign.
    /// </summary>
    [Theory]
    [InlineData(0.05, 0)]
    [InlineData(0.525, 0.5)]
    [InlineData(-1, -1)]
    public void Small_movements_of_a_stick_count_for_nothing(float value, float used) =>
        Assert.Equal(used, Veltra_Input.ApplyDeadzone(value, 0.05f), 1e-5f);

    [Fact]
    public void Nobody_drives_a_vehicle_that_is_out_of_control()
    {
        using var vehicle = new DrivenVehicle();
        vehicle.Car.canControl = false;
        DrivenVehicle.Hold(Key.W, 2);
        // Without control the held key counts for nothing and the handbrake is applied.
        Assert.True(vehicle.Car is { throttleInput_P: 0, handbrakeInput_P: 1, brakeInput_P: 0 });
        Assert.Equal(0, vehicle.Car.speed, 0.01f);

        vehicle.Car.Inputs!.OverrideInputs(new() { throttleInput = 1 });
        vehicle.Car.canControl = true;
        DrivenVehicle.Run(0.1f);
        // Given again once control is back. No key is held, so the speed can only come from this
        // override.
        vehicle.Car.Inputs.OverrideInputs(new() { throttleInput = 1 });
        DrivenVehicle.Run(3);
        Assert.True(vehicle.Car.speed > 20);
    }

    [Fact]
    public void A_preset_reaches_every_vehicle_but_those_that_keep_their_own()
    {
        using var vehicle = new DrivenVehicle();
        var settings = Veltra_RuntimeSettings.VeltraSettingsInstance!;
        // The preset is appended, so its index is the new length minus one and the existing ones
        // keep theirs.
        settings.behaviorTypes =
        [
            .. settings.behaviorTypes,
            new()
            {
                behaviorName = "Ice",
                ABS = false,
                gearShiftingThreshold = 0.5f,
            },
        ];
        Veltra.SetBehavior(settings.behaviorTypes.Length - 1);
        DrivenVehicle.Run(0.1f);
        Assert.False(vehicle.Car.Stability!.ABS);
        Assert.Equal(0.5f, vehicle.Car.Gearbox!.shiftThreshold);

        // The vehicle now ignores presets, so the ABS stays off as Ice left it when preset 0 is
        // chosen.
        vehicle.Car.ineffectiveBehavior = true;
        Veltra.SetBehavior(0);
        DrivenVehicle.Run(0.1f);
        Assert.False(vehicle.Car.Stability.ABS);
        // The settings are shared. Clearing them makes the next access start without Ice, so later
        // tests do not inherit it.
        Veltra_RuntimeSettings.Clear();
        Assert.DoesNotContain(Veltra_RuntimeSettings.VeltraSettingsInstance!.behaviorTypes, static b => b.behaviorName == "Ice");
    }

    [Fact]
    public void A_vehicle_is_put_elsewhere_at_rest_or_at_its_speed()
    {
        using var vehicle = new DrivenVehicle();
        DrivenVehicle.HoldUntil(Key.W, () => vehicle.Car.speed > 30);
        Veltra.Transport(vehicle.Car, new(100, 1, 50), Maths.Yaw(0), resetVelocity: false);
        Assert.Equal(new(100, 1, 50), vehicle.Node.Position);
        // 30 km/h is about 8.3 m/s, and yaw 0 points along Z, so the speed was kept through the
        // move.
        Assert.True(vehicle.Body.Velocity.Z > 8);
        // Without a car argument the same vehicle is moved, and by default it loses its speed.
        Veltra.Transport(new(0, 0.5f, 0), Maths.Yaw(90));
        DrivenVehicle.Run(4);
        Assert.Equal(0, vehicle.Body.Velocity.Length(), 0.02f);
        Assert.Equal(0, vehicle.Node.Position.Length(), 0.6f);
        Assert.Equal(90, vehicle.Node.Angles.Y, 0.5f);
    }

    [Fact]
    public void A_vehicle_on_its_roof_is_put_back_on_its_wheels()
    {
        using var vehicle = new DrivenVehicle();
        vehicle.Body.Teleport(new(0, 2, 0), Maths.FromAngles(0, 30, 180));
        // After two seconds it still lies on its roof. Righting comes only after a wait, within
        // the next four, and roughly keeps the heading of 30 degrees.
        DrivenVehicle.Run(2);
        Assert.True(vehicle.Node.Up.Y < 0);
        DrivenVehicle.Run(4);
        Assert.True(vehicle.Node.Up.Y > 0.99f);
        Assert.Equal(30, vehicle.Node.Angles.Y, 15f);
    }

    [Fact]
    public void A_wheel_goes_flat_comes_off_and_is_repaired()
    {
        using var vehicle = new DrivenVehicle();
        var wheel = vehicle.Car.FrontAxle!.leftWheelCollider!;
        var radius = wheel.Collider!.Radius;
        wheel.Deflate();
        // Switching the wheel off and on must neither restore the radius nor shrink it a second
        // time.
        wheel.IsEnabled = false;
        wheel.IsEnabled = true;
        Assert.Equal(radius * wheel.deflatedRadiusMultiplier, wheel.Collider.Radius, 1e-5f);

        // Counted first, because the detached wheel is recognised as the one body added, last in
        // the list.
        var bodies = Scenes.FindAll<Body>().Count;
        wheel.DetachWheel();
        DrivenVehicle.Run(3);
        Assert.False(wheel.wheelModel!.IsActive);
        var loose = Scenes.FindAll<Body>()[^1];
        Assert.Equal(bodies + 1, Scenes.FindAll<Body>().Count);
        // The loose wheel may stand or lie flat, but must neither sink into the ground nor hover.
        Assert.InRange(loose.Node.Position.Y, 0.05f, radius + 0.05f);
        // With one corner unsupported, the vehicle must lean at least slightly.
        Assert.True(vehicle.Node.Up.Y < 0.9999f);

        // One repair must undo both the flat tyre and the detachment.
        wheel.OnRepair();
        DrivenVehicle.Run(3);
        Assert.Equal(radius, wheel.Collider.Radius);
        Assert.True(wheel is { isGrounded: true, deflated: false, wheelModel.IsActive: true });
    }
}
