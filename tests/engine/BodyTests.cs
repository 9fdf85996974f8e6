namespace Quarnby.Tests;

public class BodyTests
{
    private static void Ground(Run run) =>
        run
            .Scene.Add("ground")
            .Add<BoxCollider>(b =>
            {
                b.Size = new(200, 1, 200);
                b.Centre = new(0, -0.5f, 0);
            });

    private static Body Box(Run run, Vector3 position, float mass = 25, float size = 1)
    {
        var node = run.Scene.Add("box");
        node.Position = position;
        node.Add<BoxCollider>(b => b.Size = new(size));
        return node.Add<Body>(b => b.Mass = mass);
    }

    [Fact]
    public void A_box_falls_as_things_do_and_comes_to_rest_where_it_lands()
    {
        using var run = new Run();
        Ground(run);
        var box = Box(run, new(0, 10, 0));
        Run.Frames(50);
        Assert.Equal(-9.81f, box.Velocity.Y, 0.2f);
        Assert.Equal(10 - 4.9f, box.Node.Position.Y, 0.2f);
        Run.Frames(200);
        Assert.True(box.IsAsleep);
        Assert.Equal(0.5f, box.Node.Position.Y, 0.02f);
    }

    [Theory]
    [InlineData("barrel", 25)]
    [InlineData("ball", 1)]
    [InlineData("car", 1500)]
    public void Nothing_flies_through_a_thin_wall_at_200_kmh(string thing, float mass)
    {
        using var run = new Run();
        Ground(run);
        for (var i = 0; i < 20; i++)
        {
            var wall = run.Scene.Add("wall");
            wall.Position = new(i * 6, 2, 20);
            wall.Add<BoxCollider>(b => b.Size = new(5, 4, 0.1f));
            var node = run.Scene.Add(thing);
            node.Position = new(i * 6, 1.2f, i * 0.07f);
            if (thing == "barrel")
                node.Add<CapsuleCollider>(c => (c.Radius, c.Height) = (0.29f, 0.88f));
            else if (thing == "ball")
                node.Add<SphereCollider>(c => c.Radius = 0.1f);
            else
                node.Add<BoxCollider>(c => c.Size = new(1.8f, 1.2f, 4.2f));
            node.Add<Body>(b => b.Mass = mass).Velocity = new(0, 1, 200 / 3.6f);
        }
        Run.Frames(60);
        Assert.DoesNotContain(Scenes.FindAll<Body>(), b => b.Node.Position.Z > 20);
    }

    [Fact]
    public void A_compound_balances_on_its_common_centre_and_carries_its_nodes_along()
    {
        using var run = new Run();
        var hammer = run.Scene.Add("hammer");
        hammer.Position = new(0, 50, 0);
        hammer.Add<BoxCollider>(b => b.Size = new(0.2f, 0.2f, 2));
        var head = new Node("head", hammer) { LocalPosition = new(0, 0, 1.5f), LocalScale = new(2, 1, 1) };
        head.Add<BoxCollider>(b => b.Size = new(0.4f, 0.8f, 1));
        var body = hammer.Add<Body>(b => (b.Mass, b.UsesGravity) = (10, false));
        Run.Frames(1);
        // 0.08 m³ around 0 and 0.64 m³ around 1.5.
        Assert.Equal(1.5f * 0.64f / 0.72f, body.CentreOfMass!.Value.Z, 0.01f);

        var centre = body.WorldCentreOfMass;
        body.AddImpulse(new(0, 20, 0));
        body.AddAngularVelocity(new(0, 3, 0));
        Run.Frames(50);
        Assert.Equal(2, body.Velocity.Y, 0.01f);
        Assert.Equal(0, Vector3.Distance(centre + new Vector3(0, 2, 0), body.WorldCentreOfMass), 0.05f);
        Assert.True(Physics.Raycast(head.Position + new Vector3(0, 5, 0), -Vector3.UnitY, out var hit));
        Assert.Same(head, hit.Node);
        Assert.Same(body, hit.Body);

        body.CentreOfMass = new(0, 0, 0);
        Run.Frames(1);
        Assert.Equal(0, Vector3.Distance(body.WorldCentreOfMass, hammer.Position), 0.001f);
    }

