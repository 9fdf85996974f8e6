namespace Quarnby.Tests;

public class TriggerTests
{
    private sealed class Doorman : Component
    {
        public readonly List<string> Told = [];
        public int Stays;

        protected override void TriggerEntered(Collider other) => Told.Add("+" + other.Node.Name);

        protected override void TriggerLeft(Collider other) => Told.Add("-" + other.Node.Name);

        protected override void TriggerStayed(Collider other) => Stays++;
    }

    private sealed class Remover : Component
    {
        protected override void TriggerEntered(Collider other) => other.Node.Parent!.DestroyNow();
    }

    private static Doorman Zone(Run run, Vector3 position, string name = "zone")
    {
        var zone = run.Scene.Add(name);
        zone.Position = position;
        zone.Add<BoxCollider>(b => (b.Size, b.IsTrigger) = (new(4), true));
        return zone.Add<Doorman>();
    }

    private static Body Guest(Run run, Vector3 position)
    {
        var guest = run.Scene.Add("guest");
        guest.Position = position;
        new Node("foot", guest).Add<SphereCollider>(s => s.Radius = 0.3f);
        return guest.Add<Body>(b => b.UsesGravity = false);
    }

    [Fact]
    public void A_zone_and_its_guest_hear_of_each_other_even_while_the_guest_sleeps()
    {
        using var run = new Run();
        var zone = Zone(run, Vector3.Zero);
        run.Scene.Add("lamp inside").Add<BoxCollider>(b => b.Centre = new(0, 1.4f, 0));
        var guest = Guest(run, new(-5, 0, 0));
        var own = guest.Add<Doorman>();
        Run.Frames(2);
        Assert.Empty(zone.Told);
        guest.Velocity = new(2.5f, 0, 0);
        Run.Frames(100);
        Assert.Equal(["+foot"], zone.Told);
        Assert.Equal(["+zone"], own.Told);
        guest.Velocity = Vector3.Zero;
        Run.Frames(300);
        Assert.True(guest.IsAsleep);
        Assert.Equal(["+foot"], zone.Told);
        Assert.True(zone.Stays > 300);
        guest.Velocity = new(5, 0, 0);
        Run.Frames(100);
        Assert.Equal(["+foot", "-foot"], zone.Told);
        Assert.Equal(["+zone", "-zone"], own.Told);
    }

    public static TheoryData<string> WaysOut =>
        ["collider off", "collider gone", "node off", "node gone", "node gone now", "teleport", "body off", "zone off", "zone gone"];

    [Theory]
    [MemberData(nameof(WaysOut))]
    public void Nobody_is_forgotten_inside(string way)
    {
        using var run = new Run();
        var zone = Zone(run, Vector3.Zero);
        var guest = Guest(run, new(1, 0, 0));
        var own = guest.Add<Doorman>();
        Run.Frames(2);
        Assert.Equal(["+foot"], zone.Told);
        var collider = guest.Node.GetInChildren<Collider>()!;
        switch (way)
        {
            case "collider off":
                collider.IsEnabled = false;
                break;
            case "collider gone":
                collider.Destroy();
                break;
            case "node off":
                guest.Node.IsActive = false;
                break;
            case "node gone":
                guest.Node.Destroy();
                break;
            case "node gone now":
                guest.Node.DestroyNow();
                break;
            case "teleport":
                guest.Node.Position = new(100, 0, 0);
                break;
            case "body off":
                guest.IsEnabled = false;
                break;
            case "zone off":
                zone.Node.IsActive = false;
                break;
            case "zone gone":
                zone.Get<BoxCollider>()!.Destroy();
                break;
        }
        Run.Frames(2);
        Assert.Equal(["+foot", "-foot"], zone.Told);
        if (!guest.Node.IsDestroyed)
            Assert.Equal(["+zone", "-zone"], own.Told);
        Run.Frames(5);
        Assert.Equal(2, zone.Told.Count);
    }

    [Fact]
    public void Who_is_taken_away_by_the_first_zone_is_not_seen_by_the_next()
    {
        using var run = new Run();
        var first = run.Scene.Add("first");
        first.Add<BoxCollider>(b => (b.Size, b.IsTrigger) = (new(4), true));
        first.Add<Remover>();
        var second = Zone(run, Vector3.Zero);
        Guest(run, new(1, 0, 0));
        Run.Frames(3);
        Assert.Empty(second.Told);
    }

    [Fact]
    public void Triggers_meet_triggers_by_their_layers()
    {
        using var run = new Run();
        var hitch = Zone(run, Vector3.Zero, "hitch");
        var ring = Zone(run, new(10, 0, 0), "ring");
        var trailer = ring.Add<Body>(b => b.UsesGravity = false);
        Run.Frames(2);
        ring.Node.Position = new(1, 0, 0);
        Run.Frames(2);
        Assert.Equal(["+ring"], hitch.Told);
        Assert.Equal(["+hitch"], ring.Told);

        Layers.SetTouch(Layers.Default, Layers.Water, false);
        ring.Node.Layer = Layers.Water;
        Run.Frames(2);
        Assert.Equal(["+ring", "-ring"], hitch.Told);
        Assert.Equal(0, trailer.Velocity.Length());
    }
}
