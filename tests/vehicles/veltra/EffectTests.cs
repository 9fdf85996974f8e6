/*
 * Checks what a vehicle shows and sounds like: smoke, skid marks, exhaust, sparks, camera sway,
 * body lean and calipers, and how distance switches extras off. Each test brings a DrivenVehicle
 * into the state that causes an effect, then reads emitters, meshes or nodes. Calm driving is
 * checked as well as the effect itself, so that neither a missing effect nor a constant one
 * passes.
 */
namespace Quarnby.Tests;

public sealed class EffectTests
{
    /// <summary>
    /// Looks at the first emitter of each wheel; one smoking wheel is enough.
    /// </summary>
    private static bool Smokes(DrivenVehicle vehicle) =>
        vehicle.Car.Particles!.wheelParticles.Any(static w => w.allWheelParticles[0]!.WheelParticles!.IsEmitting);

    [Fact]
    public void Locked_tyres_smoke_and_leave_marks_and_rolling_ones_make_no_garbage()
    {
        using var vehicle = new DrivenVehicle();
        var marks = Veltra_SkidmarksManager.Instance.skidmarks[0]!;
        vehicle.Cruise(60, 15);
        // Removes marks left while speeding up, so that the count below belongs to steady rolling.
        Veltra.CleanSkidmarks();
        vehicle.Cruise(60, 1);
        // Taken after 16 seconds of driving, when one-off allocations are over. Only this thread
        // is counted, so worker threads do not show here.
        var before = GC.GetAllocatedBytesForCurrentThread();
        DrivenVehicle.Run(0.5f);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.False(Smokes(vehicle) || marks.numMarks > 0);
        Assert.All(
            vehicle.Car.OtherAddonsManager!.WheelBlur!.wheelBlurRenderers,
            static w => Assert.InRange(w.blurIntensity, 0.15f, 0.25f)
        );
        DrivenVehicle.Hold(Key.Space, 1);
        Assert.True(Smokes(vehicle));
        Assert.InRange(marks.numMarks, 40, 200);
    }

    [Theory]
    [InlineData(Key.D)]
    [InlineData(Key.S)]
    public void The_drivers_view_taken_at_speed_sways_a_little_and_never_jumps_on_a_fast_screen(Key key)
    {
        using var vehicle = new DrivenVehicle();
        var head = vehicle.Node.GetInChildren<Veltra_HoodCamera>()!;
        vehicle.Cruise(90, 15);
        var (rest, last) = (head.Node.LocalPosition, head.Node.LocalPosition);
        // Switched on only at speed, so the sway must set in gently from the resting place.
        head.SetSwaying(true);
        Input.FeedKey(key, down: true);
        for (var frame = 0; frame < 220; frame++)
        {
            // 220 frames of 1/144 second are about 1.5 seconds. These are shorter than the usual
            // 0.02, so a view that moved only every few frames would show as jumps.
            Run.Frames(1, 1 / 144.0);
            Assert.InRange(Vector3.Distance(last, head.Node.LocalPosition), 0, 0.01f);
            last = head.Node.LocalPosition;
        }
        // The small steps must still add up to 2 to 4 cm, so a view that stands still fails too.
        Assert.InRange(Vector3.Distance(rest, last), 0.02f, 0.04f);
    }

    [Fact]
    public void Marks_skip_near_points_and_jumps_and_the_ring_forgets_its_oldest()
    {
        using var vehicle = new DrivenVehicle();
        // Without workers the mesh is finished after the single frame that QuadsAfter runs.
        Veltra_RuntimeSettings.VeltraSettingsInstance!.multithreading = false;
        var marks = Veltra_SkidmarksManager.Instance.skidmarks[1]!;
        marks.maxMarks = 4;
        var last = -1;
        // Adds marks, each linked to the one before, and counts the quads with an extent; unused
        // ones have equal corners. The last index outlives the call, so the next call continues
        // the same track.
        int QuadsAfter(params float[] places)
        {
            foreach (var z in places)
                last = marks.AddSkidMark(new(5, 0, z), Vector3.UnitY, 1, 0.2f, last);
            Run.Frames(1);
            return marks.Get<ModelRenderer>()!.Model!.Levels[0].Vertices.Chunk(4).Count(static q => q[0].Position != q[2].Position);
        }

        // The first mark has nothing to join, and 0.19 is too near to count.
        Assert.Equal(0, QuadsAfter(1, 1.19f));
        // 0.21 from the mark at 1 is enough. The skipped point at 1.19 must not serve as the
        // start, or this one would be too near as well.
        Assert.Equal(1, QuadsAfter(1.21f));
        // The jump to 14 begins a new stretch without a quad, and 15 joins it.
        Assert.Equal(2, QuadsAfter(14, 15));
        // The ring of four is full, so this fifth mark replaces the one at 1. The quad to 1.21
        // goes as the new one comes, and the count stays at 2.
        Assert.Equal(2, QuadsAfter(16));
        marks.Clean();
        // The remembered index is still passed in, but must not join the new mark to a cleared
        // one.
        Assert.Equal(0, QuadsAfter(17));
    }