    [Fact]
    public void Forces_obey_newton_and_nonsense_is_refused_once()
    {
        using var run = new Run();
        var body = Box(run, new(0, 100, 0), mass: 50);
        body.UsesGravity = false;
        for (var i = 0; i < 50; i++)
        {
            body.AddForce(new(100, 0, 0));
            body.AddAcceleration(new(0, 0, 3));
            Run.Frames(1);
        }
        Assert.Equal(new(2, 0, 3), body.Velocity, (a, b) => Vector3.Distance(a, b) < 0.01f);
        Assert.Equal(1, body.Node.Position.X, 0.05f);

        // A push at the edge turns it: a cube's inertia is m a² / 6.
        body.Velocity = Vector3.Zero;
        body.AddImpulseAt(new(0, 0, 10), body.WorldCentreOfMass + new Vector3(0.5f, 0, 0));
        Assert.Equal(-5 / (50 / 6f), body.AngularVelocity.Y, 0.01f);

        using var log = new CaughtLog();
        body.AddForce(new(float.NaN, 0, 0));
        body.Velocity = new(0, float.PositiveInfinity, 0);
        body.Node.Position = new(float.NaN, 0, 0);
        Run.Frames(2);
        Assert.Single(log.Errors);
        Assert.InRange(body.Node.Position.Y, 99, 101);
    }

