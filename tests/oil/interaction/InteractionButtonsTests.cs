using Quarnby.Staging;

namespace Quarnby.Tests;

public class InteractionButtonsTests
{
    private sealed class Door : Interactable
    {
        public int Opened;
        public override string PromptText => "Open the door";

        public override void Interact(PlayerInteraction player) => Opened++;
    }

    [Fact]
    public void A_row_shows_the_object_in_focus_or_a_more_important_offer_and_its_key_does_it()
    {
        using var stage = Stage.NewGame();
        var node = PlayerInteraction.Local!.Node.Scene!.Add("Door");
        node.Position = PlayerInteraction.Local.Node.ToWorld(new(0, 1, 1.2f));
        node.Add<SphereCollider>(static c => (c.IsTrigger, c.Radius) = (true, 0.2f));
        var door = node.Add<Door>();
        stage.Run(0.4);
        stage.Press(Key.E);
        stage.Tap("Open the door");
        Assert.Equal(2, door.Opened);

        var bought = new List<string>();
        InteractionOffer Offer(string text, int priority) =>
            new(door, InteractionSlot.Building, InteractionIcon.Buy, () => bought.Add(text), priority) { Text = text, Visible = true };
        var (equal, better) = (Offer("Buy a key", 0), Offer("Buy the house", 1));
        InteractionOffers.Register(better);
        stage.Run(0.1);
        Assert.Equal((true, false), (stage.Sees("Buy the house"), stage.Sees("Open the door")));
        InteractionOffers.Unregister(better);
        InteractionOffers.Register(equal);
        stage.Run(0.1);
        Assert.Equal((true, false), (stage.Sees("Open the door"), stage.Sees("Buy a key")));
        better.Visible = true;
        InteractionOffers.Register(better);
        stage.Run(0.1);
        stage.Press(Key.E);
        stage.Press(Key.Z);
        Assert.Equal(["Buy the house", "Buy a key"], bought);
        node.Destroy();
        stage.Run(0.4);
        Assert.False(stage.Sees("Interact"));
    }

    [Theory]
    [InlineData(Key.E)]
    [InlineData(Key.GamepadWest)]
    public void A_double_press_starts_a_pump_and_does_not_stop_it_again_though_the_next_thing_can_be_used_at_once(Key key)
    {
        using var stage = Stage.NewGame();
        var pump = PlayerInteraction.Local!.Node.Scene!.Add("Pump").Add<Canvas>();
        var valve = pump.Node.Scene!.Add("Valve").Add<Canvas>();
        var done = new List<string>();
        InteractionOffer Offer(Component thing, string text, Action act) =>
            new(thing, InteractionSlot.Item, default, () => act()) { Text = text, Visible = true };
        InteractionOffer toggle = null!;
        toggle = Offer(
            pump,
            "Pump",
            () =>
            {
                done.Add(toggle.Text);
                toggle.Text = toggle.Text == "Pump" ? "Stop" : "Pump";
            }
        );
        InteractionOffers.Register(toggle);
        stage.Run(0.3);
        stage.Press(key);
        stage.Press(key);
        Assert.Equal(["Pump"], done);
        InteractionOffers.Unregister(toggle);
        InteractionOffers.Register(Offer(valve, "Open the valve", () => done.Add("Open the valve")));
        stage.RunFrames(2);
        stage.Press(key);
        Assert.Equal(["Pump", "Open the valve"], done);
    }

    [Fact]
    public void A_layout_without_second_buttons_gets_them()
    {
        using var run = new Run();
        var canvas = run.Scene.Add("Canvas").Add<Canvas>();
        var button = new Node("Main", canvas.Node).Add<Button>(static b =>
            b.Clicked.Join(static () => throw new InvalidOperationException("The copy must not do this."))
        );
        button.Node.Rect.ExtraSize = new(400, 100);
        var ground = new Node("Ground", button.Node);
        var icon = new Node("Icon", ground).Add<Image>();
        var text = new Node("Text", button.Node).Add<Label>();
        var ui = canvas.Node.Add<InteractionUI>(u => (u.primaryButton, u.primaryButtonText, u.primaryIcon) = (button, text, icon));

        var owner = run.Scene.Add("Owner").Add<Canvas>();
        var done = 0;
        foreach (var caption in (string[])["First", "Second"])
            InteractionOffers.Register(new(owner, InteractionSlot.Building, default, () => done++) { Text = caption, Visible = true });
        Run.Frames(2);
        var copy = canvas.Node.Find("InteractionAlt")!;
        Assert.Equal(
            (0.7f, "Second", 34f),
            (copy.Rect.Scale.X, copy.Find("Text")!.Get<Label>()!.Text, copy.Find("Text")!.Get<Label>()!.FontSize)
        );
        Assert.Equal(-(200 - 6 + 140), copy.Rect.Position.X, 0.1f);
        copy.Get<Button>()!.Click();
        Assert.Equal(1, done);
        Assert.Same(button, ui.FindShownOfferButton<Canvas>());
    }
}
