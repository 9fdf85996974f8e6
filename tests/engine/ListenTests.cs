namespace Quarnby.Tests;

public class ListenTests
{
    private sealed class Bell
    {
        public event Action? Rang;

        public int Listeners => Rang?.GetInvocationList().Length ?? 0;

        public void Ring() => Rang.Raise();
    }

    private sealed class Ear : Component
    {
        public Bell? Door,
            Phone;
        public int Heard;

        protected override void Created() => Listen(Door, b => b.Rang += Hear, b => b.Rang -= Hear);

        protected override void Activated() => WhileActive.Listen(Phone, b => b.Rang += Hear, b => b.Rang -= Hear);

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
        var (subscriptions, joined) = (new Subscriptions(), 0);
        subscriptions.Listen(() => joined++, () => joined--);
        subscriptions.Listen(() => joined++, () => joined--);
        subscriptions.LeaveAll();
        subscriptions.Listen(() => joined++, () => joined--);
        Assert.Equal(1, joined);
        subscriptions.LeaveAll();
        subscriptions.LeaveAll();
        Assert.Equal(0, joined);
    }
}
