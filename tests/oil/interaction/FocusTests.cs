namespace Quarnby.Tests;

public sealed class FocusTests : IDisposable
{
    private readonly Run _run = new();
    private readonly PlayerInteraction _player;

    public FocusTests() => _player = _run.Scene.Add("Player").Add<PlayerInteraction>();

    public void Dispose() => _run.Dispose();

    private sealed class Thing : Interactable
    {
        public int Priority;
        public InteractionSlot Row;
        public override int FocusPriority => Priority;
        public override InteractionSlot Slot => Row;

        public override void Interact(PlayerInteraction player) { }
    }

    private sealed class Zone : Component, IInteractionZoneTrigger;

    private Thing Put(float distance, int priority = 0, InteractionSlot row = InteractionSlot.Building)
    {
        var node = _run.Scene.Add($"Thing at {distance}");
        node.Position = new(distance, 0, 0);
        node.Add<SphereCollider>(static c => c.Radius = 0.2f);
        return node.Add<Thing>(t => (t.Priority, t.Row) = (priority, row));
    }

    [Fact]
    public void A_newcomer_must_be_clearly_nearer_or_more_important()
    {
        var first = Put(2);
        Run.Frames(10);
        Assert.Same(first, _player.CurrentBuilding);
        Put(1.5f);
        Run.Frames(10);
        Assert.Same(first, _player.CurrentBuilding);
        var near = Put(1.3f);
        Run.Frames(10);
        Assert.Same(near, _player.CurrentBuilding);
        var important = Put(2.9f, priority: 1);
        var barrel = Put(2.5f, row: InteractionSlot.Item);
        Run.Frames(10);
        Assert.Same(important, _player.CurrentBuilding);
        Assert.Same(barrel, _player.CurrentItem);
        important.Node.Destroy();
        _player.SetInteractionEnabled(false);
        Assert.Null(_player.CurrentBuilding);
        Assert.Null(_player.CurrentItem);
    }

    [Fact]
    public void A_zone_with_offers_does_not_bring_the_building_within_reach()
    {
        var building = Put(20);
        var zone = new Node("Zone", building.Node) { Position = new(1, 0, 0) };
        zone.Add<BoxCollider>(static c => c.IsTrigger = true);
        Run.Frames(10);
        Assert.Same(building, _player.CurrentBuilding);
        zone.Add<Zone>();
        Run.Frames(10);
        Assert.Null(_player.CurrentBuilding);
    }

    [Fact]
    public void Offers_stand_as_long_as_their_owner_and_the_earliest_of_equals_goes_first()
    {
        var (owner, done) = (_run.Scene.Add("Owner").Add<Zone>(), 0);
        var offers = Enumerable
            .Range(0, 3)
            .Select(i => new InteractionOffer(owner, InteractionSlot.Building, InteractionIcon.Buy, () => done++, i == 2 ? -1 : 0)
            {
                Visible = true,
            })
            .ToArray();
        foreach (var offer in offers)
            InteractionOffers.Register(offer);
        Assert.Same(offers[0], InteractionOffers.GetBest(InteractionSlot.Building));
        Assert.Same(offers[1], InteractionOffers.GetBest(InteractionSlot.Building, exclude: offers[0]));
        offers[0].Execute();
        owner.Node.Destroy();
        offers[0].Execute();
        Assert.Equal(1, done);
        Assert.Null(InteractionOffers.GetBest(InteractionSlot.Building));
        foreach (var offer in offers)
            InteractionOffers.Unregister(offer);
    }

    [Fact]
    public void A_turned_zone_knows_who_stands_in_it()
    {
        var zone = _run.Scene.Add("Zone");
        zone.Angles = new(0, 45, 0);
        var trigger = zone.Add<BoxCollider>(static c => (c.IsTrigger, c.Size) = (true, new(10, 3, 1)));
        _player.Node.Position = new(3, 0, -3);
        Assert.True(InteractionOffers.IsLocalPedestrianInside(trigger));
        _player.Node.Position = new(3, 0, 3);
        Assert.False(InteractionOffers.IsLocalPedestrianInside(trigger));
        _player.Node.Position = default;
        trigger.IsEnabled = false;
        Assert.False(InteractionOffers.IsLocalPedestrianInside(trigger));
    }
}