    [Fact]
    public void What_is_carried_follows_the_hand_and_falls_when_let_go()
    {
        using var run = new Run();
        Ground(run);
        var hand = run.Scene.Add("hand");
        hand.Position = new(0, 2, 0);
        var barrel = Box(run, new(3, 0.5f, 0), size: 0.6f);
        Run.Frames(100);
        barrel.IsKinematic = true;
        barrel.Get<BoxCollider>()!.IsEnabled = false;
        barrel.Node.SetParent(hand, keepPlace: false);
        barrel.Node.SetLocalPlace(new(0, 0, 1), Quaternion.Identity);
        for (var i = 0; i < 20; i++)
        {
            hand.Position += new Vector3(0.1f, 0, 0);
            Run.Frames(1);
            Assert.Equal(hand.Position + Vector3.UnitZ, barrel.Node.Position);
            Assert.False(Physics.TouchesSphere(barrel.Node.Position, 0.2f));
        }
        barrel.Node.SetParent(null);
        barrel.Get<BoxCollider>()!.IsEnabled = true;
        barrel.IsKinematic = false;
        Run.Frames(100);
        Assert.Equal(new(2, 0.3f, 1), barrel.Node.Position, (a, b) => Vector3.Distance(a, b) < 0.03f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Cargo_rides_along_and_comes_off_where_the_truck_is(bool interpolated)
    {
        using var run = new Run();
        Ground(run);
        var truck = TestVehicle.Truck(run);
        truck.Body.IsInterpolated = interpolated;
        var barrel = Box(run, new(10, 0.5f, 0), size: 0.6f);
        Run.Frames(50);
        barrel.IsKinematic = true;
        barrel.Get<BoxCollider>()!.IsEnabled = false;
        barrel.Node.SetParent(truck.Node, keepPlace: false);
        barrel.Node.SetLocalPlace(new(0, 3.5f, -2), Quaternion.Identity);
        truck.Drive(7000);
        Run.Frames(600, 1 / 90.0);
        truck.Drive(brake: 40_000);
        Run.Frames(400, 1 / 90.0);
        Assert.True(truck.Node.Position.Z > 20);

        barrel.Node.SetParent(null);
        barrel.Node.Position = truck.Node.Position + new Vector3(4, 1, 0);
        barrel.Get<BoxCollider>()!.IsEnabled = true;
        barrel.IsKinematic = false;
        Run.Frames(100);
        Assert.Equal(truck.Node.Position + new Vector3(4, 0, 0), barrel.Node.Position, (a, b) => Vector3.Distance(a, b) < 0.5f);
        Assert.True(Physics.Raycast(barrel.Node.Position + new Vector3(0, 2, 0), -Vector3.UnitY, out var hit));
        Assert.Same(barrel, hit.Body);
    }

    [Fact]
    public void Sent_to_sleep_after_a_teleport_it_hangs_until_something_wakes_it()
    {
        using var run = new Run();
        Ground(run);
        var box = Box(run, new(0, 5, 0));
        Run.Frames(20);
        box.Teleport(new(10, 0.8f, 0), Quaternion.Identity);
        box.Sleep();
        Run.Frames(100);
        Assert.Equal(new(10, 0.8f, 0), box.Node.Position);
        box.Wake();
        Run.Frames(100);
        Assert.Equal(0.5f, box.Node.Position.Y, 0.02f);
    }

    [Fact]
    public void What_slides_past_goes_on_when_the_other_is_sent_to_sleep()
    {
        using var run = new Run();
        Ground(run);
        var box = Box(run, new(0, 0.5f, 0));
        var other = Box(run, new(0.99f, 0.5f, 0));
        Run.Frames(5);
        box.Velocity = new(0, 0, 10);
        Run.Frames(1);
        other.Sleep();
        Run.Frames(1);
        Assert.InRange(box.Velocity.Z, 8, 10);
    }

    [Fact]
    public void Lifted_in_whichever_step_while_it_dozes_off_it_falls()
    {
        using var run = new Run();
        Ground(run);
        var box = Box(run, new(0, 0.5f, 0));
        var steps = 1;
        for (; !box.IsAsleep; steps++)
            Run.Frames(1);
        for (var early = -1; early < 5; early++)
        {
            box.Teleport(new(0, 0.52f, 0), Quaternion.Identity);
            Run.Frames(steps - early);
            box.Teleport(new(0, 3, 0), Quaternion.Identity);
            Run.Frames(100);
            Assert.Equal(0.5f, box.Node.Position.Y, 0.02f);
        }
    }

    [Fact]
    public void A_lift_carries_what_stands_on_it()
    {
        using var run = new Run();
        var lift = run.Scene.Add("lift");
        lift.Add<BoxCollider>(b => b.Size = new(4, 0.2f, 4));
        var platform = lift.Add<Body>(b => b.IsKinematic = true);
        var box = Box(run, new(0, 0.6f, 0));
        Run.Frames(100);
        for (var i = 1; i <= 100; i++)
        {
            platform.MoveTo(new(i * 0.01f, i * 0.005f, 0), Quaternion.Identity);
            Run.Frames(1);
        }
        Run.Frames(10);
        Assert.Equal(new(1, 1.1f, 0), box.Node.Position, (a, b) => Vector3.Distance(a, b) < 0.05f);
    }

    [Fact]
    public void Drawn_between_steps_it_moves_evenly()
    {
        using var run = new Run();
        var body = Box(run, new(0, 50, 0));
        (body.IsInterpolated, body.UsesGravity) = (true, false);
        body.Velocity = new(6, 0, 0);
        Run.Frames(30, 1 / 60.0);
        var last = body.Node.Position.X;
        for (var i = 0; i < 60; i++)
        {
            Run.Frames(1, 1 / 60.0);
            Assert.Equal(0.1f, body.Node.Position.X - last, 0.002f);
            last = body.Node.Position.X;
        }
        body.Node.Position = new(0, 80, 0);
        Run.Frames(1, 1 / 60.0);
        Assert.Equal(80, body.Node.Position.Y, 0.01f);
        Assert.InRange(body.Node.Position.X, 0, 0.2f);
    }
}
