namespace Quarnby.Tests;

public class JointTests
{
    private static void Ground(Run run, float tilt = 0)
    {
        var ground = run.Scene.Add("ground");
        ground.Rotation = Maths.FromAngles(tilt, 0, 0);
        ground.Add<BoxCollider>(b => b.Fit(new(new(-500, -1, -500), new(500, 0, 500))));
    }

    /// <summary>Eight tonnes on two axles, its hitch a metre behind the truck.</summary>
    private static (TestVehicle Truck, Body Trailer, Joint Joint) Road(Run run, float tilt = 0)
    {
        Ground(run, tilt);
        var rotation = Maths.FromAngles(tilt, 0, 0);
        var truck = TestVehicle.Truck(run, default, rotation);
        var node = run.Scene.Add("trailer");
        node.SetPlace(Vector3.Transform(new(0, 0, -9), rotation), rotation);
        node.Add<BoxCollider>(b => b.Fit(new(new(-1.2f, 1, -3.5f), new(1.2f, 3, 3.5f))));
        var trailer = node.Add<Body>(b => (b.Mass, b.CentreOfMass, b.SleepsBelow) = (8000, new(0, 1.3f, -0.5f), 0.05f));
        foreach (var z in (float[])[-0.6f, -1.8f])
        foreach (var x in (float[])[-1, 1])
            new Node("wheel", node) { LocalPosition = new(x, 0.7f, z) }.Add<WheelCollider>(w =>
            {
                w.Mass = 320;
                w.Radius = 0.5f;
                w.Spring = 300_000;
                w.Damper = 20_000;
                w.SuspensionDistance = 0.25f;
            });
        var joint = node.Add<Joint>(j =>
        {
            j.Anchor = new(0, 0.9f, 4.2f);
            j.AngularMotionX = JointMotion.Limited;
            j.AngularMotionY = JointMotion.Free;
            j.AngularMotionZ = JointMotion.Limited;
            (j.LowAngularLimitX, j.HighAngularLimitX, j.AngularLimitZ) = (-20, 20, 10);
            j.ConnectedBody = truck.Body;
        });
        return (truck, trailer, joint);
    }

    private static float Gap(TestVehicle truck, Joint joint) =>
        Vector3.Distance(joint.Node.ToWorld(joint.Anchor), truck.Node.ToWorld(joint.ConnectedAnchor));

    [Fact]
    public void A_trailer_follows_through_bends_and_holds_at_its_hitch()
    {
        using var run = new Run();
        var (truck, trailer, joint) = Road(run);
        Run.Frames(100);
        var (widest, bend) = (0f, 0f);
        for (var i = 0; i < 1000; i++)
        {
            truck.Drive(truck.Speed < 30 ? 6000 : 0, steer: 12 * MathF.Sin(i * 0.01f));
            Run.Frames(1);
            widest = MathF.Max(widest, Gap(truck, joint));
            bend = MathF.Max(bend, MathF.Abs(Maths.DeltaAngle(truck.Node.Angles.Y, trailer.Node.Angles.Y)));
        }
        Assert.InRange(widest, 0, 0.03f);
        Assert.InRange(bend, 8, 60);
        Assert.InRange(truck.Speed, 20, 40);
        Assert.True(trailer.Node.Up.Y > 0.98f);

        joint.SetAllMotions(JointMotion.Free);
        truck.Drive(7000);
        Run.Frames(200);
        Assert.True(Gap(truck, joint) > 1);
    }

    [Fact]
    public void Parked_on_a_slope_truck_and_trailer_fall_asleep_where_they_stand()
    {
        using var run = new Run();
        var (truck, trailer, _) = Road(run, MathF.Atan(0.15f) * Maths.ToDegrees);
        truck.Drive(brake: 40_000);
        Run.Frames(150);
        var (a, b) = (truck.Node.Position, trailer.Node.Position);
        Run.Frames(1000);
        Assert.Equal(0, Vector3.Distance(a, truck.Node.Position) + Vector3.Distance(b, trailer.Node.Position), 0.01f);
        Assert.True(truck.Body.IsAsleep && trailer.IsAsleep);
    }

    [Fact]
    public void A_crash_tears_the_hitch_and_a_truck_that_vanishes_lets_go()
    {
        using var run = new Run();
        var (truck, trailer, joint) = Road(run);
        run.Scene.Add("wall").Add<BoxCollider>(b => b.Fit(new(new(-9, 0, 30), new(9, 5, 35))));
        var broken = 0;
        joint.Broke.Join(_ => broken++);
        joint.BreakForce = 300_000;
        truck.Drive(6000);
        Run.Frames(200);
        Assert.Equal(0, broken);
        truck.Body.Velocity = trailer.Velocity = new(0, 0, 15);
        Run.Frames(200);
        Assert.Equal(1, broken);
        Assert.True(joint.IsDestroyed);

        var other = trailer.Add<Joint>(j => j.ConnectedBody = truck.Body);
        Run.Frames(5);
        truck.Node.Destroy();
        Run.Frames(5);
        Assert.Null(other.ConnectedBody);
        trailer.Velocity = new(0, 0, -5);
        Run.Frames(10);
        Assert.InRange(trailer.Velocity.Z, -6, -3);
    }

