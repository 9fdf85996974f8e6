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
        InteractionOffer Offer(string text, int priority)
            => new(door, InteractionSlot.Building, InteractionIcon.Buy, () => bought.Add(text), priority) { Text = text, Visible = true };
        var (equal, better) = (Offer("Buy a key", 0), Offer("Buy the house", 1));
        InteractionOffers.Register(equal);
        stage.Run(0.1);
        Assert.True(stage.Sees("Open the door"));
        Assert.False(stage.Sees("Buy a key"));
        InteractionOffers.Register(better);
        stage.Run(0.1);
        Assert.False(stage.Sees("Open the door"));
        stage.Press(Key.E);
        stage.Press(Key.X);
        Assert.Equal(["Buy the house", "Buy a key"], bought);
        node.Destroy();
        stage.Run(0.4);
        Assert.False(stage.Sees("Interact"));
    }
}
