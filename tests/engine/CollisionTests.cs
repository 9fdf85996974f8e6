namespace Quarnby.Tests;

public class CollisionTests
{
    private sealed class Witness : Component
    {
        public readonly List<(
            string Part,
            string Own,
            string Other,
            float Impulse,
            Vector3 Velocity,
            Vector3 Normal,
            Vector3 Point,
            int Contacts
        )> Seen = [];

        private void See(string part, Collision c) =>
            Seen.Add(
                (
                    part,
                    c.Own.Node.Name,
                    c.OtherNode.Name,
                    c.Impulse.Length(),
                    c.RelativeVelocity,
                    c.Contacts.Count > 0 ? c.Contacts[0].Normal : default,
                    c.Contacts.Count > 0 ? c.Contacts[0].Point : default,
                    c.Contacts.Count
                )
            );

        protected override void CollisionBegan(Collision collision) => See("began", collision);

        protected override void CollisionStayed(Collision collision) => See("stayed", collision);

        protected override void CollisionEnded(Collision collision) => See("ended", collision);
    }

    private static (Body Body, Witness Witness) Car(Run run, string name, Vector3 position, Vector3 velocity)
    {
        var node = run.Scene.Add(name);
        node.Position = position;
        new Node("front", node) { LocalPosition = new(0, 0, 1) }.Add<BoxCollider>(b => b.Size = new(1.8f, 1.2f, 2));
        new Node("rear", node) { LocalPosition = new(0, 0, -1) }.Add<BoxCollider>(b => b.Size = new(1.8f, 1.2f, 2));
        var body = node.Add<Body>(b => (b.Mass, b.UsesGravity) = (1500, false));
        body.Velocity = velocity;
        return (body, node.Add<Witness>());
    }

    private static Body Box(Run run, Vector3 position, Vector3 size, float mass)
    {
        var node = run.Scene.Add("box");
        node.Position = position;
        node.Add<BoxCollider>(b => b.Size = size);
        node.Add<Witness>();
        return node.Add<Body>(b => b.Mass = mass);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(100)]
    public void The_first_report_of_a_crash_holds_its_full_weight(float kmh)
    {
        using var run = new Run();
        run.Scene.Add("wall").Add<BoxCollider>(b => b.Fit(new(new(-5, -5, 10), new(5, 5, 11))));
        // It may be anywhere before the wall when a step ends.
        for (var start = 0f; start < 0.6f; start += 0.1f)
        {
            var (car, witness) = Car(run, "car", new(0, 0, start), new(0, 0, kmh / 3.6f));
            Run.Frames(100);
            var crash = witness.Seen[0];
            Assert.Equal(("began", "front", "wall"), (crash.Part, crash.Own, crash.Other));
            Assert.Equal(1500 * kmh / 3.6f, crash.Impulse, 1500 * kmh / 3.6f * 0.12f);
            Assert.Equal(-kmh / 3.6f, crash.Velocity.Z, 0.1f);
            Assert.True(crash.Contacts > 0);
            Assert.Equal(-1, crash.Normal.Z, 0.01f);
            Assert.Equal(10, crash.Point.Z, 0.6f);
            // At a corner, or in the middle if it was stopped just before.
            Assert.True(MathF.Abs(crash.Point.X) is < 0.01f or (> 0.85f and < 0.95f));
            Assert.Single(witness.Seen, s => s.Part == "began");

            car.Velocity = new(0, 0, -5);
            Run.Frames(10);
            Assert.Equal("ended", witness.Seen[^1].Part);
            car.Node.Destroy();
        }
    }

    [Theory]
    [InlineData("table", 3, 0.1f, 1.5f)]
    [InlineData("board", 3, 0.5f, 0.1f)]
    [InlineData("post", 0.1f, 3, 0.1f)]
    public void What_is_fast_is_pushed_back_the_way_it_came(string thing, float width, float height, float length)
    {
        using var run = new Run();
        run.Scene.Add(thing).Add<BoxCollider>(b => b.Size = new(width, height, length));
        for (var start = 10f; start < 11; start += 0.1f)
        {
            var (car, _) = Car(run, "car", new(0, 0.05f, -start), new(0, 0, 50));
            for (var i = 0; i < 30; i++)
            {
                Run.Frames(1);
                Assert.InRange(car.Velocity.Y, -3, 3);
            }
            Assert.InRange(car.Node.Position.Z, -9, -1.9f - (length / 2));
            car.Node.Destroy();
        }
    }

    [Fact]
    public void What_a_truck_presses_against_a_wall_hardly_leaves_the_ground()
    {
        using var run = new Run();
        run.Scene.Add("ground").Add<BoxCollider>(b => b.Fit(new(new(-50, -1, -50), new(50, 0, 50))));
        run.Scene.Add("wall").Add<BoxCollider>(b => b.Fit(new(new(-5, 0, 2), new(5, 4, 3))));
        var upward = new List<float>();
        foreach (var aside in (float[])[-0.8f, 0, 0.8f])
        foreach (var gap in (float[])[0.2f, 0.7f, 1.2f, 1.7f])
        foreach (var turn in (float[])[-5, -2, 2, 5])
        {
            var car = Box(run, new(0, 0.7f, -gap), new(1.8f, 1.2f, 4), 1000);
            car.Node.Rotation = Maths.Yaw(turn);
            var truck = Box(run, new(aside, 1.1f, -6.5f - gap), new(2.4f, 1.8f, 7), 12_000);
            truck.Velocity = new(0, 0, 120 / 3.6f);
            upward.Add(0);
            for (var i = 0; i < 40; i++)
            {
                Run.Frames(1);
                upward[^1] = MathF.Max(upward[^1], car.Velocity.Y);
            }
            car.Node.Destroy();
            truck.Node.Destroy();
        }
        Assert.InRange(upward.Average(), 0, 1.4f);
    }

