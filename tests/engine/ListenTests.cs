namespace Quarnby.Tests;

public class ListenTests
{
    private sealed class Bell
    {
        public Signal Rang { get; } = new();

        public int Listeners => ((ISignal)Rang).Heard.Count();

        public void Ring() => Rang.Raise();
    }

    private sealed class Ear : Component
    {
        public Bell? Door,
            Phone;
        public int Heard;

        protected override void Created() => Listen(Door?.Rang, Hear);

        protected override void Activated() => WhileActive.Listen(Phone?.Rang, Hear);

        private void Hear() => Heard++;
    }

    [Fact]
    public void A_component_leaves_the_very_events_it_joined_when_it_is_switched_off_or_ends()
    {
        using var run = new Run();
        var (door, phone) = (new Bell(), new Bell());
        var ear = run.Scene.Add("ear").Add<Ear>(e => (e.Door, e.Phone) = (door, phone));
        Assert.Equal((1, 1), (door.Listeners, phone.Listeners));

        ear.IsEnabled = false;
        door.Ring();
        phone.Ring();
        Assert.Equal(1, ear.Heard);

        ear.IsEnabled = true;
        Assert.Equal((1, 1), (door.Listeners, phone.Listeners));

        (ear.Door, ear.Phone) = (null, null);
        ear.Node.IsActive = false;
        ear.Node.IsActive = true;
        Assert.Equal((1, 0), (door.Listeners, phone.Listeners));

        ear.Phone = phone;
        ear.IsEnabled = false;
        ear.IsEnabled = true;
        ear.Node.Destroy();
        Run.Frames(2);
        Assert.Equal((0, 0), (door.Listeners, phone.Listeners));
    }

    [Fact]
    public void Subscriptions_are_left_once_and_can_be_used_again()
    {
        var (subscriptions, bell, heard, ended) = (new Subscriptions(), new Bell(), 0, 0);
        subscriptions.Listen(bell.Rang, () => heard++);
        subscriptions.Listen(bell.Rang, () => heard++);
        subscriptions.UntilLeft(() => ended++);
        subscriptions.LeaveAll();
        subscriptions.Listen(bell.Rang, () => heard++);
        bell.Ring();
        Assert.Equal((1, 1), (heard, ended));
        subscriptions.LeaveAll();
        subscriptions.LeaveAll();
        bell.Ring();
        Assert.Equal((1, 1), (heard, ended));
    }

    [Fact]
    public void A_failing_listener_stops_nobody_and_a_fresh_start_forgets_all()
    {
        var (bell, heard) = (new Bell(), 0);
        using (var first = new Run())
        {
            first.ExpectError("deaf");
            bell.Rang.Join(() => throw new InvalidOperationException("deaf"));
            bell.Rang.Join(() => heard++);
            bell.Ring();
            Assert.Equal(1, heard);
        }
        using var run = new Run();
        bell.Ring();
        Assert.Equal((1, false), (heard, bell.Rang.IsHeard));
    }
}