    [Fact]
    public void Whoever_hears_that_a_joint_tore_may_take_others_away()
    {
        using var run = new Run();
        var joints = Enumerable
            .Range(0, 3)
            .Select(i =>
            {
                var weight = run.Scene.Add("weight");
                weight.Position = new(i * 5, 10, 0);
                weight.Add<BoxCollider>();
                weight.Add<Body>();
                return weight.Add<Joint>();
            })
            .ToArray();
        joints[2].BreakForce = 1;
        joints[2].Broke.Join(_ => joints[0].Node.IsActive = joints[1].Node.IsActive = false);
        Run.Frames(20);
        Assert.True(joints[2].IsDestroyed);
        Assert.True(joints[2].Node.Position.Y < 10);
    }

    [Fact]
    public void Hitched_from_half_a_metre_off_the_trailer_is_drawn_in_without_a_jerk()
    {
        using var run = new Run();
        var (truck, trailer, joint) = Road(run);
        joint.ConnectedBody = null;
        joint.SetAllMotions(JointMotion.Free);
        trailer.Node.Position -= new Vector3(0.2f, 0, 0.5f);
        Run.Frames(100);
        joint.ConnectedAnchor = new(0, 0.9f, -4.8f);
        joint.ConnectedBody = truck.Body;
        (joint.MotionX, joint.MotionY, joint.MotionZ) = (JointMotion.Locked, JointMotion.Locked, JointMotion.Locked);
        var fastest = 0f;
        for (var i = 0; i < 150; i++)
        {
            Run.Frames(1);
            fastest = MathF.Max(fastest, MathF.Max(trailer.Velocity.Length(), truck.Body.Velocity.Length()));
        }
        Assert.InRange(fastest, 0.05f, 1.5f);
        Assert.InRange(Gap(truck, joint), 0, 0.03f);
    }

    [Fact]
    public void What_is_bent_far_beyond_its_limits_comes_back_without_a_jerk()
    {
        using var run = new Run();
        var (truck, trailer, joint) = Road(run);
        (joint.AngularMotionY, joint.AngularLimitY) = (JointMotion.Limited, 30);
        Run.Frames(20);
        var (hitch, turn) = (truck.Node.ToWorld(joint.ConnectedAnchor), Maths.Yaw(90));
        trailer.Node.SetPlace(hitch - Vector3.Transform(joint.Anchor, turn), turn);
        var fastest = 0f;
        for (var i = 0; i < 150; i++)
        {
            Run.Frames(1);
            fastest = MathF.Max(fastest, (trailer.AngularVelocity - truck.Body.AngularVelocity).Length());
        }
        Assert.InRange(fastest, 0.3f, 1.5f);
        Assert.InRange(Maths.DeltaAngle(truck.Node.Angles.Y, trailer.Node.Angles.Y), 20, 35);
    }

    [Fact]
    public void A_door_swings_to_its_stop_and_stays_shut_when_latched()
    {
        using var run = new Run();
        var post = run.Scene.Add("post").Add<Body>(b => b.IsKinematic = true);
        var door = run.Scene.Add("door");
        door.Position = new(0.5f, 1, 0);
        door.Add<BoxCollider>(b => b.Size = new(1, 2, 0.05f));
        var body = door.Add<Body>(b => (b.Mass, b.UsesGravity) = (30, false));
        var hinge = door.Add<Joint>(j =>
        {
            (j.Anchor, j.ConnectedBody) = (new(-0.5f, 0, 0), post);
            j.MakeHinge(Vector3.UnitY, -70, 0);
        });
        // At the hinge a quarter of the spin is left.
        body.AddAngularVelocity(new(0, -8, 0));
        var angles = new List<float>();
        void Swing()
        {
            for (var i = 0; i < 80; i++)
            {
                Run.Frames(1);
                angles.Add(door.Angles.Y);
                Assert.Equal(0, Vector3.Distance(new(0, 1, 0), door.ToWorld(hinge.Anchor)), 0.01f);
            }
        }
        Swing();
        Assert.Equal(-70, angles.Min(), 3f);
        body.AddAngularVelocity(new(0, 12, 0));
        Swing();
        Assert.Equal(0, angles.Max(), 3f);

        hinge.SetAllMotions(JointMotion.Locked);
        Run.Frames(50);
        body.AddAngularVelocity(new(0, -3, 0));
        Run.Frames(20);
        Assert.Equal(0, door.Angles.Y, 0.5f);
    }

