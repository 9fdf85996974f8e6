/*
 * Checks a Walker against blocks, terrain, bodies and trigger zones. Someone lays the ground and
 * puts a walker on or above it, Block adds obstacles, and Walk moves him frame by frame and
 * supplies the gravity. The tests then compare where he ended up, how high he got or what noticed
 * him. He is held 0.28 from a wall, which the expected positions subtract.
 */
namespace Quarnby.Tests;

public class WalkerTests
{
    private static void Block(Run run, string name, Vector3 min, Vector3 max, Quaternion? rotation = null)
    {
        var node = run.Scene.Add(name);
        // The box is given in the node's own space and the node stays at the world's origin, so a
        // rotation swings it about that point: a ramp that starts at Z = 0 keeps its foot at the
        // walker's feet.
        node.Rotation = rotation ?? Quaternion.Identity;
        node.Add<BoxCollider>(b => b.Fit(new(min, max)));
    }

    private static Walker Someone(Run run, Vector3 position)
    {
        Block(run, "ground", new(-50, -1, -50), new(50, 0, 50));
        var node = run.Scene.Add("someone");
        node.Position = position;
        return node.Add<Walker>();
    }

    /// <summary>Walks as the game does: at 60 frames a second, with gravity.</summary>
    private static float Walk(Walker walker, Vector3 velocity, float seconds)
    {
        var (fall, highest) = (velocity.Y, walker.Node.Position.Y);
        for (var i = 0; i < seconds * 60; i++)
        {
            Run.Frames(1, 1 / 60.0);
            // On the ground a steady 2 downwards keeps him in touch with it; in the air he gains
            // 15 a second. Without the check of fall, a jump would be cancelled in its first
            // frame, when he still counts as grounded.
            fall = walker.IsGrounded && fall <= 0 ? -2 : fall - (15 / 60f);
            walker.Move((velocity with { Y = fall }) / 60);
            highest = MathF.Max(highest, walker.Node.Position.Y);
        }
        return highest;
    }

    [Fact]
    public void He_stands_walks_and_jumps()
    {
        using var run = new Run();
        var walker = Someone(run, new(0, 2, 0));
        Walk(walker, default, 1.5f);
        Assert.True(walker.IsGrounded);
        Assert.Equal("ground", walker.Ground.Node.Name);
        Assert.Equal(0, walker.Node.Position.Y, 0.05f);
        Walk(walker, new(0, 0, 4), 2);
        Assert.Equal(8, walker.Node.Position.Z, 0.1f);
        Assert.Equal(4, walker.Velocity.Z, 0.1f);
        // v² / 2 g
        Assert.Equal(1.2f, Walk(walker, new(0, 6, 0), 2), 0.15f);
        Assert.True(walker.IsGrounded);
    }

    [Fact]
    public void Who_is_pushed_into_a_cliff_does_not_run_up_it()
    {
        using var run = new Run();
        var walker = run.Scene.Add("someone").Add<Walker>();
        float[] row = [0, 0, 0, 9, 9];
        run.Scene.Add("land")
            .Add<TerrainCollider>(land => land.Grid = new(Vector2.Zero, 2, 5, 5, [.. row, .. row, .. row, .. row, .. row]));
        // Columns are 2 apart, so the land climbs from 0 at X = 4 to 9 at X = 6. At 4.1 that makes
        // 0.1 × 4.5 = 0.45: he starts on the cliff face and has to end at its foot.
        walker.Node.Position = new(4.1f, 0.45f, 4);
        Assert.InRange(Walk(walker, new(5, 0, 0), 2), 0, 1);
        Assert.InRange(walker.Node.Position.X, 3, 4);
    }