    /// <summary>As when a crash has pressed a fence through the wall of a van.</summary>
    [Theory]
    [InlineData(0.12f, 0.08f)]
    [InlineData(0.08f, 0.12f)]
    [InlineData(0.15f, 0.06f)]
    public void What_has_a_fence_between_its_walls_isnt_flung_out_of_it(float front, float rear)
    {
        using var run = new Run();
        run.Scene.Add("ground").Add<BoxCollider>(b => b.Fit(new(new(-50, -1, -50), new(50, 0, 50))));
        run.Scene.Add("fence").Add<BoxCollider>(b => b.Fit(new(new(-5, 0, -0.1f), new(5, 1, 0.1f))));
        var van = run.Scene.Add("van");
        van.Add<BoxCollider>(b => b.Fit(new(new(-1, 0.3f, 0.1f - front), new(1, 1.5f, 2))));
        van.Add<BoxCollider>(b => b.Fit(new(new(-1, 0.1f, -2), new(0.3f, 1.3f, rear - 0.1f))));
        van.Add<Witness>();
        var body = van.Add<Body>(b => b.Mass = 1500);
        for (var i = 0; i < 250; i++)
        {
            Run.Frames(1);
            Assert.InRange(body.Velocity.Length(), 0, 3);
        }
    }

    [Fact]
    public void Both_sides_are_told_and_a_wreck_that_vanishes_ends_it()
    {
        using var run = new Run();
        var (_, left) = Car(run, "left", new(0, 0, -6), new(0, 0, 10));
        var (right, other) = Car(run, "right", new(0, 0, 6), new(0, 0, -10));
        right.Node.Rotation = Maths.Yaw(180);
        Run.Frames(40);
        Assert.Equal(("right", "left"), (left.Seen[0].Other, other.Seen[0].Other));
        Assert.Equal(-20, left.Seen[0].Velocity.Z, 0.1f);
        Assert.Equal(15_000, left.Seen[0].Impulse, 2000f);
        Assert.Equal(left.Seen[0].Impulse, other.Seen[0].Impulse, 1f);

        run.Scene.Add("lid").Add<BoxCollider>(b => b.Fit(new(new(-9, 0.6f, -9), new(9, 1, 9))));
        var (pressed, witness) = Car(run, "pressed", new(0, 5, 0), new(0, -3, 0));
        Run.Frames(100);
        Assert.Equal("began", witness.Seen[0].Part);
        Scenes.FindNamed("lid")!.Destroy();
        Run.Frames(2);
        Assert.Equal("ended", witness.Seen[^1].Part);
        Assert.NotNull(pressed.Live);
    }

    public static TheoryData<string, bool> Rules =>
        new()
        {
            { "layers", false },
            { "excluded", false },
            { "pair", false },
            { "bodies", false },
            { "trigger", false },
            { "disabled", false },
            { "nothing", true },
        };

    [Theory]
    [MemberData(nameof(Rules))]
    public void Only_what_may_touch_stops(string rule, bool stops)
    {
        using var run = new Run();
        var floor = run.Scene.Add("floor");
        floor.Layer = Layers.Named("Floor");
        var ground = floor.Add<BoxCollider>(b => b.Size = new(20, 1, 20));
        var node = run.Scene.Add("ball");
        node.Position = new(0, 2, 0);
        var ball = node.Add<SphereCollider>();
        var body = node.Add<Body>();
        switch (rule)
        {
            case "layers":
                Layers.SetTouch(floor.Layer, node.Layer, false);
                break;
            case "excluded":
                ball.ExcludedLayers = 1 << floor.Layer;
                break;
            case "pair":
                Physics.IgnoreTouch(ground, ball);
                break;
            case "bodies":
                Physics.IgnoreTouch(floor.Add<Body>(b => b.IsKinematic = true), body);
                break;
            case "trigger":
                ground.IsTrigger = true;
                break;
            case "disabled":
                ground.IsEnabled = false;
                break;
        }
        Run.Frames(100);
        Assert.Equal(stops, node.Position.Y > 0);
    }

    [Fact]
    public void Surfaces_decide_how_far_things_slide_and_bounce()
    {
        using var run = new Run();
        var ice = new PhysicsSurface("Ice", 0.05f);
        var rubber = new PhysicsSurface("Rubber", 0.9f, 0.8f);
        run.Scene.Add("floor")
            .Add<BoxCollider>(b =>
            {
                b.Fit(new(new(-50, -1, -50), new(50, 0, 50)));
                b.Surface = ice;
            });
        var reached = new List<float>();
        foreach (var surface in (PhysicsSurface[])[ice, rubber])
        {
            var box = run.Scene.Add("box");
            box.Position = new(reached.Count * 5, 0.5f, 0);
            box.Add<BoxCollider>(b => b.Surface = surface);
            box.Add<Body>().Velocity = new(0, 0, 3);
            Run.Frames(400);
            reached.Add(box.Position.Z);
        }
        // v² / (2 µ g)
        Assert.Equal(9.2f, reached[0], 1.5f);
        Assert.InRange(reached[1], 0.7f, 1.3f);

        var ball = run.Scene.Add("ball");
        ball.Position = new(20, 3.5f, 0);
        ball.Add<SphereCollider>(s => s.Surface = rubber);
        ball.Add<Body>();
        Run.Frames(40);
        var top = 0f;
        for (var i = 0; i < 60; i++)
        {
            Run.Frames(1);
            top = MathF.Max(top, ball.Position.Y);
        }
        Assert.Equal(0.5f + (3 * 0.64f), top, 0.4f);
    }
}