    [Fact]
    public void A_loose_part_hangs_on_its_car_and_follows_it_stiffly_when_carried()
    {
        using var run = new Run();
        Ground(run);
        var car = TestVehicle.Car(run);
        var hood = new Node("hood", car.Node) { LocalPosition = new(0, 1.5f, 1) };
        hood.Add<BoxCollider>(b =>
        {
            b.Size = new(1.4f, 0.05f, 1);
            b.Centre = new(0, 0, 0.5f);
        });
        var body = hood.Add<Body>(b => b.Mass = 10);
        var joint = hood.Add<Joint>(j => j.ConnectedBody = car.Body);
        var constraint = hood.Add<ParentConstraint>(c => c.Sources.Add(new() { Node = car.Node, Offset = new(0, 1.5f, 1) }));
        car.Drive(1000);
        for (var i = 0; i < 200; i++)
        {
            Run.Frames(1);
            Assert.Equal(0, Vector3.Distance(car.Node.ToWorld(new(0, 1.5f, 1)), hood.Position), 0.001f);
        }
        Assert.True(car.Speed > 30);

        // Loose: it may flap up by 60°, and stays on.
        constraint.IsActive = false;
        joint.MakeHinge(Vector3.UnitX, -60, 0);
        Run.Frames(20);
        body.AddAngularVelocity(Vector3.Transform(new(-20, 0, 0), car.Node.Rotation));
        var flap = 0f;
        for (var i = 0; i < 50; i++)
        {
            Run.Frames(1);
            flap = MathF.Min(flap, hood.LocalAngles.X);
            Assert.Equal(0, Vector3.Distance(car.Node.ToWorld(new(0, 1.5f, 1)), hood.Position), 0.05f);
        }
        Assert.InRange(flap, -68, -20);

        // Off: it falls and the car drives on.
        joint.SetAllMotions(JointMotion.Free);
        hood.SetParent(null);
        Run.Frames(150);
        Assert.True(Vector3.Distance(car.Node.Position, hood.Position) > 3);
        Assert.InRange(hood.Position.Y, 0, 0.2f);

        car.Drive(brake: 5000);
        Run.Frames(700);
        Assert.True(car.Body.IsAsleep);
    }

    [Fact]
    public void A_ragdoll_thrown_to_the_ground_holds_together_and_comes_to_rest()
    {
        using var run = new Run();
        Ground(run);
        Body Part(string name, Vector3 at, Vector3 size, float mass, Body? on, Vector3 joint, bool isHinge)
        {
            var node = run.Scene.Add(name);
            node.Position = at;
            node.Add<CapsuleCollider>(c => (c.Radius, c.Height) = (size.X / 2, size.Y));
            var body = node.Add<Body>(b => (b.Mass, b.SleepsBelow, b.AngularDamping) = (mass, 0.4f, 1.5f));
            if (on is null)
                return body;
            node.Add<Joint>(j =>
            {
                (j.ConnectedBody, j.Anchor) = (on, joint - at);
                if (isHinge)
                    j.MakeHinge(Vector3.UnitX, 0, 120);
                else
                {
                    j.AngularMotionX = JointMotion.Limited;
                    j.AngularMotionY = JointMotion.Limited;
                    j.AngularMotionZ = JointMotion.Limited;
                    j.LowAngularLimitX = -50;
                    j.HighAngularLimitX = 50;
                    j.AngularLimitY = 20;
                    j.AngularLimitZ = 40;
                }
            });
            return body;
        }
        var hips = Part("hips", new(0, 3, 0), new(0.3f, 0.4f, 0), 15, null, default, false);
        var chest = Part("chest", new(0, 3.45f, 0), new(0.34f, 0.5f, 0), 20, hips, new(0, 3.2f, 0), false);
        Part("head", new(0, 3.9f, 0), new(0.2f, 0.26f, 0), 5, chest, new(0, 3.75f, 0), false);
        foreach (var side in (int[])[-1, 1])
        {
            var thigh = Part("thigh", new(side * 0.12f, 2.6f, 0), new(0.14f, 0.45f, 0), 8, hips, new(side * 0.12f, 2.82f, 0), false);
            Part("shin", new(side * 0.12f, 2.15f, 0), new(0.11f, 0.45f, 0), 4, thigh, new(side * 0.12f, 2.38f, 0), true);
            var arm = Part("arm", new(side * 0.26f, 3.5f, 0), new(0.1f, 0.3f, 0), 3, chest, new(side * 0.26f, 3.65f, 0), false);
            Part("forearm", new(side * 0.26f, 3.2f, 0), new(0.08f, 0.3f, 0), 2, arm, new(side * 0.26f, 3.35f, 0), true);
        }
        var parts = Scenes.FindAll<Body>();
        foreach (var part in parts)
            part.Velocity = new(3, 2, 9);
        var widest = 0f;
        for (var i = 0; i < 500; i++)
        {
            Run.Frames(1);
            foreach (var joint in Scenes.FindAll<Joint>())
                widest = MathF.Max(
                    widest,
                    Vector3.Distance(joint.Node.ToWorld(joint.Anchor), joint.ConnectedBody!.Node.ToWorld(joint.ConnectedAnchor))
                );
        }
        Assert.InRange(widest, 0, 0.12f);
        Assert.All(parts, p => Assert.InRange(p.Node.Position.Y, 0, 0.8f));
        Assert.True(parts.All(p => p.IsAsleep));
    }
}