    [Fact]
    public void The_exhaust_smokes_at_rest_pops_when_the_driver_lifts_off_and_burns_blue_with_nitrous()
    {
        using var vehicle = new DrivenVehicle("sport_pickup");
        var pipe = vehicle.Car.OtherAddonsManager!.Exhausts!.Exhaust[0];
        Assert.True(pipe.Get<ParticleEmitter>()!.IsEmitting);
        DrivenVehicle.HoldUntil(Key.W, () => vehicle.Car is { speed: > 60, engineRPM: > 5250 });
        Assert.False(pipe.Get<ParticleEmitter>()!.IsEmitting || pipe.popping);
        // The throttle was released when the last HoldUntil returned, and that sets off the pop.
        // F12 is here because HoldUntil needs a key. A timeout would return 2 and fail the range.
        Assert.InRange(DrivenVehicle.HoldUntil(Key.F12, () => pipe.popping, 2), 0, 1);
        DrivenVehicle.Run(0.7f);
        Assert.False(pipe.popping);
        // HoldUntil holds one key only, so the condition presses the throttle as well, through a
        // helper that returns true.
        DrivenVehicle.HoldUntil(Key.LeftShift, () => Press(Key.W) && pipe.popping, 5);
        Assert.Equal(pipe.boostFlameColor, pipe.flame!.Color);

        static bool Press(Key key)
        {
            Input.FeedKey(key, down: true);
            return true;
        }
    }

    [Fact]
    public void Sparks_fly_at_a_crash_and_stop_while_the_vehicle_leans_on_the_wall()
    {
        using var vehicle = new DrivenVehicle();
        var sparks = vehicle.Car.Particles!;
        Scenes.Active.Add("wall").Add<BoxCollider>(static b => b.Fit(new(new(-5, 0, 30), new(5, 3, 31))));
        // The result is the time to the crash. Less than 1 would mean sparks without contact, and
        // 20 that none came.
        Assert.InRange(DrivenVehicle.HoldUntil(Key.W, () => sparks.contactSparkeList[0].IsPlaying, 20), 1, 19);
        // The vehicle keeps pushing against the wall, and contact without a new blow must make no
        // sparks.
        DrivenVehicle.Hold(Key.W, 4);
        Assert.DoesNotContain(sparks.contactSparkeList.Concat(sparks.scratchSparkeList), static s => s.IsPlaying);
    }

    [Fact]
    public void Distance_switches_extras_off_by_steps_and_nearness_wakes_no_parked_drivetrain()
    {
        using var vehicle = new DrivenVehicle();
        var (car, camera) = (vehicle.Car, Scenes.Active.Add("camera").Add<Camera>());
        (bool Sound, bool Damage, bool Aids) From(float metres)
        {
            // The vehicle stands near the origin, so the camera's X is about its distance.
            camera.Node.Position = new(metres, 0, 0);
            Run.Frames(2);
            return (car.Audio!.IsEnabled, car.Damage!.IsEnabled, car.Stability!.IsEnabled);
        }

        Assert.Equal((true, true, true), From(63));
        // Damage and aids stop between 63 and 70 metres, the sound between 70 and 78.
        Assert.Equal((true, false, false), From(70));
        Assert.Equal((false, false, false), From(78));
        car.IsEnabled = false;
        VeltraDrivetrainSleeper.SetDrivetrainActive(car, false);
        // Coming near brings back sound and damage, but the aids belong to the sleeping drivetrain
        // and stay off.
        Assert.Equal((true, true, false), From(10));
    }

    [Fact]
    public void The_body_leans_out_of_a_bend_and_calipers_steer_without_spinning()
    {
        using var vehicle = new DrivenVehicle();
        Input.FeedKey(Key.D, down: true);
        vehicle.Cruise(30, 6);
        // DeltaAngle gives a signed angle, so 359 would count as -1 and a lean to the wrong side
        // fails.
        Assert.InRange(Maths.DeltaAngle(0, vehicle.Car.OtherAddonsManager!.BodyTilt!._tiltRoot.LocalAngles.Z), 0.5f, 1.5f);
        var caliper = vehicle.Node.GetInChildren<Veltra_Caliper>()!;
        var wheel = caliper.wheelCollider!;
        Assert.Equal(wheel.Collider!.SteerAngle, caliper.Node.Parent!.LocalAngles.Y, 0.1f);
        // Measured along the vehicle's up axis: a caliper that turned with the wheel would move
        // above or below its centre.
        Assert.Equal(0, Vector3.Dot(caliper.Node.Position - wheel.wheelModel!.Position, vehicle.Node.Up), 0.01f);
    }
}