    [Theory]
    [InlineData("steps", 0.2f, true)]
    [InlineData("steps", 0.45f, false)]
    [InlineData("ramp", 30, true)]
    [InlineData("ramp", 60, false)]
    public void He_climbs_what_is_low_or_gentle_enough(string way, float amount, bool climbs)
    {
        using var run = new Run();
        var walker = Someone(run, Vector3.Zero);
        if (way == "steps")
            for (var i = 0; i < 5; i++)
                Block(run, "step", new(-2, 0, 3 + (i * 0.4f)), new(2, (i + 1) * amount, 20));
        else
            Block(run, "ramp", new(-2, -1, 0), new(2, 0, 20), Maths.FromAngles(-amount, 0, 0));
        var highest = Walk(walker, new(0, 0, 3), 2.5f);
        // Five steps of 0.2 reach 1.0, so above 0.8 he is on the last one.
        Assert.Equal(climbs, highest > 0.8f);
        if (!climbs)
            Assert.InRange(highest, -0.1f, 0.35f);
        if (!climbs || way == "steps")
            return;
        // Downhill he keeps his feet on the ground.
        for (var i = 0; i < 60; i++)
        {
            // One frame per call, so a single frame without ground contact fails the test.
            Walk(walker, new(0, 0, -3), 1 / 60f);
            Assert.True(walker.IsGrounded);
        }
    }

    [Fact]
    public void Walls_turn_him_aside_and_corners_hold_him()
    {
        using var run = new Run();
        var walker = Someone(run, Vector3.Zero);
        Block(run, "wall", new(-10, 0, 3), new(10, 3, 3.1f));
        Block(run, "side", new(4, 0, -10), new(4.1f, 3, 10));
        Walk(walker, new(2, 0, 3), 1.5f);
        // The wall stops his way forward but takes nothing from his 2 a second sideways: 2 × 1.5 =
        // 3.
        Assert.Equal(3, walker.Node.Position.X, 0.15f);
        Assert.Equal(3 - 0.28f, walker.Node.Position.Z, 0.05f);
        Walk(walker, new(3, 0, 3), 3);
        Assert.Equal(new(4 - 0.28f, 0, 3 - 0.28f), walker.Node.Position, (a, b) => Vector3.Distance(a, b) < 0.08f);
    }

    [Fact]
    public void He_shoves_a_barrel_but_not_a_truck_and_the_truck_shoves_him()
    {
        using var run = new Run();
        var walker = Someone(run, Vector3.Zero);
        var barrel = run.Scene.Add("barrel");
        barrel.Position = new(0, 0.45f, 2);
        barrel.Add<CapsuleCollider>(c => (c.Radius, c.Height) = (0.29f, 0.9f));
        barrel.Add<Body>(b => b.Mass = 25);
        Walk(walker, new(0, 0, 3), 2);
        Assert.True(barrel.Position.Z > 3);
        Assert.True(walker.Node.Position.Z > 2);

        var truck = TestVehicle.Truck(run, new(20, 0, 0));
        walker.Node.Position = new(16, 0, 0);
        truck.Drive(brake: 40_000);
        Walk(walker, new(3, 0, 0), 2);
        Assert.Equal(20, truck.Node.Position.X, 0.01f);
        // Unhindered he would reach 16 + 6 = 22; the truck's side, 1.25 from its middle, holds
        // him.
        Assert.Equal(20 - 1.25f - 0.28f, walker.Node.Position.X, 0.1f);

        truck.Drive();
        walker.Node.Position = new(20.3f, 0, 10);
        truck.Body.Velocity = new(0, 0, 14);
        Walk(walker, default, 0.5f);
        Assert.True(truck.Body.Velocity.Z > 12);
        // At 14 a second the truck gets about 7 far in half a second. Left standing at 10, he
        // would be 3 from its origin, so 4 to 5 means that he was pushed along ahead of it.
        Assert.InRange(walker.Node.Position.Z - truck.Node.Position.Z, 4, 5);
    }

    [Fact]
    public void Zones_notice_him_until_he_sits_down_elsewhere()
    {
        using var run = new Run();
        var walker = Someone(run, Vector3.Zero);
        var zone = run.Scene.Add("zone");
        zone.Position = new(0, 1, 5);
        zone.Add<BoxCollider>(b => (b.Size, b.IsTrigger) = (new(2), true));
        var inside = zone.Add<Count>();
        // Takes him to Z = 4.5, inside the zone that spans 4 to 6.
        Walk(walker, new(0, 0, 3), 1.5f);
        Assert.Equal(1, inside.Now);
        walker.IsEnabled = false;
        Run.Frames(1);
        Assert.Equal(0, inside.Now);
    }

    /// <summary>
    /// Entries less exits, so a doubled or missing call shows in Now.
    /// </summary>
    private sealed class Count : Component
    {
        public int Now;

        protected override void TriggerEntered(Collider other) => Now++;

        protected override void TriggerLeft(Collider other) => Now--;
    }
}
